/*
 * Describes a healer who plays by mixing: four vials each carry an ingredient, and two different
 * ingredients make a recipe. The tables for spells, paths, talents and suggested gambits are
 * gathered into one class record, which is checked while compiling. The recipes stay outside that
 * record and are reached through functions: ingredient_of turns a vial spell into its ingredient,
 * and recipe_of turns two ingredients into their recipe. Everything is constant data; the timing
 * between two vials is not kept here.
 */
#include "data/classes/alchemist.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;
using I = Ingredient;

// clang-format off
constexpr SpellBook SPELLS{{
    // id            name                kind         mana cooldown power cast duration unlock
    {S::heal,       "Potion",            K::heal,      25,    2,    50,   1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "potion"},
    {S::vial_life,  "Fiole de vie",      K::vial,      25,    3,    50,   0.8,  0,      3,
     "Soigne un allié. Ingrédient : Vie."},
    CLEANSE,
    {S::vial_stone, "Fiole de pierre",   K::vial,      30,    8,    45,   0.8,  0,      6,
     "Un bouclier sur un allié. Ingrédient : Pierre."},
    {S::vial_acid,  "Fiole d'acide",     K::vial,      25,    6,     2,   0,    4,      8,
     "Pendant quelques secondes, l'acide ronge le premier ennemi de deux fois votre attaque. Ingrédient : Acide."},
    INTERRUPT,
    {S::vial_ember, "Fiole de braise",   K::vial,      25,   10,  0.25,   0,    6,     12,
     "L'allié visé attaque plus vite pendant quelques secondes. Ingrédient : Braise."},
    REVIVE,
    {S::elixir,     "Élixir",            K::elixir,    60,   45,    30,   1,    8,     16,
     "Soigne tout le groupe ; pendant quelques secondes, les recettes font le double."},
}};

// Each path brings its own form of the elixir under the same id, S::elixir, so what refers to that
// id, such as the recipe talents, names the same spell on every path. Mana, cooldown, cast,
// duration and unlock equal those of the base row; kind, power and texts differ. The percentages
// here are plain text, so a change of balance has to be copied into them by hand.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::vials, "Fioles", "Quatre ingrédients",
     "Vos ingrédients +20 %, et vous avez 4 s pour faire une recette.",
     {S::elixir, "Panacée", K::panacea, 60, 45, 50, 1, 8, 16,
      "Soigne tout le groupe, dissipe tout, et vos trois prochains ingrédients lancent toutes leurs recettes.", "panacea"},
     {{{S::vial_life, "+20 % de soin"}, {S::vial_stone, "+20 % de bouclier"}, {S::vial_acid, "+20 % de dégâts"},
       {S::vial_ember, "+20 % de vitesse"}}}},
    {SpecId::alembic, "Alambic", "La recette avant tout",
     "Recettes +40 %.",
     {S::elixir, "Grand Œuvre", K::opus, 60, 45, 8, 1, 8, 16,
      "Pendant 8 s, chaque ingrédient lance toutes les recettes dont il fait partie.", "opus"},
     {{{S::elixir, "recettes +40 %"}}}},
    {SpecId::volatile_, "Volatil", "Ça va sauter",
     "Fiole d'acide et Fiole de braise +40 %.",
     {S::elixir, "Nitroglycérine", K::nitro, 60, 45, 4, 1, 8, 16,
      "Chaque ennemi subit quatre fois votre attaque et perd 1,5 s d'actions.", "nitro"},
     {{{S::vial_acid, "+40 % de dégâts"}, {S::vial_ember, "+40 % de vitesse"}}}},
}};

// Each of the five spells has three talents: a first one that needs nothing, and two that both
// need the first. The figures replace {0} and {1} in the text by position. For recipe_window the
// long window comes first and the usual one second; swapped, the text would promise the opposite.
// Figures built from constants follow the balance by themselves, but words such as "la moitié" or
// "un coup sur dix" do not.
constexpr std::array TALENTS{
    //     id                spell           needs             name                 figures
    Talent{T::life_strong,   S::vial_life,  T::none,          "Fiole pleine",      {percent(LIFE_STRONG_BONUS)},
           "+{0} de soin."},
    Talent{T::life_splash,   S::vial_life,  T::life_strong,   "Éclaboussure",      {},
           "Les voisins de l'allié, s'ils sont blessés, reçoivent la moitié du soin."},
    Talent{T::life_linger,   S::vial_life,  T::life_strong,   "Arrière-goût",      {number(LIFE_LINGER_POWER), seconds(LIFE_LINGER_SECONDS)},
           "L'allié regagne encore {0} PV par seconde pendant {1}."},

    Talent{T::stone_strong,  S::vial_stone, T::none,          "Fiole épaisse",     {percent(STONE_STRONG_BONUS)},
           "Bouclier +{0}."},
    Talent{T::stone_wide,    S::vial_stone, T::stone_strong,  "Pierre partagée",   {},
           "Les voisins de l'allié reçoivent la moitié du bouclier."},
    Talent{T::stone_cure,    S::vial_stone, T::stone_strong,  "Pierre pure",       {},
           "Elle retire le poison de l'allié."},

    Talent{T::acid_strong,   S::vial_acid,  T::none,          "Acide fort",        {percent(ACID_STRONG_BONUS)},
           "+{0} de dégâts."},
    Talent{T::acid_wide,     S::vial_acid,  T::acid_strong,   "Acide large",       {},
           "L'acide ronge aussi le deuxième ennemi, à moitié."},
    Talent{T::acid_slow,     S::vial_acid,  T::acid_strong,   "Acide gluant",      {percent(ACID_SLOW)},
           "Un ennemi rongé attaque {0} moins vite."},

    Talent{T::ember_strong,  S::vial_ember, T::none,          "Braise vive",       {percent(EMBER_STRONG_HASTE)},
           "L'allié attaque encore {0} plus vite."},
    Talent{T::ember_crit,    S::vial_ember, T::ember_strong,  "Braise ardente",    {},
           "Sous la braise, un coup sur dix fait le double."},
    Talent{T::ember_mend,    S::vial_ember, T::ember_strong,  "Braise douce",      {percent(EMBER_MEND_SHARE)},
           "Sous la braise, le héros regagne {0} des dégâts qu'il fait."},

    Talent{T::recipe_window, S::elixir,     T::none,          "Mains agiles",      {seconds(RECIPE_WINDOW_LONG), seconds(RECIPE_WINDOW)},
           "Vous avez {0} au lieu de {1} pour faire une recette."},
    Talent{T::recipe_double, S::elixir,     T::recipe_window, "Double dose",       {percent(RECIPE_DOUBLE_BONUS)},
           "Recettes +{0}."},
    Talent{T::recipe_cheap,  S::elixir,     T::recipe_window, "Dosage",            {percent(RECIPE_CHEAP_DISCOUNT)},
           "Vos fioles coûtent {0} de mana en moins."},
};

// Conditions can hold together: an ally at 45 % is below both 50 and 70, and the narrower rule,
// with the stronger heal, is listed first. The number is a percentage for the hp and mana
// conditions and stays 0 for those that need no threshold, such as ally_down.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_hp_below,    70, S::vial_life},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::front_hp_below,   40, S::vial_stone},
    {true, C::mana_above,       60, S::vial_acid},
}};

// Four ingredients make 4 × 3 / 2 = 6 pairs, and each pair has exactly one row, whichever vial
// comes first. A fifth ingredient would need four more rows. Durations and shares in the texts are
// written by hand.
constexpr std::array RECIPES{
    //     id                       pair                    name
    Recipe{RecipeId::guard_elixir,  {I::life, I::stone},   "Élixir de garde",
           "la cible de la deuxième fiole regagne en 4 s la moitié du bouclier de pierre"},
    Recipe{RecipeId::transmutation, {I::life, I::acid},    "Transmutation",
           "60 % des dégâts de l'acide soignent l'allié le plus blessé"},
    Recipe{RecipeId::tonic,         {I::life, I::ember},   "Tonique",
           "pendant 6 s, la cible de la deuxième fiole regagne 20 % des dégâts qu'elle fait"},
    Recipe{RecipeId::corrosion,     {I::stone, I::acid},   "Corrosion",
           "pendant 6 s, le premier ennemi subit 20 % de dégâts en plus"},
    Recipe{RecipeId::alloy,         {I::stone, I::ember},  "Alliage",
           "le bouclier de pierre renvoie 30 % des coups qu'il absorbe"},
    Recipe{RecipeId::explosion,     {I::acid, I::ember},   "Explosion",
           "chaque ennemi subit deux fois votre attaque"},
};
// clang-format on
static_assert(rows_match_ids(RECIPES));

} // namespace

// The 3 s and the "six recettes" in desc are plain text, while the talent Mains agiles prints
// RECIPE_WINDOW; a change to the window or to the number of recipes has to be made here too. The
// designated fields must keep the order in which HealerClass declares them, or this does not
// compile.
constexpr HealerClass ALCHEMIST{
    .id = ClassId::alchemist,
    .name = "Alchimiste",
    .tagline = "Mélanger deux fioles",
    .desc = "Quatre fioles ont chacune leur effet. Deux fioles différentes lancées à moins de 3 s d'écart font une "
            "recette, un effet de plus : six recettes à connaître, puis à enchaîner.",
    .ascensions = 19,
    .attack = AttackKind::flask,
    .strike =
        {StrikeId::grand_mix, StatId::strikes_alchemist, "Grand mélange", "Flacon",
         "Ce coup fait quatre fois vos dégâts, et votre prochain ingrédient lance toutes ses recettes."},
    .tides_spell = SpellId::vial_life,
    .echo_spell = SpellId::elixir,
    .for_wave = SpellId::vial_life,
    .for_shield = SpellId::vial_stone,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Runs while compiling, so a class that fails the check stops the build instead of reaching the
// game.
static_assert(is_sound(ALCHEMIST));

// Only the four vials carry an ingredient. Any other spell, the potion and the elixir included,
// gives none, which no recipe contains, so a caller can pass the result straight to recipe_of.
Ingredient ingredient_of(SpellId vial)
{
    switch (vial) {
    case S::vial_life: return I::life;
    case S::vial_stone: return I::stone;
    case S::vial_acid: return I::acid;
    case S::vial_ember: return I::ember;
    default: return I::none;
    }
}

Text ingredient_name(Ingredient ingredient)
{
    // Stands in the order of Ingredient, with an empty text for none. The assert below catches a
    // missing name but not two swapped ones.
    constexpr Text NAMES[] = {{}, "Vie", "Pierre", "Acide", "Braise"};
    static_assert(std::size(NAMES) == ID_COUNT<Ingredient>);
    return NAMES[index_of(ingredient)];
}

std::span<Recipe const> recipes()
{
    return RECIPES;
}

// The order of the two does not matter: acid then life passes over guard_elixir, which lacks acid,
// and finds transmutation. The pointer leads into the static table, so the caller never frees it.
Recipe const* recipe_of(Ingredient one, Ingredient other)
{
    // The test for two different ingredients is needed because holds is asked for each one
    // separately: life with life would otherwise match guard_elixir, the first row with life.
    for (Recipe const& recipe : RECIPES)
        if (one != other && recipe.holds(one) && recipe.holds(other))
            return &recipe;
    // Reached for the same ingredient twice or when either one is none.
    return nullptr;
}
