/*
 * Draws the daily quests and weekly contracts, measures them and pays for them. Nothing is counted
 * here: an entry remembers its statistic at the draw, and progress is the growth since.
 * each_second renews a list when its period is over and fills it up when it is short; settle does
 * the same after dropping unknown quests. A claim checks the entry, marks it and then pays, and
 * the weekly bonus waits until the whole list is claimed.
 */
#include "player/game_state.h"

#include "player/calendar.h"

namespace {

// A quest that a newer game no longer has makes room for another one; what was done for the others still counts.
template <std::size_t N>
void fill_up(std::vector<QuestEntry>& entries, std::array<QuestId, N> const& drawn, Stats const& stats)
{
    // Entries already there keep their baseline and claim. With A and C left and A, D, E drawn, D
    // is added and E finds the list full. A new entry starts from the counter as it is now, so
    // earlier deeds do not count for it.
    for (QuestId const id : drawn) {
        bool const there =
            std::any_of(entries.begin(), entries.end(), [id](auto const& each) { return each.id == id; });
        if (!there && entries.size() < N)
            entries.push_back({.id = id, .baseline = stats[find_quest(id)->stat]});
    }
}

QuestEntry* entry_at(std::vector<QuestEntry>& entries, int index)
{
    // The pointer leads into the vector and holds only until entries are added or removed.
    return index >= 0 && index < static_cast<int>(entries.size()) ? &entries[static_cast<std::size_t>(index)]
                                                                  : nullptr;
}

} // namespace

void Quests::settle(Fields const*)
{
    // Must come before anything else: the reward code follows find_quest without asking for null.
    // The refresh then fills the gaps at once.
    auto const unknown = [](QuestEntry const& entry) { return !find_quest(entry.id); };
    std::erase_if(edit().daily.quests, unknown);
    std::erase_if(edit().contracts.list, unknown);
    each_second();
}

void Quests::each_second()
{
    refresh_daily();
    refresh_contracts();
}

void Quests::refresh_daily()
{
    DailyQuests const& daily = data().daily;
    std::string const today = server_date(state_.clock);
    // The empty date stands for a list that was never drawn, as -1 does for the contracts.
    bool const over = period_over(state_.clock, daily.date, std::string{}, today);
    if (!over && daily.quests.size() >= DAILY_COUNT)
        return;
    if (over)
        edit().daily = {.date = today, .quests = {}};
    // daily refers to the stored data, so after a renewal this is the new date. In a list that was
    // merely short it is the old one, and the draw is made for the same day.
    fill_up(edit().daily.quests, draw_daily_quests(daily.date), state_.stats);
    state_.announcer.tell(Change::daily);
}

void Quests::refresh_contracts()
{
    WeeklyContracts const& contracts = data().contracts;
    int const week = current_week_number(state_.clock);
    bool const over = period_over(state_.clock, contracts.week, -1, week);
    if (!over && contracts.list.size() >= WEEKLY_CONTRACTS)
        return;
    // The new value also puts bonus back to false, which opens the bonus for the new week.
    if (over)
        edit().contracts = {.week = week, .list = {}};
    fill_up(edit().contracts.list, draw_contracts(contracts.week), state_.stats);
    state_.announcer.tell(Change::daily);
}

double Quests::progress(QuestEntry const& entry) const
{
    Quest const* const quest = find_quest(entry.id);
    // With a baseline of 120 and a goal of 50, a counter at 150 gives 30 and one at 200 gives 50,
    // not 80. A counter below its baseline gives 0.
    return quest ? std::clamp(state_.stats[quest->stat] - entry.baseline, 0.0, quest->goal) : 0;
}

bool Quests::done(QuestEntry const& entry) const
{
    Quest const* const quest = find_quest(entry.id);
    // An unknown quest is never done, whatever its progress says.
    return quest && progress(entry) >= quest->goal;
}

std::string Quests::daily_reward_text(QuestEntry const& entry) const
{
    Reward const reward = find_quest(entry.id)->reward;
    return reward.kind == RewardKind::shards ? fill("+1 éclat d'âme", {})
                                             : fill("+%s or", {Amount{state_.purse.reward_gold(reward)}});
}

bool Quests::has_claimable_daily() const
{
    auto const& quests = data().daily.quests;
    return std::any_of(quests.begin(), quests.end(), [&](auto const& each) { return !each.claimed && done(each); });
}

bool Quests::has_claimable_contract() const
{
    auto const& list = data().contracts.list;
    return contract_bonus_ready() ||
        std::any_of(list.begin(), list.end(), [&](auto const& each) { return !each.claimed && done(each); });
}

std::string Quests::claim_daily(int index)
{
    QuestEntry* const entry = entry_at(edit().daily.quests, index);
    // The null check stands before the two that read the entry. Nothing can be claimed during a
    // trial.
    if (state_.trial.trial_running() || !entry || entry->claimed || !done(*entry))
        return {};
    // The text is made from the purse as it stands before the payment. The claim is marked before
    // it too, so a second call comes back empty.
    std::string text = daily_reward_text(*entry);
    entry->claimed = true;
    state_.purse.pay_reward(find_quest(entry->id)->reward);
    state_.season.count_daily_point();
    state_.announcer.tell(Change::daily);
    state_.save_soon();
    return text;
}

std::string Quests::claim_contract(int index)
{
    QuestEntry* const entry = entry_at(edit().contracts.list, index);
    if (state_.trial.trial_running() || !entry || entry->claimed || !done(*entry))
        return {};
    entry->claimed = true;
    // Each contract pays the same number of shards; the reward in its quest is not used.
    return pay_contract(CONTRACT_SHARDS);
}

bool Quests::contract_bonus_ready() const
{
    WeeklyContracts const& contracts = data().contracts;
    // all_of is true for an empty list, which would otherwise earn the bonus before any contract
    // was drawn.
    return !contracts.bonus && !contracts.list.empty() &&
        std::all_of(contracts.list.begin(), contracts.list.end(), [](auto const& each) { return each.claimed; });
}

std::string Quests::claim_contract_bonus()
{
    if (state_.trial.trial_running() || !contract_bonus_ready())
        return {};
    edit().contracts.bonus = true;
    return pay_contract(CONTRACT_BONUS_SHARDS);
}

std::string Quests::pay_contract(int shards)
{
    // Checks nothing itself: the caller has already made sure of the claim and marked it.
    state_.purse.grant_shards(shards);
    state_.announcer.tell(Change::daily);
    return fill("+%d éclats d'âme", {shards});
}
