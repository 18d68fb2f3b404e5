// The cards in the player's hand, and what can be done with them.
#pragma once

#include "look/inks.h"
#include "screens/deck/table.h"

inline constexpr float WIDE_TABLE = 1000; // energy and the turn's end stand beside the hand
inline constexpr TextStyle TABLE_PRINT{Face::text, 16, Ink::light, false, 3, Ink::dark};

Words deck_hint(DeckRun const& run, DeckTable const& table); // what can be done now
void deck_hand(Box& page, Game& game, DeckTable& table, Action const& see_deck);
