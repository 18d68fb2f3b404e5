// One of the bestiary, alive: it breathes, and now and then it shows what it can do.
#pragma once

#include "look/figures.h"
#include "look/sprites.h"
#include "stage/widget.h"

class Creature : public With<Creature> {
public:
    void show(Sprites& sprites, Figure const& figure);

protected:
    Widths content_widths() const override { return {60, 140}; }
    float content_height(float) const override { return 96; }
    void tick(float seconds) override;
    void draw(Canvas& canvas) override;

private:
    void next_pose();

    Sheet const* sheet_ = nullptr;
    Colour tint_{};
    float size_ = 1;
    Pose pose_ = Pose::idle;
    float time_ = 0; // of the pose
    float rest_ = 0; // until it shows something again
    std::size_t shown_ = 0;
};
