// A raven with a letter: it flies in over the fight, drops the letter into the mailbox and leaves. All of it follows
// from the time since it set out.
#pragma once

#include "look/sprites.h"
#include "stage/widget.h"

class Raven : public With<Raven> {
public:
    static constexpr float IN = 1.8f; // seconds of each part
    static constexpr float FALL = 0.3f;
    static constexpr float OUT = 1;

    void show(Sprites& sprites, double set_out, Point mailbox); // its middle

protected:
    void draw(Canvas& canvas) override;

private:
    bool painted() const;
    Point beak() const;
    void draw_bird(Canvas& canvas, Point at, float seconds) const;

    Sheet const* sheet_ = nullptr;
    double set_out_ = 0;
    Point mailbox_{};
};
