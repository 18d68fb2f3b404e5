// A fight of the card run on the screen: the party on the left, its enemies on the right, the hand below.
#pragma once

#include "screens/deck/table.h"

void deck_stage(Box& page, Game& game, DeckTable& table);
void deck_party(Box& page, Game& game, DeckTable& table);    // their frames, which show in every room
Words deck_hint(DeckRun const& run, DeckTable const& table); // what can be done now
void deck_hand(Box& page, Game& game, DeckTable& table, Action const& see_deck);
