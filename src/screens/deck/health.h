// A hero's health in the card run, with his shield and what the next move would change.
#pragma once

#include "stage/widget.h"

class DeckHealth : public With<DeckHealth> {
public:
    struct Health {
        double now = 0;
        double most = 1;
        double shield = 0;
        double lost = 0;
        double gained = 0;
        double shield_after = 0;
    };
    void show(Health const& health);

protected:
    Widths content_widths() const override { return {40, 100}; }
    float content_height(float) const override { return 12; }
    void tick(float seconds) override { now_.tick(seconds); }
    void draw(Canvas& canvas) override;

private:
    Health health_;
    Glide now_; // as a share
};
