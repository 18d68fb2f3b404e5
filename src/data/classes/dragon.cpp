/*
 * Lays out as constant data a healer with two shapes, whose spells act differently once she is a
 * dragon. The book gives each spell one row for both shapes: the figures are in the columns, and
 * what changes in dragon form is told in the text. Souffle has no column at all; it appears only
 * in the texts and in one talent's figure. Paths alter two spells each and replace Métamorphose,
 * talents build on the same ids, and DRAGON joins everything for the check at the end.
 */
#include "data/classes/dragon.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id              name                  kind             mana cooldown power cast duration unlock
    {S::heal,         "Braise de vie",       K::heal,          28,    2,    52,   1.5,  0,      1,
     "Rend beaucoup de PV à un allié. En dragon, un souffle soigne tout le groupe.", "life_ember"},
    {S::ember_scale,  "Écaille ardente",     K::shield,        40,    8,    50,   0.8,  0,      3,
     "Un bouclier sur un allié. En dragon, sur tout le groupe, moitié moins fort."},
    CLEANSE,
    {S::warm_wind,    "Vent tiède",          K::party_hot,     55,   10,    7.5,  1.5,  6,      6,
     "Soigne tout le groupe pendant quelques secondes. En dragon, aussitôt et deux fois plus."},
    {S::wing_shelter, "Abri des ailes",      K::wing_shelter,  30,   12,    0.5,  0,    4,      8,
     "Un allié subit moitié moins de dégâts pendant quelques secondes. En dragon, tout le groupe, un peu moins."},
    INTERRUPT,
    {S::roar,         "Rugissement",         K::roar,          35,   18,    0.2,  0,    6,     12,
     "Les ennemis frappent moins fort pendant quelques secondes, et votre Souffle monte."},
    REVIVE,
    {S::metamorph,    "Métamorphose",        K::metamorph,      0,    1,    10,   0,    0,     16,
     "Souffle plein, vous prenez la forme du dragon pendant quelques secondes, sans mana."},
}};

// The three ultimates keep the id S::metamorph, cost no mana and recharge in 1 s, since a full
// Souffle is what they ask for. Their power column is the time spent as a dragon: 14, 12 and 10 s,
// against 10 s for the plain form, and duration stays 0. The path texts are literal, so a changed
// bonus must be rewritten here too. By these texts Écaille ardente goes from 50 to 65 with
// Écaille, Abri des ailes from 4 s to 6 s with Aile, and Rugissement from 0.2 to 0.3.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::flame, "Flamme", "Le souffle qui soigne",
     "Le Souffle monte 30 % plus vite, et vos souffles de vie soignent 20 % de plus.",
     {S::metamorph, "Dragon solaire", K::solar_dragon, 0, 1, 14, 0, 0, 16,
      "Souffle plein : 14 s en dragon, et vos souffles soignent deux fois plus.", "solar_dragon"},
     {{{S::heal, "souffle de vie +20 %"}, {S::metamorph, "le Souffle monte 30 % plus vite"}}}},
    {SpecId::scale, "Écaille", "Tout prendre sur soi",
     "Vos écailles retirent 55 % des dégâts, et Écaille ardente est 30 % plus forte.",
     {S::metamorph, "Dragon d'airain", K::bronze_dragon, 0, 1, 12, 0, 0, 16,
      "Souffle plein : 12 s en dragon, et chaque coup que vous prenez donne au héros le plus blessé un bouclier de "
      "30 % des dégâts.", "bronze_dragon"},
     {{{S::ember_scale, "+30 % de bouclier"}, {S::metamorph, "écailles -55 %"}}}},
    {SpecId::wing, "Aile", "Abriter le groupe",
     "Abri des ailes dure 50 % de plus, et Rugissement retire 30 % des dégâts au lieu de 20 %.",
     {S::metamorph, "Dragon céleste", K::celestial_dragon, 0, 1, 10, 0, 0, 16,
      "Souffle plein : 10 s en dragon ; les ennemis frappent 30 % moins vite et le groupe esquive 15 % des coups.",
      "celestial_dragon"},
     {{{S::wing_shelter, "dure 50 % de plus"}, {S::roar, "-30 % de dégâts"}}}},
}};

// The talents of S::metamorph are tied to the id that the path ultimates share, not to one form.
// Figures fill the placeholders by position: ember_regen gives the healing first and the seconds
// second, and form_guard the improved scales first and the usual ones second, so swapping them
// would turn the sentence round. wind_pure and wing_twin have no figure and no placeholder.
// Rugissement is the one spell written out in this book that has no talent.
constexpr std::array TALENTS{
    //     id               spell            needs            name                    figures
    Talent{T::ember_bright, S::heal,         T::none,         "Braise vive",          {percent(DRAGON_EMBER_BRIGHT_BONUS)},
           "+{0} de soin."},
    Talent{T::ember_breath, S::heal,         T::ember_bright, "Souffle chaud",        {number(DRAGON_EMBER_BREATH)},
           "Elle donne {0} de Souffle en plus."},
    Talent{T::ember_regen,  S::heal,         T::ember_bright, "Braise lente",         {number(DRAGON_EMBER_REGEN_POWER), seconds(DRAGON_EMBER_REGEN_SECONDS)},
           "Elle laisse une régénération de {0} PV par seconde pendant {1}."},

    Talent{T::scale_strong, S::ember_scale,  T::none,         "Écaille épaisse",      {percent(DRAGON_SCALE_STRONG_BONUS)},
           "Bouclier +{0}."},
    Talent{T::scale_spikes, S::ember_scale,  T::scale_strong, "Écaille épineuse",     {percent(DRAGON_SCALE_SPIKES_RATIO)},
           "L'attaquant subit {0} de ce qu'elle absorbe."},
    Talent{T::scale_mend,   S::ember_scale,  T::scale_strong, "Écaille nourricière",  {percent(DRAGON_SCALE_MEND_RATIO)},
           "Quand elle se brise, le héros regagne {0} de ses PV."},

    Talent{T::wind_long,    S::warm_wind,    T::none,         "Vent long",            {seconds(DRAGON_WIND_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::wind_pure,    S::warm_wind,    T::wind_long,    "Vent pur",             {},
           "Il retire le poison de tout le groupe."},
    Talent{T::wind_haste,   S::warm_wind,    T::wind_long,    "Vent arrière",         {percent(DRAGON_WIND_HASTE)},
           "Tant qu'il souffle, le groupe attaque {0} plus vite."},

    Talent{T::wing_long,    S::wing_shelter, T::none,         "Ailes larges",         {seconds(DRAGON_WING_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::wing_twin,    S::wing_shelter, T::wing_long,    "Ailes jumelles",       {},
           "Elles abritent aussi le plus blessé des deux voisins."},
    Talent{T::wing_cheap,   S::wing_shelter, T::wing_long,    "Ailes légères",        {seconds(DRAGON_WING_CHEAP_SECONDS)},
           "Recharge -{0}."},

    Talent{T::form_long,    S::metamorph,    T::none,         "Grande mue",           {seconds(DRAGON_FORM_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::form_fierce,  S::metamorph,    T::form_long,    "Dragon féroce",        {percent(DRAGON_FORM_FIERCE_BONUS)},
           "En dragon, griffes et souffles +{0}."},
    Talent{T::form_guard,   S::metamorph,    T::form_long,    "Dragon gardien",       {percent(DRAGON_SCALES_GUARD), percent(DRAGON_SCALES)},
           "En dragon, vos écailles retirent {0} des dégâts au lieu de {1}."},
};

// The last row tests mana, although Métamorphose costs none and its text asks for a full Souffle;
// 80 is therefore no price to be paid. The 50 and the 40 are health thresholds, one for any ally
// and one for the front. Abri des ailes and Rugissement have no row.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::wounded_at_least,  3, S::warm_wind},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::front_hp_below,   40, S::ember_scale},
    {true, C::mana_above,       80, S::metamorph},
}};
// clang-format on

} // namespace

// tides_spell and for_wave both name Vent tiède, the party heal of the book, and for_shield names
// its one K::shield row. When one of those spells changes its id or kind, these fields need
// another look. The 25 de Souffle of the strike is literal text. The header has to declare this
// constant extern, as a constexpr at namespace scope is otherwise visible in its own file only.
constexpr HealerClass DRAGON{
    .id = ClassId::dragon,
    .name = "Dragonne",
    .tagline = "Prendre la forme du dragon",
    .desc =
        "Elle soigne et remplit son Souffle. Plein, il la change en dragon : ses soins deviennent des souffles sur "
        "tout le groupe, elle passe devant et prend les coups sur ses écailles.",
    .ascensions = 29,
    .attack = AttackKind::fireball,
    .strike =
        {StrikeId::conflagration, StatId::strikes_dragon, "Embrasement", "Flammèche",
         "Ce coup fait quatre fois vos dégâts à chaque ennemi, et vous gagnez 25 de Souffle."},
    .tides_spell = SpellId::warm_wind,
    .echo_spell = SpellId::heal,
    .for_wave = SpellId::warm_wind,
    .for_shield = SpellId::ember_scale,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Runs in the compiler and costs nothing in the game. An edit to any table above is tested again
// at the next build, so a failure here points to the data and not to this line.
static_assert(is_sound(DRAGON));
