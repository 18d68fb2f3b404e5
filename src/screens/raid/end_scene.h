// Everybody who fought in a raid or duo, as its end found them: the fallen lie, and who held out cheers.
#pragma once

#include "look/sprites.h"
#include "stage/widget.h"

struct LastStand {
    std::string folder{}; // of the figure
    bool stands = true;
};

struct Ending {
    std::vector<LastStand> party{};
    LastStand foe{}; // no folder: there was no single one
    bool well = false;
};

class EndScene : public With<EndScene> {
public:
    void show(Sprites& sprites, Ending const& ending);

protected:
    float content_height(float) const override { return 190; }
    void draw(Canvas& canvas) override;

private:
    void draw(Canvas& canvas, LastStand const& who, Point feet, float size, bool foe) const;

    Sprites* sprites_ = nullptr;
    Ending ending_;
};
