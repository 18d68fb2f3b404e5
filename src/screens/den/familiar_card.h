// One familiar: what it does, what the next level brings, and whether it comes along.
#pragma once

#include "data/familiars.h"
#include "stage/widget.h"

class Box;
struct Game;

void familiar_card(Box& page, Game& game, Familiar const& familiar, Action const& close);

inline constexpr Colour NOT_ADOPTED{0.45f, 0.45f, 0.5f, 0.75f}; // what its picture is multiplied with
