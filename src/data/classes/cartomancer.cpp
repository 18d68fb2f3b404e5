/*
 * Describes one healer class as constant data: its spells, paths, talents and suggested gambits,
 * gathered in CARTOMANCER and checked while compiling. Rows refer to each other by id: a path or a
 * talent names the spell it alters, and a talent names the one it needs first. Four of the spells
 * are cards, and arcana_of turns their ids into an arcana. The tables sit in an unnamed namespace,
 * so other files reach them only through the class constant. Numbers written inside the spell and
 * path texts are plain characters and have to be kept in step with the header by hand.
 */
#include "data/classes/cartomancer.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id          name                kind           mana cooldown power  cast duration unlock
    {S::heal,     "Augure",            K::heal,        25,    2,    40,     1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "augury"},
    {S::strength, "La Force",          K::card,        15,    1,     0.3,   0,   15,      3,
     "Carte : un héros frappe plus fort pendant quelques secondes."},
    CLEANSE,
    {S::sun,      "Le Soleil",         K::card,        30,    1,    40,     0,    0,      6,
     "Carte : soigne tout le groupe."},
    {S::tower,    "La Tour",           K::card,        25,    1,    80,     0,    0,      8,
     "Carte : un bouclier sur un héros."},
    INTERRUPT,
    {S::chariot,  "Le Chariot",        K::card,        15,    1,     0.3,   0,   15,     12,
     "Carte : un héros attaque plus vite pendant quelques secondes."},
    REVIVE,
    {S::wheel,    "La Roue",           K::wheel,       40,   40,     0,     0,    0,     16,
     "Tire aussitôt une carte, qui sera un Grand arcane."},
}};

// Each ultimate uses the column order of SPELLS and keeps the id S::wheel and the unlock level 16,
// so it takes the place of La Roue without an id of its own. In Le Monde the 10 s stand in the
// power column and duration is 0, while L'Étoile fills both columns. The bonuses are repeated as
// text: STARS_BONUS is 0.25, which brings Le Soleil from 40 to 50 and La Tour from 80 to 100.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::stars, "Astres", "Les cartes qui soignent",
     "Le Soleil et La Tour +25 %.",
     {S::wheel, "L'Étoile", K::party_hot, 90, 45, 10, 1.5, 10, 16,
      "Tout le groupe se soigne chaque seconde pendant 10 s.", "star"},
     {{{S::sun, "+25 % de soin"}, {S::tower, "+25 % de bouclier"}}}},
    {SpecId::fate, "Destin", "Le bon héros au bon moment",
     "La Force et Le Chariot +10 %, et ils durent 5 s de plus.",
     {S::wheel, "Le Monde", K::world, 60, 50, 10, 0, 0, 16,
      "Pendant 10 s, tout le groupe tient La Force et Le Chariot.", "world"},
     {{{S::strength, "+10 %, dure 5 s de plus"}, {S::chariot, "+10 %, dure 5 s de plus"}}}},
    {SpecId::arcana, "Arcanes", "Les grands arcanes",
     "Un Grand arcane toutes les deux cartes du même arcane, au lieu de trois.",
     {S::wheel, "Le Bateleur", K::magician, 60, 60, 0, 0, 0, 16,
      "Joue les quatre arcanes d'un coup, chacun en Grand arcane.", "magician"},
     {{{S::strength, "un Grand arcane toutes les deux cartes"}, {S::sun, "un Grand arcane toutes les deux cartes"},
       {S::tower, "un Grand arcane toutes les deux cartes"}, {S::chariot, "un Grand arcane toutes les deux cartes"}}}},
}};

// Each spell listed has one talent that needs none and two that need that first one. {0} stands
// for the first figure of the row, so those texts follow the header. Rows with empty figures say
// their numbers in words: "trois fois" has to match TOWER_BOLT_BLOWS and WHEEL_FATE_BLOWS, and
// "deux fois" SUN_SCORCH_BLOWS. The wheel's recharge is shown as 1 minus the multiplier, because a
// multiplier of 0.8 means a cut of 0.2.
constexpr std::array TALENTS{
    //     id                  spell         needs             name                  figures
    Talent{T::strength_long,   S::strength, T::none,          "Force durable",      {seconds(STRENGTH_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::strength_leech,  S::strength, T::strength_long, "Force vitale",       {percent(STRENGTH_LEECH_RATIO)},
           "Un héros sous La Force regagne {0} des dégâts qu'il fait."},
    Talent{T::strength_twin,   S::strength, T::strength_long, "Force partagée",     {},
           "Elle sert aussi l'autre héros qui frappe le plus fort."},

    Talent{T::chariot_fast,    S::chariot,  T::none,          "Attelage",           {percent(CHARIOT_FAST_HASTE)},
           "Le héros attaque encore {0} plus vite."},
    Talent{T::chariot_guard,   S::chariot,  T::chariot_fast,  "Char blindé",        {percent(CHARIOT_GUARD_RATIO)},
           "Un héros sous Le Chariot subit {0} de dégâts en moins."},
    Talent{T::chariot_trample, S::chariot,  T::chariot_fast,  "Course folle",       {percent(CHARIOT_TRAMPLE_SHARE)},
           "Un héros sous Le Chariot frappe aussi le deuxième ennemi, à {0}."},

    Talent{T::tower_strong,    S::tower,    T::none,          "Tour renforcée",     {percent(TOWER_STRONG_BONUS)},
           "Bouclier +{0}."},
    Talent{T::tower_refuge,    S::tower,    T::tower_strong,  "Refuge",             {percent(TOWER_REFUGE_RATIO)},
           "Quand il se brise, le héros regagne {0} de ses PV."},
    Talent{T::tower_bolt,      S::tower,    T::tower_strong,  "Foudre de la Tour",  {},
           "Quand il se brise, vous frappez le premier ennemi de trois fois votre attaque."},

    Talent{T::sun_power,       S::sun,      T::none,          "Plein soleil",       {percent(SUN_POWER_BONUS)},
           "+{0} de soin."},
    Talent{T::sun_rise,        S::sun,      T::sun_power,     "Soleil levant",      {seconds(SUN_RISE_SECONDS)},
           "Chaque héros soigné garde une régénération pendant {0}."},
    Talent{T::sun_scorch,      S::sun,      T::sun_power,     "Brûlure solaire",    {},
           "Il frappe aussi chaque ennemi de deux fois votre attaque."},

    Talent{T::wheel_fast,      S::wheel,    T::none,          "Roue lancée",        {percent(1 - FAST_COOLDOWN_MULT)},
           "Recharge -{0}."},
    Talent{T::wheel_luck,      S::wheel,    T::wheel_fast,    "Bonne fortune",      {},
           "Elle soigne aussi tout le groupe."},
    Talent{T::wheel_fate,      S::wheel,    T::wheel_fast,    "Roue du destin",     {},
           "Elle frappe aussi chaque ennemi de trois fois votre attaque."},
};

// The number is a threshold where the condition compares something, and 0 where it only asks for a
// state, such as a poisoned ally. With four wounded, the rows of sun and wheel both hold. Strength
// and chariot have no row.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::wounded_at_least,  3, S::sun},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::front_hp_below,   40, S::tower},
    {true, C::wounded_at_least,  4, S::wheel},
}};
// clang-format on

} // namespace

// The header's extern declaration gives this constant external linkage; without that include,
// constexpr would keep it private to the file. Designated initialisers must follow the order of
// the fields in HealerClass, and a field left out takes its default. The 6 s, 12 s and "troisième"
// in the text repeat CARD_DRAW_SECONDS, RAID_CARD_DRAW_SECONDS and GRAND_ARCANA_EVERY.
constexpr HealerClass CARTOMANCER{
    .id = ClassId::cartomancer,
    .name = "Cartomancienne",
    .tagline = "Tirer les cartes, les distribuer",
    .desc =
        "Toutes les 6 s (12 s en raid et en duo), elle tire une carte : La Force, Le Chariot, La Tour ou Le Soleil, "
        "à donner au bon héros. La troisième du même arcane touche tout le groupe.",
    .ascensions = 9,
    .attack = AttackKind::card,
    .strike =
        {StrikeId::blade, StatId::strikes_cartomancer, "Lame", "Carte lancée",
         "Ce coup fait quatre fois vos dégâts, et vous tirez aussitôt une carte."},
    .tides_spell = SpellId::sun,
    .echo_spell = SpellId::tower,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Stops the build when the tables fail the check, so a bad row never gets as far as a running
// game. It needs the constant to stay constexpr.
static_assert(is_sound(CARTOMANCER));

// Covers the four K::card rows of SPELLS.
Arcana arcana_of(SpellId card)
{
    switch (card) {
    case S::strength: return Arcana::strength;
    case S::sun: return Arcana::sun;
    case S::tower: return Arcana::tower;
    case S::chariot: return Arcana::chariot;
    // La Roue ends up here too: it draws a card but is none itself. A new card without its own
    // case would also give none, with no error.
    default: return Arcana::none;
    }
}
