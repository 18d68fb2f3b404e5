// Where the player tries on how somebody looks: the colourings of everybody, and the skin of the healer's class.
#pragma once

#include "data/ids.h"

struct Game;

void open_wardrobe(Game& game, HeroId hero);
