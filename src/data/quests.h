// Three quests a day and three contracts a week, the same for everybody, and what may strike in the middle of a wave.
#pragma once

#include "data/rewards.h"
#include "data/table.h"

struct Quest {
    QuestId id{};
    Text text{}; // takes the goal
    StatId stat{};
    double goal = 0; // growth of that counter since the quest was drawn
    Reward reward{};
};

std::span<Quest const> daily_quests();
std::span<Quest const> weekly_contracts();
Quest const* find_quest(QuestId id);

inline constexpr std::size_t DAILY_COUNT = 3;
inline constexpr double DAILY_GOLD_WAVES = 8;
inline constexpr std::size_t WEEKLY_CONTRACTS = 3;
inline constexpr int CONTRACT_SHARDS = 2;
inline constexpr int CONTRACT_BONUS_SHARDS = 3; // once all contracts of a week are claimed

std::array<QuestId, DAILY_COUNT> draw_daily_quests(std::string_view date); // "2026-10-05"
std::array<QuestId, WEEKLY_CONTRACTS> draw_contracts(int week);

// What may strike in the middle of a wave: an enemy in frenzy, one that hunts the healer, a cloud of poison.
struct FightEventRow {
    FightEvent id{};
    int min_wave = 1;
    double duration = 0; // seconds
    Text toast{};        // two lines; takes the enemy's name if there is one
};

std::span<FightEventRow const> fight_events();
FightEventRow const* find_fight_event(FightEvent id);

inline constexpr double EVENT_CHANCE = 0.35; // in each wave without a boss
inline constexpr double EVENT_DELAY_MIN = 3; // seconds from the start of the wave
inline constexpr double EVENT_DELAY_MAX = 8;
inline constexpr double EVENT_FRENZY_DAMAGE = 2;
