/*
 * Holds the constant data of a healer who undoes harm instead of mending it: spells, paths,
 * talents and suggested gambits, all joined in CHRONOMANCER. Several figures lean on the trail of
 * past health described in the header, which keeps 16 samples 0.5 s apart, thus 8 s. Paths and
 * talents point at spells by id, so a spell taken out of the book has to leave those rows as well.
 * The tables come first and the class constant after them, since it is built from them at compile
 * time and then tested.
 */
#include "data/classes/chronomancer.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id           name             kind          mana cooldown power cast duration unlock
    {S::heal,      "Instant",        K::heal,       25,    2,    40,   1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "instant"},
    {S::rewind,    "Rembobinage",    K::rewind,     50,   10,    20,   0,    0,      3,
     "Un allié retrouve ses meilleurs PV des 6 dernières secondes, plus un petit soin."},
    CLEANSE,
    {S::hourglass, "Sablier",        K::hourglass,  45,   15,     0,   1,    5,      6,
     "Pendant 5 s, ce qu'un allié subit devient une dette, qu'il paie sur les 10 s suivantes."},
    {S::haste,     "Hâte",           K::haste,      40,   20,     0.2, 0,    8,      8,
     "Pendant 8 s, le groupe attaque 20 % plus vite, et vous incantez plus vite d'autant."},
    INTERRUPT,
    {S::stasis,    "Stase",          K::stasis,     35,   18,     0,   0,    3,     12,
     "Fige un allié pendant 3 s : il ne peut plus agir, et rien ne peut l'atteindre."},
    REVIVE,
    {S::echo,      "Écho",           K::echo,       60,   45,    ECHO_SHARE, 0, 10, 16,
     "Pendant 10 s, chacun de vos soins se répète deux fois à 50 %, après 1 s et 2 s."},
}};

// All three ultimates stand under S::echo, and their power column holds seconds: 8 s of past for
// Retour, 6 s for Boucle, 4 s for Arrêt du temps, with duration left at 0. The 8 s of Sable and
// Retour already use the whole trail; a longer reach would need a larger TRAIL_SECONDS and more
// samples. Sablier goes from 5 s to 8 s with Sable, and a debt of 100 falls to 75.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::sands, "Sable", "Le temps qui coule",
     "Sablier dure 3 s de plus et efface 25 % de la dette. Rembobinage remonte 8 s.",
     {S::echo, "Retour", K::return_, 60, 60, 8, 1, 0, 16,
      "Tout le groupe retrouve ses meilleurs PV des 8 dernières secondes, et tous vos autres sorts sont prêts.", "return"},
     {{{S::rewind, "sur 8 s de passé"}, {S::hourglass, "+3 s, 25 % de la dette effacée"}}}},
    {SpecId::echoes, "Échos", "Chaque soin résonne",
     "Vos soins +15 %, et chacun se répète une fois à 30 %.",
     {S::echo, "Boucle", K::loop, 60, 45, 6, 0, 0, 16,
      "Pendant 6 s, chacun de vos soins se répète sur tous les autres alliés à 40 %.", "loop"},
     {{{S::heal, "+15 %, un écho à 30 %"}, {S::rewind, "+15 %, un écho à 30 %"}}}},
    {SpecId::tempo, "Tempo", "Plus vite que le temps",
     "Hâte +10 %, et vos incantations sont 15 % plus courtes.",
     {S::echo, "Arrêt du temps", K::time_stop, 60, 50, 4, 0, 0, 16,
      "Pendant 4 s, les ennemis sont figés, un boss seulement ralenti de moitié. Le groupe continue d'agir.", "time_stop"},
     {{{S::haste, "+10 %"}}}},
}};

// Every row spells out Talent because the array's type and size are deduced from its elements,
// which bare braces would not allow. Two rows compare a new figure with the old one, so the order
// of their figures matters: rewind_long shows 8 as {0} and 6 as {1}. For echo_strong, a heal of 40
// echoes at 28 instead of 20; its {1} and the power of Écho both come from ECHO_SHARE, so they
// cannot drift apart. REWIND_LONG_SECONDS is the full reach, whereas HOURGLASS_LONG_SECONDS and
// ECHO_LONG_SECONDS are added to the base duration.
constexpr std::array TALENTS{
    //     id                   spell          needs              name                       figures
    Talent{T::rewind_long,     S::rewind,     T::none,           "Longue mémoire",          {seconds(REWIND_LONG_SECONDS), number(REWIND_SECONDS)},
           "Remonte {0} au lieu de {1}."},
    Talent{T::rewind_twin,     S::rewind,     T::rewind_long,    "Double rembobinage",      {},
           "L'autre allié le plus blessé est rembobiné aussi, à moitié."},
    Talent{T::rewind_pure,     S::rewind,     T::rewind_long,    "Rembobinage pur",         {},
           "Il retire aussi le poison."},

    Talent{T::hourglass_long,  S::hourglass,  T::none,           "Sablier large",           {seconds(HOURGLASS_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::hourglass_erase, S::hourglass,  T::hourglass_long, "Sable effacé",            {percent(HOURGLASS_ERASE_SHARE)},
           "Efface {0} de la dette."},
    Talent{T::hourglass_share, S::hourglass,  T::hourglass_long, "Sable partagé",           {},
           "La dette se partage entre tous les héros debout."},

    Talent{T::haste_strong,    S::haste,      T::none,           "Grande hâte",             {percent(HASTE_STRONG_BONUS)},
           "Le groupe attaque encore {0} plus vite."},
    Talent{T::haste_regen,     S::haste,      T::haste_strong,   "Hâte vivifiante",         {},
           "Tant qu'elle dure, tout le groupe se soigne."},
    Talent{T::haste_cool,      S::haste,      T::haste_strong,   "Hâte des recharges",      {number(HASTE_COOL_RATE)},
           "Tant qu'elle dure, vos sorts se rechargent {0} fois plus vite."},

    Talent{T::stasis_long,     S::stasis,     T::none,           "Stase longue",            {seconds(STASIS_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::stasis_mend,     S::stasis,     T::stasis_long,    "Stase réparatrice",       {percent(STASIS_MEND_RATIO)},
           "À la fin, l'allié regagne {0} de ses PV."},
    Talent{T::stasis_shock,    S::stasis,     T::stasis_long,    "Stase brisée",            {seconds(STASIS_SHOCK_SECONDS)},
           "À la fin, les ennemis sont figés pendant {0}, un boss seulement ralenti."},

    Talent{T::echo_long,       S::echo,       T::none,           "Écho long",               {seconds(ECHO_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::echo_strong,     S::echo,       T::echo_long,      "Écho fort",               {percent(ECHO_STRONG_SHARE), percent(ECHO_SHARE)},
           "Chaque écho rend {0} du soin au lieu de {1}."},
    Talent{T::echo_wide,       S::echo,       T::echo_long,      "Écho large",              {},
           "Le deuxième écho touche aussi les deux voisins de l'allié."},
};

// The rows of rewind and echo watch the same count, at 3 and at 4 wounded, so four wounded satisfy
// both. Haste and stasis are left to the player, as no row casts them.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::wounded_at_least,  3, S::rewind},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::front_hp_below,   40, S::hourglass},
    {true, C::wounded_at_least,  4, S::echo},
}};
// clang-format on

} // namespace

// Each spell named here, from tides_spell to for_shield, has its row in SPELLS. The strike text
// repeats FISSURE_SECONDS, 2 s, and gives a boss half of that. Fields left out keep their
// defaults, and the order must stay that of HealerClass.
constexpr HealerClass CHRONOMANCER{
    .id = ClassId::chronomancer,
    .name = "Chronomancien",
    .tagline = "Remonter le temps",
    .desc = "Il annule au lieu de réparer. Le combat retient les PV de chacun sur les dernières secondes : ses sorts "
            "y ramènent un allié, mettent les coups en dette ou figent un héros hors du temps.",
    .ascensions = 15,
    .attack = AttackKind::tick,
    .strike =
        {StrikeId::fissure, StatId::strikes_chronomancer, "Fissure", "Tic-tac",
         "Ce coup fait quatre fois vos dégâts, et l'ennemi perd 2 s d'actions, un boss seulement 1 s."},
    .tides_spell = SpellId::rewind,
    .echo_spell = SpellId::heal,
    .for_wave = SpellId::rewind,
    .for_shield = SpellId::hourglass,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Has to follow the definition, since it reads the finished constant while compiling.
static_assert(is_sound(CHRONOMANCER));
