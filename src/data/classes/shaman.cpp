/*
 * Describes the shaman as constant tables gathered in SHAMAN, and links his totem spells to the
 * elements. All four totem spells share one kind, K::totem, so the kind cannot tell them apart;
 * the spell id does, and element_of and totem_of translate between id and element in both
 * directions. Both read the same small array, so the two directions cannot disagree. Paths,
 * talents and gambits refer to the spells by id, and their figures come from shaman.h where a
 * constant is passed.
 */
#include "data/classes/shaman.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id             name                kind        mana cooldown power        cast duration unlock
    {S::heal,        "Eau vive",          K::heal,     25,    2,    40,          1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "living_water"},
    {S::rain_totem,  "Totem de pluie",    K::totem,    60,    4,     9,          1,   20,      3,
     "Totem : toutes les 2 s, une pluie soigne tout le groupe."},
    CLEANSE,
    {S::stone_totem, "Totem de pierre",   K::totem,    50,    4,    STONE_RATIO, 1,   20,      6,
     "Totem : tant qu'il tient, le groupe subit moins de dégâts."},
    {S::wind_totem,  "Totem des vents",   K::totem,    40,    4,     0.2,        1,   20,      8,
     "Totem : tant qu'il tient, le groupe attaque plus vite."},
    INTERRUPT,
    {S::fire_totem,  "Totem de feu",      K::totem,    40,    4,     1,          0.8, 15,     12,
     "Totem : chaque seconde, il brûle le premier ennemi d'un de vos coups."},
    REVIVE,
    {S::trance,      "Transe",            K::trance,   60,   45,     8,          0,    0,     16,
     "Pendant quelques secondes, vos totems agissent deux fois plus fort."},
}};

// The ultimates reuse S::trance, so they replace Transe in its slot. The power column changes
// meaning with the kind: 4 for quake matches the seconds in its text, 5 for chain_lightning
// matches "cinq fois votre attaque". The 25 % and 6 s of the latter belong to CHAIN_HASTE and
// CHAIN_HASTE_SECONDS and are typed here. No path sets the general health or damage bonus at the
// end of the row; the 10 % damage of Tempête depends on the wind totem, so it stays out of that
// field.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::tide, "Marée", "L'eau qui soigne",
     "Eau vive et Totem de pluie soignent 25 % de plus, et la pluie dure 10 s de plus.",
     {S::trance, "Grande marée", K::great_tide, 90, 45, 45, 1.5, 0, 16,
      "Une vague soigne tout le groupe et dresse un Totem de pluie.", "great_tide"},
     {{{S::heal, "+25 % de soin"}, {S::rain_totem, "+25 % de soin, dure 10 s de plus"}}}},
    {SpecId::earth, "Terre", "Tenir bon",
     "Totem de pierre épargne 10 % de dégâts en plus, et tous les totems durent 5 s de plus.",
     {S::trance, "Séisme", K::quake, 60, 45, 4, 0, 0, 16,
      "Les ennemis ne frappent plus pendant 4 s. Un boss est seulement ralenti.", "quake"},
     {{{S::stone_totem, "épargne 10 % de dégâts en plus, dure 5 s de plus"}, {S::rain_totem, "dure 5 s de plus"},
       {S::wind_totem, "dure 5 s de plus"}, {S::fire_totem, "dure 5 s de plus"}}}},
    {SpecId::storm, "Tempête", "Le ciel frappe",
     "Totem de feu fait 50 % de dégâts en plus, et sous le Totem des vents le groupe frappe aussi 10 % plus fort.",
     {S::trance, "Chaîne d'éclairs", K::chain_lightning, 60, 40, 5, 1, 0, 16,
      "Un éclair frappe chaque ennemi de cinq fois votre attaque, puis le groupe attaque 25 % plus vite pendant 6 s.",
      "chain_lightning"},
     {{{S::fire_totem, "+50 % de dégâts"}, {S::wind_totem, "le groupe frappe aussi 10 % plus fort"}}}},
}};

// Mind the order of the figures: stone_thick passes the base first, 0.2 then 0.3, because its
// sentence reads "passe de {0} à {1}". wind_carry uses number and not percent, as 1.25 is a factor
// on the recharge speed. Some amounts stay in the text: the 2,5 % limit of fire_mend must be kept
// equal to FIRE_MEND_CAP (0.025), and "trois fois" in trance_storm to TRANCE_STORM_BLOWS.
constexpr std::array TALENTS{
    //     id                spell            needs           name                   figures
    Talent{T::rain_power,   S::rain_totem,   T::none,        "Averse",              {percent(RAIN_POWER_BONUS)},
           "+{0} de soin."},
    Talent{T::rain_pure,    S::rain_totem,   T::rain_power,  "Eaux pures",          {seconds(TOTEM_PULSE_SECONDS)},
           "Toutes les {0}, elles retirent aussi le poison d'un héros."},
    Talent{T::rain_vigor,   S::rain_totem,   T::rain_power,  "Pluie vivifiante",    {percent(RAIN_VIGOR_BONUS)},
           "Tant que le totem tient, le groupe fait +{0} de dégâts."},

    Talent{T::stone_thick,  S::stone_totem,  T::none,        "Roc",                 {percent(STONE_RATIO), percent(STONE_THICK_RATIO)},
           "La réduction de base passe de {0} à {1}."},
    Talent{T::stone_shield, S::stone_totem,  T::stone_thick, "Bouclier de roc",     {},
           "Dressé, le totem donne un bouclier à tout le groupe."},
    Talent{T::stone_quake,  S::stone_totem,  T::stone_thick, "Secousses",           {percent(STONE_QUAKE_SLOW)},
           "Tant que le totem tient, les ennemis attaquent {0} moins vite."},

    Talent{T::wind_strong,  S::wind_totem,   T::none,        "Bourrasque",          {percent(WIND_STRONG_HASTE)},
           "Le groupe attaque encore {0} plus vite."},
    Talent{T::wind_carry,   S::wind_totem,   T::wind_strong, "Vent porteur",        {number(WIND_CARRY_RATE)},
           "Tant que le totem tient, vos sorts se rechargent {0} fois plus vite."},
    Talent{T::wind_edge,    S::wind_totem,   T::wind_strong, "Vent tranchant",      {percent(WIND_EDGE_SHARE)},
           "Tant que le totem tient, chaque coup des héros touche aussi le deuxième ennemi, à {0}."},

    Talent{T::fire_hot,     S::fire_totem,   T::none,        "Brasier",             {percent(FIRE_HOT_BONUS)},
           "+{0} de dégâts."},
    Talent{T::fire_mend,    S::fire_totem,   T::fire_hot,    "Flammes apaisantes",  {percent(FIRE_MEND_RATIO)},
           "Chaque brûlure soigne l'allié le plus blessé de {0} des dégâts, dans la limite de 2,5 % de ses PV."},
    Talent{T::fire_wide,    S::fire_totem,   T::fire_hot,    "Incendie",            {},
           "Le totem brûle aussi les autres ennemis, à moitié."},

    Talent{T::trance_long,  S::trance,       T::none,        "Transe profonde",     {seconds(TRANCE_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::trance_heal,  S::trance,       T::trance_long, "Transe apaisante",    {},
           "En entrant en transe, vous soignez tout le groupe."},
    Talent{T::trance_storm, S::trance,       T::trance_long, "Transe orageuse",     {},
           "En entrant en transe, vous frappez chaque ennemi de trois fois votre attaque."},
};

// Rain is asked for at three wounded and trance at four, so with four wounded both rules hold;
// trance strengthens totems, and the lower threshold lets the rain be standing already. Stone is
// tied to mana rather than to wounds, as it helps before the blows land. Wind and fire have no
// rule.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::wounded_at_least,  3, S::rain_totem},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::mana_above,       20, S::stone_totem},
    {true, C::wounded_at_least,  4, S::trance},
}};
// clang-format on

constexpr SpellId TOTEMS[] = {S::none, S::rain_totem, S::stone_totem, S::wind_totem, S::fire_totem}; // by element
// Ties the array to the enum: an element added without a totem entry stops the build, where
// totem_of would otherwise read past the end. It compares sizes only, so two entries in the wrong
// order would pass and give the wrong totem.
static_assert(std::size(TOTEMS) == ID_COUNT<Element>);

} // namespace

// for_wave and for_shield name the spells closest to a group heal and a protection, here two
// totems. The "3 s de plus" of the strike is typed text that has to match
// THUNDERBOLT_TOTEM_SECONDS.
constexpr HealerClass SHAMAN{
    .id = ClassId::shaman,
    .name = "Chaman",
    .tagline = "Poser, puis laisser faire",
    .desc = "Il dresse des totems qui agissent seuls et se relèvent d'eux-mêmes tant que le mana suffit. La pluie "
            "soigne, la pierre protège, le vent presse les coups, le feu brûle.",
    .ascensions = 7,
    .attack = AttackKind::storm,
    .strike =
        {StrikeId::thunderbolt, StatId::strikes_shaman, "Foudre", "Étincelle",
         "Ce coup fait quatre fois vos dégâts, et vos totems tiennent 3 s de plus."},
    .tides_spell = SpellId::rain_totem,
    .echo_spell = SpellId::heal,
    .for_wave = SpellId::rain_totem,
    .for_shield = SpellId::stone_totem,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Checks the joined record at compile time; the array of totems is outside SHAMAN and has its own
// assertion above.
static_assert(is_sound(SHAMAN));

// Inverse of totem_of, found by searching the array rather than by a second table, so a new totem
// is entered in one place.
Element element_of(SpellId totem)
{
    // A handful of entries makes a linear search enough. For S::stone_totem the loop passes the
    // none and rain entries and returns the element whose index is 2.
    for (Element element : all_ids<Element>())
        if (TOTEMS[index_of(element)] == totem)
            return element;
    // Reached by spells that raise nothing: S::heal equals no entry, so callers can use this
    // function to ask whether a spell is a totem at all.
    return Element::none;
}

// A direct lookup, the cheap direction of the pair.
SpellId totem_of(Element element)
{
    // The index is not checked, so the element must be a real enumerator; the size assertion is
    // what guarantees an entry for each one. The first entry is S::none, which callers must be
    // ready to receive.
    return TOTEMS[index_of(element)];
}
