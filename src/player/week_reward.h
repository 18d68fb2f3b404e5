// What the boards of a week owe: closed weeks that wait to be paid, and the last payment, for the page that shows it.
#pragma once

#include "player/calendar.h"
#include "player/topic.h"

struct WeekReward {
    int week = -1;
    int best = 0;

    void fields(Fields& f);
};

struct RewardPaid {
    int week = -1; // none was paid yet
    int rank = 0;  // 0: not on the board
    int players = 0;
    int shards = 0;
    int pearls = 0;

    void fields(Fields& f);
};

// The weeks of one board, the oldest first. Each is filed once and paid once; the eight newest wait.
struct WeekRewards {
    std::vector<WeekReward> due;
    int settled = 0; // the newest week that was filed

    void file(int week, int best);
    std::vector<int> ready(ServerClock const& clock) const; // their boards are closed
    bool take(int week);                                    // false: it is not due
    void fields(Fields& f, std::string_view due_key, std::string_view settled_key);
};

// An open run that a wrong clock had dated ahead goes on in the present week.
void move_to_week(Json& run, Json const& week);
