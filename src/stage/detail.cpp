#include "stage/detail.h"

#include <algorithm>

void Detail::frame(float seconds, float least)
{
    constexpr float WATCHED = 1.5f; // seconds; a single slow picture means nothing
    constexpr float SLOW = 22;      // pictures a second. Screens of 50 or 70 show 25 or 23 when 30 are wanted
    constexpr float STEP = 0.8f;
    time_ += seconds;
    ++frames_;
    if (time_ < WATCHED)
        return;
    bool const slow = static_cast<float>(frames_) < SLOW * time_;
    smooth_ = slow ? 0 : smooth_ + time_;
    if (slow && share_ > least) {
        share_ = std::max(least, share_ * STEP);
        patience_ *= 2; // what was too much will be too much again
    } else if (smooth_ > patience_ && share_ < 1) {
        share_ = std::min(1.0f, share_ / STEP);
        smooth_ = 0;
    }
    time_ = 0;
    frames_ = 0;
}
