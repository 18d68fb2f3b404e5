// What ranks, path and talents make of the templar's spells.
#pragma once

#include "player/classes.h"

namespace templar {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

double oath_heal_bonus(GameState const& her); // on her heals of the hero whom she is sworn to

} // namespace templar
