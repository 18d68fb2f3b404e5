// What ranks, path and talents make of the illusionist's spells.
#pragma once

#include "player/classes.h"

namespace illusionist {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& his, Spell const& spell, int fighters);

double mirage_heal_ratio(GameState const& his); // of a hero's health, for each blow he dodges

} // namespace illusionist
