// What quests, the calendar, the season and the boards promise.
#pragma once

#include "data/ids.h"

enum class RewardKind : std::uint8_t { none, gold, shards, pearls, weapon, skin };

struct Reward {
    RewardKind kind{};
    double amount = 0; // gold is promised in waves of it, at the run's best wave; of a weapon: its rarity
    ClassId skin{};    // whose

    bool operator==(Reward const&) const = default;
};
