// What ranks, path and talents make of the dragon's spells.
#pragma once

#include "player/classes.h"

namespace dragon {

void spell_numbers(SpellBasis const& its, SpellNumbers& numbers);
SpellYield yield_away(GameState const& her, Spell const& spell, int fighters);

double breath_gain(GameState const& her);                               // factor on all breath gained
double fierceness(GameState const& her);                                // factor on claws and breaths in form
double breath_power(GameState const& her);                              // factor on breaths, fierceness included
double scales(GameState const& her);                                    // share of the damage that they take off
double form_power(GameState const& her, SpellId spell, SpellKind form); // factor on a spell in that form

} // namespace dragon
