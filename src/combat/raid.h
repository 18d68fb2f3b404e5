// Raids and duos: several healers keep four fighters alive. The fight runs on the raid server; each player's own
// fight mirrors it.
#pragma once

#include "combat/meter.h"
#include "wire/raid_config.h"

#include <string>
#include <vector>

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
