// Seasons: one month each, with thirty tiers of gifts on a free and a premium track.
#pragma once

#include "data/rewards.h"
#include "data/table.h"

#include <string>

inline constexpr int SEASON_TIERS = 30;
inline constexpr int SEASON_POINTS_PER_TIER = 3;
inline constexpr int SEASON_POINTS_DAILY = 1;       // for a claimed quest, at most three a day
inline constexpr int SEASON_POINTS_ACHIEVEMENT = 2; // once in a season for each
inline constexpr int SEASON_SKIN_PEARLS = 100;      // instead of a skin that the player owns

constexpr int season_tier_at(int points)
{
    return points / SEASON_POINTS_PER_TIER < SEASON_TIERS ? points / SEASON_POINTS_PER_TIER : SEASON_TIERS;
}
static_assert(season_tier_at(89) == 29 && season_tier_at(90) == 30 && season_tier_at(1000) == 30);

// What a tier gives. `skin` is the season's class skin, `none` when the player has it already.
Reward season_tier_reward(int tier, bool premium, ClassId skin);

ClassId season_skin_class(std::string_view season_id); // of "2026-10"; the first of the rotation for anything else
Text month_name(int month);                            // 1 to 12
std::string season_title(int month);

// Speed of the fight: the season pass gives one more.
inline constexpr int SPEED_FREE_MAX = 2;
inline constexpr int SPEED_PASS_MAX = 3;
inline constexpr int OFFLINE_SPEED_MAX = 2;
