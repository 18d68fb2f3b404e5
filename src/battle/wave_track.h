// The way to the next boss: a dot for each wave, with the healer's head over the one that is fought. At its end stand
// two flags: stay on this wave, and keep it after a defeat.
#pragma once

#include "stage/box.h"

class WaveTrack : public With<WaveTrack, Box> {
public:
    void show(Art const& healer, int wave, int floors = 0); // floors of a dungeon, where each has its boss

    // Named only while they are offered
    WaveTrack& hold(bool on, bool locked, Action press);
    WaveTrack& second_wind(bool on, Action press);

protected:
    Widths content_widths() const override { return {160, 600}; }
    float content_height(float) const override;
    void arrange() override;
    void draw(Canvas& canvas) override;
    void tick(float seconds) override { marker_.tick(seconds); }
    void reset() override;

private:
    Button& flag(ButtonStyle const& style, Art const& art, Action press, Colour tint);
    int dots() const;
    int first_wave() const;
    bool is_boss(int dot) const;
    int here() const; // the dot that is fought
    float x_of(int dot) const;
    void draw_dot(Canvas& canvas, int dot, float scale) const;

    Art healer_{};
    int wave_ = 1;
    int floors_ = 0;
    int flags_ = 0;
    bool holds_ = false;
    Glide marker_; // from the left edge
};
