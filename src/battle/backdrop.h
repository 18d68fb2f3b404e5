// What lies behind the fight.
#pragma once

#include "battle/ground.h"
#include "stage/canvas.h"

// While a painting is still fetched, the one shown last stays; without any, there are hills under an evening sky.
void draw_backdrop(Canvas& canvas, Ground const& ground, Art& shown);
void draw_floor(Canvas& canvas, Ground const& ground); // for whoever fits floors to paintings
