/*
 * Holds the perks and synergies of the companions and answers questions about them. A perk is
 * looked up by its id or offered in pairs by hero and tier. A synergy is looked up by its id and
 * then weighed against a number of members, which the caller has to count; healer_origin tells
 * which origin the healer adds to that count. The functions only read constant tables, but they
 * lean on the order of the rows: perks stand in pairs, and the tiers of a synergy rise.
 */
#include "data/perks.h"

namespace {

using H = HeroId;
using K = PerkKey;
using S = Synergy;
using C = ClassId;
using enum PerkId;

// clang-format off
constexpr std::array PERKS{
    //       hero           tier id                name                     adds to           value  text
    HeroPerk{H::warrior,     0,  colossus,         "Colosse",               K::hp,            0.20, "+20 % de PV"},
    HeroPerk{H::warrior,     0,  guard,            "Garde",                 K::armor,         0.08, "+8 % d'armure"},
    HeroPerk{H::warrior,     1,  steadfast,        "Inébranlable",          K::stun_immune,   1,    "Insensible à l'étourdissement"},
    HeroPerk{H::warrior,     1,  riposte,          "Riposte",               K::dps,           0.25, "+25 % de dégâts"},
    HeroPerk{H::paladin,     0,  holy_aura,        "Aura sainte",           K::regen,         0.01, "Régénère 1 % de ses PV par seconde"},
    HeroPerk{H::paladin,     0,  blessed_shield,   "Bouclier béni",         K::armor,         0.08, "+8 % d'armure"},
    HeroPerk{H::paladin,     1,  purified,         "Purifié",               K::poison_immune, 1,    "Insensible au poison"},
    HeroPerk{H::paladin,     1,  living_wall,      "Rempart vivant",        K::hp,            0.25, "+25 % de PV"},
    HeroPerk{H::berserker,   0,  bloodthirst,      "Soif de sang",          K::lifesteal,     0.15, "Vol de vie : 15 % des dégâts"},
    HeroPerk{H::berserker,   0,  rage,             "Rage",                  K::dps,           0.20, "+20 % de dégâts"},
    HeroPerk{H::berserker,   1,  thick_skin,       "Peau dure",             K::armor,         0.10, "+10 % d'armure"},
    HeroPerk{H::berserker,   1,  carnage,          "Carnage",               K::dps,           0.30, "+30 % de dégâts"},
    HeroPerk{H::lancer,      0,  long_reach,       "Allonge",               K::dps,           0.20, "+20 % de dégâts"},
    HeroPerk{H::lancer,      0,  phalanx,          "Phalange",              K::armor,         0.08, "+8 % d'armure"},
    HeroPerk{H::lancer,      1,  impale,           "Empalement",            K::dps,           0.30, "+30 % de dégâts"},
    HeroPerk{H::lancer,      1,  iron_will,        "Volonté de fer",        K::stun_immune,   1,    "Insensible à l'étourdissement"},
    HeroPerk{H::knife,       0,  quick_hands,      "Mains lestes",          K::dps,           0.20, "+20 % de dégâts"},
    HeroPerk{H::knife,       0,  slippery,         "Insaisissable",         K::dodge,         0.15, "+15 % d'esquive"},
    HeroPerk{H::knife,       1,  poisoned_blades,  "Lames empoisonnées",    K::dps,           0.30, "+30 % de dégâts"},
    HeroPerk{H::knife,       1,  bloodletting,     "Saignée vive",          K::lifesteal,     0.12, "Vol de vie : 12 % des dégâts"},
    HeroPerk{H::hedge_witch, 0,  hex,              "Maléfice",              K::dps,           0.20, "+20 % de dégâts"},
    HeroPerk{H::hedge_witch, 0,  herbal_lore,      "Science des simples",   K::poison_immune, 1,    "Insensible au poison"},
    HeroPerk{H::hedge_witch, 1,  old_ways,         "Anciennes voies",       K::dps,           0.30, "+30 % de dégâts"},
    HeroPerk{H::hedge_witch, 1,  bark_charm,       "Charme d'écorce",       K::hp,            0.25, "+25 % de PV"},
    HeroPerk{H::rune_guard,  0,  stone_skin,       "Peau de pierre",        K::armor,         0.10, "+10 % d'armure"},
    HeroPerk{H::rune_guard,  0,  bulwark,          "Bastion",               K::hp,            0.25, "+25 % de PV"},
    HeroPerk{H::rune_guard,  1,  mending_runes,    "Runes de réparation",   K::regen,         0.01, "Régénère 1 % de ses PV par seconde"},
    HeroPerk{H::rune_guard,  1,  unmovable,        "Inamovible",            K::stun_immune,   1,    "Insensible à l'étourdissement"},
    HeroPerk{H::warlock,     0,  dark_bargain,     "Marché noir",           K::dps,           0.25, "+25 % de dégâts"},
    HeroPerk{H::warlock,     0,  soul_siphon,      "Siphon d'âme",          K::lifesteal,     0.15, "Vol de vie : 15 % des dégâts"},
    HeroPerk{H::warlock,     1,  forbidden_lore,   "Savoir interdit",       K::dps,           0.35, "+35 % de dégâts"},
    HeroPerk{H::warlock,     1,  ward,             "Sceau protecteur",      K::hp,            0.25, "+25 % de PV"},
    HeroPerk{H::spellblade,  0,  runed_edge,       "Fil runique",           K::dps,           0.20, "+20 % de dégâts"},
    HeroPerk{H::spellblade,  0,  mirror_step,      "Pas miroir",            K::dodge,         0.15, "+15 % d'esquive"},
    HeroPerk{H::spellblade,  1,  arcane_surge,     "Déferlante arcanique",  K::dps,           0.30, "+30 % de dégâts"},
    HeroPerk{H::spellblade,  1,  mana_shell,       "Carapace de mana",      K::armor,         0.10, "+10 % d'armure"},
    HeroPerk{H::archer,      0,  true_shot,        "Tir précis",            K::dps,           0.20, "+20 % de dégâts"},
    HeroPerk{H::archer,      0,  agility,          "Agilité",               K::dodge,         0.15, "+15 % d'esquive"},
    HeroPerk{H::archer,      1,  arrow_rain,       "Pluie de flèches",      K::dps,           0.30, "+30 % de dégâts"},
    HeroPerk{H::archer,      1,  camouflage,       "Camouflage",            K::dodge,         0.20, "+20 % d'esquive"},
    HeroPerk{H::mage,        0,  erudition,        "Érudition",             K::dps,           0.20, "+20 % de dégâts"},
    HeroPerk{H::mage,        0,  barrier,          "Barrière",              K::hp,            0.20, "+20 % de PV"},
    HeroPerk{H::mage,        1,  archmage,         "Archimage",             K::dps,           0.30, "+30 % de dégâts"},
    HeroPerk{H::mage,        1,  antidote,         "Antidote",              K::poison_immune, 1,    "Insensible au poison"},
    HeroPerk{H::rogue,       0,  keen_blades,      "Lames vives",           K::dps,           0.20, "+20 % de dégâts"},
    HeroPerk{H::rogue,       0,  evasion,          "Évasion",               K::dodge,         0.10, "+10 % d'esquive"},
    HeroPerk{H::rogue,       1,  assassin,         "Assassin",              K::dps,           0.30, "+30 % de dégâts"},
    HeroPerk{H::rogue,       1,  leech,            "Vampirisme",            K::lifesteal,     0.15, "Vol de vie : 15 % des dégâts"},
};

// Values are fractions: 0.06 is shown as 6 %. Arcane goes down to 0.003, which is 0.3 %, so a text
// rounded to whole percents would show 0. The outer braces of the tiers belong to std::array and
// the array inside it, the innermost to each Tier. Marksman gives one tier only, and its second
// stays at 0 members and 0 value; the functions that walk the tiers must pass over it. Keep the
// tiers of a row in rising order of members, as both of those functions rely on it.
constexpr std::array SYNERGIES{
    //         id            name                origin  adds to   tiers: members, value
    SynergyDef{S::kingdom,   "Royaume",          true,   K::armor, {{{3, 0.06},  {4, 0.12}}},  "Tout le groupe gagne %s d'armure."},
    SynergyDef{S::wild,      "Sauvage",          true,   K::dps,   {{{3, 0.08},  {4, 0.16}}},  "Tout le groupe inflige %s de dégâts en plus."},
    SynergyDef{S::shadow,    "Ombre",            true,   K::dodge, {{{3, 0.05},  {4, 0.10}}},  "Tout le groupe esquive %s des coups en plus."},
    SynergyDef{S::arcane,    "Arcane",           true,   K::regen, {{{3, 0.003}, {4, 0.006}}}, "Tout le groupe régénère %s de ses PV par seconde."},
    SynergyDef{S::guardian,  "Gardien",          false,  K::hp,    {{{2, 0.20},  {3, 0.40}}},  "Les Gardiens ont %s de PV en plus."},
    SynergyDef{S::blade,     "Lame",             false,  K::dps,   {{{2, 0.15},  {3, 0.30}}},  "Les Lames infligent %s de dégâts en plus."},
    SynergyDef{S::marksman,  "Tireur",           false,  K::dps,   {{{2, 0.20}}},              "Les Tireurs infligent %s de dégâts en plus."},
    SynergyDef{S::caster,    "Lanceur de sorts", false,  K::dps,   {{{2, 0.15},  {3, 0.30}}},  "Les Lanceurs de sorts infligent %s de dégâts en plus."},
};
// clang-format on
static_assert(rows_match_ids(PERKS) && rows_match_ids(SYNERGIES));

// Each origin has three companions: only a healer of the same kind makes four.
constexpr IdSet<ClassId> KINGDOM{C::priest, C::bard, C::templar, C::enchantress};
// A healer class stands in one set only, so healer_origin could test the sets in any order. Put a
// class into two of them and the order would start to decide.
constexpr IdSet<ClassId> WILD{C::druid, C::shaman, C::weaver, C::dragon};
constexpr IdSet<ClassId> ARCANE{C::monk, C::cartomancer, C::chronomancer, C::alchemist, C::scribe};
constexpr IdSet<ClassId> SHADOW{C::hemomancer, C::necromancer, C::illusionist};

} // namespace

// Finding the id is not enough, the perk must also belong to this hero: riposte asked for the mage
// finds the row of the warrior and still gives null.
HeroPerk const* find_perk(HeroId hero, PerkId id)
{
    HeroPerk const* const perk = find_row(PERKS, id);
    return perk && perk->hero == hero ? perk : nullptr;
}

std::span<HeroPerk const> perk_offers(HeroId hero, int tier)
{
    // The two offers of a tier are neighbours and the first has an even index, so steps of two
    // meet each pair once and only its first row is tested. For the warrior at tier 1, i = 0 fails
    // on the tier and i = 2 matches, which gives steadfast and riposte. A single row put in
    // between would shift all later pairs, so add or remove rows by twos.
    for (std::size_t i = 0; i < PERKS.size(); i += 2)
        if (PERKS[i].hero == hero && PERKS[i].tier == tier)
            return std::span{PERKS}.subspan(i, 2);
    // Reached for the healer, who has no rows, and for a tier other than 0 or 1. The span is
    // empty, so check that before reading an offer.
    return {};
}

std::span<SynergyDef const> synergies()
{
    return SYNERGIES;
}

SynergyDef const* find_synergy(Synergy id)
{
    return find_row(SYNERGIES, id);
}

// Gives origins only, never a role such as guardian. A class that is in none of the sets gets
// none, so a new healer class must be added to one of them if it is to count towards an origin.
Synergy healer_origin(ClassId healer_class)
{
    return KINGDOM.has(healer_class) ? S::kingdom
        : WILD.has(healer_class)     ? S::wild
        : ARCANE.has(healer_class)   ? S::arcane
        : SHADOW.has(healer_class)   ? S::shadow
                                     : S::none;
}

// The last tier reached replaces the one before it. Kingdom with 4 members passes 3 and takes
// 0.06, then passes 4 and ends at 0.12, not at 0.18; with 2 members it stays at 0. The test for
// members above 0 skips the unused tier of marksman, which would otherwise be reached by any party
// and put its 0.20 back to 0.
double synergy_value(Synergy id, int members)
{
    double value = 0;
    if (SynergyDef const* const synergy = find_synergy(id))
        for (SynergyDef::Tier const& tier : synergy->tiers)
            if (tier.members > 0 && members >= tier.members)
                value = tier.value;
    return value;
}

// Returns the first tier above the given count, as a total and not as the number still lacking:
// guardian with 2 members gives 3, not 1. Marksman with 2 gives 0, because its unused tier has 0
// members and is not above 2.
int synergy_next(Synergy id, int members)
{
    if (SynergyDef const* const synergy = find_synergy(id))
        for (SynergyDef::Tier const& tier : synergy->tiers)
            if (tier.members > members)
                return tier.members;
    return 0;
}
