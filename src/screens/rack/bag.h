// The bag: all weapons that nobody wears, the best first, and what can be done with many of them at once.
#pragma once

class Box;
struct Game;

void bag(Box& page, Game& game);
