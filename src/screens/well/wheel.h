// The wheel of a wish. A light runs once around all artifacts and on to the one that was drawn, ever slower.
#pragma once

#include "data/artifacts.h"
#include "stage/widget.h"

struct WheelLight {
    int cell = 0; // the one that is lit
    bool landed = false;
    float since = 0; // seconds since it landed
};
WheelLight wheel_light(int cells, int target, float seconds); // so long after the start

class WishWheel : public With<WishWheel> {
public:
    void show(BoonId drawn, Action landed);
    bool ended() const; // the result can be shown

protected:
    Widths content_widths() const override;
    float content_height(float) const override;
    void tick(float seconds) override;
    void draw(Canvas& canvas) override;

private:
    WheelLight light() const { return wheel_light(static_cast<int>(artifacts().size()), target_, time_); }
    void draw_cell(Canvas& canvas, int cell, WheelLight const& light) const;

    int target_ = 0;
    float time_ = 0;
    Action landed_;
};
