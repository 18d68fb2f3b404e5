/*
 * Builds the druid's entry in the game data as constants: spells, three paths, talents and
 * starting gambits go into tables private to this file, and DRUID at the end gathers them for the
 * rest of the program. The tables refer to each other by SpellId, so an id used in a path, talent
 * or gambit has to match a row of SPELLS. Rows such as CLEANSE are whole shared spells, not
 * written out here. The meaning of the power column follows the spell's kind: it is a share of
 * damage for bark, but a per-second heal for bloom.
 */
#include "data/classes/druid.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id          name           kind         mana cooldown power cast duration unlock
    {S::heal,     "Sève",         K::heal,      25,    2,    46,   1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "sap"},
    {S::bloom,    "Floraison",    K::bloom,     20,    2,    4.5,  0.8, 10,      3,
     "Soigne un allié chaque seconde, et s'empile trois fois."},
    CLEANSE,
    {S::shower,   "Ondée",        K::shower,    55,   14,    5.5,  1.5,  5,      6,
     "Une pluie soigne tout le groupe, et davantage les héros en fleur."},
    {S::bark,     "Écorce",       K::bark,      35,   12,    BARK_RATIO, 0.8, 6, 8,
     "Un allié subit moins de dégâts pendant quelques secondes."},
    INTERRUPT,
    {S::entangle, "Entraves",     K::entangle,  35,   12,    3,    0,    0,     12,
     "Des racines retiennent l'ennemi le plus dangereux : il ne frappe plus pendant quelques secondes. Un boss est "
     "seulement ralenti."},
    REVIVE,
    {S::burst,    "Éclosion",     K::burst,     60,   40,    1.5,  1,    0,     16,
     "Fait éclore toutes les Floraisons du groupe : elles rendent d'un coup, et en mieux, ce qu'il leur restait à "
     "soigner."},
}};

// Each path carries its own ultimate under the same id as the basic one, S::burst, but with
// another kind, so talents and gambits that name S::burst keep pointing at that slot whichever
// path is chosen. The unlock stays 16, while the cost rises from 60 to 90. The percentages are
// typed into the texts and do not follow the header: 25 % stands for GROVE_HEAL_BONUS, 60 % for
// BRAMBLE_DAMAGE_RATIO, and the three blooms of the forest for FOREST_BLOOMS. Change a figure and
// its sentence together.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::grove, "Sylve", "Des fleurs partout",
     "Floraison et Ondée soignent 25 % de plus, et un allié porte jusqu'à 4 Floraisons.",
     {S::burst, "Forêt ancienne", K::forest, 90, 45, 6, 2, 10, 16,
      "Trois Floraisons s'ouvrent sur chaque membre du groupe.", "ancient_forest"},
     {{{S::bloom, "+25 % de soin, jusqu'à 4 par allié"}, {S::shower, "+25 % de soin"}}}},
    {SpecId::bramble, "Ronce", "Des soins qui piquent",
     "Chaque seconde, vos Floraisons blessent le premier ennemi de 60 % de ce qu'elles soignent.",
     {S::burst, "Mur de ronces", K::brambles, 90, 40, 40, 1.5, 0, 16,
      "Des ronces retirent 8 % de ses PV à chaque ennemi, soignent tout le groupe et laissent une Floraison sur "
      "chacun.", "bramble_wall"},
     {{{S::bloom, "blesse chaque seconde le premier ennemi de 60 % de son soin"}}}},
    {SpecId::root, "Racine", "Prévenir plutôt que guérir",
     "Écorce se recharge 30 % plus vite, et Entraves retient aussi un deuxième ennemi.",
     {S::burst, "Cœur du chêne", K::oak, 90, 40, 35, 1.5, 8, 16,
      "Tout le groupe reçoit un soin et une épaisse Écorce.", "oak_heart"},
     {{{S::bark, "recharge -30 %"}, {S::entangle, "retient aussi un deuxième ennemi"}}}},
}};

// The array's length is deduced from its entries, which is why each one spells out Talent. In
// every trio the first has no prerequisite and the other two need it. Figures fill {0} and {1} by
// position: bark_thick lists the old share first, so 0.3 and 0.4 read as from 30 % to 40 %. An
// empty figure list means that numbers in the sentence are plain words, as with the half second of
// bloom_pollen, which is POLLEN_RATIO. burst_fast shows one minus a multiplier, so a multiplier of
// 0.8 would read as 20 %.
constexpr std::array TALENTS{
    //     id                   spell         needs             name                     figures
    Talent{T::bloom_long,      S::bloom,    T::none,          "Floraison durable",     {seconds(BLOOM_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::bloom_pollen,    S::bloom,    T::bloom_long,    "Pollen",                {},
           "Une Floraison qui s'achève offre à chaque héros une demi-seconde de son soin."},
    Talent{T::bloom_seed,      S::bloom,    T::bloom_long,    "Germe",                 {percent(SEED_DANGER_RATIO)},
           "Sous {0} de PV, un héros récolte d'un coup ses Floraisons."},

    Talent{T::shower_power,    S::shower,   T::none,          "Ondée généreuse",       {percent(SHOWER_POWER_BONUS)},
           "+{0} de soin."},
    Talent{T::shower_dew,      S::shower,   T::shower_power,  "Rosée",                 {number(SHOWER_DEW_MANA)},
           "Vous rend {0} de mana par héros en fleur."},
    Talent{T::shower_storm,    S::shower,   T::shower_power,  "Orage",                 {},
           "Tant qu'elle tombe, vous frappez chaque seconde le premier ennemi de deux fois votre attaque."},

    Talent{T::bark_thick,      S::bark,     T::none,          "Écorce épaisse",        {percent(BARK_RATIO), percent(BARK_THICK_RATIO)},
           "La réduction de base passe de {0} à {1}."},
    Talent{T::bark_thorns,     S::bark,     T::bark_thick,    "Épines",                {percent(BARK_THORNS_RATIO)},
           "Un héros sous Écorce renvoie {0} de chaque coup au premier ennemi."},
    Talent{T::bark_vigor,      S::bark,     T::bark_thick,    "Écorce vive",           {percent(BARK_VIGOR_BONUS)},
           "Un héros sous Écorce frappe {0} plus fort."},

    Talent{T::entangle_long,   S::entangle, T::none,          "Racines profondes",     {seconds(ENTANGLE_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::entangle_drain,  S::entangle, T::entangle_long, "Racines nourricières",  {},
           "Tant qu'un ennemi est retenu, tout le groupe se soigne."},
    Talent{T::entangle_thorns, S::entangle, T::entangle_long, "Racines épineuses",     {},
           "Chaque seconde, un ennemi retenu subit votre attaque."},

    Talent{T::burst_fertile,   S::burst,    T::none,          "Éclosion féconde",      {},
           "Chaque héros récolté porte aussitôt une nouvelle Floraison."},
    Talent{T::burst_fast,      S::burst,    T::burst_fertile, "Saison courte",         {percent(1 - FAST_COOLDOWN_MULT)},
           "Recharge -{0}."},
    Talent{T::burst_wild,      S::burst,    T::burst_fertile, "Éclosion sauvage",      {number(BURST_WILD_BLOWS)},
           "Chaque Floraison éclose frappe le premier ennemi de {0} fois votre attaque."},
};

// The third value is a threshold whose unit depends on the condition: a percentage of health for
// ally_hp_below, a number of heroes for wounded_at_least, and 0 where the condition needs none.
// Ranges overlap on purpose of coverage: an ally at 40 % fits both the heal and the bloom rule,
// one at 70 % only the bloom rule, and four wounded heroes satisfy the shower and the burst rule
// alike.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::ally_hp_below,    80, S::bloom},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::wounded_at_least,  3, S::shower},
    {true, C::wounded_at_least,  4, S::burst},
}};
// clang-format on

} // namespace

// A namespace-scope constexpr would normally stay private to its file; the extern declaration in
// the header is what lets other files link to it, so keep that include and leave this outside the
// unnamed namespace. Designated initializers must follow the order of the members in HealerClass.
// Members not named here, such as resource and for_wave, take their defaults. The strike's text
// repeats VINES_SLOW and VINES_SECONDS as 20 % and 4 s.
constexpr HealerClass DRUID{
    .id = ClassId::druid,
    .name = "Druide",
    .tagline = "Préparer, puis récolter",
    .desc = "Il pose ses soins à l'avance, les empile, puis les fait éclore au bon moment. Ses racines retiennent "
            "les ennemis.",
    .ascensions = 1,
    .attack = AttackKind::nature,
    .strike =
        {StrikeId::vines, StatId::strikes_druid, "Lianes", "Épine",
         "Ce coup fait quatre fois vos dégâts, et l'ennemi attaque 20 % moins vite pendant 4 s."},
    .tides_spell = SpellId::bloom,
    .echo_spell = SpellId::shower,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Runs while compiling, so a table edit that is_sound rejects stops the build instead of reaching
// a player. It also forces the whole definition to remain a constant expression.
static_assert(is_sound(DRUID));
