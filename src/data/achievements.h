// Achievements: lifetime goals, each paid once; some give a title to wear.
#pragma once

#include "data/rewards.h"
#include "data/table.h"

// What an achievement counts: a counter of the game, or a value worked out when it is asked for.
struct Measure {
    StatId counter{};
    ComputedStat computed{};

    constexpr Measure() = default;
    constexpr Measure(StatId id) : counter{id} {}
    constexpr Measure(ComputedStat id) : computed{id} {}
};

struct Achievement {
    AchievementId id{};
    Measure stat{};
    double goal = 0;
    Reward reward{}; // soul shards or moon pearls
    Text name{};     // also the title, if it gives one
    Text desc{};
    ClassId class_id{}; // whose emblem it bears
    bool title = false;
};

std::span<Achievement const> achievements();
Achievement const* find_achievement(AchievementId id);
