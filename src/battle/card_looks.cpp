#include "battle/card_looks.h"

void recipe_burst(Arena&, RecipeId, Actor const*) {}
void card_flight(Arena&, int, Arcana, int, bool) {}
void totem_pulse(Arena&, int, Element) {}
