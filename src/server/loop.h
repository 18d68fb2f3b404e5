// The turns of a raid server, thirty a second, until the system asks its program to end. Every program with a raid
// server runs it by one of these.
#pragma once

#include "server/raid_server.h"

#include <chrono>

class Loop {
public:
    Loop(RaidServer& server, bool tells_load = false); // in the log, every ten seconds

    bool turn();  // with the wait for the next one; false: the program shall end
    void close(); // takes two seconds at most

private:
    using Clock = std::chrono::steady_clock;

    void take_turn();
    void tell_load(Clock::time_point now);

    RaidServer& server_;
    bool tells_load_;
    Clock::time_point last_ = Clock::now(); // turn
    Clock::time_point next_ = last_;

    struct Load { // since it was last told
        Clock::time_point since = Clock::now();
        int turns = 0;
        double sum = 0; // milliseconds
        double most = 0;
    };
    Load load_;
};
