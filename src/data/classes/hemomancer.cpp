/*
 * Describes the hemomancer, who pays for spells with health, as constant tables closed by one
 * exported object. The cost column holds hundredths of her health instead of mana, so with 1000
 * health a cost of 6 takes 60. That is why cleanse, interrupt and revive are written out with
 * their own costs and borrow only the description of the shared rows. None of her spells has a
 * cast time. The header sets a floor of 0.2 that no spell takes her below: with 1000 health, she
 * cannot be paid down past 200.
 */
#include "data/classes/hemomancer.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id              name               kind           % PV  cooldown power cast duration unlock
    {S::heal,         "Transfusion",      K::heal,         6,    2,    40,    0,    0,      1,
     "Rend beaucoup de PV à un allié.", "transfusion"},
    {S::blood_link,   "Lien de sang",     K::blood_link,   3,    2,    LINK_SHARE, 0, 0,    3,
     "Vous lie à un allié : une part des dégâts que vous faites le soigne."},
    {S::cleanse,      "Purification",     K::cleanse,      3,    4,     0,    0,    0,      4, CLEANSE.desc},
    {S::crimson_mist, "Brume carmin",     K::party_hot,   10,   12,     4,    0,    6,      6,
     "Une brume de sang soigne tout le groupe pendant quelques secondes."},
    {S::blood_ward,   "Égide de sang",    K::shield,       8,   12,    60,    0,    0,      8,
     "Un bouclier de sang sur un allié."},
    {S::interrupt,    "Interruption",     K::interrupt,    3,   10,     0,    0,    0,      9, INTERRUPT.desc},
    {S::bleed,        "Saignée",          K::bleed,        4,    6,     3,    0,    6,     12,
     "Le premier ennemi saigne quelques secondes : il perd des PV, et votre sang revient."},
    {S::revive,       "Résurrection",     K::revive,      12,   45,     0.5,  0,    0,     14, REVIVE.desc},
    {S::blood_pact,   "Pacte de sang",    K::pact,         0,   45,     8,    0,    0,     16,
     "Pendant quelques secondes, vos sorts ne coûtent rien et vous volez deux fois plus de vie."},
}};

// After the list of improved spells come two optional bonuses, health first and attack second. The
// vampire's bare 0 holds the health place so that VAMPIRE_ATTACK_BONUS lands in the attack one;
// dropping it would turn the bonus into extra health. The offering costs 0 because its price lies
// in the power column: 0.3 of 1000 health is a loss of 300, and OFFERING_SHIELD, 3, makes that a
// shield of 900 for each ally. For the feast, power 5 counts blows of her attack.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::crimson, "Carmin", "Le sang qui soigne",
     "Transfusion et Brume carmin soignent 25 % de plus.",
     {S::blood_pact, "Marée écarlate", K::scarlet_tide, 12, 45, 45, 0, 0, 16,
      "Soigne tout le groupe ; pendant 6 s, la moitié de vos dégâts soigne aussi tout le monde.", "scarlet_tide"},
     {{{S::heal, "+25 % de soin"}, {S::crimson_mist, "+25 % de soin"}}}},
    {SpecId::vampire, "Vampire", "Boire pour donner",
     "Vous volez 50 % de vie en plus, et votre attaque +30 %.",
     {S::blood_pact, "Festin", K::feast, 8, 40, 5, 0, 0, 16,
      "Draine chaque ennemi de cinq fois votre attaque, et le rend en soin à chaque allié.", "feast"},
     {{{S::blood_link, "vous volez 50 % de vie en plus"}, {S::bleed, "vous volez 50 % de vie en plus"}}}, 0,
     VAMPIRE_ATTACK_BONUS},
    {SpecId::martyr, "Martyre", "Payer de sa vie",
     "Vos PV +30 %, et Égide de sang +30 %.",
     {S::blood_pact, "Offrande", K::offering, 0, 45, 0.3, 0, 0, 16,
      "Vous perdez 30 % de vos PV, et chaque allié reçoit un bouclier de trois fois ce montant.", "offering"},
     {{{S::blood_ward, "+30 % de bouclier"}}}, MARTYR_HP_BONUS},
}};

// A talent's prerequisite also changes the numbers it builds on. link_twin needs link_strong, so
// the share being split is already 70 %: from 100 damage, 70 goes through the link and each of the
// two heroes gets 35. Its half is LINK_TWIN_SHARE, written in words, as the doubling of bleed_gulp
// is BLEED_GULP_MULT; neither sentence follows the header by itself. The long talents add seconds,
// taking the mist from 6 to 9 and the pact from 8 to 11, the pact's seconds being in its power
// column.
constexpr std::array TALENTS{
    //     id               spell             needs            name                   figures
    Talent{T::link_strong,  S::blood_link,   T::none,         "Lien fort",           {percent(LINK_STRONG_SHARE), percent(LINK_SHARE)},
           "Le Lien rend {0} de vos dégâts au lieu de {1}."},
    Talent{T::link_twin,    S::blood_link,   T::link_strong,  "Double lien",         {},
           "Le Lien unit aussi l'autre allié le plus blessé ; chacun reçoit la moitié."},
    Talent{T::link_boil,    S::blood_link,   T::link_strong,  "Sang bouillant",      {percent(LINK_BOIL_BONUS)},
           "Un héros lié frappe {0} plus fort."},

    Talent{T::mist_long,    S::crimson_mist, T::none,         "Brume épaisse",       {seconds(MIST_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::mist_pure,    S::crimson_mist, T::mist_long,    "Brume purifiante",    {},
           "Elle retire le poison de tout le groupe."},
    Talent{T::mist_hunger,  S::crimson_mist, T::mist_long,    "Brume vorace",        {},
           "Chaque seconde, elle frappe chaque ennemi de votre attaque."},

    Talent{T::ward_strong,  S::blood_ward,   T::none,         "Égide épaisse",       {percent(WARD_STRONG_BONUS)},
           "Bouclier +{0}."},
    Talent{T::ward_mend,    S::blood_ward,   T::ward_strong,  "Égide nourricière",   {percent(WARD_MEND_RATIO)},
           "Quand elle se brise, le héros regagne {0} de ses PV."},
    Talent{T::ward_spikes,  S::blood_ward,   T::ward_strong,  "Égide épineuse",      {percent(WARD_SPIKES_RATIO)},
           "Elle renvoie {0} de ce qu'elle absorbe."},

    Talent{T::bleed_deep,   S::bleed,        T::none,         "Plaie profonde",      {percent(BLEED_DEEP_BONUS)},
           "+{0} de dégâts."},
    Talent{T::bleed_gulp,   S::bleed,        T::bleed_deep,   "Gorgée",              {},
           "Un ennemi qui saigne vous rend deux fois plus de vie."},
    Talent{T::bleed_spread, S::bleed,        T::bleed_deep,   "Contagion",           {},
           "Le deuxième ennemi saigne aussi."},

    Talent{T::pact_long,    S::blood_pact,   T::none,         "Pacte durable",       {seconds(PACT_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::pact_share,   S::blood_pact,   T::pact_long,    "Pacte partagé",       {percent(PACT_SHARE_RATIO)},
           "Tant qu'il dure, {0} de vos dégâts soignent aussi tout le groupe."},
    Talent{T::pact_war,     S::blood_pact,   T::pact_long,    "Pacte de guerre",     {percent(PACT_WAR_BONUS)},
           "Tant qu'il dure, le groupe fait +{0} de dégâts."},
};

// front_hp_below looks at the front hero alone, and its threshold of 70 is higher than the 50 of
// the heal, so between those two values the front hero calls for the link but not yet for the
// heal. Below 50 both rules fit. With four wounded heroes the mist and the pact conditions hold
// together. The ward and the bleed are left for the player to add.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::wounded_at_least,  3, S::crimson_mist},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::front_hp_below,   70, S::blood_link},
    {true, C::wounded_at_least,  4, S::blood_pact},
}};
// clang-format on

} // namespace

// The resource line belongs with the cost column of SPELLS: it marks this class as paying in
// blood, and without it the member would fall back to its default while the costs stayed written
// in hundredths of health. The strike's text states the 5 s of HEMORRHAGE_SECONDS by hand. The
// name, tagline and descriptions are shown to players in French and are written in the feminine,
// so new sentences should agree with them.
constexpr HealerClass HEMOMANCER{
    .id = ClassId::hemomancer,
    .name = "Hémomancienne",
    .tagline = "Payer de son sang",
    .desc = "Ses PV lui servent de mana : ses sorts lui coûtent de la vie, qu'elle reprend en blessant les ennemis. "
            "Son Lien de sang soigne l'allié auquel elle se lie.",
    .ascensions = 11,
    .resource = ResourceId::blood,
    .attack = AttackKind::blood,
    .strike =
        {StrikeId::hemorrhage, StatId::strikes_hemomancer, "Hémorragie", "Entaille",
         "Ce coup fait quatre fois vos dégâts, et l'ennemi saigne pendant 5 s."},
    .tides_spell = SpellId::crimson_mist,
    .echo_spell = SpellId::heal,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Evaluated by the compiler alone and costs nothing when the game runs. Because it needs a
// constant argument, a cost or share that could only be computed at run time would be refused
// here.
static_assert(is_sound(HEMOMANCER));
