// What ranks, path and talents make of the hemomancer's spells.
#pragma once

#include "player/classes.h"

namespace hemomancer {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

double lifesteal(GameState const& her);    // share of her damage that heals her
double blood_income(GameState const& her); // health per second while nobody plays

} // namespace hemomancer
