// How long the party has fought this wave, in the arena's corner: waves that last too long enrage. In the weekly
// challenge the party's own fury comes instead.
#pragma once

class Box;
struct Game;

void enrage_clock(Box& arena, Game& game);
