/*
 * Shows movement: entrances, pulses, turns, flashes, sparks and the strips of a figure. The
 * exhibits hold no clocks of their own. Those that repeat derive a key, a text or a frame from the
 * time of the stage, so they depend on being built again as time goes on. Small helpers place the
 * star and the sparks, and the table supplies the styles.
 */
#include "exhibits.h"

#include <numbers>

namespace {

constexpr float HALF_TURN = std::numbers::pi_v<float>;

Picture& star(Box& row)
{
    return row.picture({"icon_star"}, 44);
}

// Comes again every two seconds.
void again(Box& box, Kit& kit, Move const& from)
{
    // The whole number of two-second spans is the key: 0 until just before 2 seconds, then 1. A
    // new key means a new row with a new star, which makes its entrance afresh; under an unchanged
    // key the running one goes on.
    star(box.key(static_cast<int>(kit.stage.time() / 2)).row().height(50)).comes(from);
}

// The emitter is a small area of 40 by 8 in the middle of a dark panel, which leaves the particles
// room on each side.
void sparks(Box& box, SparkStyle const& style)
{
    box.column({.fill = Ink::dark, .radius = 8})
        .height(90)
        .pack(Align::centre)
        .add<Sparks>()
        .width(40)
        .height(8)
        .align(Align::centre)
        .show(style);
}

constexpr Exhibit MOTIONS[] = {
    {"Curves: each comes from the right",
     [](Box& box, Kit& kit) {
         for (Curve const curve :
              {Curve::straight, Curve::out, Curve::in, Curve::both, Curve::overshoot, Curve::spring})
             again(box, kit, {.shift = {400, 0}, .seconds = 1, .curve = curve});
     }},
    {"Fades, drops in, lies flat, turns, lights up",
     [](Box& box, Kit& kit) {
         again(box, kit, {.opacity = 0, .seconds = 0.8f});
         again(box, kit, {.opacity = 0, .zoom = 3, .seconds = 0.6f});
         again(box, kit, {.squash = 0, .seconds = 0.6f, .curve = Curve::overshoot});
         // Minus two half turns make one full turn, so the star ends as upright as it began.
         again(box, kit, {.turn = -2 * HALF_TURN, .seconds = 1});
         again(box, kit, {.tint = {3, 3, 3, 1}, .seconds = 0.6f});
     }},
    {"Pulses in step",
     [](Box& box, Kit&) {
         // One row and one duration for the three, so that their beats can be compared.
         Box& row = box.row().gap(16);
         star(row).pulses({.opacity = 0.3f, .seconds = 0.7f});
         star(row).pulses({.zoom = 1.2f, .seconds = 0.7f});
         star(row).pulses({.shift = {0, -8}, .seconds = 0.7f});
     }},
    {"A chevron turns; a goal said again changes nothing",
     [](Box& box, Kit&) {
         // Kept by the box from one build to the next. The button's action holds a reference to
         // it, so a local variable would be gone by the time of the click.
         bool& open = box.keep<bool>();
         Button& fold = box.button(PILL, [&open] { open = !open; });
         // States the goal at each build, not just after a click.
         fold.picture({"icon_chevron"}, 24).align(Align::centre).turn(open ? HALF_TURN : 0, 0.2f);
     }},
    {"Words that changed",
     [](Box& box, Kit& kit) { box.text(std::to_string(static_cast<int>(kit.stage.time())), VALUE).flashes(); }},
    {"Sparks", [](Box& box, Kit&) { sparks(box, {.count = 30}); }},
    {"Sparks: rising motes",
     [](Box& box, Kit&) {
         sparks(
             box,
             {.count = 14, .speed = 50, .least_speed = 20, .spread = 0.44f, .fall = -50, .first = rgb(0x5fd068)});
     }},
    {"Sparks: snow that was there before",
     [](Box& box, Kit&) {
         sparks(
             box,
             {.count = 40,
              .life = 6,
              .speed = 12,
              .least_speed = 5,
              .turn = HALF_TURN,
              .spread = 1.2f,
              .breathes = true,
              .ready = true});
     }},
    {"Sparks: coins, again and again",
     [](Box& box, Kit& kit) {
         // The key changes each second, which starts a new burst. With a life of 0.9 seconds the
         // coins are gone before the next one.
         sparks(
             box.key(static_cast<int>(kit.stage.time())),
             {.count = 24,
              .life = 0.9f,
              .speed = 200,
              .least_speed = 100,
              .spread = 0.7f,
              .fall = 260,
              .size = 7,
              .least_size = 4,
              .first = rgb(0xd9963f),
              .burst = true});
     }},
    {"A figure in each of its poses",
     [](Box& box, Kit& kit) {
         // Strips without frames are skipped, as they have no picture to give.
         Sheet const& sheet = kit.sprites.figure("mob_goblin");
         Box& row = box.wrap();
         for (Strip const& strip : sheet.strips)
             if (strip.frames > 0)
                 row.picture(strip.frame(static_cast<float>(kit.stage.time()), true), 96);
     }},
};

} // namespace

std::span<Exhibit const> motions()
{
    return MOTIONS;
}
