/*
 * Shows the draw of an artifact as a light that jumps from cell to cell of a grid. Where the light
 * is follows from the elapsed time alone: wheel_light turns seconds into a cell, so the widget
 * keeps just a target and a clock. show sets these up, tick moves the clock and reports the
 * landing, and draw paints from the same calculation.
 */
#include "screens/well/wheel.h"

#include "screens/collection.h"
#include "stage/stage.h"

namespace {

constexpr int COLUMNS = 6;
constexpr float ICON = 52;
constexpr float CELL = ICON + 12;
constexpr float GAP = 6;
constexpr float RADIUS = 10;

constexpr int TURNS = 1;
constexpr float FAST = 0.03f; // seconds of the first step, and of the last one
constexpr float SLOW = 0.26f;
constexpr float EASE = 4;
constexpr float FLASH = 0.35f;
constexpr float HOLD = 0.55f;

constexpr Colour IDLE{0.6f, 0.6f, 0.66f, 1};
constexpr Colour LIT{1.35f, 1.3f, 1.2f, 1};
constexpr Colour LIGHT{1, 0.92f, 0.6f, 1};
constexpr Colour LIT_FILL{0.32f, 0.25f, 0.16f, 0.95f};
constexpr float BLAZE = 2.4f;

int rows()
{
    // Rounds up, so that a part-filled last row counts: 13 artifacts give 18 / 6 = 3 rows.
    return (static_cast<int>(artifacts().size()) + COLUMNS - 1) / COLUMNS;
}

float side(int cells)
{
    return static_cast<float>(cells) * (CELL + GAP) - GAP;
}

} // namespace

WheelLight wheel_light(int cells, int target, float seconds)
{
    // One full round, then on to the target, with the first cell counted as a step. With 20 cells
    // and target 3 there are 24 steps, and the last, step 23, lights 23 % 20 = 3.
    int const steps = TURNS * cells + target + 1;
    for (int step = 0; step < steps; ++step) {
        float const way = static_cast<float>(step) / static_cast<float>(std::max(1, steps - 1));
        // Each step uses up its own time, and the one that takes seconds below zero is still lit.
        // The fourth power keeps the pace quick for long: halfway, a step lasts 0.03 + 0.23 / 16,
        // about 0.044 s.
        seconds -= FAST + (SLOW - FAST) * std::pow(way, EASE);
        if (seconds < 0)
            return {.cell = step % cells};
    }
    return {.cell = target, .landed = true, .since = seconds};
}

void WishWheel::show(BoonId drawn, Action landed)
{
    if (is_new())
        time_ = 0;
    auto const all = artifacts();
    auto const found =
        std::find_if(all.begin(), all.end(), [drawn](Artifact const& each) { return each.id == drawn; });
    // An id that is not found falls back to the first cell.
    target_ = found == all.end() ? 0 : static_cast<int>(found - all.begin());
    landed_ = std::move(landed);
}

bool WishWheel::ended() const
{
    return light().since >= FLASH + HOLD;
}

Widths WishWheel::content_widths() const
{
    return {side(COLUMNS), side(COLUMNS)};
}

float WishWheel::content_height(float) const
{
    return side(rows());
}

void WishWheel::tick(float seconds)
{
    // Comparing the light on both sides of the clock's move calls landed_ once per run, even when
    // one long tick skips several steps.
    bool const before = light().landed;
    time_ += seconds;
    if (!before && light().landed)
        landed_();
    if (ended())
        stage().refresh();
}

void WishWheel::draw(Canvas& canvas)
{
    WheelLight const now = light();
    for (int cell = 0; cell < static_cast<int>(artifacts().size()); ++cell)
        if (cell != now.cell)
            draw_cell(canvas, cell, now);
    draw_cell(canvas, now.cell, now); // its light lies over the others
}

void WishWheel::draw_cell(Canvas& canvas, int cell, WheelLight const& light) const
{
    Artifact const& artifact = artifacts()[static_cast<std::size_t>(cell)];
    Colour const tier = tier_colour(artifact.tier);
    Rect const place{
        rect().x + static_cast<float>(cell % COLUMNS) * (CELL + GAP),
        rect().y + static_cast<float>(cell / COLUMNS) * (CELL + GAP), CELL, CELL};
    Rect const icon = around(place.middle(), ICON, ICON);
    Art const art{to_text(artifact.id), "artifacts"};
    if (cell != light.cell) {
        canvas.fill(place, TILE_FILL, RADIUS);
        canvas.outline(place, tier.faded(0.5f), 2, RADIUS);
        canvas.picture(art, icon, IDLE);
        return;
    }
    auto const kept = canvas.keep();
    if (light.landed)
        canvas.state.tint = canvas.state.tint * grey(mix(BLAZE, 1, std::min(1.0f, light.since / FLASH)));
    canvas.shadow(place, light.landed ? tier.faded(0.9f) : LIGHT.faded(0.7f), light.landed ? 16 : 10, RADIUS);
    canvas.fill(place, LIT_FILL, RADIUS);
    canvas.outline(place, light.landed ? tier : LIGHT, 3, RADIUS);
    canvas.picture(art, icon, LIT);
}
