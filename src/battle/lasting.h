// What the fight shows as long as it lasts: what lies on heroes, what binds them, cards in hand, decoys, totems. All
// of it is read anew each time the arena shows the fight.
#pragma once

class Arena;

void show_lasting(Arena& arena);
