// What players are told of their raid, whatever page they look at, and the way into it.
#pragma once

#include "base/signal.h"

#include <string_view>
#include <vector>

struct Game;
struct RaidEntrance;
struct RaidReport;

class RaidNews {
public:
    explicit RaidNews(Game& game); // which has a raid client

private:
    void enter(RaidEntrance const& way);
    void has_joined();
    void has_started();
    void has_finished(RaidReport const& report);
    void has_ended(std::string_view why);

    Game& game_;
    std::vector<Connection> connections_;
};
