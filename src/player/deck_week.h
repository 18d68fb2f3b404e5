// The card run of the week, its records and rewards.
#pragma once

#include "deck/run.h"
#include "player/topic.h"
#include "player/week_reward.h"

struct DeckWeek {
    int week = -1;
    int best = 0;  // floors
    int turns = 0; // of the best run
    int attempts = 0;

    void fields(Fields& f)
    {
        f("week", week, at_least(-1));
        f("best", best, at_least(0));
        f("turns", turns, at_least(0));
        f("attempts", attempts, at_least(0));
    }
};

struct DeckWeekLasting {
    static constexpr Life LIFE = Life::lasting;
    DeckRun rd_run;
    DeckWeek rd_week;
    WeekRewards rd_rewards;
    RewardPaid rd_reward_last;

    void fields(Fields& f);
};

struct DeckResult : DeckScore {
    bool record = false; // the week's best
    ClassId healer_class{};
};

class DeckWeeks : public Topic<DeckWeekLasting> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;
    void each_second() override { rd_refresh_week(); }

    void rd_refresh_week(); // scores an open run of last week, files the best
    bool rd_active() const;
    void rd_start(ClassId healer_class); // one that is not open yet: the player's own
    DeckResult rd_finish();

    template <class Rule> // each move is saved: rd_move([&](DeckRun& run) { return deck::enter_room(run, node); })
    auto rd_move(Rule rule)
    {
        auto const told = rule(edit().rd_run);
        save();
        return told;
    }

    std::vector<int> rd_rewards_ready() const;              // closed weeks that are still unpaid
    int claim_deck_reward(int week, int rank, int players); // pearls paid

private:
    void turn_week();
    bool note_score(DeckScore const& score); // true: the week's best
    void save();
};
