// What lies on a hero as long as something lasts.
#include "battle/looks.h"
#include "data/classes/scribe.h"
#include "stage/motion.h"

namespace {

float wave(float angle) // 0..1
{
    return 0.5f + 0.5f * std::sin(angle);
}

Colour const GOLD = rgb(0xffd65e);

void line(Canvas& canvas, Point from, Point to, float width, Colour colour)
{
    Point const way[] = {from, to};
    canvas.line(way, width, colour);
}

// Under what falls or rises: it throbs faster and faster.
struct Warning {
    // This grows from 0 to 1 over one cycle and then stays at 1: at age 1 of a cycle of 4 it is
    // 0.25. It must stay declared before throb, whose initialiser already reads it, and it needs a
    // cycle above 0.
    float urgency;
    float throb;
    Warning(Effect const& effect, float slow, float fast)
        : urgency{std::min(1.0f, effect.age / effect.cycle)}, throb{wave(effect.age * mix(slow, fast, urgency))}
    {}
};

} // namespace

void looks::bubble(Canvas& canvas, Effect const& effect)
{
    float const bright = effect.strength(0.05f);
    float const popped = std::min(1.0f, effect.age / 0.2f);
    float const away = 1 - popped;
    // The bubble pops open in 0.2 seconds. It starts at 0.4 of its size, overshoots a little
    // (1.045 halfway) and ends at exactly 1. The slow wobble after that starts at 1 as well, since
    // its sine begins at 0, so the size does not jump between the two.
    float const size = popped < 1 ? 1 - away * away * away * 0.6f + std::sin(popped * WHOLE_TURN / 2) * 0.12f
                                  : 1 + 0.025f * std::sin((effect.age - 0.2f) * 3);
    float const radius = effect.size;
    Colour const colour = canvas.ink(effect.colour);
    auto const kept = canvas.keep();
    canvas.scale(effect.at, size, size * effect.squash);
    canvas.disc(effect.at, radius, colour.faded(0.2f * bright));
    circle(canvas, effect.at, radius, 3, colour.faded(0.9f * bright));
    circle(canvas, effect.at, radius * 0.86f, 2, grey(1, 0.25f * bright));
    // The shine sits up and to the left of the middle, and its arc covers only the quarter turn
    // that faces the same way.
    Point const shine = effect.at - Point{0.28f, 0.28f} * radius;
    canvas.arc(shine, radius / 2, 0.525f * WHOLE_TURN, 0.775f * WHOLE_TURN, 3, grey(1, 0.8f * bright));
}

void looks::stars(Canvas& canvas, Effect const& effect)
{
    float const bright = effect.strength(0.15f);
    for (int i = 0; i < 3; ++i) {
        // The three stars keep a third of a turn between them and go round once in about 1.6
        // seconds.
        Point const way = towards(4 * effect.age + static_cast<float>(i) * WHOLE_TURN / 3);
        // A positive y is nearer to the viewer: a star in front counts 1, one behind the head 0.7.
        // Both its size and its brightness follow this, which gives the flat ring its depth.
        float const near = 0.7f + 0.3f * (way.y + 1) / 2;
        Point const middle = effect.at + Point{way.x, way.y * 0.35f} * effect.size;
        Point star[10];
        // Even corners lie at the full radius, odd ones at 0.45 of it, a tenth of a turn apart.
        // Taking off a quarter turn makes the first tip point straight up.
        for (int corner = 0; corner < 10; ++corner)
            star[corner] = middle +
                towards((static_cast<float>(corner) / 10 - 0.25f) * WHOLE_TURN) *
                    (5.5f * near * (corner % 2 ? 0.45f : 1.0f));
        Colour const colour[] = {canvas.ink(effect.colour).faded(bright * near)};
        canvas.polygon(star, colour);
    }
}

void looks::lava_pool(Canvas& canvas, Effect const& effect)
{
    Warning const warning{effect, 6, 18};
    float const bright = effect.strength(0.2f);
    // The pool starts at 0.55 of its size and reaches all of it when the cycle is over: for a size
    // of 100 it goes from 55 to 100.
    float const radius = effect.size * (0.55f + 0.45f * warning.urgency);
    Colour const colour = canvas.ink(effect.colour);
    {
        // The flattening has to end with this block, because the embers below rise upright and
        // must stay round.
        auto const kept = canvas.keep();
        canvas.scale(effect.at, 1, 0.36f);
        canvas.disc(effect.at, 1.25f * radius, colour.faded(bright * (0.18f + 0.12f * warning.throb)));
        canvas.disc(effect.at, radius, colour.faded(bright * (0.45f + 0.25f * warning.throb)));
        canvas.disc(effect.at, 0.55f * radius, {1, 0.82f, 0.35f, bright * (0.5f + 0.4f * warning.throb)});
        for (int i = 0; i < 5; ++i) {
            Point const crack = towards(static_cast<float>(i) * WHOLE_TURN / 5 + 0.4f) * radius;
            line(canvas, effect.at + crack * 0.5f, effect.at + crack * 1.2f, 2, {1, 0.9f, 0.5f, 0.8f * bright});
        }
    }
    for (int i = 0; i < 7; ++i) { // embers
        auto const part = static_cast<float>(i);
        // Each ember climbs from 0 to 1 and starts over, a seventh of the way apart from the next.
        // At the top it has faded to nothing, so its jump back to the ground is not seen.
        float const risen = std::fmod(effect.age * mix(0.8f, 1.6f, warning.urgency) + part / 7, 1.0f);
        // The sine only scatters the embers across the pool. It depends on the number of the ember
        // and not on time, so each rises in a column of its own.
        Point const ember = effect.at + Point{std::sin(2.3f * part) * 0.8f * radius, -70 * risen};
        canvas.disc(ember, 4 * (1 - 0.5f * risen), {1, 0.62f, 0.2f, bright * (1 - risen)});
        canvas.disc(ember, 2 * (1 - 0.5f * risen), {1, 0.95f, 0.6f, bright * (1 - risen)});
    }
}

void looks::rising_strip(Canvas& canvas, Effect const& effect)
{
    // strip() takes its scale from the effect, which is const here, so a copy carries the growing
    // one. The size that came with the effect is overwritten: it runs from 0.5 to 1 whatever was
    // set.
    Effect grown = effect;
    grown.size = mix(0.5f, 1, std::min(1.0f, effect.age / effect.cycle));
    strip(canvas, grown);
}

void looks::hammer_shadow(Canvas& canvas, Effect const& effect)
{
    Warning const warning{effect, 8, 22};
    float const bright = effect.strength(0.15f);
    // The shadow widens from 0.6 of its size to all of it and darkens as it does so, both driven
    // by urgency. Only the rim throbs.
    float const radius = effect.size * (0.6f + 0.4f * warning.urgency);
    Colour const dark{0.05f, 0.04f, 0.03f, bright};
    auto const kept = canvas.keep();
    canvas.scale(effect.at, 1, 0.34f);
    canvas.disc(effect.at, radius, dark.faded(0.3f + 0.35f * warning.urgency));
    canvas.disc(effect.at, 0.6f * radius, dark.faded(0.25f + 0.3f * warning.urgency));
    circle(canvas, effect.at, radius, 3, {1, 0.78f, 0.35f, bright * (0.35f + 0.5f * warning.throb)});
}

void looks::swarm(Canvas& canvas, Effect const& effect)
{
    // How far the insects stray from the middle, across and down. It is fixed: the size of the
    // effect plays no part here.
    constexpr Point REACH{18, 26};
    float const bright = effect.strength(0.2f);
    Colour const body = canvas.ink(effect.colour).faded(bright);
    Colour const outline{0.1f, 0.06f, 0.02f, bright};
    for (int i = 0; i < 8; ++i) {
        // The phase sets the eight apart. Since the way across and the way down run at different
        // speeds, 1.3 and 0.9, their paths are loops that keep shifting and not one circle.
        float const phase = 1.7f * static_cast<float>(i);
        float const across = 1.3f * effect.age + phase;
        float const down = 0.9f * effect.age + 1.3f * phase;
        // This is the derivative of the position used in move() below, so each insect faces the
        // way it flies. Whoever changes one of the two formulas must change the other.
        Point const way{1.3f * std::cos(across) * REACH.x, -0.9f * std::sin(down) * REACH.y};
        // Each insect needs its own keep(), or the moves and turns of one would carry over to the
        // next. The scale comes after the turn, so it stretches the body along its flight.
        auto const kept = canvas.keep();
        canvas.move(effect.at + Point{std::sin(across) * REACH.x, std::cos(down) * REACH.y});
        canvas.turn({}, std::atan2(way.y, way.x));
        canvas.scale({}, 1.3f, 0.85f);
        canvas.disc({}, 6, outline);
        canvas.disc({5, 0}, 3.4f, outline);
        canvas.disc({}, 4.8f, body);
        canvas.disc({5, 0}, 2.3f, body * grey(0.6f));
        canvas.fill({-3.5f, -0.5f, 6.5f, 1}, outline);
        canvas.disc({-1.5f, -2}, 1.3f, {0.95f, 0.8f, 0.5f, 0.8f * bright});
    }
}

void looks::shroud(Canvas& canvas, Effect const& effect)
{
    float const bright = effect.strength(0.25f);
    float const breath = 1 + 0.04f * std::sin(2.2f * effect.age);
    auto const kept = canvas.keep();
    canvas.scale(effect.at, 0.85f * breath, 1.05f * breath);
    canvas.disc(effect.at, effect.size, {0.08f, 0.09f, 0.16f, 0.38f * bright});
    for (int i = 0; i < 3; ++i) {
        auto const turn = static_cast<float>(i);
        // The angle falls with age, so the arcs run anticlockwise. Each spans 1.9 of the 2.09
        // radians in a third of a turn, and each lies 0.12 of the size further in than the one
        // before.
        float const from = -1.6f * effect.age + turn * WHOLE_TURN / 3;
        canvas.arc(
            effect.at, effect.size * (0.92f - 0.12f * turn), from, from + 1.9f, 4,
            canvas.ink(effect.colour).faded(0.85f * bright));
    }
    circle(canvas, effect.at, effect.size, 2, {0.05f, 0.06f, 0.12f, 0.6f * bright});
}

namespace {

constexpr float HIGH = 9; // of one half of an hourglass
constexpr float WIDE = 6;

// The sand runs down in two seconds, again and again.
void sand(Canvas& canvas, float age, Colour colour)
{
    // The part of the sand that has run through, from 0 to just under 1. At age 0.5 it is 0.25,
    // which leaves 5.625 of the 7.5 above and puts 1.875 below.
    float const run = std::fmod(age, 2.0f) / 2;
    float const top = (1 - run) * (HIGH - 1.5f);
    float const bottom = run * (HIGH - 1.5f);
    Colour const colours[] = {colour};
    // The neck is the origin. The width shrinks in step with the height, so the sand keeps
    // touching the sloping sides: at a height of 5.625 it reaches 3.75 to either side.
    Point const above[] = {{-WIDE * top / HIGH, -top}, {WIDE * top / HIGH, -top}, {}};
    Point const below[] = {{-WIDE * bottom / HIGH, HIGH}, {WIDE * bottom / HIGH, HIGH}, {0, HIGH - bottom}};
    // Sand no higher than half a unit is left out, above as well as below.
    if (top > 0.5f)
        canvas.polygon(above, colours);
    if (bottom > 0.5f)
        canvas.polygon(below, colours);
    // The stream falls from the neck to the tip of the heap, so it gets shorter as the heap grows.
    line(canvas, {}, {0, HIGH - bottom}, 1, colour);
}

void glass(Canvas& canvas, float bright)
{
    Colour const frame = rgb(0xc9a052, bright);
    for (float const y : {-HIGH - 1, HIGH + 1})
        line(canvas, {-WIDE - 1, y}, {WIDE + 1, y}, 2, frame);
    // One stroke draws the whole glass: top edge, slant to the lower left, bottom edge, slant
    // back. The slants cross at the origin, and that crossing is the neck, so the order of the
    // points matters.
    Point const sides[] = {{-WIDE, -HIGH}, {WIDE, -HIGH}, {-WIDE, HIGH}, {WIDE, HIGH}, {-WIDE, -HIGH}};
    canvas.line(sides, 1.5f, grey(1, 0.4f * bright));
}

Point bobbing(Effect const& effect, float pace)
{
    return effect.at + Point{0, 1.5f * std::sin(pace * effect.age)};
}

} // namespace

void looks::hourglass(Canvas& canvas, Effect const& effect)
{
    float const bright = effect.strength(0.15f);
    auto const kept = canvas.keep();
    // glass() and sand() draw around the origin, so the canvas has to be moved before they are
    // called.
    canvas.move(bobbing(effect, 2.5f));
    glass(canvas, bright);
    sand(canvas, effect.age, canvas.ink(effect.colour).faded(bright));
}

void looks::empty_hourglass(Canvas& canvas, Effect const& effect)
{
    auto const kept = canvas.keep();
    canvas.move(bobbing(effect, 2.5f));
    // Without sand, and at 0.55 of the strength, it looks spent next to the running one. The
    // colour of the effect is not used.
    glass(canvas, 0.55f * effect.strength(0.15f));
}

void looks::veil(Canvas& canvas, Effect const& effect)
{
    float const bright = effect.strength(0.2f);
    Colour const colour = canvas.ink(effect.colour);
    auto const kept = canvas.keep();
    canvas.scale(effect.at, 1, effect.squash);
    canvas.disc(effect.at, effect.size, colour.faded(0.28f * bright));
    circle(canvas, effect.at, effect.size, 2.5f, colour.faded(0.85f * bright));
    circle(canvas, effect.at, 0.9f * effect.size, 1.5f, grey(1, 0.3f * bright));
    for (int i = 0; i < 4; ++i) {
        auto const part = static_cast<float>(i);
        // The glints travel along the rim, one turn in about 7.9 seconds. They are drawn under the
        // same squash as the circles and so stay on it. Each twinkles one radian ahead of the one
        // before.
        Point const glint = towards(0.8f * effect.age + part * WHOLE_TURN / 4) * effect.size;
        canvas.disc(effect.at + glint, 2.5f, grey(1, wave(3 * effect.age + part) * bright));
    }
}

namespace {

// A turning circle with three ticks; those beside each other are not in step.
template <std::size_t N>
void glyph(Canvas& canvas, Effect const& effect, GlyphKind kind, Point const (&marks)[N][2])
{
    float const bright = effect.strength(0.2f);
    Colour const colour = rgb(glyph_colour(kind), bright);
    // The place of the glyph shifts its angle: two that lie 20 apart are 1.6 radians out of step.
    float const spin = 1.4f * effect.age + 0.08f * effect.at.x;
    auto const kept = canvas.keep();
    canvas.move(bobbing(effect, 2));
    canvas.disc({}, 8.5f, {0.07f, 0.09f, 0.2f, 0.55f * bright});
    // The arc leaves 0.22 of a turn open. That gap and the ticks are what let the turning be seen.
    canvas.arc({}, 7, spin, spin + 0.78f * WHOLE_TURN, 1.6f, colour.faded(0.95f));
    for (int i = 0; i < 3; ++i) {
        Point const way = towards(spin + static_cast<float>(i) * WHOLE_TURN / 3);
        line(canvas, way * 7, way * 9.5f, 1.3f, colour.faded(0.85f));
    }
    // Each mark is a stroke of its own with two ends, so a sign can be made of strokes that do not
    // join, as in the plus.
    for (Point const(&mark)[2] : marks)
        canvas.line(mark, 1.7f, mix(colour, grey(1, bright), 0.25f));
}

} // namespace

void looks::glyph_mend(Canvas& canvas, Effect const& effect)
{
    static constexpr Point PLUS[][2] = {{{0, -3.5f}, {0, 3.5f}}, {{-3.5f, 0}, {3.5f, 0}}};
    glyph(canvas, effect, GlyphKind::mend, PLUS);
}

void looks::glyph_ward(Canvas& canvas, Effect const& effect)
{
    static constexpr Point SHIELD[][2] = {
        {{-3.5f, -3}, {3.5f, -3}}, {{3.5f, -3}, {3, 1}}, {{3, 1}, {0, 4}}, {{0, 4}, {-3, 1}}, {{-3, 1}, {-3.5f, -3}}};
    glyph(canvas, effect, GlyphKind::ward, SHIELD);
}

void looks::glyph_rise(Canvas& canvas, Effect const& effect)
{
    static constexpr Point ARROW[][2] = {{{0, 4}, {0, -3.5f}}, {{-3, -0.5f}, {0, -3.5f}}, {{3, -0.5f}, {0, -3.5f}}};
    glyph(canvas, effect, GlyphKind::rise, ARROW);
}

void looks::blade(Canvas& canvas, Effect const& effect)
{
    // Blades side by side bob and glow out of step, by one radian for every 15 between them.
    float const phase = effect.at.x / 15;
    float const bright = effect.strength(0.1f);
    float const glow = 0.6f + 0.25f * std::sin(4 * effect.age + phase);
    Colour const heart[] = {canvas.ink(effect.colour).faded(0.9f * bright)};
    Colour const gold = GOLD.faded(bright);
    auto const kept = canvas.keep();
    canvas.move(effect.at + Point{0, 2 * std::sin(3 * effect.age + phase)});
    soft_disc(canvas, {}, 14, heart[0].faded(0.6f * glow));
    // The fifth point repeats the first to close the outline. The filled shape takes only the
    // first four.
    Point const diamond[] = {{0, -8}, {5.5f, 0}, {0, 8}, {-5.5f, 0}, {0, -8}};
    canvas.polygon(std::span{diamond}.first(4), heart);
    canvas.line(diamond, 1.6f, gold.faded(0.6f + 0.4f * glow));
    line(canvas, {0, -5}, {0, 5}, 1.4f, gold);
    line(canvas, {0, -1}, {3, -4}, 1.2f, gold);
    line(canvas, {0, 2}, {-3, -1}, 1.2f, gold);
}

void looks::held_card(Canvas& canvas, Effect const& effect)
{
    if (!effect.lasts()) // the next one is there already
        return;
    // In its first quarter second the card slides in from 10 to the left and 30 below.
    float const here = curved(Curve::out, std::min(1.0f, effect.age / 0.25f));
    // The bobbing starts only once the card has arrived, and starts at 0, so there is no jerk. It
    // then lifts the card by up to 4 and back every 1.6 seconds.
    float const bob = effect.age < 0.25f ? 0 : 2 - 2 * std::cos((effect.age - 0.25f) * WHOLE_TURN / 1.6f);
    Point const at = effect.at + Point{-10, 30} * (1 - here) - Point{0, bob};
    paint_card(canvas, effect.art, at, 0.34f, canvas.ink(effect.colour).faded(std::min(1.0f, effect.age / 0.2f)));
}
