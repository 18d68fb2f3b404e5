/*
 * Moves an offset through random waypoints around its starting point, with a smaller bound for
 * each leg than for the one before.
 */
#include "battle/shake.h"

void Shake::start(float strength)
{
    // Read before leg_ and age_ are reset, or the picture would jump.
    Point const from = offset();
    way_[0] = from;
    for (int leg = 0; leg < LEGS; ++leg) {
        float const far = strength * (1 - static_cast<float>(leg) / LEGS);
        auto const aside = [&] { return static_cast<float>(random_.between(-1, 1)) * far; };
        way_[static_cast<std::size_t>(leg) + 1] = from + Point{aside(), aside()};
    }
    leg_ = 0;
    age_ = 0;
}

void Shake::tick(float seconds)
{
    // A long tick can pass several legs: 0.1 s from the start passes two and leaves about 0.02.
    for (age_ += seconds; running() && age_ >= LEG; age_ -= LEG)
        ++leg_;
}

Point Shake::offset() const
{
    if (!running())
        return {};
    auto const leg = static_cast<std::size_t>(leg_);
    return way_[leg] + (way_[leg + 1] - way_[leg]) * (age_ / LEG);
}
