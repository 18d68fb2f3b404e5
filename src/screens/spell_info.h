// What a spell tells of itself when it is held during a fight.
#pragma once

#include "data/ids.h"

class Box;
struct Game;

void spell_info(Box& card, Game& game, SpellId id); // also of the tap heal
