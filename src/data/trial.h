// The weekly challenge: its four rules, what its ranks pay, and the cards that an attempt collects.
#pragma once

#include "data/rewards.h"
#include "data/table.h"

#include <algorithm>
#include <cmath>

struct ChallengeRuleRow {
    ChallengeRule id{};
    Text name{};
    Text desc{};
    Text short_desc{};
};

std::span<ChallengeRuleRow const> challenge_rules();
ChallengeRuleRow const& challenge_rule_of_week(int week); // the same for everybody, in turn

inline constexpr double CHALLENGE_HORDE_HP = 1.4;
inline constexpr double CHALLENGE_FURY_DAMAGE = 1.3;
inline constexpr double CHALLENGE_SCARCE_MANA_REGEN = 0.6;

// Ranks. The tiers are the first three places, the top tenth, and everybody else; the card run uses them, too.
inline constexpr std::array TRIAL_RANK_SHARDS{5, 4, 3, 2, 1};
inline constexpr std::array TRIAL_RANK_SHARES{0.1};

int trial_rank_tier(int rank, int players); // rank 0: not on the board
int trial_rank_reward(int rank, int players);

inline constexpr int TRIAL_FORMAT = 2; // of its rules: records of an older one no longer count
inline constexpr double TRIAL_XP_MULT = 3;

// The level at which a wave's enemies are made, in place of its number.
inline constexpr double TRIAL_LEVEL_START = 1;
inline constexpr double TRIAL_LEVEL_PER_WAVE = 0.45;
inline constexpr double TRIAL_LEVEL_CURVE = 0.004;

inline int trial_fight_level(int wave)
{
    double const passed = wave - 1;
    double const level = TRIAL_LEVEL_START + passed * TRIAL_LEVEL_PER_WAVE + passed * passed * TRIAL_LEVEL_CURVE;
    return std::max(1, static_cast<int>(std::lround(level)));
}

// Fury: a wave that lasts makes the party strike harder and harder.
inline constexpr double TRIAL_FURY_DELAY = 20;
inline constexpr double TRIAL_FURY_PER_SECOND = 0.05;

constexpr double trial_fury(double seconds)
{
    return 1 + std::max(0.0, seconds - TRIAL_FURY_DELAY) * TRIAL_FURY_PER_SECOND;
}
static_assert(trial_fury(20) == 1 && trial_fury(30) == 1.5);
