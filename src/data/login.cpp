/*
 * Picks the gift for a day of the calendar, with a rarer weapon in some cycles.
 */
#include "data/login.h"

#include <algorithm>

namespace {

using enum RewardKind;

constexpr std::array<Reward, LOGIN_DAYS> LOGIN_REWARDS{
    {{gold, 5}, {gold, 8}, {gold, 10}, {shards, 1}, {gold, 12}, {gold, 15}, {weapon, 2}}};

constexpr Reward LEGENDARY_WEAPON{weapon, 3};

} // namespace

Reward login_day_reward(int day, int cycle)
{
    // Cycles 3, 7 and 11 are legendary, since (3 + 1) % 4 is 0; day 6 of cycle 0 gives the plain
    // weapon.
    bool const legendary = day >= LOGIN_DAYS - 1 && (cycle + 1) % LOGIN_LEGENDARY_EVERY == 0;
    return legendary ? LEGENDARY_WEAPON : LOGIN_REWARDS[static_cast<std::size_t>(std::clamp(day, 0, LOGIN_DAYS - 1))];
}
