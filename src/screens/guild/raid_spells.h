// Which spells the player takes into the raid. The best stand first: with more healers, each keeps fewer.
#pragma once

struct Game;

void pick_raid_spells(Game& game); // in the waiting room, of the class that she came with
