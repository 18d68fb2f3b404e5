// What gold makes of the healer's spells.
#pragma once

#include "screens/offer.h"

class Combat;
struct Spell;

Offer spell_offer(GameState& state, Spell const& spell, double draw_seconds = 6); // its next rank
Offer tap_offer(GameState& state);
std::string tap_text(GameState const& her);
Offer attack_offer(GameState const& state); // nothing is sold: it tells what her own blows do
