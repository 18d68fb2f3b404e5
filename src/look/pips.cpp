/*
 * Draws two kinds of counting marks from a few stored numbers. PipBar's show brings its counts
 * into range, so that drawing can divide by them; up to 24 steps stand apart, more become one bar.
 * RankPips is measured by width_for with the constants that its draw uses, so the two must change
 * together.
 */
#include "look/pips.h"

#include "stage/stage.h"

#include <numbers>

namespace {

constexpr int MOST_APART = 24;
constexpr float GAP = 3;
constexpr float RADIUS = 3;

constexpr float DOT = 6;
constexpr float LONG = 15;
constexpr float NEXT = 2;
constexpr float RIM = 1.5f;

} // namespace

// --- PipBar ---

void PipBar::show(int total, int lit, int ghost)
{
    // At least one step, as the widths are divided by this. Ghosts get only the room that is left:
    // show(10, 8, 5) keeps 8 lit and 2 ghosts.
    total_ = std::max(1, total);
    lit_ = std::clamp(lit, 0, total_);
    ghost_ = std::clamp(ghost, 0, total_ - lit_);
}

PipBar& PipBar::ring(int pip)
{
    ring_ = pip;
    return *this;
}

PipBar& PipBar::paints(Paint lit, Paint back, Paint ring)
{
    lit_paint_ = lit;
    back_ = back;
    ring_paint_ = ring;
    return *this;
}

void PipBar::reset()
{
    ring_ = -1;
    paints(Ink::gold_fill);
}

void PipBar::draw(Canvas& canvas)
{
    float const pulse = 0.3f + 0.35f * stage().beat(std::numbers::pi_v<float> / 4);
    Colour const ghost = canvas.ink(lit_paint_).faded(pulse);
    if (total_ <= MOST_APART)
        draw_apart(canvas, ghost);
    else
        draw_merged(canvas, ghost);
}

void PipBar::draw_apart(Canvas& canvas, Colour ghost) const
{
    auto const count = static_cast<float>(total_);
    // Five pips on a width of 200 leave four gaps of 3, so each is (200 - 12) / 5 = 37.6 wide.
    float const wide = (rect().width - GAP * (count - 1)) / count;
    for (int i = 0; i < total_; ++i) {
        Rect const pip{rect().x + static_cast<float>(i) * (wide + GAP), rect().y, wide, rect().height};
        bool const next = i >= lit_ && i < lit_ + ghost_;
        canvas.fill(pip, i < lit_ ? canvas.ink(lit_paint_) : next ? ghost : canvas.ink(back_), RADIUS);
        if (i == ring_)
            canvas.outline(pip.inside({-1, -1, -1, -1}), canvas.ink(ring_paint_), 2, RADIUS + 1);
    }
}

void PipBar::draw_merged(Canvas& canvas, Colour ghost) const
{
    float const step = rect().width / static_cast<float>(total_);
    auto const until = [&](int pip) {
        return Rect{rect().x, rect().y, step * static_cast<float>(pip), rect().height};
    };
    canvas.fill(rect(), canvas.ink(back_), RADIUS);
    // Both parts start at the left edge, so the ghost goes first and the lit part then covers all
    // but the next steps.
    if (ghost_ > 0)
        canvas.fill(until(lit_ + ghost_), ghost, RADIUS);
    canvas.fill(until(lit_), canvas.ink(lit_paint_), RADIUS);
    // A line on the step's right edge stands in for the ring: with 50 steps on 200, ring 9 ends at
    // 40 and the line runs from 39 to 41.
    if (ring_ >= 0)
        canvas.fill({until(ring_ + 1).right() - 1, rect().y - 2, 2, rect().height + 4}, canvas.ink(ring_paint_));
}

// --- RankPips ---

float RankPips::width_for(int rank)
{
    // Rank 13 is 2 bars and 3 dots: 30 + 18, four gaps of 2 and a rim at both ends make 59.
    auto const bars = static_cast<float>(rank / 5);
    auto const dots = static_cast<float>(rank % 5);
    return bars * LONG + dots * DOT + std::max(0.0f, bars + dots - 1) * NEXT + 2 * RIM;
}

void RankPips::draw(Canvas& canvas)
{
    float x = rect().x + RIM;
    float const y = rect().middle().y;
    auto const pip = [&](float wide, float radius) {
        Rect const place{x, y - DOT / 2, wide, DOT};
        // The rim reaches 1.5 into the gap of 2, so it stays off the pip before it.
        canvas.fill(place.inside({-RIM, -RIM, -RIM, -RIM}), canvas.ink(Ink::dark), radius + (radius > 0 ? RIM : 0));
        canvas.fill(place, canvas.ink(Ink::light), radius);
        x += wide + NEXT;
    };
    for (int i = 0; i < rank_ / 5; ++i)
        pip(LONG, 0);
    for (int i = 0; i < rank_ % 5; ++i)
        pip(DOT, DOT / 2);
}
