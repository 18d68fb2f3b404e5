// Weapons: what one of them is worth, what it is called, how new ones are made and what two twins make of a third.
#pragma once

#include "base/fields.h"
#include "base/random.h"
#include "data/table.h"

#include <vector>

inline constexpr int STAR_MAX = 5;
inline constexpr int RARITY_MAX = 8;

struct GearItem {
    int uid = 0; // in the player's bag; 0: only to be shown
    WeaponType type{};
    int rarity = 0;
    int stars = 0;
    bool locked = false; // never sold, never used up

    void fields(Fields& f)
    {
        f("uid", uid);
        f("type", type);
        f("rarity", rarity, {0, RARITY_MAX});
        f("stars", stars, {0, STAR_MAX});
        f("locked", locked);
    }
    bool operator==(GearItem const&) const = default;
};

struct WeaponTypeRow {
    WeaponType id{};
    Text name{};
    std::string_view icon{};
    std::array<Text, RARITY_MAX + 1> names{}; // of a weapon of each rarity
};

struct RarityRow {
    std::string_view id{};
    Text name{};
    Text weapon{};   // agreeing with one weapon
    Text weapons{};  // and with several
    double base = 0; // damage bonus without stars
    int weight = 0;  // of a drop
    int boss_weight = 0;
    std::uint32_t color = 0; // 0xRRGGBB
    std::uint32_t ink = 0;   // darker, for texts on a light ground
};

// Three worn weapons of a rarity, or better, strengthen the whole party.
struct SetBonus {
    int tier = 0; // that rarity; 0: none
    Text name{};
    double hp = 0;
    double dps = 0;
    int count = 0; // worn ones of that rarity or better; without a set, of rare ones or better

    bool operator==(SetBonus const& other) const { return tier == other.tier && count == other.count; }
};

std::span<WeaponTypeRow const> weapon_types();
WeaponTypeRow const& type_def(WeaponType type); // the sword's for `none`
RarityRow const& rarity_def(int rarity);
SetBonus const& set_bonus_at(int tier);
WeaponType hero_weapon(HeroId hero); // none: the healer wields nothing
std::vector<HeroId> wielders(WeaponType type, std::span<HeroId const> heroes);

double item_power(GearItem const& item); // share added to damage
double item_bonus(GearItem const& item); // share added to health; common ones add none
double item_score(GearItem const& item); // the one measure by which weapons are compared
bool is_better(GearItem const& candidate, GearItem const* current);
bool same_kind(GearItem const& one, GearItem const& other);
bool is_max_rarity(GearItem const& item);
bool is_maxed(GearItem const& item);
GearItem fused(GearItem base);
double sell_value(GearItem const& item, int wave);

Text display_name(GearItem const& item);
std::string describe_item(GearItem const& item);
Text rarity_plural(int rarity);

// A new weapon of one of these types, or of any type without them. Weights that are all 0 count as none given; a
// boost makes better ones than common more frequent.
GearItem generate_item(
    int uid, bool boss, std::span<WeaponType const> types, std::span<int const> weights, double rarity_boost,
    Random& random);

inline constexpr double DROP_CHANCE = 0.05;
inline constexpr int FUSION_SIZE = 3;
inline constexpr double STAR_BONUS = 0.15;
inline constexpr int SET_SIZE = 3;

inline constexpr int BAG_SIZE = 40;
inline constexpr int BAG_STEP = 10;
inline constexpr int BAG_STEP_COST = 10; // soul shards
inline constexpr int BAG_STEP_COST_STEP = 5;
