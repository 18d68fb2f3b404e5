// A family of the bestiary: how it looks, and a page about it that tells more with each tier.
#pragma once

#include "data/bestiary.h"
#include "stage/box.h"

struct Game;

void open_family(Game& game, FamilyId& shown, FamilyId family); // it counts as read from now on
void family_sheet(Box& page, Game& game, FamilyId family, Action const& close);
void family_portrait(Box& row, Game& game, BestiaryFamily const& family, float side, Where where = {});
