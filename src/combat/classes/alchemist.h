// The alchemist throws vials. Each has its effect, and two different ones within a few seconds make a recipe.
#pragma once

#include "combat/rules.h"
#include "data/classes/alchemist.h"

struct Alchemist {
    Ingredient ingredient{}; // of the last vial: it waits for a partner
    double window = 0;       // seconds left for a second vial
    HeroRef stone_target{};  // who got the last stone vial
    double elixir_time = 0;  // recipes do double
    double opus_time = 0;    // each vial sets off all its recipes
    int mix_charges = 0;     // vials that will set off all their recipes
};

namespace alchemist {

extern ClassRules const RULES;

// Stages
void ember_crit(Blow& blow);
void tonic(Blow& blow);
void alloy(Hit& hit);

void pass_acid(Combat& fight, EnemyRef enemy, double step);
bool throw_partner(Combat& fight); // by the player's rules: life and stone follow each other
RecipeId recipe_for(Seat const& seat, Ingredient ingredient); // what a vial of it would complete now

} // namespace alchemist
