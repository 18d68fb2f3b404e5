/*
 * Keeps the week's card run, its best score and the rewards of closed weeks. Each entry that
 * depends on the week calls rd_refresh_week first, which lets turn_week score the open run, file
 * the best and start afresh. A score enters the record only through note_score, so a run's end and
 * a week's end judge by the same rule.
 */
#include "player/game_state.h"

#include "data/deck.h"
#include "data/pearls.h"

namespace {

// More floors win; on equal floors, fewer turns do. Against a best of 5 floors in 20 turns, 5 in
// 18 is better and 5 in 20 is not. While the best is 0, a run without floors never counts.
bool is_better(DeckScore const& score, DeckWeek const& week)
{
    return score.floors > week.best || (score.floors == week.best && week.best > 0 && score.turns < week.turns);
}

} // namespace

void DeckWeekLasting::fields(Fields& f)
{
    // An absent run is left out when writing, but reading still has to ask for the field.
    if (f.reading() || rd_run.exists())
        f("rd_run", rd_run);
    f("rd_week", rd_week);
    rd_rewards.fields(f, "rd_rewards_due", "rd_week_settled");
    f("rd_reward_last", rd_reward_last);
}

void DeckWeeks::settle(Fields const*)
{
    rd_refresh_week();
}

void DeckWeeks::rd_refresh_week()
{
    if (period_over(state_.clock, data().rd_week.week, -1, current_week_number(state_.clock)))
        turn_week();
}

void DeckWeeks::turn_week()
{
    int const now = current_week_number(state_.clock);
    int const played = data().rd_week.week;
    Data& data = edit();
    if (played > now) { // it came from a wrong clock: the best and the open run stay
        data.rd_week.week = data.rd_run.week = now;
        return;
    }
    // The order matters: the open run may raise the best, the best is then filed under the old
    // week, and only after that are both wiped.
    if (data.rd_run.exists() && data.rd_run.week == played)
        note_score(deck::score(data.rd_run));
    if (state_.well->artifacts_unlocked)
        data.rd_rewards.file(played, data.rd_week.best);
    data.rd_week = {};
    data.rd_week.week = now;
    data.rd_run = DeckRun{};
}

bool DeckWeeks::note_score(DeckScore const& score)
{
    if (!is_better(score, data().rd_week))
        return false;
    edit().rd_week.best = score.floors;
    edit().rd_week.turns = score.turns;
    return true;
}

bool DeckWeeks::rd_active() const
{
    return data().rd_run.active();
}

void DeckWeeks::rd_start(ClassId healer_class)
{
    rd_refresh_week();
    // A run that is over but was never closed is scored here before the new one replaces it.
    if (data().rd_run.exists() && !rd_active())
        rd_finish();
    if (data().rd_week.week < current_week_number(state_.clock)) // without a connection the device names the week
        turn_week();
    bool const open = state_.ascension.healer_class_unlocked(healer_class);
    // Spreads the roll over 32 bits: 0.25 becomes 1073741824. The roll must stay below 1, since 2
    // to the 32nd does not fit the type.
    auto const seed = static_cast<std::uint32_t>(state_.random.roll() * 0x1p32);
    edit().rd_run = deck::new_run(data().rd_week.week, seed, open ? healer_class : state_.healer->healer_class);
    ++edit().rd_week.attempts;
    save();
}

DeckResult DeckWeeks::rd_finish()
{
    if (!data().rd_run.exists())
        return {};
    // Copied first, because the refresh below may wipe the stored run.
    DeckRun const run = data().rd_run;
    rd_refresh_week(); // a run of last week counts there
    edit().rd_run = DeckRun{};
    DeckResult result{deck::score(run), false, run.healer_class};
    // If a new week has begun, turn_week has already scored the run for its own; the comparison
    // keeps it out of the new week's record.
    result.record = run.week == data().rd_week.week && note_score(result);
    save();
    return result;
}

void DeckWeeks::save()
{
    state_.save_soon();
}

std::vector<int> DeckWeeks::rd_rewards_ready() const
{
    return data().rd_rewards.ready(state_.clock);
}

int DeckWeeks::claim_deck_reward(int week, int rank, int players)
{
    // take comes last in the test, so a claim refused during a side run leaves the reward in
    // place.
    if (state_.waves.side_run_active() || !edit().rd_rewards.take(week))
        return 0;
    rank = std::max(0, rank);
    int const pearls = state_.well.add_pearls(rank_pearls(rank, players));
    edit().rd_reward_last = {
        .week = week, .rank = rank, .players = std::max(players, rank), .shards = 0, .pearls = pearls};
    RewardPaid const paid = data().rd_reward_last;
    state_.announcer.tell(state_.events.rd_reward_paid, paid);
    save();
    return pearls;
}
