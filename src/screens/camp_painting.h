// What is painted of the camp, and what moves in it by itself.
#pragma once

#include "stage/canvas.h"
#include "stage/widget.h"

// Around the painting, its edges go on; beside a wide screen's, mirrored copies of it.
class CampPainting : public With<CampPainting> {
public:
    void show(Rect const& scene) { scene_ = scene; }

protected:
    void draw(Canvas& canvas) override;

private:
    void draw_sketch(Canvas& canvas) const;
    void draw_sides(Canvas& canvas) const;

    Rect scene_{};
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
