// What the fight told: its last line over the arena, and all of them in a card.
#pragma once

#include "stage/widget.h"

class Box;
struct Game;

void last_line(Box& arena, Game& game); // for a few seconds
void journal_sheet(Box& page, Game& game, Action const& close);
