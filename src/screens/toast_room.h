// Where messages have room on the page in front: over the arena between its tools, in the camp below the purse, else
// over the page's title, where nothing can be pressed.
#pragma once

#include "screens/toasts.h"

struct Game;

inline constexpr float LOW_ARENA = 560; // high: a hint below a lesson would hide heroes

ToastRoom toast_room(Game& game);
Rect banner_place(Game const& game); // below all that is told
