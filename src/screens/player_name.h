// The name under which other players know the player.
#pragma once

#include "stage/widget.h"

struct Game;

void ask_player_name(Game& game, Action then = {}); // what she wanted, once she has one
void needs_name(Box& box, Game& game);              // says so, and leads there
