// What is painted of the camp, and what moves in it by itself.
#pragma once

#include "stage/canvas.h"
#include "stage/widget.h"

// Around the painting, its edges go on; far beside it, a blurred copy.
class CampPainting : public With<CampPainting> {
public:
    void show(Rect const& scene, bool wide)
    {
        scene_ = scene;
        wide_ = wide;
    }

protected:
    void draw(Canvas& canvas) override;

private:
    void draw_sketch(Canvas& canvas) const;
    void draw_sides(Canvas& canvas) const;

    Art painting() const;
    void stretch(Canvas& canvas, Rect const& part, Rect const& band, Colour tint) const;

    Rect scene_{};
    bool wide_ = false;
};

class Flames : public With<Flames> {
protected:
    void tick(float seconds) override { time_ += seconds; }
    void draw(Canvas& canvas) override;

private:
    float time_ = 0;
};

class WellWater : public With<WellWater> {
protected:
    void draw(Canvas& canvas) override;
};
