// What ranks, path and talents make of the alchemist's spells and recipes.
#pragma once

#include "player/classes.h"

namespace alchemist {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

double recipe_window_seconds(GameState const& her); // time for the second vial
double recipe_mult(GameState const& her);

} // namespace alchemist
