/*
 * Keeps the table of dungeon floors; boss, zone and level are read through dungeon_floor_def(),
 * which clamps the floor number into the table, while the backdrop only cycles with the number.
 */
#include "data/dungeon.h"

namespace {

using Z = ZoneId;
using E = EnemyId;

// clang-format off
constexpr std::array FLOORS{
    //           zone        boss             offset seconds gold  weapon             shard
    DungeonFloor{Z::forest, E::rat_king,         10,   40,   40,   {},                false},
    DungeonFloor{Z::cave,   E::bone_golem,        8,   45,    0,   {0, 70, 25,  5},   false},
    DungeonFloor{Z::swamp,  E::raven_sorcerer,    6,   50,   60,   {},                false},
    DungeonFloor{Z::ruins,  E::vault_guardian,    4,   55,    0,   {0, 45, 45, 10},   false},
    DungeonFloor{Z::castle, E::basilisk,          2,   65,    0,   {0,  0, 80, 20},   true},
};
// clang-format on
static_assert(FLOORS.size() == DUNGEON_FLOOR_COUNT);

} // namespace

std::span<DungeonFloor const> dungeon_floors()
{
    return FLOORS;
}

DungeonFloor const& dungeon_floor_def(int floor)
{
    return FLOORS[static_cast<std::size_t>(std::clamp(floor, 1, DUNGEON_FLOOR_COUNT) - 1)];
}

Enemy const& dungeon_boss(int floor)
{
    // Dereferenced unchecked, so each boss in FLOORS has to be one that find_enemy() knows.
    return *find_enemy(dungeon_floor_def(floor).boss);
}

Zone const& dungeon_zone(int floor)
{
    return zone_def(dungeon_floor_def(floor).zone);
}

std::string dungeon_backdrop(int floor)
{
    // The second modulo keeps the turn from going negative: floor 4 gives 0, so dungeon_1 again,
    // and floor 0 gives 2.
    int const turn = ((floor - 1) % DUNGEON_BACKDROPS + DUNGEON_BACKDROPS) % DUNGEON_BACKDROPS;
    return "dungeon_" + std::to_string(turn + 1);
}

int dungeon_floor_of(EnemyId boss)
{
    for (int floor = 1; floor <= DUNGEON_FLOOR_COUNT; ++floor)
        if (dungeon_floor_def(floor).boss == boss)
            return floor;
    return 0;
}

int dungeon_level(int base, int floor)
{
    // With a base of 20 the first floor has level 10 and the last 18.
    return std::max(1, base - dungeon_floor_def(floor).offset);
}
