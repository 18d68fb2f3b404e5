// The figures of the illusionist's decoys, mirrors and mist.
#pragma once

#include "data/classes.h"

extern HealerClass const ILLUSIONIST;

// decoy: shares are of the hero's health
inline constexpr double DECOY_RANK_SHARE = 0.03;
inline constexpr double DECOY_LONG_SECONDS = 2;
inline constexpr double DECOY_BURST_BLOWS = 2;
inline constexpr double DECOY_AUTO_REFRESH_SECONDS = 1.5;

// mirror
inline constexpr double MIRROR_SHARE = 0.5; // sent back
inline constexpr double MIRROR_STRONG_SHARE = 0.8;
inline constexpr double MIRROR_RANK_SHARE = 0.03;
inline constexpr double MIRROR_GUARD_RATIO = 0.3;
inline constexpr double MIRROR_MEND_RATIO = 0.2;
inline constexpr double MIRROR_WIDE_SHARE = 0.5;

// mist
inline constexpr double MIST_CHANCE = 0.3;
inline constexpr double MIST_DENSE_CHANCE = 0.4;
inline constexpr double MIST_RANK_CHANCE = 0.01;
inline constexpr double MIST_CHANCE_CAP = 0.6;
inline constexpr double MIST_BOSS_SHARE = 0.5; // of the chance
inline constexpr double MIST_THICK_SECONDS = 3;
inline constexpr double MIST_MEND_RATIO = 0.05;

// dodge
inline constexpr double DODGE_FAST_SECONDS = 2;
inline constexpr double DODGE_COUNTER_BLOWS = 1;

// mirage and the ultimates that replace it
inline constexpr double MIRAGE_LONG_SECONDS = 4;
inline constexpr double MIRAGE_HEAL_RATIO = 0.1;
inline constexpr double MIRAGE_MEND_RATIO = 0.2;
inline constexpr double MIRAGE_BLIND_RATIO = 0.2;
inline constexpr double MIRROR_HALL_SHARE = 1;
inline constexpr double BALL_DECOY_SHARE = 0.5;

// The paths and the strike
inline constexpr double VEIL_MIST_BONUS = 0.1;
inline constexpr double VEIL_MIST_SECONDS = 3;
inline constexpr double GLASS_MIRROR_BONUS = 0.5;
inline constexpr double GLASS_SHATTER_BONUS = 0.3;
inline constexpr double MASK_DECOY_SHARE = 0.5;
inline constexpr double SHATTER_SECONDS = 2;
