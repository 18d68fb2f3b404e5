// The bestiary: the more of a family the party has slain, the better it fights them, and the more the book tells.
#pragma once

#include "data/table.h"

#include <string>
#include <vector>

struct BestiaryFamily {
    FamilyId id{};
    Text name{};
    EnemyId portrait{};
    std::array<int, 3> tiers{}; // kills that they need
    Text lore{};                // told from tier 1 on
    Text tip{};                 // from tier 3 on
};

inline constexpr int BESTIARY_TIERS = 3;
inline constexpr double BESTIARY_TIER_DAMAGE[] = {0, 0.03, 0.06, 0.1}; // more damage to the family, by tier
inline constexpr double BESTIARY_TIER_GUARD[] = {0, 0, 0.04, 0.08};    // less damage from it

std::span<BestiaryFamily const> bestiary(); // as the cards stand
BestiaryFamily const* find_family(FamilyId id);
int bestiary_tier_for(FamilyId id, int kills);
std::vector<std::string> bestiary_mechanics(FamilyId id); // what tier 2 tells: every member and what he does
