// Finds players by the beginning of their names.
#pragma once

struct Game;

void search_friends(Game& game);
