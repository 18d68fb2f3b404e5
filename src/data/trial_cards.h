// The cards of the weekly challenge: boons for the rest of an attempt. Taking one again raises it by a level.
#pragma once

#include "data/table.h"

struct TrialCard {
    enum class Growth { step, steady, compound };

    BoonId id{};
    int tier = 0;                // 0 common, 1 rare, 2 epic
    Growth growth{};             // `steady` ones do not grow with the depth of the attempt
    double value = 0;            // of each level
    double base = 0;             // before the first
    std::string_view fallback{}; // icon when its own is missing, "folder/name"
    Text name{};
    Text desc{};
};

std::span<TrialCard const> trial_cards();
TrialCard const* find_trial_card(BoonId id); // null for boons that only artifacts give
Text trial_tier_name(int tier);

double trial_card_value(TrialCard const& card, int level, double depth = 1); // 0 at level 0

inline constexpr int TRIAL_CARD_EVERY = 5; // waves
inline constexpr std::size_t TRIAL_CARD_CHOICES = 3;
inline constexpr int TRIAL_CARD_MAX_LEVEL = 4;
inline constexpr std::array<double, 3> TRIAL_TIER_WEIGHTS{55, 33, 12};
inline constexpr double TRIAL_DEPTH_GROWTH = 0;

// What cards do beside their value
inline constexpr double TRIAL_PURIFIER_SECONDS = 9; // between two acts, divided by the level
inline constexpr double TRIAL_PHOENIX_DELAY = 6;    // seconds
inline constexpr double TRIAL_PHOENIX_STEP = 1.2;   // less with each further level
inline constexpr double TRIAL_RALLY_RATIO = 0.7;
inline constexpr double TRIAL_FONT_RATIO = 0.5;
inline constexpr double TRIAL_EXECUTE_RATIO = 0.3;

// Most that a boon gives, be it a card's or an artifact's
inline constexpr double BOON_STONESKIN_CAP = 0.5;
inline constexpr double BOON_THRIFT_CAP = 0.6;
inline constexpr double TRIAL_RAMPART_CAP = 0.6;
inline constexpr double TRIAL_SWIFT_CAP = 0.6;
