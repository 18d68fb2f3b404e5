// The dungeon: five bosses in a row, a few waves weaker than the party's best.
#pragma once

#include "data/enemies.h"
#include "data/zones.h"

struct DungeonFloor {
    ZoneId zone{}; // whose rule holds; the backdrop is the dungeon's own
    EnemyId boss{};
    int offset = 0;               // waves below the run's level
    double seconds = 0;           // his health never asks for more of the party's damage
    int gold_enemies = 0;         // gold for so many
    std::array<int, 4> weights{}; // of the weapon's rarity, from common on; all 0: no weapon
    bool shard = false;           // the day's soul shard
};

inline constexpr int DUNGEON_FLOOR_COUNT = 5;
inline constexpr int DUNGEON_UNLOCK_WAVE = 25; // best wave ever
inline constexpr int DUNGEON_MIN_BASE = 20;
inline constexpr int DUNGEON_KEYS_PER_DAY = 3;
inline constexpr int DUNGEON_AD_KEYS_PER_DAY = 1;
inline constexpr double DUNGEON_BOSS_HP_MULT = 3.5;
inline constexpr int DUNGEON_DAILY_SHARDS = 1;
inline constexpr int DUNGEON_BACKDROPS = 3;

std::span<DungeonFloor const> dungeon_floors();
DungeonFloor const& dungeon_floor_def(int floor); // from 1 on; the first or the last beyond the ends
Enemy const& dungeon_boss(int floor);
Zone const& dungeon_zone(int floor);
std::string dungeon_backdrop(int floor);
int dungeon_floor_of(EnemyId boss);     // 0: on none
int dungeon_level(int base, int floor); // the wave whose strength the floor has
