#include "player/game_state.h"

void SideTally::fields(Fields&) {}

void SideLedger::start_side_tally(SideRun) {}

void SideLedger::tally_side(TallyKey, double) {}

void SideLedger::tally_item(GearItem const&) {}

void SideLedger::tally_grade(Grade) {}

void SideLedger::tally_floor(int) {}

SideTally SideLedger::take_side_tally()
{
    return {};
}
