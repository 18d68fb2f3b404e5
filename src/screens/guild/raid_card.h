// Where the guild's raid stands, and the next step towards it.
#pragma once

#include "stage/box.h"

struct Game;

void raid_card(Box& box, Game& game, bool compact); // compact: on the home page
