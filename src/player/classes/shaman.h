// What ranks, path and talents make of the shaman's totems.
#pragma once

#include "player/classes.h"

namespace shaman {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

} // namespace shaman
