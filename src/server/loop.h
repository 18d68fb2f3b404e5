// The turns of a raid server, thirty a second, until the system asks its program to end. Every program with a raid
// server runs it by one of these.
#pragma once

#include "server/raid_server.h"

#include <chrono>

class Loop {
public:
    Loop(RaidServer& server, bool tells_load = false); // every ten seconds, the log tells how busy it is

    bool turn();  // returns when the next one is due; false: the program shall end
    void close(); // takes two seconds at most

private:
    using Clock = std::chrono::steady_clock;

    void take_turn();
    void tell_load(Clock::time_point now);

    RaidServer& server_;
    bool tells_load_;
    Clock::time_point last_turn_ = Clock::now();
    Clock::time_point next_turn_ = last_turn_;

    struct Load { // measured since the log last told it
        Clock::time_point since = Clock::now();
        int turns = 0;
        double sum_ms = 0;
        double most_ms = 0;
    };
    Load load_;
};
