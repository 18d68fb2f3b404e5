// What happens once: light that widens, shoots out and fades.
#include "battle/looks.h"

#include "stage/motion.h"

namespace {

constexpr float LYING = 0.42f; // how flat a circle on the ground is

// The size is a factor on the frame's own measures, not a length: 1 draws the frame as large as it
// is.
void paint(Canvas& canvas, PaintedEffect const& painted, Point middle, float size, float seconds, Colour tint)
{
    Size const frame = painted.strip.frame_size;
    canvas.picture(painted.strip.frame(seconds, true), around(middle, frame.width * size, frame.height * size), tint);
}

} // namespace

Point towards(float angle)
{
    return {std::cos(angle), std::sin(angle)};
}

void circle(Canvas& canvas, Point middle, float radius, float width, Colour colour)
{
    // Half the width is added so that the stroke lies centred on the radius. With radius 20 and
    // width 4 the box is 44 wide, and its corners of 22, half the box, round it into a circle.
    float const outer = radius + width / 2;
    canvas.outline(around(middle, outer * 2, outer * 2), colour, width, outer);
}

void soft_disc(Canvas& canvas, Point middle, float radius, Colour colour)
{
    // The box is only as wide as the radius, so it reaches half of it from the middle. The soft
    // edge adds the other half: for a radius of 20 that is 10 and 10.
    canvas.shadow(around(middle, radius, radius), colour, radius / 2, radius / 2);
}

void looks::ring(Canvas& canvas, Effect const& effect)
{
    float const done = effect.done();
    // The ring spreads fast and slows down: halfway through its time it has covered about 78% of
    // the way between the two radii.
    float const radius = mix(effect.from, effect.size, 1 - std::pow(1 - done, 2.2f));
    // An effect with a cycle is dimmed by fading() on top of the fade within each round.
    Colour const colour = canvas.ink(effect.colour).faded((1 - done) * (effect.cycle > 0 ? effect.fading() : 1));
    auto const kept = canvas.keep();
    canvas.scale(effect.at, 1, LYING);
    circle(canvas, effect.at, radius, 5 - 2.4f * done, colour);
    circle(canvas, effect.at, radius * 0.7f, 2.5f, colour.faded(0.35f));
    // This is set after the two plain circles so that only the broad halo glows. The kept state
    // ends it.
    canvas.state.glows = true;
    circle(canvas, effect.at, radius, 14, colour.faded(0.35f));
}

void looks::glow(Canvas& canvas, Effect const& effect)
{
    float const done = effect.done();
    // Half a sine wave: nothing at the start, brightest in the middle, nothing at the end.
    float const bright = std::sin(done * WHOLE_TURN / 2) * (effect.cycle > 0 ? effect.fading() : 1);
    float const radius = effect.size * (0.6f + 0.4f * done);
    Colour const colour = canvas.ink(effect.colour);
    soft_disc(canvas, effect.at, radius * 1.25f, colour.faded(0.7f * bright));
    auto const kept = canvas.keep();
    canvas.state.glows = true;
    soft_disc(canvas, effect.at, radius * 0.7f, colour.faded(0.7f * bright));
}

void looks::beam(Canvas& canvas, Effect const& effect)
{
    float const bright = 1 - effect.done();
    float const short_of = 1 - std::min(1.0f, effect.done() / 0.3f); // it shoots out, then fades
    // The tip arrives after 30% of the time and slows as it gets there: at 15% it is already three
    // quarters of the way.
    Point const tip = effect.at + (effect.to - effect.at) * (1 - short_of * short_of);
    Point const way[] = {effect.at, tip};
    Colour const colour = canvas.ink(effect.colour);
    // Three strokes on the same way, from broad and faint to thin and white, make a bright core
    // with a halo. They have to be drawn in this order.
    canvas.line(way, 15.6f, colour.faded(0.35f * bright));
    canvas.line(way, 6, colour.faded(bright));
    canvas.line(way, 2.1f, grey(1, 0.8f * bright));
    soft_disc(canvas, tip, 22, colour.faded(0.8f * bright));
    canvas.disc(tip, 6, grey(1, 0.9f * bright));
}

void looks::bolt(Canvas& canvas, Effect const& effect)
{
    constexpr int SLICES = 9;
    constexpr float JITTER = 16;
    // The seed comes from the age alone, so the bolt keeps its shape between two jumps however
    // often it is drawn, and nothing has to be stored. The age must not be negative, as it is cast
    // to an unsigned number.
    auto seed = static_cast<std::uint32_t>(effect.age * 24) * 7919u + 17u; // it jumps 24 times a second
    auto const aside = [&seed] {
        seed = seed * 1664525u + 1013904223u;
        // The top 24 bits divided by 8388608 give 0 to just under 2, so the result lies between
        // -16 and 16. The overflow in the line before is wanted: unsigned numbers wrap around.
        return (static_cast<float>(seed >> 8) / 8388608.0f - 1) * JITTER;
    };
    Point points[SLICES + 1];
    for (int i = 0; i <= SLICES; ++i) {
        points[i] = effect.at + (effect.to - effect.at) * (static_cast<float>(i) / SLICES);
        // The two ends stay where they are, so the bolt still joins both points. The braces make
        // the two calls run from left to right, which keeps the shape the same each time.
        if (i > 0 && i < SLICES)
            points[i] = points[i] + Point{aside(), aside()};
    }
    float const bright = 1 - effect.done();
    Colour const colour = canvas.ink(effect.colour);
    canvas.line(points, 10, colour.faded(0.35f * bright));
    canvas.line(points, 3.5f, colour.faded(bright));
    canvas.line(points, 1.5f, {1, 1, 0.92f, bright});
    soft_disc(canvas, effect.to, 24 * bright + 8, colour.faded(0.8f * bright));
    canvas.disc(effect.to, 8 * bright + 2, {1, 1, 0.9f, 0.9f * bright});
}

void looks::swirl(Canvas& canvas, Effect const& effect)
{
    float const done = effect.done();
    float const radius = effect.size * (1 - 0.7f * done);
    Colour const colour = canvas.ink(effect.colour);
    for (int i = 0; i < 3; ++i) {
        auto const part = static_cast<float>(i) / 3;
        // The three arcs climb at different speeds and end 20, 30 and 40 above the start, while
        // their radius shrinks to 0.3 of the size.
        Point const middle = effect.at - Point{0, done * 50 * (0.4f + 0.6f * part)};
        float const from = 10 * effect.age + part * WHOLE_TURN;
        auto const kept = canvas.keep();
        canvas.scale(middle, 1, 0.55f);
        canvas.arc(middle, radius, from, from + 1.6f, 4, colour.faded(1 - done));
        canvas.arc(middle, radius, from, from + 1.6f, 1.5f, grey(1, 0.5f * (1 - done)));
    }
}

void looks::sweep(Canvas& canvas, Effect const& effect)
{
    constexpr float BAND = 70;
    float const left = 1 - effect.done();
    // The band rushes in and slows down: at half its time it is three quarters across.
    float const x = mix(effect.at.x, effect.to.x, 1 - left * left);
    float const top = effect.at.y;
    float const high = effect.to.y - top;
    Colour const bright = canvas.ink(effect.colour).faded(0.75f * left);
    // The glow is 70 long to the left of the bright edge and only 28 to the right, so it looks
    // like a trail when the band moves to the right.
    canvas.gradient({x - BAND, top, BAND, high}, bright.faded(0), bright, true);
    canvas.gradient({x, top, 0.4f * BAND, high}, bright, bright.faded(0), true);
    canvas.fill({x - 1.5f, top, 3, high}, grey(1, 0.75f * left));
}

void looks::rays(Canvas& canvas, Effect const& effect)
{
    constexpr int COUNT = 9;
    float const done = effect.done();
    float const bright = std::sin(done * WHOLE_TURN / 2);
    Colour const colour = canvas.ink(effect.colour);
    soft_disc(canvas, effect.at, (30 + 40 * done) * 1.4f, colour.faded(0.7f * bright));
    // One colour for each corner of a ray, in the same order: the middle one belongs to the tip,
    // where the light runs out.
    Colour const colours[] = {colour.faded(0.7f * bright), colour.faded(0), colour.faded(0.7f * bright)};
    for (int i = 0; i < COUNT; ++i) {
        float const angle = 0.9f * effect.age + static_cast<float>(i) * WHOLE_TURN / COUNT;
        // A thin triangle whose foot lies 24 from the middle. Its tip grows from half the size to
        // the full size.
        Point const ray[] = {
            effect.at + towards(angle - 0.09f) * 24,
            effect.at + towards(angle) * (effect.size * (0.5f + 0.5f * done)),
            effect.at + towards(angle + 0.09f) * 24};
        canvas.polygon(ray, colours);
    }
}

void looks::pillar(Canvas& canvas, Effect const& effect)
{
    float const done = effect.done();
    // The pillar shoots up in the first 35% of its time, stands at full light until 60%, and fades
    // over the rest.
    float const risen = curved(Curve::out, std::min(1.0f, done / 0.35f));
    float const bright = std::min(1.0f, (1 - done) / 0.4f);
    float const wide = 56 * (0.6f + 0.4f * risen);
    float const high = effect.size * risen;
    Colour const colour = canvas.ink(effect.colour);
    // A column stands on the point of the effect and grows upwards, clear at the top and full at
    // the foot.
    auto const column = [&](float width, Colour foot) {
        canvas.gradient({effect.at.x - width / 2, effect.at.y - high, width, high}, foot.faded(0), foot);
    };
    column(wide, colour.faded(0.55f * bright));
    column(wide * 0.36f, grey(1, 0.8f * bright));
    auto const kept = canvas.keep();
    canvas.scale(effect.at, 1, 0.4f);
    soft_disc(canvas, effect.at, wide, colour.faded(0.9f * bright));
}

void looks::sparks(Canvas& canvas, Effect const& effect)
{
    auto const kept = canvas.keep();
    // The tint is multiplied into the one already on the canvas, so whatever colours the whole
    // scene still counts.
    canvas.state.tint = canvas.state.tint * canvas.ink(effect.colour);
    effect.sparks.draw(canvas);
    canvas.state.tint = canvas.state.tint.faded(0.5f);
    canvas.state.glows = true; // they shine on bright ground, too
    effect.sparks.draw(canvas);
}

void looks::strip(Canvas& canvas, Effect const& effect)
{
    // This needs a painted effect to be set. shot(), in contrast, can do without one.
    PaintedEffect const& painted = *effect.painted;
    // A picture that is not centred stands with its lower edge on the point. With a frame 100 high
    // and a size of 0.5 it is lifted by 25.
    float const up = painted.centred ? 0 : painted.strip.frame_size.height / 2 * effect.size;
    Colour const tint = canvas.ink(effect.colour).faded(effect.fading());
    paint(canvas, painted, effect.at - Point{0, up}, effect.size, effect.age, tint);
}

void looks::shot(Canvas& canvas, Effect const& effect)
{
    Point const way = effect.to - effect.at;
    Point const here = effect.at + way * effect.done();
    if (!effect.painted) {
        canvas.disc(here, 9, canvas.ink(effect.colour).faded(0.25f));
        canvas.disc(here, 5, canvas.ink(effect.colour));
        return;
    }
    auto const kept = canvas.keep();
    canvas.turn(here, std::atan2(way.y, way.x));
    // A shot to the left is turned by more than a quarter, which would put it on its head. The
    // flip comes after the turn and so works across the line of flight.
    if (way.x < 0) // never upside down
        canvas.scale(here, 1, -1);
    paint(canvas, *effect.painted, here, 1, effect.age, {});
}

void paint_card(Canvas& canvas, Art const& art, Point middle, float size, Colour tint)
{
    // Sizes given to this function are factors on this one: 0.34 makes a card of 40.8 by 61.2.
    constexpr Size CARD{120, 180};
    canvas.picture(art, around(middle, CARD.width * size, CARD.height * size), tint);
}

void looks::thrown_card(Canvas& canvas, Effect const& effect)
{
    Point const here = effect.at + (effect.to - effect.at) * effect.done();
    auto const kept = canvas.keep();
    canvas.turn(here, effect.done() * WHOLE_TURN * 1.5f);
    paint_card(canvas, {"back", "sprites/cards"}, here, 0.16f, {});
}

void looks::dealt_card(Canvas& canvas, Effect const& effect)
{
    constexpr float FLIGHT = 0.35f;
    float const flown = std::min(1.0f, effect.age / FLIGHT);
    Point const here = effect.at + (effect.to - effect.at) * curved(Curve::out, flown);
    auto const kept = canvas.keep();
    // One whole turn, so the card lands upright. It is driven by the flight and not by the whole
    // life.
    canvas.turn(here, flown * WHOLE_TURN);
    // This is above 1 during the flight and is cut to 1 there, so the fading starts on arrival.
    // With a life of 1.35 the card is half faded at 0.85. The life has to be longer than the
    // flight.
    float const visible = std::min(1.0f, (effect.life - effect.age) / (effect.life - FLIGHT));
    paint_card(canvas, effect.art, here, 0.28f, canvas.ink(effect.colour).faded(visible));
}
