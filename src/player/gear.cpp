#include "player/game_state.h"

void Gear::settle(Fields const*) {}

GearItem const* Gear::item(int) const
{
    return nullptr;
}

GearItem const* Gear::equipped_item(HeroId) const
{
    return nullptr;
}

bool Gear::is_equipped(int) const
{
    return {};
}

double Gear::gear_bonus(HeroId, GearStat) const
{
    return {};
}

SetBonus Gear::set_bonus() const
{
    return {};
}

int Gear::bag_size() const
{
    return {};
}

int Gear::bag_upgrade_cost() const
{
    return {};
}

bool Gear::can_upgrade_bag() const
{
    return {};
}

bool Gear::upgrade_bag()
{
    return {};
}

bool Gear::add_item(GearItem const&)
{
    return {};
}

bool Gear::equip_item(HeroId, int)
{
    return {};
}

void Gear::unequip_item(HeroId) {}

double Gear::sell_item(int)
{
    return {};
}

double Gear::sell_common_items()
{
    return {};
}

int Gear::common_items_count() const
{
    return {};
}

double Gear::common_items_value() const
{
    return {};
}

bool Gear::set_item_locked(int, bool)
{
    return {};
}

int Gear::auto_equip()
{
    return {};
}

int Gear::better_gear_count() const
{
    return {};
}

GearItem const* Gear::better_item_for(HeroId) const
{
    return nullptr;
}

UsefulFusion Gear::useful_fusion_for(HeroId) const
{
    return {};
}

bool Gear::has_better_gear() const
{
    return {};
}

bool Gear::has_useful_fusion() const
{
    return {};
}

std::vector<int> Gear::fusion_fodder(int) const
{
    return {};
}

bool Gear::can_fuse(int) const
{
    return {};
}

std::vector<FusionStep> Gear::fusion_plan() const
{
    return {};
}

GearItem const* Gear::fuse_items(FusionStep const&)
{
    return nullptr;
}

GearItem const* Gear::fuse_item(int)
{
    return nullptr;
}

FusionResult Gear::fuse_all()
{
    return {};
}

WeaponType Gear::gift_weapon_type() const
{
    return {};
}

GearItem Gear::gift_item(int rarity)
{
    std::array<int, RARITY_MAX + 1> weights{};
    weights[static_cast<std::size_t>(std::clamp(rarity, 0, RARITY_MAX))] = 1;
    WeaponType const type = gift_weapon_type();
    GearItem const item = generate_item(edit().next_item_uid++, true, {&type, 1}, weights, 0, state_.random);
    edit().inventory.push_back(item);
    state_.announcer.tell(Change::inventory);
    return item;
}
