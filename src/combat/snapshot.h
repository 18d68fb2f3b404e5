// The raid snapshot: what the server tells ten times a second of its fight. A hero, an enemy and a healer each have
// one description; by the same lines the server writes them and the player's mirror reads them.
#pragma once

#include "combat/seat_line.h"

// "left", "stage", "heroes", "enemies" and "healers"; once the fight is over, without a stage.
void write_snapshot(Combat& fight, Fields& out);

std::string unit_text(Combat const& fight, UnitId id); // "warrior", "guild:3", "healer", "healer:" and who she is

struct HeroRow {
    Combat* fight = nullptr;
    HeroUnit* hero = nullptr;
    IdSet<ClassId> seated{}; // what no healer of the raid can do is left out

    void fields(Fields& f);
};

struct EnemyRow {
    EnemyUnit* enemy = nullptr;
    IdSet<ClassId> seated{};

    void fields(Fields& f);
};

struct HealerLine {
    Seat* seat = nullptr;

    void fields(Fields& f);
};
