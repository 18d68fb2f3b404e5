// A short quake of the whole picture. A new one goes on from where the last one stands.
#pragma once

#include "base/random.h"
#include "stage/shapes.h"

#include <array>

class Shake {
public:
    void start(float strength); // at most so far from its place
    void tick(float seconds);
    bool running() const { return leg_ < LEGS; }
    Point offset() const;

private:
    static constexpr int LEGS = 5;
    static constexpr float LEG = 0.04f; // seconds

    std::array<Point, LEGS + 1> way_{};
    int leg_ = LEGS;
    float age_ = 0; // of the leg
    Random random_;
};
