// What ranks, path and talents make of the enchantress's spells.
#pragma once

#include "player/classes.h"

namespace enchantress {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

double shield_mult(GameState const& her); // on every shield of her blades
double guard_cap(GameState const& her);   // to which a guard blade builds a hero's shield
double empower_haste(GameState const& her);

} // namespace enchantress
