/*
 * Defines the templar as compile-time data in which two currencies meet: most spells cost mana,
 * while the last one costs Faith, earned through the blows her shields and oath take. That second
 * price sits in the last field of a spell row, apart from the mana column, so rampart and the
 * ultimates that replace it show 0 mana. Spells, paths, talents and gambits are private tables
 * linked by ids, and TEMPLAR joins them for the rest of the program. Constants from templar.h
 * supply the talent figures and the share of the oath.
 */
#include "data/classes/templar.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id              name                kind             mana cooldown power  cast duration unlock
    {S::heal,         "Prière",            K::heal,          25,    2,    45,     1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "prayer"},
    {S::faith_shield, "Bouclier de foi",   K::shield,        35,    6,    55,     0.8,  0,      3,
     "Un bouclier sur un allié ; ce qu'il absorbe vous donne de la Foi."},
    CLEANSE,
    {S::consecration, "Consécration",      K::consecration,  60,   15,    10,     1.5, 10,      6,
     "Pendant quelques secondes, le sol soigne tout le groupe, qui subit moins de dégâts."},
    {S::oath,         "Serment",           K::oath,          20,    3,    OATH_SHARE, 0, 0,     8,
     "Vous lie à un héros : vous prenez une part des coups qu'il reçoit, et vos soins sur lui sont plus forts."},
    INTERRUPT,
    {S::sentence,     "Sentence",          K::sentence,      30,    8,     2,     0,    0,     12,
     "Frappe le premier ennemi et soigne le héros lié, sinon le plus blessé, du double des dégâts."},
    REVIVE,
    {S::rampart,      "Rempart",           K::rampart,        0,   30,     6,     0,    0,     16,
     "Pendant quelques secondes, tout le groupe subit moins de dégâts. Coûte de la Foi, pas de mana.",
     "faith_rampart", 0, 0, 60},
}};

// Every ultimate keeps the id S::rampart and ends in "0, 0, 80": the last value is the Faith
// price, and the two zeros must be written because the fields are filled by position. Dropping one
// would move 80 into another field. The texts repeat "80 de Foi" by hand, against 60 for the plain
// rampart. In the power column, 3 for verdict matches "trois fois votre attaque" and 8 for
// eternal_vow matches its 8 s. Only Croisade sets a general bonus, with a 0 before it to skip the
// health field.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::bastion, "Bastion", "Tenir la ligne",
     "Vos boucliers +30 %, et vous gagnez 25 % de Foi en plus.",
     {S::rampart, "Égide", K::aegis, 0, 45, 90, 0, 0, 16,
      "Un solide bouclier sur chaque héros. Coûte 80 de Foi.", "aegis", 0, 0, 80},
     {{{S::faith_shield, "+30 % de bouclier, Foi gagnée +25 %"}}}},
    {SpecId::crusade, "Croisade", "Frapper pour soigner",
     "Sentence +50 %, et votre attaque +30 %.",
     {S::rampart, "Verdict", K::verdict, 0, 40, 3, 0, 0, 16,
      "Chaque ennemi subit trois fois votre attaque, et 40 % de chaque coup soigne le groupe. Coûte 80 de Foi.",
      "verdict", 0, 0, 80},
     {{{S::sentence, "+50 % de dégâts"}}}, 0, CRUSADE_ATTACK_BONUS},
    {SpecId::vow, "Vœu", "Un seul à protéger",
     "Le Serment prend 45 % des coups, et vos soins sur le héros lié sont 40 % plus forts.",
     {S::rampart, "Vœu éternel", K::eternal_vow, 0, 60, 8, 0, 0, 16,
      "Pendant 8 s, tout le groupe vous est lié : vous prenez 30 % de ses coups et ne pouvez pas tomber. Coûte 80 de Foi.",
      "eternal_vow", 0, 0, 80},
     {{{S::oath, "45 % des coups, vos soins sur le héros lié +40 %"}}}},
}};

// Each of the five spells has one opening talent and two that depend on it, so the second tier is
// a choice of branches, not a chain. oath_strong gives its new share first and OATH_SHARE second,
// to suit "{0} des coups au lieu de {1}"; the same OATH_SHARE is the power of the oath row, so the
// base stays in step. The halves in faith_echo, consec_burn and sentence_wide are words without a
// figure, and retuning them means editing the sentence.
constexpr std::array TALENTS{
    //     id                  spell             needs               name                    figures
    Talent{T::faith_strong,    S::faith_shield, T::none,            "Foi solide",           {percent(FAITH_STRONG_BONUS)},
           "Bouclier +{0}."},
    Talent{T::faith_echo,      S::faith_shield, T::faith_strong,    "Foi partagée",         {},
           "Quand il se brise, les deux voisins du héros reçoivent la moitié du bouclier."},
    Talent{T::faith_fervent,   S::faith_shield, T::faith_strong,    "Foi ardente",          {percent(FAITH_FERVENT_BONUS)},
           "Ce qu'il absorbe donne {0} de Foi en plus."},

    Talent{T::consec_long,     S::consecration, T::none,            "Terre consacrée",      {seconds(CONSEC_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::consec_pure,     S::consecration, T::consec_long,     "Sol pur",              {seconds(CONSEC_PURE_SECONDS)},
           "Toutes les {0}, elle retire le poison d'un héros."},
    Talent{T::consec_burn,     S::consecration, T::consec_long,     "Sol brûlant",          {},
           "Un ennemi qui frappe un héros sur ce sol subit la moitié de votre attaque."},

    Talent{T::oath_strong,     S::oath,         T::none,            "Serment lourd",        {percent(OATH_STRONG_SHARE), percent(OATH_SHARE)},
           "Le Serment prend {0} des coups au lieu de {1}."},
    Talent{T::oath_mend,       S::oath,         T::oath_strong,     "Serment réparateur",   {percent(OATH_MEND_RATIO)},
           "Le héros lié regagne {0} de ce que vous subissez pour lui."},
    Talent{T::oath_iron,       S::oath,         T::oath_strong,     "Serment de fer",       {percent(OATH_IRON_RATIO)},
           "Vous subissez {0} de moins de ce que prend le Serment."},

    Talent{T::sentence_strong, S::sentence,     T::none,            "Sentence lourde",      {percent(SENTENCE_STRONG_BONUS)},
           "+{0} de dégâts."},
    Talent{T::sentence_wide,   S::sentence,     T::sentence_strong, "Sentence partagée",    {},
           "Elle soigne aussi l'autre allié le plus blessé, à moitié."},
    Talent{T::sentence_mute,   S::sentence,     T::sentence_strong, "Sentence muette",      {seconds(SENTENCE_MUTE_SECONDS)},
           "Le premier ennemi ne frappe plus pendant {0}."},

    Talent{T::rampart_long,    S::rampart,      T::none,            "Rempart durable",      {seconds(RAMPART_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::rampart_mend,    S::rampart,      T::rampart_long,    "Rempart nourricier",   {},
           "Il soigne aussi tout le groupe quand il se dresse."},
    Talent{T::rampart_spikes,  S::rampart,      T::rampart_long,    "Rempart épineux",      {percent(RAMPART_SPIKES_RATIO)},
           "Il renvoie {0} des dégâts qu'il retient."},
};

// Neither the oath nor the rampart has a rule, unlike the other classes' lists, which end with the
// ultimate's slot: the player decides whom to bind and when to spend Faith. Sentence still works
// without an oath, since by its text it then heals the most wounded hero. It waits for mana above
// 50 because it is an attack as much as a heal, which leaves the rest for shields and prayers. The
// shield watches the front hero at 40.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::front_hp_below,   40, S::faith_shield},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::wounded_at_least,  3, S::consecration},
    {true, C::mana_above,       50, S::sentence},
}};
// clang-format on

} // namespace

// Resource is left at its default, as Faith is priced in the spell rows and not declared here. The
// strike's text chains two factors: a usual blow of 10 deals 40, and the shield is twice that, 80.
// It goes to the bound hero if there is one, so the strike and the oath work together.
// Consecration and faith_shield each fill two of the four spell roles below; replacing either
// spell means looking at both of its roles.
constexpr HealerClass TEMPLAR{
    .id = ClassId::templar,
    .name = "Templière",
    .tagline = "Encaisser pour les autres",
    .desc = "Ses boucliers et son Serment lui font prendre les coups à la place des autres. Chaque coup encaissé "
            "remplit sa Foi, qui paie son Rempart, puis le grand sort de sa voie.",
    .ascensions = 13,
    .attack = AttackKind::hammer,
    .strike =
        {StrikeId::holy_hammer, StatId::strikes_templar, "Marteau sacré", "Coup de bouclier",
         "Ce coup fait quatre fois vos dégâts et pose sur le héros lié, sinon sur le plus blessé, un bouclier de "
         "deux fois ces dégâts."},
    .tides_spell = SpellId::consecration,
    .echo_spell = SpellId::faith_shield,
    .for_wave = SpellId::consecration,
    .for_shield = SpellId::faith_shield,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// The last guard on the tables above: is_sound must be usable in a constant expression, so
// everything TEMPLAR refers to has to stay constexpr as well.
static_assert(is_sound(TEMPLAR));
