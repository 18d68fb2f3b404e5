// What ranks, path and talents make of the druid's spells and blooms.
#pragma once

#include "player/classes.h"

namespace druid {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

int bloom_max_stacks(GameState const& her); // on one hero

} // namespace druid
