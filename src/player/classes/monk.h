// What ranks, path and talents make of the monk's spells.
#pragma once

#include "player/classes.h"

namespace monk {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

double transfer_gain(GameState const& her); // health that an ally gets for each point given

} // namespace monk
