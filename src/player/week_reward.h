// What the weekly boards owe: closed weeks that wait to be paid, and the last payment, for the page that shows it.
#pragma once

#include "player/calendar.h"
#include "player/topic.h"

inline constexpr int TRIAL_REWARDS_KEPT = 8;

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
