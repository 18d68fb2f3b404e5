/*
 * Collects what a side run earns: start_side_tally empties the tally and sets its kind, and
 * take_side_tally hands it out, leaving an empty one that takes no more sums, items or grades.
 */
#include "player/game_state.h"

void SideTally::fields(Fields& f)
{
    f("kind", kind);
    // Each sum is saved under the text of its key, so changing a text orphans the saved sum.
    for (TallyKey key : all_ids<TallyKey>())
        f(to_text(key), sums[key], at_least(0));
    f("items", items);
    f("grades", grades);
    f("floors", floors, at_least(0));
    f("best_wave", best_wave, at_least(0));
}

void SideLedger::start_side_tally(SideRun kind)
{
    edit().side_tally = {};
    edit().side_tally.kind = kind;
}

void SideLedger::tally_side(TallyKey key, double amount)
{
    if (data().side_tally.kind != SideRun::none)
        count().side_tally.sums[key] += amount;
}

void SideLedger::tally_item(GearItem const& item)
{
    if (data().side_tally.kind != SideRun::none)
        count().side_tally.items.push_back(item);
}

void SideLedger::tally_grade(Grade grade)
{
    if (data().side_tally.kind != SideRun::none)
        count().side_tally.grades.push_back(grade);
}

void SideLedger::tally_floor(int floor)
{
    count().side_tally.floors = floor;
}

SideTally SideLedger::take_side_tally()
{
    return std::exchange(edit().side_tally, {});
}
