/*
 * Describes who fights in a raid or a duo, how strong they are and which spells suit the healer.
 * Fighters of both kinds share one table, from which guild_fighters and duo_fighters each take
 * their part. guild_fighter_stats raises a row to a level, and guild_fighter_worth says how much a
 * trait multiplies the plain damage over a fight. The rest works out a team's level, suggests
 * spells and names the monster.
 */
#include "data/raid.h"

#include "data/classes.h"
#include "data/heroes.h"

#include <cmath>

namespace {

using F = FighterId;
using R = PartyRow;
using T = FighterTrait;
using C = ClassId;
using enum SpellId;

struct Suggestion {
    ClassId id{};
    std::array<SpellId, RAID_SPELL_PICKS> spells{};
};

// clang-format off
constexpr std::array FIGHTERS{
    //      id                  name                    title                  hp  dps  armour row       trait           pictures
    Fighter{F::rempart,        "Rempart",              "bouclier",            220,  5, 0.25, R::front, T::taunt,       "guild_rempart",
            "Provoque le monstre et encaisse à la place des autres. Le plus de PV, peu de dégâts."},
    Fighter{F::sentinelle,     "Sentinelle",           "bouclier léger",      160,  8, 0.15, R::front, T::banner,      "guild_sentinelle",
            "Sa bannière protège les alliés derrière elle des attaques de zone."},
    Fighter{F::duelliste,      "Duelliste",            "frappeur rapide",      85, 14, 0,    R::front, T::duelist,     "guild_duelliste",
            "Des coups critiques fréquents, mais fragile : sans soins, il tombe le premier."},
    Fighter{F::arbaletrier,    "Arbalétrier",          "frappeur à distance",  95, 12, 0.05, R::back,  T::crossbow,    "guild_arbaletrier",
            "Loin de la mêlée, il est rarement touché. Ses carreaux interrompent les incantations du monstre."},
    Fighter{F::elementaliste,  "Élémentaliste",        "mage",                 70, 10, 0,    R::back,  T::burn,        "guild_elementaliste",
            "Sa brûlure s'accumule sur le monstre. Personne n'a moins de PV."},
    Fighter{F::bourreau,       "Bourreau",             "frappeur lourd",      120, 16, 0.05, R::front, T::executioner, "guild_bourreau",
            "Des coups lents et énormes, doublés quand le monstre a moins de la moitié de ses PV."},

    // Those of the duo are their equals.
    Fighter{F::sun_guard,      "Garde solaire",        "bouclier lourd",      220,  5, 0.25, R::front, T::taunt,       "duo_sun_guard",
            "Provoque l'ennemi et encaisse à la place des autres. Le plus de PV, peu de dégâts."},
    Fighter{F::moon_warden,    "Veilleuse lunaire",    "bouclier léger",      160,  8, 0.15, R::front, T::banner,      "duo_moon_warden",
            "Sa bannière protège les alliés derrière elle des attaques de zone."},
    Fighter{F::dawn_blade,     "Lame de l'aube",       "frappeur rapide",      85, 14, 0,    R::front, T::duelist,     "duo_dawn_blade",
            "Des coups critiques fréquents, mais fragile : sans soins, elle tombe la première."},
    Fighter{F::dusk_archer,    "Archer du crépuscule", "tireur",               95, 12, 0.05, R::back,  T::crossbow,    "duo_dusk_archer",
            "Loin de la mêlée, il est rarement touché. Ses flèches interrompent les incantations de l'ennemi."},
    Fighter{F::astrologer,     "Astrologue",           "mage",                 70, 10, 0,    R::back,  T::burn,        "duo_astrologer",
            "Sa brûlure s'accumule sur l'ennemi. Personne n'a moins de PV."},
    Fighter{F::eclipse_reaper, "Faucheur d'éclipse",   "frappeur lourd",      120, 16, 0.05, R::front, T::executioner, "duo_eclipse_reaper",
            "Des coups lents et énormes, doublés quand l'ennemi a moins de la moitié de ses PV."},
};
// Must equal the number of guild rows, which all stand before those of the duo; both spans are cut
// here.
constexpr std::size_t GUILD_FIGHTERS = 6;

// Each row has heal second, interrupt fifth and revive last; the other three places hold spells
// that change with the class.
constexpr std::array SUGGESTIONS{
    Suggestion{C::priest,       {wave,         heal, shield,       renew,       interrupt, revive}},
    Suggestion{C::druid,        {shower,       heal, bark,         bloom,       interrupt, revive}},
    Suggestion{C::bard,         {ballad,       heal, chord,        finale,      interrupt, revive}},
    Suggestion{C::monk,         {chi_wave,     heal, life_palm,    tiger_guard, interrupt, revive}},
    Suggestion{C::shaman,       {rain_totem,   heal, stone_totem,  trance,      interrupt, revive}},
    Suggestion{C::cartomancer,  {sun,          heal, tower,        strength,    interrupt, revive}},
    Suggestion{C::hemomancer,   {crimson_mist, heal, blood_ward,   blood_link,  interrupt, revive}},
    Suggestion{C::templar,      {consecration, heal, faith_shield, oath,        interrupt, revive}},
    Suggestion{C::chronomancer, {rewind,       heal, hourglass,    haste,       interrupt, revive}},
    Suggestion{C::weaver,       {mend_all,     heal, knot,         thread,      interrupt, revive}},
    Suggestion{C::alchemist,    {vial_life,    heal, vial_stone,   vial_acid,   interrupt, revive}},
    Suggestion{C::necromancer,  {plague,       heal, bone_ward,    siphon,      interrupt, revive}},
    Suggestion{C::enchantress,  {blade_echo,   heal, blade_guard,  blade_life,  interrupt, revive}},
    Suggestion{C::illusionist,  {mist,         heal, decoy,        mirror,      interrupt, revive}},
    Suggestion{C::scribe,       {glyph_mend,   heal, glyph_ward,   quill,       interrupt, revive}},
    Suggestion{C::dragon,       {warm_wind,    heal, ember_scale,  metamorph,   interrupt, revive}},
};
// clang-format on
static_assert(rows_match_ids(FIGHTERS) && rows_match_ids(SUGGESTIONS));

// The burn grows with each blow until it is full; the monster lasts a little longer than that.
constexpr double burn_worth()
{
    constexpr double GROWTH = GUILD_BURN_RATIO / GUILD_BURN_SECONDS; // of the fighter's damage, each second
    // With this the ramp ends before the fight does. Otherwise the time at full burn, used below,
    // would be negative.
    constexpr double FULL = GUILD_BURN_CAP / GROWTH;                 // seconds
    static_assert(FULL < RAID_MONSTER_SECONDS);
    // The sum of the burn over the fight: a triangle while it grows, then a rectangle at the cap.
    // With a cap of 0.6, full after 20 s of a 60 s fight, that would be 6 + 24 = 30. Spread over
    // 60 s it adds 0.5, and with the fighter's own blows the worth is 1.5.
    double const burned = GUILD_BURN_CAP * FULL / 2 + GUILD_BURN_CAP * (RAID_MONSTER_SECONDS - FULL);
    return 1 + burned / RAID_MONSTER_SECONDS;
}

} // namespace

std::span<Fighter const> guild_fighters()
{
    return std::span{FIGHTERS}.first(GUILD_FIGHTERS);
}

std::span<Fighter const> duo_fighters()
{
    return std::span{FIGHTERS}.subspan(GUILD_FIGHTERS);
}

// Always gives a row: an id that is not found falls back to the first one, rempart, so a wrong id
// shows up as the wrong fighter and not as an error.
Fighter const& fighter_def(FighterId id)
{
    Fighter const* const row = find_row(FIGHTERS, id);
    return row ? *row : FIGHTERS.front();
}

FighterStats guild_fighter_stats(FighterId id, int level)
{
    Fighter const& fighter = fighter_def(id);
    // Level 1 means no growth, and levels outside the range count as the nearest end. Each further
    // level adds the same share of the base value to hp and dps, without compounding, while armor
    // gains a flat amount up to ARMOR_CAP.
    int const grown = std::clamp(level, 1, GUILD_FIGHTER_LEVEL_MAX) - 1;
    return {
        .hp = fighter.hp * (1 + GUILD_FIGHTER_LEVEL_HP * grown),
        .dps = fighter.dps * (1 + GUILD_FIGHTER_LEVEL_DPS * grown),
        .armor = std::min(ARMOR_CAP, fighter.armor + GUILD_FIGHTER_LEVEL_ARMOR * grown),
    };
}

// A factor on dps, where 1 means that the trait adds no damage of its own. A duelist with a crit
// chance of 0.25 and a multiplier of 2 would be worth 1.25. The executioner is reckoned by time:
// at double damage the second half takes half as long, so 1 / (0.5 + 0.25) is about 1.33, not the
// 1.5 that a plain average would give.
double guild_fighter_worth(FighterTrait trait)
{
    switch (trait) {
    case T::duelist: return 1 + GUILD_DUELIST_CRIT * (GUILD_DUELIST_MULT - 1);
    case T::executioner: return 1 / (0.5 + 0.5 / GUILD_EXECUTE_MULT); // half of the monster falls at that pace
    case T::burn: return burn_worth();
    default: return 1;
    }
}

// The average of the levels, each clamped first, rounded with halves going up: 1 and 2 give 2. An
// empty team counts as level 1, which also avoids a division by zero.
int raid_team_level(std::span<int const> fighter_levels)
{
    double sum = 0;
    for (int level : fighter_levels)
        sum += std::clamp(level, 1, GUILD_FIGHTER_LEVEL_MAX);
    return fighter_levels.empty() ? 1
                                  : static_cast<int>(std::round(sum / static_cast<double>(fighter_levels.size())));
}

// A class without a row gets the priest's spells, in the order of her class. The else belongs to
// the outer if; an if without braces inside the first loop would take it over.
SpellPicks raid_suggested_spells(ClassId healer_class)
{
    SpellPicks picks;
    if (Suggestion const* const row = find_row(SUGGESTIONS, healer_class))
        for (SpellId spell : row->spells)
            picks.add(spell);
    else
        for (Spell const& spell : find_class(C::priest)->spells)
            picks.add(spell.id); // as many as there is room for
    return picks;
}

// The pointer is followed unchecked, so the colossus must keep its row among the enemies.
Enemy const& raid_monster()
{
    return *find_enemy(EnemyId::colossus);
}
