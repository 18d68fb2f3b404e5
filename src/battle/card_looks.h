// Cards that fly, recipes that burst, totems that act.
#pragma once

#include "battle/arena.h"

void recipe_burst(Arena& arena, RecipeId recipe, Actor const* on);
void card_flight(Arena& arena, int from, Arcana arcana, int target, bool grand); // below 0: to the whole party
void totem_pulse(Arena& arena, int healer, Element element);                     // seat 0 is the player's
