// The map behind the wave's seal: the next boss, and the way back to any wave that this run has reached.
#pragma once

#include "data/ids.h"

class Box;
struct Game;

struct ZoneMap {
    bool open = false;
    int wave = 1;      // chosen in its picker
    FamilyId family{}; // whose page of the bestiary shows instead

    void turn(Game const& game); // opens or closes it
};

void zone_map(Box& page, Game& game, ZoneMap& map);
