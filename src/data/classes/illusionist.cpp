/*
 * Sets out the illusionist, whose spells mostly prevent blows instead of healing them, as constant
 * tables tied together by the object at the end. Decoy, mirror, mist and dodge have their length
 * in the duration column, from 5 to 10 s, while mirage keeps 0 there and puts its 10 s in power.
 * For mirror and mist the power is a named constant, which the talents reuse in their sentences,
 * so the spell and its upgrade quote the same starting value. The reduction of 30 % in the
 * mirror's description is plain text and has to be kept right by hand.
 */
#include "data/classes/illusionist.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id        name                kind        mana cooldown power         cast duration unlock
    {S::heal,   "Trompe-l'œil",      K::heal,     25,    2,    56,           1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "trick"},
    {S::decoy,  "Leurre",            K::decoy,    40,   12,    0.3,          0.8,  5,      3,
     "Un double du héros se dresse devant le groupe : les ennemis le frappent à sa place."},
    CLEANSE,
    {S::mirror, "Miroir",            K::mirror,   35,   10,    MIRROR_SHARE, 0,    6,      6,
     "Un allié subit 30 % de dégâts en moins et renvoie la moitié de chaque coup à son auteur."},
    {S::mist,   "Brume",             K::mist,     50,   20,    MIST_CHANCE,  1,    8,      8,
     "Pendant quelques secondes, le groupe esquive une partie des coups, deux fois moins souvent ceux d'un boss."},
    INTERRUPT,
    {S::dodge,  "Dérobade",          K::dodge,    25,    6,    1,            0,   10,     12,
     "Un allié esquive le prochain coup qu'il reçoit."},
    REVIVE,
    {S::mirage, "Mirage",            K::mirage,   70,   45,   10,            0,    0,     16,
     "Pendant 10 s, chaque héros a son Leurre, et chaque coup esquivé soigne qui l'esquive."},
}};

// The three ultimates take over the S::mirage slot at the same unlock, 16, and their power is
// again a number of seconds, 6 or 8, repeated in the sentence below it. Editing one without the
// other would leave the description false. The veil path's 3 extra seconds bring the mist from 8
// to 11. The mask path promises two dodge charges, as the talent dodge_twin does, so a change to
// the number of charges touches both texts.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::veil, "Voile", "Disparaître dans la brume",
     "Brume : 40 % d'esquive, et elle dure 3 s de plus.",
     {S::mirage, "Grand voile", K::great_veil, 60, 60, 6, 0, 0, 16,
      "Pendant 6 s, le groupe esquive tous les coups, même ceux d'un boss.", "great_veil"},
     {{{S::mist, "40 % d'esquive, dure 3 s de plus"}}}},
    {SpecId::glass, "Verre", "Renvoyer chaque coup",
     "Miroir renvoie 50 % de plus, et Illusion brisée frappe 30 % plus fort.",
     {S::mirage, "Salle des miroirs", K::mirror_hall, 60, 50, 8, 0, 0, 16,
      "Pendant 8 s, chaque héros renvoie à son auteur chaque coup qu'il reçoit.", "mirror_hall"},
     {{{S::mirror, "renvoie 50 % de plus"}}}},
    {SpecId::mask, "Masque", "Mille visages",
     "Les Leurres ont 50 % des PV du héros, et Dérobade a deux charges.",
     {S::mirage, "Bal masqué", K::masked_ball, 70, 60, 8, 0, 0, 16,
      "Pendant 8 s, chaque héros a un Leurre à 50 % de ses PV, et tout ce qui frappe le groupe frappe les Leurres.",
      "masked_ball"},
     {{{S::decoy, "50 % des PV du héros"}, {S::dodge, "deux charges"}}}},
}};

// Units differ between talents that look alike: dodge_fast takes seconds off the cooldown, where
// the druid's burst_fast takes a percentage. With a base of 6 s, a cut of 2 s would leave 4. Where
// a sentence says one value instead of another, as for mirror_strong, mist_dense and mirage_mend,
// the improved figure is {0} and the basic one {1}. Effects told without figures, such as the
// double damage of decoy_burst or the half-strength mirrors of mirror_wide, must be reworded
// whenever their rule changes.
constexpr std::array TALENTS{
    //     id                spell      needs             name                  figures
    Talent{T::decoy_long,    S::decoy,  T::none,          "Leurre tenace",      {seconds(DECOY_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::decoy_twin,    S::decoy,  T::decoy_long,    "Double leurre",      {},
           "Le voisin du héros a aussi son Leurre."},
    Talent{T::decoy_burst,   S::decoy,  T::decoy_long,    "Leurre explosif",    {},
           "L'ennemi qui le brise subit deux fois votre attaque."},

    Talent{T::mirror_strong, S::mirror, T::none,          "Miroir poli",        {percent(MIRROR_STRONG_SHARE), percent(MIRROR_SHARE)},
           "Il renvoie {0} de chaque coup au lieu de {1}."},
    Talent{T::mirror_mend,   S::mirror, T::mirror_strong, "Miroir réparateur",  {percent(MIRROR_MEND_RATIO)},
           "Le héros s'épargne aussi {0} de ce que son Miroir renvoie."},
    Talent{T::mirror_wide,   S::mirror, T::mirror_strong, "Miroir double",      {},
           "Ses deux voisins ont un Miroir moitié moins fort."},

    Talent{T::mist_thick,    S::mist,   T::none,          "Brume épaisse",      {seconds(MIST_THICK_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::mist_dense,    S::mist,   T::mist_thick,    "Brume dense",        {percent(MIST_DENSE_CHANCE), percent(MIST_CHANCE)},
           "Le groupe esquive {0} des coups au lieu de {1}."},
    Talent{T::mist_mend,     S::mist,   T::mist_thick,    "Brume vive",         {percent(MIST_MEND_RATIO)},
           "Tant qu'elle dure, chaque esquive rend au héros {0} de ses PV."},

    Talent{T::dodge_fast,    S::dodge,  T::none,          "Dérobade vive",      {seconds(DODGE_FAST_SECONDS)},
           "Recharge -{0}."},
    Talent{T::dodge_counter, S::dodge,  T::dodge_fast,    "Contre",             {},
           "Le coup esquivé est rendu : l'ennemi subit votre attaque."},
    Talent{T::dodge_twin,    S::dodge,  T::dodge_fast,    "Double dérobade",    {},
           "Deux charges au lieu d'une."},

    Talent{T::mirage_long,   S::mirage, T::none,          "Mirage long",        {seconds(MIRAGE_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::mirage_mend,   S::mirage, T::mirage_long,   "Mirage soignant",    {percent(MIRAGE_MEND_RATIO), percent(MIRAGE_HEAL_RATIO)},
           "Chaque esquive rend {0} des PV au lieu de {1}."},
    Talent{T::mirage_blind,  S::mirage, T::mirage_long,   "Mirage aveuglant",   {percent(MIRAGE_BLIND_RATIO)},
           "Tant qu'il dure, les coups des ennemis font {0} de dégâts en moins."},
};

// The mirror's threshold of 40 lies under the heal's 50, so a front hero at 45 % fits only the
// heal rule, and one at 35 % fits both: the mirror is kept for real danger. The mist answers three
// wounded heroes and the mirage four, so the larger emergency meets both conditions. As the paths
// keep the S::mirage id, the last rule also names their ultimates.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::wounded_at_least,  3, S::mist},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::front_hp_below,   40, S::mirror},
    {true, C::wounded_at_least,  4, S::mirage},
}};
// clang-format on

} // namespace

// The mist fills two roles, tides_spell and for_wave, and the decoy serves as for_shield although
// it is no shield, since it takes blows in the hero's place. These links are independent members,
// so changing one leaves the others as they are. Only the spells, paths, talents and gambits come
// from the tables above; the strike is written in place, and its 2 s and fourfold damage are plain
// text.
constexpr HealerClass ILLUSIONIST{
    .id = ClassId::illusionist,
    .name = "Illusionniste",
    .tagline = "Faire manquer les coups",
    .desc = "Il soigne en évitant : ses leurres attirent les coups, ses miroirs les renvoient, et sa brume les fait "
            "manquer. Un coup esquivé ne fait rien du tout.",
    .ascensions = 25,
    .attack = AttackKind::shard,
    .strike =
        {StrikeId::shatter, StatId::strikes_illusionist, "Illusion brisée", "Éclat",
         "Ce coup fait quatre fois vos dégâts. Pendant 2 s, le prochain coup de cet ennemi manque."},
    .tides_spell = SpellId::mist,
    .echo_spell = SpellId::heal,
    .for_wave = SpellId::mist,
    .for_shield = SpellId::decoy,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Placed after the definition because a constexpr object can be used in a constant expression only
// once it is initialized. Keep it last, so that it judges the complete class.
static_assert(is_sound(ILLUSIONIST));
