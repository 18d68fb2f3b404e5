// What helps the fight along, in its header: how fast it runs, the gambits, the guild's bonuses and the synergies.
#pragma once

class Box;
struct Game;

void boost_bar(Box& row, Game& game);
