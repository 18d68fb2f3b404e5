// What lies behind the fight.
#pragma once

#include "battle/ground.h"
#include "stage/canvas.h"

void draw_backdrop(Canvas& canvas, Ground const& ground); // without a painting, hills under an evening sky
void draw_floor(Canvas& canvas, Ground const& ground);    // for whoever fits floors to paintings
