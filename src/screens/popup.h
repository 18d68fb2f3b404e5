// A card over the page, with what lies behind it dimmed. A press beside it closes it, as Escape and Back do.
#pragma once

#include "stage/box.h"

struct Game;
class Stage;

inline constexpr Colour VEIL{0.03f, 0.02f, 0.05f, 0.45f}; // over what lies behind

float page_shift(Stage const& stage); // of the page in front from the screen's middle: cards lie over it
Box& popup(Box& page, Game& game, float width, Action const& close, Where where = {});

bool just_came(Box& card);          // a touch was meant for what lies behind it
void ignore_early_touch(Box& card); // where it came by itself; said last
