// Who wants to stand where.
#pragma once

#include "battle/ground.h"

#include <span>

Slot front_slot(int place); // of a row, in party order; whoever comes later shares the last one
Slot back_slot(int place);
inline constexpr Slot BOSS_SLOT{0.75f, 0.76f};

// The first free one, else the one that the fewest take. A boss has other company around him.
Slot enemy_slot(bool beside_boss, std::span<Slot const> taken);
