// All that can be done with one weapon: it is worn, compared, fused, locked and sold.
#pragma once

#include "data/gear.h"

#include <string>

class GameState;
struct Game;

void open_weapon(Game& game, int uid);
void fuse_weapon(Game& game, int uid); // with two free twins

HeroId wearer_of(GameState const& state, int uid);                    // none: the weapon is free
std::string twins_text(GameState const& state, GearItem const& item); // how many there are for the next star
