// What lies beside the game on very wide windows: the place of the fight, blurred and dim.
#pragma once

#include "stage/canvas.h"
#include "stage/widget.h"

class SideBands : public With<SideBands> {
public:
    void show(std::string_view painting, float width);

protected:
    void draw(Canvas& canvas) override;

private:
    std::string painting_;
    float width_ = 0; // of each
};
