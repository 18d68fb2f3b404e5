// The figures of the druid's blooms, bark and roots.
#pragma once

#include "data/classes.h"

extern HealerClass const DRUID;

// bloom
inline constexpr int BLOOM_MAX_STACKS = 3;
inline constexpr double BLOOM_LONG_SECONDS = 4;
inline constexpr double POLLEN_RATIO = 0.5; // of what all stacks heal in a second
inline constexpr double SEED_DANGER_RATIO = 0.35;

// shower
inline constexpr double SHOWER_BLOOM_BONUS = 0.5; // on whoever carries blooms
inline constexpr double SHOWER_POWER_BONUS = 0.3;
inline constexpr double SHOWER_DEW_MANA = 4;
inline constexpr double SHOWER_STORM_BLOWS = 2;

// bark
inline constexpr double BARK_RATIO = 0.3;
inline constexpr double BARK_THICK_RATIO = 0.4;
inline constexpr double BARK_RANK_CUT = 0.02;
inline constexpr double BARK_CAP = 0.6;
inline constexpr double BARK_THORNS_RATIO = 0.2;
inline constexpr double BARK_VIGOR_BONUS = 0.2;

// entangle
inline constexpr int ENTANGLE_ROOT_TARGETS = 2;
inline constexpr double ENTANGLE_LONG_SECONDS = 1;
inline constexpr double ENTANGLE_DRAIN_POWER = 3;
inline constexpr double ENTANGLE_THORNS_BLOWS = 1;

// burst and the ultimates that replace it
inline constexpr double BURST_RANK_STEP = 0.1;
inline constexpr double BURST_WILD_BLOWS = 1.5; // for each bloom
inline constexpr int FOREST_BLOOMS = 3;

// The paths and the strike
inline constexpr double GROVE_HEAL_BONUS = 0.25;
inline constexpr double BRAMBLE_DAMAGE_RATIO = 0.6;
inline constexpr double VINES_SLOW = 0.2;
inline constexpr double VINES_SECONDS = 4;
