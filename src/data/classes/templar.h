// The figures of the templar's faith, oath and shields.
#pragma once

#include "data/classes.h"

extern HealerClass const TEMPLAR;

// What her shields absorb and what she suffers for others becomes faith, which pays her strongest spells.
inline constexpr double FAITH_MAX = 100;
inline constexpr double FAITH_PER_PERCENT = 1; // of the party's average health

// faith_shield
inline constexpr double FAITH_STRONG_BONUS = 0.25;
inline constexpr double FAITH_ECHO_SHARE = 0.5;
inline constexpr double FAITH_FERVENT_BONUS = 0.5;

// consecration
inline constexpr double CONSECRATION_RATIO = 0.1; // of all damage
inline constexpr double CONSEC_LONG_SECONDS = 4;
inline constexpr double CONSEC_PURE_SECONDS = 2; // between two poisons that it lifts
inline constexpr double CONSEC_BURN_BLOWS = 0.5;

// oath
inline constexpr double OATH_SHARE = 0.3; // of a blow, to the templar
inline constexpr double OATH_STRONG_SHARE = 0.4;
inline constexpr double OATH_BREAK_RATIO = 0.25; // of her health: below it the oath breaks
inline constexpr double OATH_HEAL_BONUS = 0.25;
inline constexpr double OATH_MEND_RATIO = 0.2;
inline constexpr double OATH_IRON_RATIO = 0.2;

// sentence
inline constexpr double SENTENCE_HEAL_SHARE = 2; // of its damage
inline constexpr double SENTENCE_STRONG_BONUS = 0.5;
inline constexpr double SENTENCE_WIDE_SHARE = 0.5;
inline constexpr double SENTENCE_MUTE_SECONDS = 1;

// rampart and the ultimates that replace it
inline constexpr double RAMPART_RATIO = 0.25; // of all damage
inline constexpr double RAMPART_LONG_SECONDS = 2;
inline constexpr double RAMPART_MEND_POWER = 25;
inline constexpr double RAMPART_SPIKES_RATIO = 0.3;
inline constexpr double VERDICT_HEAL_SHARE = 0.4;
inline constexpr double ETERNAL_VOW_SHARE = 0.3;

// The paths and the strike
inline constexpr double BASTION_SHIELD_BONUS = 0.3;
inline constexpr double BASTION_FAITH_BONUS = 0.25;
inline constexpr double CRUSADE_SENTENCE_BONUS = 0.5;
inline constexpr double CRUSADE_ATTACK_BONUS = 0.3;
inline constexpr double VOW_OATH_SHARE = 0.45;
inline constexpr double VOW_HEAL_BONUS = 0.4;
inline constexpr double HAMMER_SHIELD_MULT = 2;
inline constexpr double HAMMER_SHIELD_CAP = 0.5; // of the hero's health
