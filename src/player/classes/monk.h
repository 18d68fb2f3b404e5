// What ranks, path and talents make of the monk's spells.
#pragma once

#include "player/classes.h"

namespace monk {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

} // namespace monk
