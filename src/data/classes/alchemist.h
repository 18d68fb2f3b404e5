// The figures of the alchemist's vials, and the recipes that two of them make.
#pragma once

#include "data/classes.h"

extern HealerClass const ALCHEMIST;

// Each vial is an ingredient.
Ingredient ingredient_of(SpellId vial); // none: no vial
Text ingredient_name(Ingredient ingredient);

struct Recipe {
    RecipeId id{};
    std::array<Ingredient, 2> pair{};
    Text name{};
    Text desc{}; // goes on after "Avec %s : %s, "

    bool holds(Ingredient ingredient) const { return pair[0] == ingredient || pair[1] == ingredient; }
    Ingredient partner(Ingredient ingredient) const { return pair[0] == ingredient ? pair[1] : pair[0]; }
};
std::span<Recipe const> recipes(); // in the order in which they go off together
Recipe const* recipe_of(Ingredient one, Ingredient other);

inline constexpr double RECIPE_WINDOW = 3; // seconds for the second vial
inline constexpr double RECIPE_WINDOW_LONG = 4;

inline constexpr double GUARD_ELIXIR_SHARE = 0.5; // of a stone vial
inline constexpr double GUARD_ELIXIR_SECONDS = 4;
inline constexpr double TRANSMUTATION_SHARE = 0.6; // of an acid vial's damage
inline constexpr double TONIC_SHARE = 0.2;         // of the hero's damage
inline constexpr double TONIC_SECONDS = 6;
inline constexpr double CORROSION_BONUS = 0.2;
inline constexpr double CORROSION_SECONDS = 6;
inline constexpr double ALLOY_RATIO = 0.3;
inline constexpr double EXPLOSION_BLOWS = 2;

// vial_life
inline constexpr double LIFE_STRONG_BONUS = 0.25;
inline constexpr double LIFE_SPLASH_SHARE = 0.5;
inline constexpr double LIFE_LINGER_POWER = 3; // per second
inline constexpr double LIFE_LINGER_SECONDS = 4;

// vial_stone
inline constexpr double STONE_STRONG_BONUS = 0.25;
inline constexpr double STONE_WIDE_SHARE = 0.5;

// vial_acid
inline constexpr double ACID_STRONG_BONUS = 0.5;
inline constexpr double ACID_WIDE_SHARE = 0.5;
inline constexpr double ACID_SLOW = 0.15;

// vial_ember
inline constexpr double EMBER_STRONG_HASTE = 0.1;
inline constexpr double EMBER_CRIT = 0.1;
inline constexpr double EMBER_MEND_SHARE = 0.1;

// elixir and the ultimates that replace it
inline constexpr double ELIXIR_RECIPE_MULT = 2;
inline constexpr double RECIPE_DOUBLE_BONUS = 0.5;
inline constexpr double RECIPE_CHEAP_DISCOUNT = 0.25;
inline constexpr int PANACEA_CHARGES = 3;
inline constexpr double NITRO_STUN_SECONDS = 1.5;

// The paths
inline constexpr double VIALS_BONUS = 0.2;
inline constexpr double ALEMBIC_BONUS = 0.4;
inline constexpr double VOLATILE_BONUS = 0.4;
