// What ranks, path and talents make of the chronomancer's spells.
#pragma once

#include "player/classes.h"

namespace chronomancer {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

double rewind_seconds(GameState const& her);        // how far back a rewind looks
double hourglass_erase_share(GameState const& her); // of a debt
double echo_share(GameState const& her);            // of a heal, for each echo

} // namespace chronomancer
