// How others see the player: she chooses her name here, wherever she was asked for it.
#pragma once

struct Game;

void ask_player_name(Game& game);
