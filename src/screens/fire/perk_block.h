// The perks of a companion: two to choose from at each of two levels, free, and changed at any time.
#pragma once

#include "data/ids.h"

#include <string>

class Box;
class GameState;
struct Game;

void perk_block(Box& card, Game& game, HeroId hero);
std::string perk_summary(GameState const& state, HeroId hero); // what was chosen, and when the next ones come
