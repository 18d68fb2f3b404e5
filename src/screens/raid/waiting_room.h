// Before a raid: who is there, with which spells, and whom one could still call.
#pragma once

#include "stage/box.h"

struct Game;

void waiting_room(Box& box, Game& game);
void ask_to_leave_raid(Game& game);
