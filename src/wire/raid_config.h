// What is fought in a raid or duo. The website writes it into each ticket; the server's fight and every player's
// mirror read it there.
#pragma once

#include "base/fields.h"
#include "data/duo.h"

struct RaidFighter {
    int slot = 0; // from 1 on; his name in the fight
    FighterId id = FighterId::rempart;
    int level = 1;

    void fields(Fields& f);
};

struct RaidConfig {
    bool running = false; // in a fight; it does not travel
    bool duo = false;
    std::vector<RaidFighter> fighters;
    double seconds = RAID_SECONDS;
    int level = 1; // of the enemies
    DuoRuleId rule{};
    std::string day{}; // of a duo: it draws the enemies

    void fields(Fields& f);
    int healer_level() const; // the same for everybody
};
