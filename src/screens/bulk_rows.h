// Gold spent on the cheapest upgrades first: the whole purse or a part of it with one press, or by itself.
#pragma once

#include "data/ids.h"

class Box;
struct Game;

void bulk_rows(Box& page, Game& game, UpgradeScope scope); // for the whole party, the spells or the attributes
void hero_bulk_button(Box& card, Game& game, HeroId hero); // gone while the party's upgrades buy themselves
