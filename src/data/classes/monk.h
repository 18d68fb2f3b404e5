// The figures of the monk's palms, gifts and guard.
#pragma once

#include "data/classes.h"

extern HealerClass const MONK;

// His own unit strikes with the larger of his fists and a share of the fighters' average.
inline constexpr double MONK_DPS = 9;
inline constexpr double MONK_ATTACK_SHARE = 0.8;

// life_palm
inline constexpr double PALM_LONG_SECONDS = 4;
inline constexpr double PALM_FIRE_BONUS = 0.3;

// chi_wave
inline constexpr int CHI_WAVE_BOUNCES = 3; // the first hero included
inline constexpr double CHI_WAVE_FALLOFF = 0.75;
inline constexpr double CHI_WAVE_OFFLINE_HEALS = 2.3; // all bounces together
inline constexpr double WAVE_SHOCK_BLOWS = 1;

// transfer
inline constexpr double TRANSFER_GAIN = 1.5;
inline constexpr double TRANSFER_CHEAP_RATIO = 0.15;
inline constexpr double TRANSFER_MIGHT_RATIO = 0.3;
inline constexpr double TRANSFER_MIGHT_SECONDS = 6;
inline constexpr double TRANSFER_BOND_SHARE = 0.5;
inline constexpr double TRANSFER_BOND_SECONDS = 6;

// tiger_guard
inline constexpr double GUARD_IRON_RATIO = 0.5;
inline constexpr double GUARD_GLARE_SLOW = 0.2;
inline constexpr double GUARD_GLARE_SECONDS = 4;

// meditation and the ultimates that replace it
inline constexpr double MEDITATION_WAKE_SECONDS = 5;
inline constexpr double MEDITATION_WAKE_SPEED = 2;
inline constexpr double FISTS_SECONDS = 6;
inline constexpr double FISTS_SPEED = 4;
inline constexpr double SHELL_RATIO = 0.6;

// The paths
inline constexpr double CRANE_HEAL_BONUS = 0.25;
inline constexpr double TIGER_DAMAGE_BONUS = 0.5;
inline constexpr double TIGER_HEAL_RATIO = 0.15;
inline constexpr double TURTLE_HP_BONUS = 0.3;
