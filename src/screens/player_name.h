// The name under which other players know the player.
#pragma once

struct Game;

void ask_player_name(Game& game);
