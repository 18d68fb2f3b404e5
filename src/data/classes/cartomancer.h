// The figures of the cartomancer's cards.
#pragma once

#include "data/classes.h"

extern HealerClass const CARTOMANCER;

Arcana arcana_of(SpellId card); // none: no card

inline constexpr double CARD_FIRST_DRAW = 2; // seconds
inline constexpr double CARD_DRAW_SECONDS = 6;
inline constexpr double RAID_CARD_DRAW_SECONDS = 12;

// So many cards of the same arcana make a grand one: it reaches the whole party.
inline constexpr int GRAND_ARCANA_EVERY = 3;
inline constexpr int GRAND_ARCANA_EVERY_ARCANA = 2;
inline constexpr double GRAND_SUN_MULT = 2;

inline constexpr double ARCANA_RANK_SHARE = 0.003; // of strength and chariot

// strength
inline constexpr double STRENGTH_LONG_SECONDS = 5;
inline constexpr double STRENGTH_LEECH_RATIO = 0.1;

// chariot
inline constexpr double CHARIOT_FAST_HASTE = 0.1;
inline constexpr double CHARIOT_GUARD_RATIO = 0.15;
inline constexpr double CHARIOT_TRAMPLE_SHARE = 0.25;

// tower
inline constexpr double TOWER_STRONG_BONUS = 0.3;
inline constexpr double TOWER_REFUGE_RATIO = 0.2;
inline constexpr double TOWER_BOLT_BLOWS = 3;

// sun
inline constexpr double SUN_POWER_BONUS = 0.3;
inline constexpr double SUN_RISE_SHARE = 0.4;
inline constexpr double SUN_RISE_SECONDS = 4;
inline constexpr double SUN_SCORCH_BLOWS = 2;

// wheel
inline constexpr double WHEEL_LUCK_POWER = 15;
inline constexpr double WHEEL_FATE_BLOWS = 3;

// The paths
inline constexpr double STARS_BONUS = 0.25;
inline constexpr double FATE_RATIO = 0.1;
inline constexpr double FATE_SECONDS = 5;
