/*
 * Draws straight on the canvas, without the usual widgets, to show what its calls can do. A
 * Drawing reserves a place in the layout and hands its rectangle to a plain function, which paints
 * there. The functions place most points as fractions of that rectangle through at(), so they
 * follow the width they are given. Those that change the canvas's state hold the result of keep()
 * for as long as the change should last.
 */
#include "exhibits.h"

#include <numbers>

namespace {

constexpr float TURN = 2 * std::numbers::pi_v<float>;
constexpr Colour GOLD = rgb(0xf2c14e);
constexpr Colour BLUE = rgb(0x6fa8dc);

// A place for anything that the canvas can do.
class Drawing : public With<Drawing> {
public:
    using Look = void (*)(Canvas& canvas, Rect const& place);
    // Has to run before the first draw(), which calls look_ without a test for null.
    void show(Look look, float high)
    {
        look_ = look;
        height(high);
    }

protected:
    Widths content_widths() const override { return {100, 300}; }
    void draw(Canvas& canvas) override { look_(canvas, rect()); }

private:
    Look look_ = nullptr;
};

// Takes shares of the width and height, with 0, 0 at the top left. In a place 200 wide that starts
// at 10, an x of 0.3 gives 70.
Point at(Rect const& place, float x, float y)
{
    return {place.x + place.width * x, place.y + place.height * y};
}

void lines(Canvas& canvas, Rect const& place)
{
    // Five rays from one point, 0.7 to 4.7 wide, ending at heights from 0.1 to 0.9 of the place.
    for (int i = 0; i < 5; ++i) {
        Point const ray[] = {at(place, 0.02f, 0.1f), at(place, 0.3f, 0.1f + 0.2f * static_cast<float>(i))};
        canvas.line(ray, 0.7f + static_cast<float>(i), GOLD);
    }
    Point const bolt[] = {
        at(place, 0.35f, 0.2f), at(place, 0.45f, 0.7f), at(place, 0.5f, 0.3f), at(place, 0.62f, 0.8f)};
    canvas.line(bolt, 12, BLUE.faded(0.5f)); // see-through joints stay even
    // The first corner stands again at the end, which closes the outline.
    Point const shield[] = {at(place, 0.7f, 0.2f),  at(place, 0.9f, 0.2f),  at(place, 0.88f, 0.6f),
                            at(place, 0.8f, 0.85f), at(place, 0.72f, 0.6f), at(place, 0.7f, 0.2f)};
    canvas.line(shield, 4, GOLD);
}

void polygons(Canvas& canvas, Rect const& place)
{
    Point star[10];
    for (int i = 0; i < 10; ++i) {
        // Starts a quarter turn back, which is straight up as y grows downwards, and goes on by a
        // tenth of a turn. Even corners lie 40 from the middle and odd ones 18, which makes five
        // points.
        float const angle = -TURN / 4 + static_cast<float>(i) * TURN / 10;
        star[i] = at(place, 0.15f, 0.5f) + Point{std::cos(angle), std::sin(angle)} * (i % 2 ? 18.0f : 40.0f);
    }
    Colour const gold[] = {GOLD};
    canvas.polygon(star, gold);
    Point const flame[] = {at(place, 0.35f, 0.9f), at(place, 0.42f, 0.1f), at(place, 0.49f, 0.9f)};
    // One colour for each of the three corners, where the star has a single one for all ten.
    Colour const fire[] = {rgb(0xe0702c), rgb(0xfff1c2), rgb(0xe0702c, 0)};
    canvas.polygon(flame, fire);
    canvas.gradient({at(place, 0.56f, 0.1f).x, place.y + 8, 90, 70}, BLUE, BLUE.faded(0));
    canvas.gradient({at(place, 0.8f, 0.1f).x, place.y + 8, 90, 70}, GOLD, grey(0), true);
}

void rounds(Canvas& canvas, Rect const& place)
{
    canvas.disc(at(place, 0.1f, 0.5f), 30, GOLD);
    canvas.arc(at(place, 0.3f, 0.5f), 28, 0, TURN * 0.7f, 7, BLUE.faded(0.6f));
    canvas.arc(at(place, 0.5f, 0.5f), 28, 0, TURN, 2, GOLD);
    canvas.fill(around(at(place, 0.7f, 0.5f), 70, 50), BLUE, 16);
    canvas.outline(around(at(place, 0.9f, 0.5f), 70, 50), GOLD, 3, 16);
    // Keeps the scale below to this function. It squashes about the disc's own middle, so a disc
    // 80 wide becomes 24 high and stays in its place, like a shadow on the ground.
    auto const kept = canvas.keep();
    canvas.scale(at(place, 0.5f, 0.95f), 1, 0.3f);
    canvas.disc(at(place, 0.5f, 0.95f), 40, grey(0, 0.35f));
}

void lights(Canvas& canvas, Rect const& place)
{
    canvas.fill(place, rgb(0x35263d), 8);
    canvas.shadow(around(at(place, 0.2f, 0.5f), 50, 30), grey(0), 20, 10);
    canvas.fill(around(at(place, 0.2f, 0.45f), 50, 30), rgb(0x8f80d6), 8);
    // Taken after the first shadow and the box, which are drawn in the ordinary way. The glow set
    // next ends with this function.
    auto const kept = canvas.keep();
    canvas.state.glows = true;
    for (float const x : {0.5f, 0.55f, 0.6f})
        canvas.shadow(around(at(place, x, 0.5f), 20, 20), GOLD.faded(0.5f), 40, 10);
}

void pictures(Canvas& canvas, Rect const& place)
{
    Art const castle{"castle", "backgrounds"};
    // Four places with a gap of 8 after each. At a width of 300 they are 67 wide and start at 0,
    // 75, 150 and 225.
    float const wide = place.width / 4 - 8;
    auto const spot = [&](int i) {
        return Rect{place.x + static_cast<float>(i) * (wide + 8), place.y, wide, place.height};
    };
    canvas.picture(castle, spot(0));
    canvas.picture(castle, spot(1), {1.6f, 1.4f, 1, 1}, true);
    canvas.cover(castle, spot(2), {}, 1);
    canvas.blurred(castle, spot(3));
}

void turned(Canvas& canvas, Rect const& place)
{
    for (int i = 0; i < 5; ++i) {
        // Inside the loop, so that a turn is undone before the next one. Otherwise the angles
        // would add up, and the last button would stand at 3 radians in place of 1.2.
        auto const kept = canvas.keep();
        Point const middle = at(place, 0.1f + 0.2f * static_cast<float>(i), 0.5f);
        canvas.turn(middle, static_cast<float>(i) * 0.3f);
        canvas.nine({"btn_brass"}, 18, around(middle, 80, 44));
        canvas.words(around(middle, 80, 44), "Épée", TAG, canvas.ink(Ink::light));
    }
}

// As the titles on the ribbons of cards.
void curved_title(Canvas& canvas, Rect const& place)
{
    std::string_view const title = "Bénédiction éternelle";
    TextStyle const style{Face::bold, 24, Ink::light, false, 4, Ink::dark};
    // The callback gets the middle of a letter counted from the start of the title, so this start
    // centres the whole line.
    float const left = place.middle().x - canvas.fonts.width(title, style) / 2;
    canvas.letters(title, style, canvas.ink(Ink::light), [&](float middle) {
        // The distance from the centre as a share of the width. The letters follow a parabola, 18
        // units above its foot in the centre and down to it at a t of 0.3 on either side. The
        // angle is the slope of that same curve, 400 * t / width, so a change to the 200 must be
        // made in both.
        float const t = (left + middle - place.middle().x) / place.width;
        return Canvas::Stand{
            {left + middle, place.bottom() - 12 - 200 * (0.09f - t * t)}, std::atan(400 * t / place.width)};
    });
}

// The look and the height are template arguments because an Exhibit holds a bare function pointer,
// which has no room for captured values.
template <Drawing::Look LOOK, int HIGH>
void drawing(Box& box, Kit&)
{
    box.add<Drawing>().show(LOOK, HIGH);
}

constexpr Exhibit DRAWINGS[] = {
    {"Lines", drawing<lines, 110>},
    {"Polygons and gradients", drawing<polygons, 90>},
    {"Round things", drawing<rounds, 90>},
    {"Shadow and light", drawing<lights, 90>},
    {"A painting: whole; mirrored and brightened; filling its place; blurred", drawing<pictures, 110>},
    {"Turned", drawing<turned, 100>},
    {"A curved title", drawing<curved_title, 60>},
};

} // namespace

std::span<Exhibit const> drawings()
{
    return DRAWINGS;
}
