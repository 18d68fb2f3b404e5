// The cards in the player's hand, and what can be done with them.
#pragma once

#include "look/inks.h"
#include "screens/deck/table.h"

inline constexpr TextStyle TABLE_PRINT{Face::text, 16, Ink::light, false, 3, Ink::dark};

void deck_hint(Box& place, Game const& game, DeckTable const& table); // what can be done now
void deck_hand(Box& page, Game& game, DeckTable& table, Action const& see_deck);
