// The smallest letters that can be read on this screen, in units. Whatever is too long for them is written in
// narrower ones, on two lines or with "…", never in smaller ones.
#pragma once

#include "stage/stage.h"

inline float least_letters(Stage const& stage)
{
    constexpr float PHONE = 720;  // units across, and at least 360 points
    constexpr float LETTERS = 18; // 9 points there
    bool const phone = std::min(stage.window().width, stage.window().height) <= PHONE;
    return phone ? LETTERS / stage.magnified() : 0;
}
