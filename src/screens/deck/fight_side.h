// A fight of the card run on the screen: the party on the left, its enemies on the right.
#pragma once

#include "screens/deck/table.h"

void deck_stage(Box& page, Game& game, DeckTable& table);
void deck_party(Box& page, Game& game, DeckTable& table); // their frames, which show in every room
