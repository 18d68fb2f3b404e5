// A card over the page, with what lies behind it dimmed. A press beside it closes it, as Escape and Back do.
#pragma once

#include "stage/box.h"

struct Game;
class Stage;

inline constexpr Colour VEIL{0.03f, 0.02f, 0.05f, 0.45f}; // over what lies behind
inline constexpr double DOUBLE_CLICK = 0.3;               // seconds in which nobody reads or decides

float page_shift(Stage const& stage); // of the page in front from the screen's middle: cards lie over it
Box& popup(Box& page, Game& game, float width, Action const& close, Where where = {});

bool just_came(Box& card, double seconds = 0.5); // a touch was meant for what lies behind it
void ignore_early_touch(Box& card);  // where it came by itself, also Escape and Back; said last, as the next one
void ignore_second_click(Box& card); // where a button asked for it, and an answer may lie under the finger
