// The zones of the way, twenty waves each, and the rule that each but the first brings along.
#pragma once

#include "data/table.h"

// The text of its id names its backdrop, its thumbnail and its music.
struct Zone {
    ZoneId id{};
    int from = 1; // its first wave
    ZoneRule rule{};
    double interval = 0; // seconds of fighting between two pulses of the rule; 0: it always holds
    Text name{};
    Text rule_name{};
    Text rule_desc{};
};

std::span<Zone const> zones();
Zone const& zone_def(ZoneId id); // the first zone for `none`
Zone const& zone_for_wave(int wave);
Zone const* zone_after(int wave); // the one that comes next; null in the last

// The rules. Ratios are shares of a hero's health; the texts of the zones tell them in words, so change both.
inline constexpr double THORNS_RATIO = 0.03;
inline constexpr double ROCKFALL_STUN = 2;
inline constexpr double SILENCE_SECONDS = 5;
inline constexpr double ROYAL_GUARD_MULT = 1.25; // on the health and damage of every enemy
inline constexpr double LAVA_WARNING = 3;
inline constexpr double LAVA_RATIO = 0.3;
inline constexpr double SCARAB_DURATION = 10;
inline constexpr double SCARAB_RATIO_PER_SECOND = 0.03;
inline constexpr double DARKNESS_DURATION = 20;
inline constexpr double DARKNESS_ABSORB_RATIO = 0.3;
inline constexpr double DARKNESS_RATIO_PER_SECOND = 0.015;
inline constexpr double THIN_AIR_SECONDS = 4;
inline constexpr double THIN_AIR_COST_MULT = 1.5;
inline constexpr double BLIZZARD_SECONDS = 5;
inline constexpr double BLIZZARD_SPEED = 0.7;
inline constexpr double VOID_HP_RATIO = 0.1;
inline constexpr double CARNIVORE_SECONDS = 6;
inline constexpr double CARNIVORE_RATIO_PER_SECOND = 0.04;
inline constexpr double CARNIVORE_FREE_RATIO = 0.2; // one heal of that much sets the hero free
inline constexpr double STEAM_HAMMER_WARNING = 2;
inline constexpr double STEAM_HAMMER_RATIO = 0.2;
inline constexpr double STEAM_HAMMER_HEALTHY = 0.8; // above it the hammer does half
inline constexpr double RESONANCE_SECONDS = 4;
inline constexpr double RESONANCE_BOUNCE = 0.5;
inline constexpr double RESONANCE_DAMAGE_MULT = 1.25;
