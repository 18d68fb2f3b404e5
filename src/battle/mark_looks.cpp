// What the healers lay over the field: links, consecrated ground, mist, decoys, and the veil of a place's anger.
#include "battle/looks.h"

namespace {

// `at` is the upper left corner and `to` the lower right one. The other way round, width and
// height would be negative.
Rect area(Effect const& effect)
{
    return {effect.at.x, effect.at.y, effect.to.x - effect.at.x, effect.to.y - effect.at.y};
}

// A bead runs along it from one to the other.
void link(Canvas& canvas, Effect const& effect, Colour thread, Colour bead)
{
    float const bright = effect.fading();
    Point const way[] = {effect.at, effect.to};
    canvas.line(way, 9, thread.faded(0.25f * bright));
    // The thread pulses between 0.2 and 0.7 of its strength, while the broad stroke under it stays
    // steady.
    canvas.line(way, 3, thread.faded(bright * (0.45f + 0.25f * std::sin(4 * effect.age))));
    // The bead needs 1.25 seconds from `at` to `to`, then starts again at `at`.
    Point const here = effect.at + (effect.to - effect.at) * std::fmod(0.8f * effect.age, 1.0f);
    soft_disc(canvas, here, 9, bead.faded(0.5f * bright));
    canvas.disc(here, 3.5f, bead.faded(bright));
}

} // namespace

void looks::gold_link(Canvas& canvas, Effect const& effect)
{
    link(canvas, effect, {0.95f, 0.78f, 0.32f, 1}, {1, 0.92f, 0.6f, 0.95f});
}

void looks::blood_link(Canvas& canvas, Effect const& effect)
{
    link(canvas, effect, {0.77f, 0.12f, 0.23f, 1}, {0.9f, 0.15f, 0.25f, 0.9f});
}

void looks::consecration(Canvas& canvas, Effect const& effect)
{
    constexpr int CORNERS = 48;
    constexpr int SHAFTS = 6;
    Rect const party = area(effect);
    // Only the alpha of the effect's colour is used. The hues are fixed below.
    float const bright = canvas.ink(effect.colour).alpha * effect.fading();
    float const breath = 1 + 0.04f * std::sin(3 * effect.age);
    // Half the width and half the height of the ellipse. A party 400 wide gives 278, so the ground
    // reaches beyond it on both sides.
    Size const reach{(0.62f * party.width + 30) * breath, 22 * breath};
    Point const middle{party.middle().x, party.bottom() + 4};
    // Gives the point on the ellipse after that part of a turn. It has the flattening in it
    // already, so what uses it must be drawn outside the scaled block below.
    auto const edge = [&](float turn) {
        Point const way = towards(turn * WHOLE_TURN);
        return middle + Point{way.x * reach.width, way.y * reach.height};
    };
    {
        auto const kept = canvas.keep();
        canvas.scale(middle, 1, reach.height / reach.width);
        canvas.disc(middle, reach.width, {1, 0.9f, 0.55f, 0.14f * bright});
    }
    // One point more than there are corners: the last falls on the first and closes the line.
    Point ring[CORNERS + 1];
    for (int i = 0; i <= CORNERS; ++i)
        ring[i] = edge(static_cast<float>(i) / CORNERS);
    canvas.line(ring, 3, {1, 0.86f, 0.4f, 0.75f * bright});
    for (int i = 0; i < SHAFTS; ++i) {
        auto const part = static_cast<float>(i);
        // The shafts wander along the edge, once round in 12.5 seconds, and each swells between 12
        // and 24 in height at its own moment.
        Point const foot = edge(part / SHAFTS + 0.08f * effect.age);
        float const high = 18 + 6 * std::sin(2 * effect.age + part);
        canvas.gradient(
            {foot.x - 1.5f, foot.y - high, 3, high}, {1, 0.95f, 0.7f, 0}, {1, 0.95f, 0.7f, 0.7f * bright});
    }
}

void looks::mist(Canvas& canvas, Effect const& effect)
{
    constexpr int WISPS = 7;
    Rect const party = area(effect);
    float const bright = canvas.ink(effect.colour).alpha * effect.fading();
    for (int i = 0; i < WISPS; ++i) {
        auto const part = static_cast<float>(i);
        float const along = part / (WISPS - 1);
        float const drift = 14 * std::sin(0.5f * effect.age + 1.7f * part);
        // The remainder scatters the heights without chance, so a wisp keeps its height from one
        // drawing to the next: the first gets 0.2 of the range, the middle one 0.75. Only the
        // drift moves them sideways.
        Point const middle{
            party.x - 20 + (party.width + 40) * along + drift,
            party.bottom() - 8 - 0.55f * party.height * std::fmod(3.1f * along + 0.2f, 1.0f)};
        float const wide = 46 + 10 * std::sin(0.7f * effect.age + part);
        auto const kept = canvas.keep();
        // Dividing by the width cancels it out, so each wisp reaches 28.8 up and down however
        // broad it is just now.
        canvas.scale(middle, 1, 18 / wide);
        soft_disc(canvas, middle, 1.6f * wide, {0.88f, 0.92f, 0.96f, 0.8f * bright});
    }
}

void looks::colour_veil(Canvas& canvas, Effect const& effect)
{
    canvas.fill(area(effect), canvas.ink(effect.colour).faded(effect.strength(0.3f)));
}

void looks::decoy(Canvas& canvas, Effect const& effect)
{
    Strip const& idle = effect.sheet->strip(Pose::idle);
    // The picture follows the age of the effect, so a decoy moves in its own time. The sheet has
    // to be set.
    Rect const place = effect.sheet->place(idle, effect.at, effect.size);
    canvas.picture(idle.frame(effect.age, true), place, canvas.ink(effect.colour).faded(effect.fading()));
}
