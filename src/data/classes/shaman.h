// The figures of the shaman's totems.
#pragma once

#include "data/classes.h"

extern HealerClass const SHAMAN;

// Each totem spell raises the totem of its element.
Element element_of(SpellId totem); // none: no totem
SpellId totem_of(Element element);

// rain_totem
inline constexpr double TOTEM_PULSE_SECONDS = 2;
inline constexpr double RAIN_POWER_BONUS = 0.25;
inline constexpr double RAIN_VIGOR_BONUS = 0.1;

// stone_totem
inline constexpr double STONE_RATIO = 0.2;
inline constexpr double STONE_THICK_RATIO = 0.3;
inline constexpr double STONE_RANK_CUT = 0.01;
inline constexpr double TOTEM_STONE_CAP = 0.6; // in a trance, too
inline constexpr double STONE_SHIELD_POWER = 25;
inline constexpr double STONE_QUAKE_SLOW = 0.15;

// wind_totem
inline constexpr double WIND_STRONG_HASTE = 0.1;
inline constexpr double WIND_CARRY_RATE = 1.25;
inline constexpr double WIND_EDGE_SHARE = 0.25;

// fire_totem
inline constexpr double TOTEM_FIRE_SECONDS = 1;
inline constexpr double FIRE_HOT_BONUS = 0.3;
inline constexpr double FIRE_MEND_RATIO = 0.3;
inline constexpr double FIRE_MEND_CAP = 0.025; // of the hero's health
inline constexpr double FIRE_WIDE_SHARE = 0.5;

inline constexpr double TOTEM_REFRESH_SECONDS = 5; // gambits raise a standing totem only in its last seconds

// trance and the ultimates that replace it
inline constexpr double TRANCE_MULT = 2;
inline constexpr double TRANCE_LONG_SECONDS = 3;
inline constexpr double TRANCE_HEAL_POWER = 25;
inline constexpr double TRANCE_STORM_BLOWS = 3;
inline constexpr double CHAIN_HASTE = 0.25;
inline constexpr double CHAIN_HASTE_SECONDS = 6;

// The paths and the strike
inline constexpr double TIDE_HEAL_BONUS = 0.25;
inline constexpr double TIDE_RAIN_SECONDS = 10;
inline constexpr double EARTH_STONE_BONUS = 0.1;
inline constexpr double EARTH_TOTEM_SECONDS = 5;
inline constexpr double STORM_FIRE_BONUS = 0.5;
inline constexpr double STORM_WIND_DAMAGE = 0.1;
inline constexpr double THUNDERBOLT_TOTEM_SECONDS = 3;
