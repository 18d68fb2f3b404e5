// What notches, system bars and the keyboard cover of the window.
#pragma once

#include "stage/shapes.h"

#include <string_view>

// Phones tell the safe part of the display. Edges of more than 15 % of the window are a mistake and count as none.
Edges edges_around(Rect const& safe, Rect const& window);

// A page in a browser measures itself: "top,bottom,height", and what the keyboard covers, as a share of the height.
Edges edges_of_page(std::string_view answer, float units_high);
