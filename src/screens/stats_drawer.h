// The fight's statistics, in a drawer that its handle pulls out of the arena's left edge.
#pragma once

class Box;
struct Game;

void stats_drawer(Box& arena, Game& game);
