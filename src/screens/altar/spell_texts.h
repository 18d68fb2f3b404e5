// What a spell does, in one sentence with the numbers of the player's present healer.
#pragma once

#include "data/spells.h"

class GameState;

// `draw_seconds`: between two cards of a cartomancer in the present fight.
std::string spell_text(GameState const& state, Spell const& spell, double draw_seconds);
