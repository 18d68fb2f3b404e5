// Records and rewards of the card run. The run itself is a record that the room `deck` reads and plays.
#pragma once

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
    Json rd_run; // nothing: no run is open
    DeckWeek rd_week;
    WeekRewards rd_rewards;
    RewardPaid rd_reward_last;

    void fields(Fields& f);
};

struct DeckScore {
    int floors = 0;
    int turns = 0;
    int act = 0;
    bool record = false;
    ClassId healer_class{};
};

DeckScore deck_score(Json const& run);

class DeckWeeks : public Topic<DeckWeekLasting> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;
    void each_second() override { rd_refresh_week(); }

    void rd_refresh_week(); // scores an open run of last week, files the best
    bool rd_active() const;
    void rd_start(Json run); // a new one, as the rules of the cards make it
    void rd_store(Json run); // after each move
    DeckScore rd_finish();

    std::vector<int> rd_rewards_ready() const;              // closed weeks that are still unpaid
    int claim_deck_reward(int week, int rank, int players); // pearls paid

private:
    bool note_score(DeckScore const& score); // true: the week's best
};
