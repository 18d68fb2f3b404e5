// Where messages have room on the page in front: over the arena between its tools, in the camp below the purse, in
// the card run beside its floor, else over the page's title, where nothing can be pressed.
#pragma once

#include "screens/toasts.h"

struct Game;

ToastRoom toast_room(Game& game);
bool has_room_for_hint(Game const& game); // below a lesson, where it hides no hero
Rect banner_place(Game const& game);      // below all that is told
