// Weapons: the bag, who wears what, and the fusion of twins. A worn weapon stays in the bag.
#pragma once

#include "data/gear.h"
#include "player/topic.h"

struct GearGame {
    static constexpr Life LIFE = Life::game;
    std::vector<GearItem> inventory; // in the order of arrival
    PerId<HeroId, int> equipment;    // uid of the worn weapon; 0: none
    int next_item_uid = 1;           // never given twice
    int bag_upgrades = 0;

    void fields(Fields& f)
    {
        f("inventory", inventory);
        f("equipment", equipment, at_least(0));
        f("next_item_uid", next_item_uid, at_least(1));
        f("bag_upgrades", bag_upgrades, {0, MOST_LEVELS});
    }
};

enum class GearStat { damage, health };

// A weapon and its two twins, which it uses up.
struct FusionStep {
    int base = 0;
    std::array<int, 2> fodder{};
};

struct FusionResult {
    int fusions = 0;
    std::vector<Text> ranked; // names of the weapons that reached the next rarity
};

struct UsefulFusion {
    int base = 0; // 0: none
    GearItem result{};
};

class Gear : public Topic<GearGame> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;

    GearItem const* item(int uid) const; // null: not in the bag
    GearItem const* equipped_item(HeroId hero) const;
    bool is_equipped(int uid) const;
    double gear_bonus(HeroId hero, GearStat stat) const; // share added to damage or health
    SetBonus set_bonus() const;                          // of three worn weapons of one rarity

    int bag_size() const;
    int bag_upgrade_cost() const; // shards
    bool can_upgrade_bag() const;
    bool upgrade_bag();

    GearItem new_item(bool boss, std::span<int const> weights = {}); // for the party's weapon types; uses up a uid
    bool add_item(GearItem const& item);                             // false: the bag is full
    GearItem gift_item(int rarity);                                  // into the bag, be it full or not
    bool equip_item(HeroId hero, int uid);                           // takes it from who wore it
    void unequip_item(HeroId hero);
    double sell_item(int uid); // its value before the player's bonuses; 0: refused
    double sell_common_items();
    int common_items_count() const;
    double common_items_value() const;
    bool set_item_locked(int uid, bool locked); // never sold, never used up

    int auto_equip(); // the best weapon for everybody; how many changed
    int better_gear_count() const;
    GearItem const* better_item_for(HeroId hero) const;
    UsefulFusion useful_fusion_for(HeroId hero) const;
    bool has_better_gear() const;
    bool has_useful_fusion() const;

    std::vector<int> fusion_fodder(int base_uid) const; // free twins, the oldest first
    bool can_fuse(int base_uid) const;
    std::vector<FusionStep> fusion_plan() const; // of the whole bag
    GearItem const* fuse_items(FusionStep const& step);
    GearItem const* fuse_item(int base_uid);
    FusionResult fuse_all();

    WeaponType gift_weapon_type() const; // of the hero with the weakest weapon

private:
    using Worn = PerId<HeroId, int>; // uids

    GearItem* find(int uid);
    GearItem const* best_item(HeroId hero, Worn const& worn) const; // null: what he wears is the best
    Worn best_equipment() const;
    bool is_free(GearItem const& item) const { return !item.locked && !is_equipped(item.uid); }
    bool is_sellable_common(GearItem const& item) const { return item.rarity == 0 && is_free(item); }
    void take_off(int uid);
    void tell_change();

    Remembered<SetBonus> set_bonus_;
    Remembered<bool> has_better_gear_;
    Remembered<bool> has_useful_fusion_;
};
