#include "player/game_state.h"

#include "data/deck.h"
#include "data/pearls.h"

namespace {

constexpr int MOST_ACTS = 1000; // nobody gets that far

bool is_better(DeckScore const& score, DeckWeek const& week)
{
    return score.floors > week.best || (score.floors == week.best && week.best > 0 && score.turns < week.turns);
}

int week_of_run(Json const& run)
{
    int week = -1;
    Fields::reader(run)("week", week);
    return week;
}

} // namespace

DeckScore deck_score(Json const& run)
{
    DeckScore score;
    score.act = 1;
    int floor = -1; // the room that the party stands in; its fight counts once it is won
    std::string phase;
    Json fight;
    Fields fields = Fields::reader(run);
    fields("act", score.act, {1, MOST_ACTS});
    fields("floor", floor, {-1, RD_FLOORS - 1});
    fields("phase", phase);
    fields("fight", fight);
    fields("turns", score.turns, at_least(0));
    fields("healer_class", score.healer_class);
    bool const fights = phase == "fight" || !fight.items.empty();
    score.floors = (score.act - 1) * RD_FLOORS + std::max(0, fights ? floor : floor + 1);
    return score;
}

void DeckWeekLasting::fields(Fields& f)
{
    if (f.reading() || rd_run.is(Json::Kind::object))
        f("rd_run", rd_run);
    if (!rd_run.find("map"))
        rd_run = {};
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
    int const now = current_week_number(state_.clock);
    int const played = data().rd_week.week;
    if (!period_over(state_.clock, played, -1, now))
        return;
    Data& data = edit();
    if (played > now) { // it came from a wrong clock: the best and the open run stay
        data.rd_week.week = now;
        move_to_week(data.rd_run, Json{static_cast<double>(now)});
        return;
    }
    if (data.rd_run.is(Json::Kind::object) && week_of_run(data.rd_run) == played)
        note_score(deck_score(data.rd_run));
    if (state_.well->artifacts_unlocked)
        data.rd_rewards.file(played, data.rd_week.best);
    data.rd_week = {};
    data.rd_week.week = now;
    data.rd_run = {};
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
    Json const* const phase = data().rd_run.find("phase");
    return data().rd_run.is(Json::Kind::object) && !(phase && phase->text == "over");
}

void DeckWeeks::rd_start(Json run)
{
    rd_refresh_week();
    if (data().rd_run.is(Json::Kind::object) && !rd_active())
        rd_finish();
    edit().rd_run = std::move(run);
    ++edit().rd_week.attempts;
    state_.save_soon();
}

void DeckWeeks::rd_store(Json run)
{
    edit().rd_run = std::move(run);
    state_.save_soon();
}

DeckScore DeckWeeks::rd_finish()
{
    if (!data().rd_run.is(Json::Kind::object))
        return {};
    Json const run = data().rd_run;
    rd_refresh_week(); // a run of last week counts there
    edit().rd_run = {};
    DeckScore score = deck_score(run);
    score.record = week_of_run(run) == data().rd_week.week && note_score(score);
    state_.save_soon();
    return score;
}

std::vector<int> DeckWeeks::rd_rewards_ready() const
{
    return data().rd_rewards.ready(state_.clock);
}

int DeckWeeks::claim_deck_reward(int week, int rank, int players)
{
    if (state_.waves.side_run_active() || !edit().rd_rewards.take(week))
        return 0;
    rank = std::max(0, rank);
    int const pearls = state_.well.add_pearls(rank_pearls(rank, players));
    edit().rd_reward_last = {
        .week = week, .rank = rank, .players = std::max(players, rank), .shards = 0, .pearls = pearls};
    RewardPaid const paid = data().rd_reward_last;
    state_.announcer.tell(state_.events.rd_reward_paid, paid);
    state_.save_soon();
    return pearls;
}
