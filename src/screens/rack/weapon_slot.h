// A weapon as a small picture: its kind, its rarity, its stars, and whether it is worn or locked.
#pragma once

#include "data/gear.h"
#include "stage/button.h"

struct Game;

Button& weapon_slot(Box& box, Game const& game, GearItem const& item, float side, Action press, Where where = {});
void empty_weapon_slot(Box& box, WeaponType type, float side); // of somebody who wears nothing
Box& slot_mark(Box& slot, Paint fill, Where where = {});       // a disc on the upper left corner, to be filled

Paint rarity_ink(Game const& game, int rarity); // for texts
