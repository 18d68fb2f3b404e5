// The guild's four fighters, who hold its raids and whom its members train.
#pragma once

#include "stage/box.h"

struct Game;
struct GuildState;

void fighter_cards(Box& page, Game& game); // with buttons that train them
void fighter_tiles(Box& box, Game& game);
void open_fighter(Game& game, int slot);                     // his sheet
std::string fighter_name(GuildState const& state, int slot); // empty: nobody stands there
