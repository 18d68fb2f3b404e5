/*
 * Holds short-lived texts in two lists, floaters and speech bubbles, ages them in tick and paints
 * them by that age. A floater is either a word that rises over a head and pushes older words up,
 * or a number on a body that queues behind the number before it. Place and side are copied from
 * the actor at birth; later its id only serves to find texts of the same figure. floaters_ must
 * stay in order of birth, because spawn, y_in and number_on take the first or last match for the
 * oldest or newest.
 */
#include "battle/floaters.h"

#include "look/inks.h"
#include "stage/motion.h"

namespace {

constexpr float READ = 0.5f;     // seconds that a number has for itself
constexpr float ENDS = 0.2f;     // half transparent, a contour shows through its letters
constexpr float RISE = 36;       // stays over its own figure
constexpr float HOP = 10;        // of a number, on the body
constexpr float UNDER_FACE = 39; // over the feet
constexpr float RISE_SECONDS = 0.8f;
constexpr float EDGE = 10; // of the arena
// y_in leaves room for a single older word, so with a higher limit words could cover each other
// below the bar.
constexpr std::ptrdiff_t MOST_OVER_ONE = 2;

constexpr TextStyle SPOKEN{Face::bold, 18, Ink::heal};
constexpr float SPOKEN_LIFE = 1.88f;
constexpr float POPS = 0.18f;
constexpr float FADES = 0.3f;

float edge_at(Rect const& arena, float y) // beside the buttons in the upper corners, or below them
{
    constexpr Size TOOLS{80, 232};
    // At arena.y + 200 a text keeps 80 from both sides, at arena.y + 240 only 10.
    return y < arena.y + TOOLS.height ? TOOLS.width : EDGE;
}

} // namespace

float Floaters::Floater::y() const
{
    float const way = on_body ? HOP : RISE;
    return at.y - way * curved(Curve::out, std::min(1.0f, age / RISE_SECONDS)) - lift;
}

int Floaters::count_over(Actor const& figure) const
{
    return static_cast<int>(std::count_if(floaters_.begin(), floaters_.end(), [&](Floater const& floater) {
        return floater.over == figure.id && floater.age >= 0;
    }));
}

Floaters::Id Floaters::spawn(Actor const* over, std::string words, Colour colour, float size)
{
    if (!over)
        return 0;
    auto const is_over = [over](Floater const& floater) { return floater.over == over->id && !floater.on_body; };
    if (std::count_if(floaters_.begin(), floaters_.end(), is_over) >= MOST_OVER_ONE)
        floaters_.erase(std::find_if(floaters_.begin(), floaters_.end(), is_over));
    Point const at = over->head() + Point{static_cast<float>(random_.between(-6, 6)), -28};
    float floor = at.y;
    for (auto older = floaters_.rbegin(); older != floaters_.rend(); ++older)
        if (is_over(*older)) {
            // Goes from the newest word to the oldest and lifts each just enough to clear the one
            // below. With a new word at 100 and an older one of size 22 at 95, the gap is 24, so
            // the older gets 95 - 76 = 19 of lift and stands at 76, the floor for the next.
            older->lift += std::max(0.0f, older->y() - (floor - older->gap()));
            floor = older->y();
        }
    floaters_.push_back(
        {.id = ++last_,
         .over = over->id,
         .of_hero = over->is_hero,
         .words = std::move(words),
         .colour = colour,
         .size = size,
         .at = at});
    return last_;
}

Floaters::Id Floaters::count(Actor const* on, std::string number, Colour colour, float size)
{
    if (!on)
        return 0;
    float const wait = wait_on(*on);
    // Older numbers end at the moment the new one starts. If one has shown for 0.1 s, the wait is
    // 0.4: it ends at age 0.5, while the new one starts at age -0.4. Without a wait it ends at its
    // present age, and the next tick removes it.
    for (Floater& older : floaters_)
        if (older.on_body && older.over == on->id)
            older.ends = std::min(older.ends, older.age + wait);
    floaters_.push_back(
        {.id = ++last_,
         .over = on->id,
         .of_hero = on->is_hero,
         .on_body = true,
         .words = std::move(number),
         .colour = colour,
         .size = size,
         .at = on->feet - Point{0, UNDER_FACE * on->scale},
         .age = -wait});
    return last_;
}

float Floaters::wait_on(Actor const& figure) const
{
    float wait = 0;
    // A number that still waits counts in full: at age -0.4 it makes the next one wait 0.9 s.
    for (Floater const& floater : floaters_)
        if (floater.on_body && floater.over == figure.id)
            wait = std::max(wait, READ - floater.age);
    return wait;
}

std::string_view Floaters::number_on(Actor const& figure) const
{
    // The view points into a floater's own words, so it must not be kept past the next change to
    // the list or to that text.
    std::string_view number;
    for (Floater const& floater : floaters_)
        if (floater.on_body && floater.over == figure.id && floater.age >= 0)
            number = floater.words;
    return number;
}

bool Floaters::change(Id id, std::string words, Colour colour, float size)
{
    for (Floater& floater : floaters_)
        if (floater.id == id) {
            // Age and end stay as they were: new words do not prolong its life.
            floater.words = std::move(words);
            floater.colour = colour;
            floater.size = size;
            return true;
        }
    return false;
}

void Floaters::say(Actor const* who, std::string words)
{
    if (who)
        bubbles_.push_back({std::move(words), who->head()});
}

void Floaters::tick(float seconds)
{
    for (Floater& floater : floaters_)
        floater.age += seconds;
    for (Bubble& bubble : bubbles_)
        bubble.age += seconds;
    std::erase_if(floaters_, [](Floater const& floater) { return floater.age >= floater.ends; });
    std::erase_if(bubbles_, [](Bubble const& bubble) { return bubble.age >= SPOKEN_LIFE; });
}

// Words stay below the bar of a cast, and below older ones.
float Floaters::y_in(Rect const& arena, Floater const& floater) const
{
    constexpr float UNDER_BAR = 38;
    if (floater.on_body)
        return floater.y();
    auto const oldest = std::find_if(floaters_.begin(), floaters_.end(), [&floater](Floater const& other) {
        return other.over == floater.over && !other.on_body;
    });
    // The search finds at least the floater itself, so it must be one from floaters_. At the top
    // the oldest stops 38 below the arena's edge, and a newer word stops one gap further down, at
    // 62 if that gap is 24.
    float const taken = oldest->id == floater.id ? 0 : oldest->gap();
    return std::max(floater.y(), arena.y + UNDER_BAR + taken);
}

void Floaters::draw_numbers(Canvas& canvas, Rect const& arena, bool of_heroes) const
{
    for (Floater const& floater : floaters_) {
        if (floater.of_hero != of_heroes || floater.age < 0)
            continue;
        float const visible = std::min(1.0f, (floater.ends - floater.age) / ENDS);
        TextStyle const style{Face::bold, floater.size, Ink::light, false, 4, Ink::dark};
        float const width = canvas.fonts.width(floater.words, style) + 2;
        // Taken from the height at the end of the usual rise, not from the present one, so that a
        // word does not jump sideways on its way up.
        float const edge = floater.on_body ? EDGE : edge_at(arena, floater.at.y - RISE);
        float const last = std::max(arena.x + edge, arena.right() - edge - width); // long words are read whole
        float const x = std::clamp(floater.at.x - width / 2, arena.x + edge, last);
        canvas.words(
            {x, y_in(arena, floater), width, floater.size * 1.3f}, floater.words, style,
            floater.colour.faded(visible));
    }
}

void Floaters::draw_bubbles(Canvas& canvas, Rect const& arena) const
{
    for (Bubble const& bubble : bubbles_)
        draw(canvas, arena, bubble);
}

void Floaters::draw(Canvas& canvas, Rect const& arena, Bubble const& bubble)
{
    float const width = canvas.fonts.width(bubble.words, SPOKEN) + 24;
    float const height = SPOKEN.size * 1.28f + 8;
    float const y = std::max(arena.y + 4, bubble.head.y - height - 40);
    float const edge = edge_at(arena, y);
    // Never less than the left limit, as std::clamp needs its bounds in order; a bubble that is
    // too wide starts at the left edge.
    float const last = std::max(arena.x + edge, arena.right() - edge - width);
    Rect const panel{std::clamp(bubble.head.x - width / 2, arena.x + edge, last), y, width, height};
    // Keeps the tail off the round corners, whose radius is 14, when the panel was pushed aside
    // from its speaker.
    float const tail = std::clamp(bubble.head.x, panel.x + 14, panel.right() - 14);
    Point const foot{tail, panel.bottom()};

    auto const kept = canvas.keep();
    float const size = mix(0.4f, 1, curved(Curve::overshoot, std::min(1.0f, bubble.age / POPS)));
    canvas.scale(foot, size, size);
    canvas.state.tint = canvas.state.tint.faded(std::min(1.0f, (SPOKEN_LIFE - bubble.age) / FADES));
    auto const point_down = [&](float wide, float from, float to, Colour colour) {
        Point const corners[] = {foot + Point{-wide, from}, foot + Point{wide, from}, foot + Point{0, to}};
        canvas.polygon(corners, {&colour, 1});
    };
    canvas.fill(panel, canvas.ink(Ink::panel), 14);
    canvas.outline(panel, canvas.ink(Ink::heal), 2, 14);
    point_down(9, -2, 10, canvas.ink(Ink::heal));
    // Painted last and from 3 above the lower edge, it covers the outline there and leaves the
    // larger triangle showing as a rim.
    point_down(6, -3, 6, canvas.ink(Ink::panel));
    canvas.words(panel, bubble.words, SPOKEN, canvas.ink(Ink::heal));
}
