// A ring that breathes around a widget, with an arrow.
#pragma once

#include "stage/widget.h"

class Pointing : public With<Pointing> {
public:
    void show(Widget const& target);

protected:
    void draw(Canvas& canvas) override;

private:
    Rect target_{};
    float side_ = 0; // on which the arrow stands
};
