// The wishing well: moon pearls become artifacts, and each artifact is a lasting bonus that grows with its stars.
#pragma once

#include "data/table.h"

#include <algorithm>

struct Artifact {
    BoonId id{};
    int tier = 0; // 0 rare, 1 epic, 2 legendary
    double value = 0;
    double star = 0; // added with each star
    Text name{};
    Text desc{};      // takes the bonus in percent
    Text star_desc{}; // of what the stars alone give
};

inline constexpr int ARTIFACT_TIERS = 3;
inline constexpr int ARTIFACT_STAR_MAX = 5;

std::span<Artifact const> artifacts();
Artifact const* find_artifact(BoonId id); // null also for boons that only trial cards give
std::span<Artifact const> artifacts_of_tier(int tier);
Text artifact_tier_name(int tier);  // heading of a collection
Text artifact_tier_label(int tier); // on a card
int artifact_rarity(int tier);      // of the weapons that wear the same colour

constexpr double artifact_value_at(Artifact const& artifact, int stars)
{
    return artifact.value + artifact.star * std::clamp(stars, 0, ARTIFACT_STAR_MAX);
}

// Wishes
inline constexpr int WISH_COST = 30;
inline constexpr int WISH_COST_STEP = 10; // dearer with each wish paid in the same week
inline constexpr int WISH_PITY = 50;      // this one is legendary when none before it was
inline constexpr std::array<double, ARTIFACT_TIERS> ARTIFACT_TIER_WEIGHTS{70, 25, 5};
inline constexpr std::array<int, ARTIFACT_TIERS> ARTIFACT_REFUNDS{5, 10, 30}; // pearls for one more than five stars
