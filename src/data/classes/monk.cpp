/*
 * Builds the monk's whole class record at compile time, with no code that runs in play. Four
 * private tables hold his spells, paths, talents and suggested gambits, and they refer to one
 * another by spell and talent id; MONK then gathers them into the one object other files can
 * reach. Costs in the spell rows are chi, not mana, which is why the cleanse, interrupt and revive
 * rows are written out here with their own prices and borrow just the description of the shared
 * rows. Figures named in monk.h feed the talent texts and the path bonuses.
 */
#include "data/classes/monk.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id             name                kind            chi cooldown power cast duration unlock
    {S::heal,        "Paume apaisante",   K::heal,        20,    2,    32,   0,    0,      1,
     "Rend aussitôt des PV à un allié.", "soothing_palm"},
    {S::life_palm,   "Paume de vie",      K::life_palm,   25,   14,    15,   0,    8,      3,
     "Pendant quelques secondes, chacun de vos coups soigne l'allié le plus blessé."},
    {S::cleanse,     "Purification",      K::cleanse,     15,    4,     0,   0,    0,      4, CLEANSE.desc},
    {S::chi_wave,    "Onde de chi",       K::chi_wave,    35,   10,    35,   0,    0,      6,
     "Un soin qui rebondit d'allié en allié, de plus en plus faible."},
    {S::transfer,    "Transfert",         K::transfer,     0,    8,    0.25, 0,    0,      8,
     "Donne une part de vos PV à un allié, qui en reçoit davantage."},
    {S::interrupt,   "Interruption",      K::interrupt,   20,   10,     0,   0,    0,      9, INTERRUPT.desc},
    {S::tiger_guard, "Garde du tigre",    K::guard,       30,   25,    0.3,  0,    5,     12,
     "Les coups portés à un allié tombent sur vous, réduits."},
    {S::revive,      "Résurrection",      K::revive,      60,   45,     0.5, 0,    0,     14, REVIVE.desc},
    {S::meditation,  "Méditation",        K::meditation,   0,   45,    0.4,  0,    4,     16,
     "Vous cessez de frapper quelques secondes : vos PV et votre chi reviennent."},
}};

// Each path swaps the last spell for its own ultimate but keeps the id S::meditation and the
// unlock at 16, so a talent or gambit that names S::meditation still points at that slot. After
// the spell notes come two positional bonuses, health then damage: Tiger needs its empty notes and
// the 0 to put TIGER_DAMAGE_BONUS in second place, while Turtle stops after the first. The numbers
// in the texts are typed by hand, so a change to SHELL_RATIO (0.6) must also reach the "60 %"
// here.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::crane, "Grue", "La main qui soigne",
     "Tous vos soins +25 %.",
     {S::meditation, "Envol de la grue", K::crane_flight, 60, 45, 45, 0, 0, 16,
      "Soigne tout le groupe et dissipe ses maux.", "crane_flight"},
     {{{S::heal, "+25 % de soin"}, {S::life_palm, "+25 % de soin"}, {S::chi_wave, "+25 % de soin"}}}},
    {SpecId::tiger, "Tigre", "Frapper, c'est soigner",
     "Vos dégâts +50 %, et 15 % de vos dégâts soignent l'allié le plus blessé.",
     {S::meditation, "Cent poings", K::fists, 60, 45, 12, 0, 0, 16,
      "Pendant 6 s, vous frappez quatre fois plus vite, et chaque coup soigne l'allié le plus blessé.", "hundred_fists"},
     {}, 0, TIGER_DAMAGE_BONUS},
    {SpecId::turtle, "Tortue", "Encaisser pour les autres",
     "Vos PV +30 %, et Garde du tigre se recharge 30 % plus vite.",
     {S::meditation, "Carapace", K::shell, 60, 50, 5, 0, 0, 16,
      "Pendant 5 s, tout le groupe subit 60 % de dégâts en moins.", "shell"},
     {{{S::tiger_guard, "recharge -30 %"}}}, TURTLE_HP_BONUS},
}};

// Talents come in threes for one spell: the first needs nothing, and the other two both need the
// first. {0} and {1} in a text stand for the figures in list order, so transfer_bond puts the
// share 0.5 in {0} and the 6 seconds in {1}; reordering the list without the text would swap them.
// meditation_fast turns a multiplier into a cut: a multiplier of 0.8 would read as 20 %. Rows with
// empty figures carry their amounts in words, which no constant keeps up to date.
constexpr std::array TALENTS{
    //     id                    spell            needs                name                figures
    Talent{T::palm_long,        S::life_palm,    T::none,             "Paume ouverte",    {seconds(PALM_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::palm_double,      S::life_palm,    T::palm_long,        "Double paume",     {},
           "Chacun de vos coups soigne les deux alliés les plus blessés."},
    Talent{T::palm_fire,        S::life_palm,    T::palm_long,        "Paume de feu",     {percent(PALM_FIRE_BONUS)},
           "Tant qu'elle dure, vous frappez {0} plus fort."},

    Talent{T::wave_long,        S::chi_wave,     T::none,             "Onde longue",      {},
           "Elle rebondit une fois de plus."},
    Talent{T::wave_pure,        S::chi_wave,     T::wave_long,        "Onde pure",        {},
           "Elle retire le poison de chaque héros qu'elle touche."},
    Talent{T::wave_shock,       S::chi_wave,     T::wave_long,        "Onde brisante",    {},
           "Chaque ennemi subit aussi votre attaque."},

    Talent{T::transfer_cheap,   S::transfer,     T::none,             "Don mesuré",       {percent(TRANSFER_CHEAP_RATIO)},
           "Vous ne donnez plus que {0} de vos PV."},
    Talent{T::transfer_bond,    S::transfer,     T::transfer_cheap,   "Lien de vie",      {percent(TRANSFER_BOND_SHARE), seconds(TRANSFER_BOND_SECONDS)},
           "Vous regagnez {0} du don en {1}."},
    Talent{T::transfer_might,   S::transfer,     T::transfer_cheap,   "Don de force",     {percent(TRANSFER_MIGHT_RATIO), seconds(TRANSFER_MIGHT_SECONDS)},
           "L'allié frappe {0} plus fort pendant {1}."},

    Talent{T::guard_iron,       S::tiger_guard,  T::none,             "Peau de fer",      {percent(GUARD_IRON_RATIO)},
           "Les coups que vous prenez pour l'allié sont réduits de {0}."},
    Talent{T::guard_counter,    S::tiger_guard,  T::guard_iron,       "Contre-attaque",   {},
           "Vous répondez d'un coup à chaque coup pris pour l'allié."},
    Talent{T::guard_glare,      S::tiger_guard,  T::guard_iron,       "Regard du tigre",  {percent(GUARD_GLARE_SLOW), seconds(GUARD_GLARE_SECONDS)},
           "Qui frappe l'allié attaque {0} moins vite pendant {1}."},

    Talent{T::meditation_clear, S::meditation,   T::none,             "Esprit clair",     {},
           "Elle dissipe tous vos maux."},
    Talent{T::meditation_fast,  S::meditation,   T::meditation_clear, "Souffle court",    {percent(1 - FAST_COOLDOWN_MULT)},
           "Recharge -{0}."},
    Talent{T::meditation_wake,  S::meditation,   T::meditation_clear, "Éveil",            {seconds(MEDITATION_WAKE_SECONDS)},
           "Au réveil, vous frappez deux fois plus vite pendant {0}."},
};

// The number belongs to its condition: a health percentage for the hp rules, a count of heroes for
// wounded_at_least, and 0 where the condition needs none. With four heroes wounded, both the
// chi_wave rule (3) and the meditation rule (4) hold. The latter names the slot's id, so it also
// covers the ultimate a path puts there.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::wounded_at_least,  3, S::chi_wave},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::front_hp_below,   60, S::life_palm},
    {true, C::wounded_at_least,  4, S::meditation},
}};
// clang-format on

} // namespace

// The extern declaration in monk.h must come before this definition: a constexpr object at
// namespace scope otherwise has internal linkage, and other files could not link to MONK.
// Designated members have to follow their order in HealerClass, and those left out, such as
// for_wave and for_shield, take their defaults. The strike names just its attack for the same
// reason.
constexpr HealerClass MONK{
    .id = ClassId::monk,
    .name = "Moine",
    .tagline = "Soigner en se battant",
    .desc = "Pas de mana : chaque coup lui donne du chi. Il se bat devant, et ses soins sont instantanés.",
    .ascensions = 5,
    .resource = ResourceId::chi,
    .row = PartyRow::front,
    .attack = AttackKind::melee,
    .strike = {.attack = "Poings"}, // he gathers no élan
    .tides_spell = SpellId::life_palm,
    .echo_spell = SpellId::chi_wave,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Runs while compiling, so a record that fails is_sound stops the build instead of reaching the
// game. It can read MONK because the definition above is constexpr; the const declaration in the
// header alone would not allow it.
static_assert(is_sound(MONK));
