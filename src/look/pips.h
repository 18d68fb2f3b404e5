// Small marks that count: a bar of steps, and the rank of a weapon.
#pragma once

#include "look/inks.h"
#include "stage/widget.h"

// Steps done, the next ones pulsing, and a ring around the one that matters. Many steps become one bar.
class PipBar : public With<PipBar> {
public:
    void show(int total, int lit, int ghost = 0);
    PipBar& ring(int pip);
    PipBar& paints(Paint lit, Paint back = Ink::track, Paint ring = Ink::heal_fill);

protected:
    Widths content_widths() const override { return {40, 200}; }
    float content_height(float) const override { return 14; }
    void draw(Canvas& canvas) override;
    void reset() override;

private:
    void draw_apart(Canvas& canvas, Colour ghost) const;
    void draw_merged(Canvas& canvas, Colour ghost) const;

    int total_ = 1;
    int lit_ = 0;
    int ghost_ = 0;
    int ring_ = -1; // none
    Paint lit_paint_;
    Paint back_;
    Paint ring_paint_;
};

// Five ranks make a bar, the rest are dots.
class RankPips : public With<RankPips> {
public:
    void show(int rank) { rank_ = std::max(1, rank); }
    static float width_for(int rank);

protected:
    Widths content_widths() const override { return {width_for(rank_), width_for(rank_)}; }
    float content_height(float) const override { return 9; }
    void draw(Canvas& canvas) override;

private:
    int rank_ = 1;
};
