// The figures of the hemomancer's blood.
#pragma once

#include "data/classes.h"

extern HealerClass const HEMOMANCER;

// Her health pays her spells, whose costs count in hundredths of it. Her own damage gives it back.
inline constexpr double BLOOD_FLOOR = 0.2; // of her health: no spell takes her below it
inline constexpr double BLOOD_LIFESTEAL = 1;
inline constexpr double BLOOD_DRAW_PER_SECOND = 0.1; // of her health: so much damage feeds her

// blood_link
inline constexpr double LINK_SHARE = 0.6; // of her damage, to the linked hero
inline constexpr double LINK_STRONG_SHARE = 0.7;
inline constexpr double LINK_TWIN_SHARE = 0.5;
inline constexpr double LINK_BOIL_BONUS = 0.15;

// crimson_mist
inline constexpr double MIST_LONG_SECONDS = 3;
inline constexpr double MIST_HUNGER_BLOWS = 1; // each second

// blood_ward
inline constexpr double WARD_STRONG_BONUS = 0.3;
inline constexpr double WARD_MEND_RATIO = 0.15;
inline constexpr double WARD_SPIKES_RATIO = 0.3;

// bleed
inline constexpr double BLEED_DEEP_BONUS = 0.5;
inline constexpr double BLEED_GULP_MULT = 2;

// blood_pact and the ultimates that replace it
inline constexpr double PACT_STEAL_MULT = 2;
inline constexpr double PACT_LONG_SECONDS = 3;
inline constexpr double PACT_SHARE_RATIO = 0.2;
inline constexpr double PACT_WAR_BONUS = 0.2;
inline constexpr double SCARLET_TIDE_SECONDS = 6;
inline constexpr double SCARLET_TIDE_SHARE = 0.5;
inline constexpr double OFFERING_SHIELD = 3;

// The paths and the strike
inline constexpr double CRIMSON_BONUS = 0.25;
inline constexpr double VAMPIRE_STEAL_BONUS = 0.5;
inline constexpr double VAMPIRE_ATTACK_BONUS = 0.3;
inline constexpr double MARTYR_HP_BONUS = 0.3;
inline constexpr double MARTYR_WARD_BONUS = 0.3;
inline constexpr double HEMORRHAGE_BLOWS = 2;
inline constexpr double HEMORRHAGE_SECONDS = 5;
