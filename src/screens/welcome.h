// What greets the player after the start and after each return, one thing after the other: the report of the time
// away first, then the gift of the day. Both need the website's clock, which gets a moment to answer.
#pragma once

#include "base/signal.h"
#include "stage/stage.h"

struct Game;

class Welcome {
public:
    explicit Welcome(Game& game);

    void player_returns(); // also at the start
    void show(Box& screen);

private:
    void stop_waiting();
    bool is_quiet() const;
    void offer_gift();

    Game& game_;
    Timer clock_wait_; // what comes next is held back until it ends
    bool waits_ = false;
    bool gift_due_ = false;
    bool gift_open_ = false;
    std::vector<Connection> connections_;
};
