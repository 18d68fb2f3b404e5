/*
 * Keeps the tables of weapon types, rarities and set bonuses, and computes from them what a weapon
 * is worth, what it is called and how a new one is rolled. Rarity is a plain number that indexes
 * the tables through row_of(), so the order of their rows is the order of the ranks. Power is the
 * base of the rarity raised by stars; health bonus, score and description all derive from it. A
 * new weapon gets its type first, then its rarity from the drop weights, with or without a boost.
 */
#include "data/gear.h"

#include "words/numbers.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

using W = WeaponType;
using Weights = std::array<int, RARITY_MAX + 1>;

// clang-format off
constexpr std::array TYPES{
    WeaponTypeRow{W::sword,  "Épée",  "weapon_sword",
        {"Épée de fer", "Épée d'acier", "Épée runique", "Épée des Anciens", "Épée des Mythes", "Épée des Dieux",
         "Épée des Étoiles", "Épée de l'Éternité", "Épée des Origines"}},
    WeaponTypeRow{W::axe,    "Hache", "weapon_axe",
        {"Hache de fer", "Hache d'acier", "Hache runique", "Hache des Anciens", "Hache des Mythes", "Hache des Dieux",
         "Hache des Étoiles", "Hache de l'Éternité", "Hache des Origines"}},
    WeaponTypeRow{W::bow,    "Arc",   "weapon_bow",
        {"Arc de fer", "Arc d'acier", "Arc runique", "Arc des Anciens", "Arc des Mythes", "Arc des Dieux",
         "Arc des Étoiles", "Arc de l'Éternité", "Arc des Origines"}},
    WeaponTypeRow{W::staff,  "Bâton", "weapon_staff",
        {"Bâton de fer", "Bâton d'acier", "Bâton runique", "Bâton des Anciens", "Bâton des Mythes", "Bâton des Dieux",
         "Bâton des Étoiles", "Bâton de l'Éternité", "Bâton des Origines"}},
    WeaponTypeRow{W::dagger, "Dague", "weapon_dagger",
        {"Dague de fer", "Dague d'acier", "Dague runique", "Dague des Anciens", "Dague des Mythes", "Dague des Dieux",
         "Dague des Étoiles", "Dague de l'Éternité", "Dague des Origines"}},
};

// Each base is more than 1.75 times the one before, which is what five stars give. So a fusion
// into the next rarity gains power even though the stars are lost: legendary goes from 1.75 to 2.
// From mythic on the drop weights are 0, so default drops stop at legendary.
constexpr std::array RARITIES{
    //        id            name           one weapon     several         base  drops boss  colour    ink
    RarityRow{"common",     "commun",      "commune",     "communes",      0.1,  60,  20,  0xc9beb2, 0x6f6358},
    RarityRow{"rare",       "rare",        "rare",        "rares",         0.25, 28,  45,  0x4f9ccc, 0x2a6690},
    RarityRow{"epic",       "épique",      "épique",      "épiques",       0.5,  10,  27,  0x9b6fd6, 0x6a44a8},
    RarityRow{"legendary",  "légendaire",  "légendaire",  "légendaires",   1,     2,   8,  0xe0a835, 0x8a5c0c},
    RarityRow{"mythic",     "mythique",    "mythique",    "mythiques",     2,     0,   0,  0xd84a55, 0x9b2733},
    RarityRow{"divine",     "divine",      "divine",      "divines",       4,     0,   0,  0x5ad0dc, 0x1e7f8c},
    RarityRow{"celestial",  "céleste",     "céleste",     "célestes",      8,     0,   0,  0x6d7ce8, 0x3743a8},
    RarityRow{"eternal",    "éternelle",   "éternelle",   "éternelles",   16,     0,   0,  0xece9f7, 0x8a84a8},
    RarityRow{"primordial", "primordiale", "primordiale", "primordiales", 32,     0,   0,  0xe06ac0, 0xa03585},
};

// The row number is the tier. `count` stays 0 here, since it depends on what is worn.
constexpr std::array SET_BONUSES{
    //       tier name                        hp    dps
    SetBonus{0},
    SetBonus{1, "Panoplie d'acier",        0.06, 0},
    SetBonus{2, "Panoplie runique",        0.06, 0.08},
    SetBonus{3, "Panoplie des Anciens",    0.1,  0.15},
    SetBonus{4, "Panoplie des Mythes",     0.15, 0.22},
    SetBonus{5, "Panoplie des Dieux",      0.2,  0.3},
    SetBonus{6, "Panoplie des Étoiles",    0.26, 0.4},
    SetBonus{7, "Panoplie de l'Éternité",  0.33, 0.52},
    SetBonus{8, "Panoplie des Origines",   0.4,  0.65},
};
// clang-format on
static_assert(rows_match_ids(TYPES));
// One row for each rarity in both tables, so that an index from row_of() fits either.
static_assert(RARITIES.size() == RARITY_MAX + 1 && SET_BONUSES.size() == RARITY_MAX + 1);

constexpr std::size_t row_of(int rarity)
{
    return static_cast<std::size_t>(std::clamp(rarity, 0, RARITY_MAX));
}

// The given weights, missing ones being 0. A list that is too long, or only of zeros, counts as none.
Weights drop_weights(bool boss, std::span<int const> given)
{
    Weights weights{};
    // Negative weights become 0, so they can't distort the sums in the rolls.
    if (given.size() <= weights.size())
        for (std::size_t i = 0; i < given.size(); ++i)
            weights[i] = std::max(0, given[i]);
    // Covers an empty list, one that is too long and one without a positive weight. The rolls
    // therefore get a total above 0.
    if (weights == Weights{})
        for (std::size_t i = 0; i < weights.size(); ++i)
            weights[i] = boss ? RARITIES[i].boss_weight : RARITIES[i].weight;
    return weights;
}

// Walks along the weights until the pick falls into one. With 60, 28, 10, 2 a pick of 65 passes
// common, leaves 5, and 5 is below 28: rare.
int roll_rarity(Weights const& weights, Random& random)
{
    int pick = random.pick(std::accumulate(weights.begin(), weights.end(), 0));
    int rarity = 0;
    while (rarity < RARITY_MAX && pick >= weights[row_of(rarity)])
        pick -= weights[row_of(rarity++)];
    return rarity;
}

// Only the chance to be better than common grows: how the better ones compare with each other stays.
int roll_boosted(Weights const& weights, double boost, Random& random)
{
    double const better = std::accumulate(weights.begin() + 1, weights.end(), 0);
    // Without a better rarity to give, a boost changes nothing. Returning here also avoids
    // dividing by a zero chance below.
    if (better <= 0)
        return 0;
    // With the default weights, better ones come in 40 of 100 cases; a boost of 0.5 makes that
    // 0.6. Capped at 1, which is also the value when common has no weight.
    double const chance = std::min(1.0, better / (better + weights[0]) * (1 + boost));
    double const roll = random.roll();
    if (roll >= chance)
        return 0;

    // Reuses the same roll, stretched from the range below `chance` to the sum of the better
    // weights. At a chance of 0.6, a roll of 0.45 becomes 30: past the 28 of rare, so epic.
    double pick = roll / chance * better;
    int last = 0;
    for (int rarity = 1; rarity <= RARITY_MAX; ++rarity) {
        if (weights[row_of(rarity)] == 0)
            continue;
        // Remembered in case rounding leaves the pick at 0 or above after the final weight: the
        // result is then still a rarity that has a weight.
        last = rarity;
        pick -= weights[row_of(rarity)];
        if (pick < 0)
            break;
    }
    return last;
}

} // namespace

std::span<WeaponTypeRow const> weapon_types()
{
    return TYPES;
}

WeaponTypeRow const& type_def(WeaponType type)
{
    WeaponTypeRow const* const row = find_row(TYPES, type);
    return row ? *row : TYPES.front();
}

RarityRow const& rarity_def(int rarity)
{
    return RARITIES[row_of(rarity)];
}

SetBonus const& set_bonus_at(int tier)
{
    return SET_BONUSES[row_of(tier)];
}

WeaponType hero_weapon(HeroId hero)
{
    switch (hero) {
    case HeroId::warrior:
    case HeroId::paladin:
    case HeroId::lancer:
    case HeroId::spellblade: return W::sword;
    case HeroId::berserker:
    case HeroId::rune_guard: return W::axe;
    case HeroId::archer: return W::bow;
    case HeroId::mage:
    case HeroId::hedge_witch:
    case HeroId::warlock: return W::staff;
    case HeroId::rogue:
    case HeroId::knife: return W::dagger;
    // A hero without a case above wields nothing, so wielders() never lists them.
    default: return W::none;
    }
}

std::vector<HeroId> wielders(WeaponType type, std::span<HeroId const> heroes)
{
    std::vector<HeroId> found;
    // `none` must be ruled out, or it would match the heroes who wield nothing. The order of the
    // given heroes is kept.
    for (HeroId hero : heroes)
        if (type != W::none && hero_weapon(hero) == type)
            found.push_back(hero);
    return found;
}

double item_power(GearItem const& item)
{
    // An epic weapon with two stars: 0.5 * (1 + 0.15 * 2) = 0.65.
    return rarity_def(item.rarity).base * (1 + STAR_BONUS * std::clamp(item.stars, 0, STAR_MAX));
}

double item_bonus(GearItem const& item)
{
    return item.rarity >= 1 ? item_power(item) * 0.5 : 0;
}

double item_score(GearItem const& item)
{
    return item_power(item) + item_bonus(item);
}

bool is_better(GearItem const& candidate, GearItem const* current)
{
    // An empty hand takes anything; on a tie the current weapon stays.
    return !current || item_score(candidate) > item_score(*current);
}

// Leaves out uid and locked, unlike the operator== of GearItem.
bool same_kind(GearItem const& one, GearItem const& other)
{
    return one.type == other.type && one.rarity == other.rarity && one.stars == other.stars;
}

bool is_max_rarity(GearItem const& item)
{
    return item.rarity >= RARITY_MAX;
}

bool is_maxed(GearItem const& item)
{
    return is_max_rarity(item) && item.stars >= STAR_MAX;
}

// Works on a copy that keeps uid and lock. Stars fill up first; at five, the rarity rises and the
// stars start again from 0. A maxed weapon comes back unchanged.
GearItem fused(GearItem base)
{
    if (base.stars < STAR_MAX) {
        ++base.stars;
    } else if (!is_max_rarity(base)) {
        ++base.rarity;
        base.stars = 0;
    }
    return base;
}

double sell_value(GearItem const& item, int wave)
{
    double const rarity = item.rarity + 1;
    // Each star triples the value, as FUSION_SIZE is 3. A rare one with one star at wave 10: 10 *
    // 4 * 6 * 3 = 720. Waves below 1 count as 1.
    return 10 * rarity * rarity * (1 + 0.5 * std::max(1, wave)) * std::pow(FUSION_SIZE, item.stars);
}

Text display_name(GearItem const& item)
{
    return type_def(item.type).names[row_of(item.rarity)];
}

std::string describe_item(GearItem const& item)
{
    std::string text = fill("Dégâts +%d %%", {whole_percent(item_power(item))});
    if (item_bonus(item) > 0)
        text += fill(" · PV max +%d %%", {whole_percent(item_bonus(item))});
    return text;
}

Text rarity_plural(int rarity)
{
    return rarity_def(rarity).weapons;
}

// The item starts unlocked and without stars. Type is drawn before rarity; swapping the two would
// change what the same random numbers yield.
GearItem generate_item(
    int uid, bool boss, std::span<WeaponType const> types, std::span<int const> weights, double rarity_boost,
    Random& random)
{
    GearItem item{.uid = uid};
    if (types.empty())
        item.type = TYPES[static_cast<std::size_t>(random.pick(TYPES.size()))].id;
    else
        item.type = types[static_cast<std::size_t>(random.pick(static_cast<int>(types.size())))];

    Weights const drops = drop_weights(boss, weights);
    // A boost of 0 or less takes the plain roll.
    item.rarity = rarity_boost > 0 ? roll_boosted(drops, rarity_boost, random) : roll_rarity(drops, random);
    return item;
}
