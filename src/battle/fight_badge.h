// Says on a button whether the fight runs or rests.
#pragma once

#include "stage/box.h"

class FightBadge : public With<FightBadge> {
public:
    void show(bool paused);

protected:
    Widths content_widths() const override;
    float content_height(float) const override;
    void draw(Canvas& canvas) override;

private:
    bool paused_ = false;
};
