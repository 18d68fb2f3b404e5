// Before the fight begins, everybody sees what the others bring, and says that she is ready.
#pragma once

class Box;
class SpellPick;
struct Game;

void change_raid_spells(Game& game, SpellPick& pick); // in the waiting room
void ready_check(Box& screen, Game& game, SpellPick& pick);
