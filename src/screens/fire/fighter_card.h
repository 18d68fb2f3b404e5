// One fighter on the formation page: how strong he is, how many blows reach him, and where he could go.
#pragma once

#include "data/ids.h"

class Box;
struct Game;

void fighter_card(Box& box, Game& game, HeroId hero, double share); // of the enemies' blows; 0: he sits on the bench
