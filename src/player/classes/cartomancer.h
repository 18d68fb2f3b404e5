// What ranks, path and talents make of the cartomancer's spells.
#pragma once

#include "player/classes.h"

namespace cartomancer {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

int grand_every(GameState const& her); // one of so many cards of an arcana is a grand one

} // namespace cartomancer
