// What ranks, path and talents make of the cartomancer's spells.
#pragma once

#include "player/classes.h"

namespace cartomancer {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

} // namespace cartomancer
