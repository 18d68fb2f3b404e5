// What ranks, path and talents make of the scribe's spells.
#pragma once

#include "player/classes.h"

namespace scribe {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& his, Spell const& spell, int fighters);

int glyph_max(GameState const& his);      // on one hero
int glyph_rise_max(GameState const& his); // on the whole party
double glyph_mend_ratio(GameState const& his);

} // namespace scribe
