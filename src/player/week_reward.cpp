/*
 * Keeps the list of weeks whose reward is still owed, and reads and writes it in the save. A week
 * enters through file, is listed by ready once the server clock has reached the start of the
 * following week, and leaves through take. The settled mark stays behind when a week leaves, so a
 * paid week cannot be filed again. After reading, the list is filtered before settled is raised to
 * match it.
 */
#include "player/week_reward.h"

#include <algorithm>

constexpr std::size_t REWARDS_KEPT = 8;

namespace {

void week_field(Fields& f, int& week) // files name a week "W2974"
{
    // Serves both directions: when f reads, it replaces id, and the last line turns that back into
    // a number.
    std::string id = week < 0 ? std::string{} : week_id(week);
    f("week", id);
    week = week_of_id(id);
}

} // namespace

void WeekReward::fields(Fields& f)
{
    week_field(f, week);
    f("best", best, at_least(0));
}

void RewardPaid::fields(Fields& f)
{
    week_field(f, week);
    f("rank", rank, at_least(0));
    f("players", players, at_least(0));
    f("shards", shards, at_least(0));
    f("pearls", pearls, at_least(0));
}

void WeekRewards::file(int week, int best)
{
    // Weeks must come in rising order: once 12 is filed, a call for 11 or 12 does nothing, even
    // with a higher best.
    if (week <= settled || best <= 0)
        return;
    due.push_back({week, best});
    settled = week;
    if (due.size() > REWARDS_KEPT)
        due.erase(due.begin());
}

std::vector<int> WeekRewards::ready(ServerClock const& clock) const
{
    std::vector<int> weeks;
    for (WeekReward const& reward : due)
        if (clock.now() >= week_start(reward.week + 1))
            weeks.push_back(reward.week);
    return weeks;
}

bool WeekRewards::take(int week)
{
    return std::erase_if(due, [&](WeekReward const& reward) { return reward.week == week; }) > 0;
}

void WeekRewards::fields(Fields& f, std::string_view due_key, std::string_view settled_key)
{
    f(due_key, due);
    f(settled_key, settled, at_least(0));
    if (!f.reading())
        return;
    std::vector<WeekReward> valid;
    for (WeekReward const& reward : due) {
        bool const is_new =
            std::none_of(valid.begin(), valid.end(), [&](auto const& other) { return other.week == reward.week; });
        // Of two entries for the same week the first one stays.
        if (reward.week >= 0 && reward.best > 0 && is_new && valid.size() < REWARDS_KEPT)
            valid.push_back(reward);
    }
    due = std::move(valid);
    // Without this, a save whose settled lags behind its list would let a listed week be filed a
    // second time.
    for (WeekReward const& reward : due)
        settled = std::max(settled, reward.week);
}

void move_to_week(Json& run, Json const& week)
{
    for (std::size_t i = 0; i < run.keys.size(); ++i)
        if (run.keys[i] == "week")
            run.items[i] = week;
}
