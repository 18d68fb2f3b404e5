// The login calendar: a gift for each day of play, in cycles of seven days. A missed day loses nothing.
#pragma once

#include "data/rewards.h"

inline constexpr int LOGIN_DAYS = 7;
inline constexpr int LOGIN_LEGENDARY_EVERY = 4; // cycles: then the weapon of the last day is legendary

// Both count from 0, as saves do.
Reward login_day_reward(int day, int cycle);
