// The talents on the spells page: the points left, a chip for each talent, and points given away for shards.
#pragma once

#include "data/ids.h"

class Box;
struct Game;

void talent_toolbar(Box& page, Game& game);
void talent_lines(Box& card, Game& game, SpellId spell); // the first talent of a spell, and the two that rest on it
void talent_trade(Box& page, Game& game);
