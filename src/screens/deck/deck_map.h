// The way through an act: rooms by floors, from the bottom to the boss, and the paths between them.
#pragma once

#include "screens/deck/table.h"

float deck_map_width(Game const& game); // of its panel
void deck_map(Box& panel, Game& game, DeckTable& table, Action const& see_deck);
