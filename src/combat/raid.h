// Raids and duos: several healers keep four fighters alive. The fight runs on the raid server; each player's own
// fight mirrors it.
#pragma once

#include "base/json.h"
#include "combat/meter.h"
#include "data/duo.h"

#include <string>
#include <vector>

struct RaidFighter {
    int slot = 0; // from 1 on; his name on the wire
    FighterId id{};
    int level = 1;
};

// What is fought, as the ticket says.
struct RaidConfig {
    bool running = false;
    bool duo = false;
    std::vector<RaidFighter> fighters;
    double seconds = RAID_SECONDS;
    int level = 1; // of the enemies
    DuoRuleId rule{};
    std::string day; // of a duo: it draws the enemies
};
RaidConfig raid_config(Json const& ticket); // never fails: what is wrong or missing takes its default

struct RaidResult {
    bool won = false;
    bool held = false; // somebody still stood when the time was over
    bool duo = false;
    double seconds = 0;
    double monster_left = 0; // share of its health
    Tally<UnitId> damage{};
    std::vector<double> healing; // by seat
    int fighters_alive = 0;
    int stage = 0; // that a duo reached
};

// What another healer of the raid is casting.
struct MateCast {
    std::string name;
    ClassId class_id{};
    SpellId spell{};
    int target = -1;
    int unit = -1; // the place of her own
    double left = 0;
    double total = 0;

    bool operator==(MateCast const&) const = default;
};
