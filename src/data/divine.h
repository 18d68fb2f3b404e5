// The divine tree: permanent ranks bought with soul shards.
#pragma once

#include "data/table.h"

#include <algorithm>

struct Divine {
    DivineId id{};
    Text name{};
    Text desc{};  // takes the step of a rank
    int cost = 0; // soul shards for the first rank
    int cost_growth = 0;
    int max = 0;          // party nodes go on from there, see party_divine_cap()
    bool eternal = false; // opens once all others are at their `max`
};

std::span<Divine const> divine_tree();
Divine const* find_divine(DivineId id); // null also for what was withdrawn

constexpr int divine_cost(Divine const& node, int rank)
{
    return node.cost + node.cost_growth * rank;
}

// Withdrawn from the game: its ranks are paid back.
inline constexpr Divine REMOVED_AURA_DIVINE{.id = DivineId::aura, .cost = 3, .cost_growth = 2, .max = 5};

// What one rank gives
inline constexpr double DIVINE_GOLD_STEP = 0.25;
inline constexpr double DIVINE_XP_STEP = 0.2;
inline constexpr double DIVINE_HEAL_STEP = 0.1;
inline constexpr double DIVINE_MANA_STEP = 30;
inline constexpr double DIVINE_CHI_STEP = 10;
inline constexpr double DIVINE_OFFLINE_STEP = 0.1;
inline constexpr int DIVINE_HEAD_START_WAVES = 5;
inline constexpr double ETERNAL_GOLD = 0.02;
inline constexpr double ETERNAL_XP = 0.02;
inline constexpr double ETERNAL_HEAL = 0.01;

// The three party nodes keep pace: once all have reached a tier, the next one opens for all.
inline constexpr std::array PARTY_DIVINE_IDS{DivineId::party_hp, DivineId::party_dps, DivineId::party_heal};
inline constexpr double DIVINE_PARTY_STEP = 0.0025;
inline constexpr int PARTY_DIVINE_TIER = 100;
inline constexpr int PARTY_DIVINE_CAP = 1000;

constexpr int party_divine_cap(int lowest_rank)
{
    return std::min(PARTY_DIVINE_CAP, (1 + lowest_rank / PARTY_DIVINE_TIER) * PARTY_DIVINE_TIER);
}
static_assert(party_divine_cap(99) == 100 && party_divine_cap(100) == 200 && party_divine_cap(1000) == 1000);
