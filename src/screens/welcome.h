// What greets the player after the start and after each return, one thing after the other: the report of the time
// away first, then a question about reminders, then the gift of the day. Both need the website's clock, which gets a
// moment to answer. Whoever has no name yet is then asked for it, once.
#pragma once

#include "base/signal.h"
#include "stage/stage.h"

class AwayReport;
struct Game;

class Welcome {
public:
    Welcome(Game& game, AwayReport& report);

    void player_returns(); // also at the start
    void show(Box& screen);
    bool gift_shows() const { return gift_shows_; }

private:
    void stop_waiting();
    bool is_quiet() const;
    bool ask_about_reminders(); // false: there is nothing to ask
    void offer_gift();
    void ask_name();

    Game& game_;
    AwayReport& report_;
    Timer clock_wait_; // what comes next is held back until it ends
    Timer system_wait_;
    bool waits_ = false;
    bool system_asks_ = false;
    bool gift_due_ = false;
    bool gift_open_ = false;
    bool gift_shows_ = false;
    bool asks_name_ = true;
    std::vector<Connection> connections_;
};
