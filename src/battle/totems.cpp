/*
 * Keeps one lasting effect for each standing totem whose owner has a figure, and adds short lights
 * to those effects. show_totems compares the fight's totems with the effects already kept, finds
 * each a free spot and writes the effect anew under a key made of healer and element. The other
 * two functions work on the kept effects alone, so a totem that show_totems has not yet placed
 * neither lights up nor pulses. Colours and looks are chosen by element.
 */
#include "battle/totems.h"

#include "battle/attacks.h"
#include "battle/strokes.h"

namespace {

constexpr float HEIGHT = 62;

// Gives each pair its own number, as long as the element is below Element::count: seat 0 takes the
// numbers from 0 to count - 1, seat 1 the next count, and so on.
int key_of(int healer, Element element)
{
    return healer * static_cast<int>(Element::count) + static_cast<int>(element);
}

Paint colour_of(Element element)
{
    switch (element) {
    case Element::rain: return rgb(0x7fc7ff);
    case Element::stone: return rgb(0xd9a25f);
    case Element::wind: return rgb(0xc9f1ff);
    case Element::fire: return rgb(0xff7a3a);
    default: return tone::HEAL;
    }
}

Effect::Look look_of(Element element)
{
    switch (element) {
    case Element::stone: return looks::stone_totem;
    case Element::wind: return looks::wind_totem;
    case Element::fire: return looks::fire_totem;
    default: return looks::rain_totem;
    }
}

// at is the foot, and the height shrinks with the totem: at size 0.5 the top is 31 above it.
Point top_of(Effect const& totem)
{
    return totem.at - Point{0, HEIGHT * totem.size};
}

// --- Places ---

// The nearest steps first; one up or down counts more than one aside.
std::vector<Point> const& steps_around()
{
    // Built at the first call and then shared: 121 by 81 steps, reaching 600 to either side and
    // 280 up and down.
    static std::vector<Point> const STEPS = [] {
        std::vector<Point> steps;
        for (int down = -40; down <= 40; ++down)
            for (int across = -60; across <= 60; ++across)
                steps.push_back({static_cast<float>(across) * 10, static_cast<float>(down) * 7});
        // A step of 10 aside costs 10, a step of 7 down costs 11.2, so the sideways one is tried
        // first.
        auto const cost = [](Point step) { return std::hypot(step.x, 1.6f * step.y); };
        // Steps of equal cost keep the order in which they were built, left before right and up
        // before down, so the same scene gives the same places.
        std::stable_sort(steps.begin(), steps.end(), [&](Point a, Point b) { return cost(a) < cost(b); });
        return steps;
    }();
    return STEPS;
}

// Finds a free place for one after the other, so that each blocks the next.
class Places {
public:
    explicit Places(Arena const& arena) : ground_{arena.ground()}
    {
        // Each figure blocks two rectangles from the start, its body above the feet and a wider
        // one below them.
        for (Actor const& actor : arena.actors()) {
            float const scale = actor.scale;
            taken_.push_back({actor.feet.x - 35 * scale, actor.feet.y - 106 * scale, 70 * scale, 106 * scale});
            taken_.push_back({actor.feet.x - 56 * scale, actor.feet.y, 112 * scale, 34 * scale}); // its plate
        }
    }

    Point take(Point near, float scale)
    {
        Size const room{30 * scale, 64 * scale};
        auto const fits = [&](Point step) { return is_free(near + step, room); };
        auto const step = std::find_if(steps_around().begin(), steps_around().end(), fits);
        // The first step tried is {0, 0}, so a free wish is granted as it is. If no step fits, the
        // totem goes to the wished place all the same and may overlap something.
        Point const found = step == steps_around().end() ? near : near + *step;
        // Recorded in either case, so that the next totem keeps clear of this one.
        taken_.push_back(body(found, room));
        return found;
    }

private:
    static Rect body(Point foot, Size room)
    {
        return {foot.x - room.width / 2, foot.y - room.height, room.width, room.height};
    }

    bool is_free(Point foot, Size room) const
    {
        Rect const arena = ground_.arena();
        Rect const place = body(foot, room);
        Rect const band = ground_.band();
        // The foot keeps a whole width from the left edge, though the body needs only half of it.
        // To the right it may go no further than the party's side of the band, and its top must
        // stay below the middle between the arena's upper edge and top_room.
        return foot.x >= arena.x + room.width && foot.x <= band.x + band.width * Ground::PARTY_SIDE &&
            foot.y <= arena.bottom() - 6 && place.y >= (arena.y + ground_.top_room()) / 2 &&
            !ground_.under_tools(place) &&
            std::none_of(taken_.begin(), taken_.end(), [&](Rect const& other) { return overlap(place, other); }) &&
            ground_.on_floor(foot, 0.4f * room.width);
    }

    Ground const& ground_;
    std::vector<Rect> taken_;
};

} // namespace

void show_totems(Arena& arena)
{
    auto const standing = shaman::standing_totems(arena.fight());
    if (standing.empty())
        return;
    Places places{arena};
    // Two rounds, since places go to whoever asks first: if a new totem asked before an old one,
    // it could push the old one from its spot.
    for (bool const stays : {true, false}) // a new one stands beside those that are there
        for (StandingTotem const& totem : standing) {
            Actor const* const owner = arena.hero(totem.unit);
            int const key = key_of(totem.healer, totem.element);
            Effect const* const known = owner ? arena.effects.kept(Lasting::totem, key) : nullptr;
            // to keeps the owner's feet from when the totem was placed. It is copied unchanged, so
            // an exact comparison works; once the owner has moved, the totem counts as new and is
            // placed beside him again.
            bool const stood = known && known->to.x == owner->feet.x && known->to.y == owner->feet.y;
            if (!owner || stood != stays)
                continue;
            // An old totem asks for its own spot and stays there while that is free; a new one
            // begins the search just below its owner's feet.
            Point const at = places.take(stood ? known->at : owner->feet + Point{0, 6 * owner->scale}, owner->scale);
            arena.effects.keep(
                {.look = look_of(totem.element),
                 .at = at,
                 .to = owner->feet,
                 .colour = colour_of(totem.element),
                 .size = arena.ground().scale(at),
                 .from = static_cast<float>(totem.left),
                 .art = {to_text(totem.element), "sprites/totems"},
                 .under = true,
                 .shows = Lasting::totem,
                 .which = key});
        }
}

void light_totems(Arena& arena, Paint colour, bool rings)
{
    // Gathered first and added afterwards, so that the list of effects does not change while the
    // loop walks through it.
    std::vector<Effect> lights;
    for (Effect const& totem : arena.effects.all()) {
        if (totem.shows != Lasting::totem || !totem.lasts())
            continue;
        if (rings)
            lights.push_back(
                {.look = looks::ring, .at = totem.at, .colour = colour, .size = 36, .from = 6, .life = 0.7f});
        lights.push_back(
            {.look = looks::glow,
             .at = top_of(totem),
             .colour = colour,
             .size = rings ? 26.0f : 22.0f,
             .life = rings ? 0.8f : 0.5f});
    }
    for (Effect& light : lights)
        arena.effects.add(std::move(light));
}

void totem_pulse(Arena& arena, int healer, Element element)
{
    Effect const* const totem = arena.effects.kept(Lasting::totem, key_of(healer, element));
    if (!totem)
        return;
    Paint const colour = colour_of(element);
    // The points are copied out before anything is added, so the pointer into the effects is not
    // needed after that.
    Point const foot = totem->at;
    Point const top = top_of(*totem);
    // Only rain and fire show something here; for stone and wind the function ends without an
    // effect.
    if (element == Element::rain) {
        Rect const party = arena.party_box();
        arena.effects.add({.look = looks::ring, .at = foot, .colour = colour, .size = 30, .from = 6, .life = 0.5f});
        arena.effects.spark(
            motes(18, 0.5f, Way::down), {party.middle().x, party.y - 10}, {party.width + 40, 16}, colour);
    } else if (element == Element::fire) {
        // Without a first enemy no shot flies, but the totem's top still glows.
        if (Actor const* const enemy = arena.enemy(0))
            fire(arena, {.from = top, .to = enemy->head() + Point{0, 30}, .colour = colour, .seconds = 0.3f});
        arena.effects.add({.look = looks::glow, .at = top, .colour = colour, .size = 18, .life = 0.35f});
    }
}
