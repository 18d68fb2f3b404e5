// The figures of the enchantress's blades.
#pragma once

#include "data/classes.h"

extern HealerClass const ENCHANTRESS;

constexpr SpellId spell_of(Blade blade)
{
    switch (blade) {
    case Blade::guard: return SpellId::blade_guard;
    case Blade::echo: return SpellId::blade_echo;
    default: return SpellId::blade_life;
    }
}
constexpr Blade blade_of(SpellId spell)
{
    switch (spell) {
    case SpellId::blade_guard: return Blade::guard;
    case SpellId::blade_echo: return Blade::echo;
    default: return Blade::life;
    }
}

// All blades. Shares are of each blow of their bearer.
inline constexpr double ENCHANT_RANK_SHARE = 0.01;
inline constexpr double ENCHANT_BLOW_CAP = 0.15; // of the bearer's health: no blow counts for more
inline constexpr double ENCHANT_REFRESH_SECONDS = 5;
inline constexpr double ENCHANT_OFFLINE_POWER = 20;

// blade_life
inline constexpr double LIFE_BLADE_SHARE = 0.3;
inline constexpr double LIFE_STRONG_SHARE = 0.35;
inline constexpr double LIFE_CRIT_CHANCE = 0.1;

// blade_guard
inline constexpr double ENCHANT_GUARD_CAP_POWER = 60; // how far its shields grow
inline constexpr double GUARD_STRONG_BONUS = 0.5;
inline constexpr double GUARD_SPIKES_RATIO = 0.2;
inline constexpr double GUARD_SHARE_RATIO = 0.5;

// blade_echo
inline constexpr double ECHO_BLADE_SHARE = 0.25;
inline constexpr double ECHO_BLADE_STRONG_SHARE = 0.3;
inline constexpr int ECHO_BLADE_PURE_BLOWS = 5;

// empower
inline constexpr double EMPOWER_HASTE = 0.2;
inline constexpr double EMPOWER_MULT = 2;
inline constexpr double EMPOWER_LONG_SECONDS = 3;
inline constexpr double EMPOWER_CALM_REGEN = 0.5;
inline constexpr double EMPOWER_WAR_BONUS = 0.15;

// arsenal and the ultimates that replace it
inline constexpr double ARSENAL_LONG_SECONDS = 4;
inline constexpr double ARSENAL_SHIELD_POWER = 30;
inline constexpr double ARSENAL_HASTE = 0.2;
inline constexpr double FORGE_SECONDS = 30;
inline constexpr double FORGE_MULT = 2;
inline constexpr double BASTION_RATIO = 0.25;

// The paths
inline constexpr double RUNES_SECONDS = 10;
inline constexpr double RUNES_BONUS = 0.2;
inline constexpr double EDGE_EMPOWER_BONUS = 0.1;
inline constexpr double EDGE_RUNE_BREAK_BONUS = 0.3;
inline constexpr double WARD_GUARD_BONUS = 0.5;
inline constexpr double WARD_SHIELD_BONUS = 0.3;
