// What a side run (the weekly challenge or the dungeon) has earned so far, for the recap at its end.
#pragma once

#include "data/gear.h"
#include "player/topic.h"

struct SideTally {
    SideRun kind{}; // none: no side run is open
    PerId<TallyKey, double> sums;
    std::vector<GearItem> items;
    std::vector<Grade> grades;
    int floors = 0;
    int best_wave = 0;

    void fields(Fields& f);
};

// How a side run ended.
struct SideRunResult {
    enum class Cause { player, wipe, week };

    SideTally tally{};
    Cause cause = Cause::player;

    // The weekly challenge
    int best = 0;    // of the week
    int attempt = 0; // of this attempt
    ClassId healer_class{};
    int healer_level = 0;
    PerId<BoonId, int> cards{};

    // The dungeon
    int cleared = 0; // floors
    bool complete = false;
    bool key_spent = false;
    int level = 0;
};

struct TallyAttempt {
    static constexpr Life LIFE = Life::attempt;
    SideTally side_tally;

    void fields(Fields& f)
    {
        if (f.reading() || side_tally.kind != SideRun::none)
            f("tally", side_tally);
    }
};

class SideLedger : public Topic<TallyAttempt> {
public:
    using Topic::Topic;

    void start_side_tally(SideRun kind);
    void tally_side(TallyKey key, double amount); // nothing while no side run is open
    void tally_item(GearItem const& item);
    void tally_grade(Grade grade);
    void tally_floor(int floor);
    SideTally take_side_tally(); // closes it
};
