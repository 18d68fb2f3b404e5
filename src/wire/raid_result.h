// How a raid ended, as it is told to the players and to the website.
#pragma once

#include "wire/identity.h"

#include <map>

using Amounts = std::map<std::string, double>; // by player, or by unit of the fight

struct RaidReport {
    bool won = false;
    bool held = false; // somebody still stood when the time was over
    bool duo = false;
    double seconds = 0;
    double monster_left = 0; // share of its health
    Amounts damage{};
    Amounts healing{};
    int fighters_alive = 0;
    int stage = 0; // that a duo reached

    void fields(Fields& f);
};

void names(Fields& f, std::string_view key, std::vector<std::string>& values); // also twice: players may be namesakes

// The raid server posts it. Players who healed are named by their ids.
struct RaidResultPost {
    std::string raid;
    std::string guild{};
    RaidReport result;
    double finished_at = 0;
    std::vector<PlayerId> players{}; // by seat

    void fields(Fields& f);
};

struct PresencePost {
    std::string raid;
    std::string guild{};
    std::vector<std::string> players{}; // their names
    bool started = false;
    bool closed = false; // nobody began it in time

    void fields(Fields& f);
};
