// Recipes that burst, and cards that fly.
#pragma once

#include "battle/arena.h"

Paint colour_of(RecipeId recipe);
void recipe_burst(Arena& arena, RecipeId recipe, Actor const* on);               // null: on nobody
void card_flight(Arena& arena, int from, Arcana arcana, int target, bool grand); // below 0: to the whole party
