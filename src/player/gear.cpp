/*
 * Keeps the bag of weapons and the table of who wears which. The two are joined by uid: a worn
 * weapon stays in the inventory and the equipment table holds its number, so removing a weapon
 * also means clearing that number. Changes go through edit() and are then told to the announcer,
 * while the set bonus and the better-gear answer are remembered under revision(). Choosing gear
 * works on a copy of the equipment table, which auto_equip() then stores as a whole.
 */
#include "player/game_state.h"

#include <unordered_set>

namespace {

// Empty slots hold 0, so without the test for 0 a search for "no weapon" would match the first
// hero who wears nothing.
bool wears(PerId<HeroId, int> const& worn, int uid)
{
    return uid != 0 && std::find(worn.values.begin(), worn.values.end(), uid) != worn.values.end();
}

} // namespace

// The order matters: the bag is cleaned first, then the uid counter is raised past what is left,
// and the equipment is checked last against the cleaned bag.
void Gear::settle(Fields const*)
{
    Data& data = edit();
    std::unordered_set<int> uids;
    // The first weapon with a given uid stays and later ones go. The insert is tested last, so a
    // weapon dropped for its type does not claim its uid.
    std::erase_if(data.inventory, [&](GearItem const& item) {
        return item.uid <= 0 || item.type == WeaponType::none || !uids.insert(item.uid).second;
    });
    // With uids 3 and 5 in the bag and a stored counter of 4, the counter becomes 6, so the next
    // weapon cannot share a uid.
    for (int uid : uids)
        data.next_item_uid = std::max(data.next_item_uid, uid + 1);

    // Built up from nobody wearing anything, so a uid listed for two heroes stays with the first
    // in id order. A missing weapon or one of the wrong type leaves the slot empty.
    Worn worn;
    for (HeroId hero : all_ids<HeroId>()) {
        int const uid = data.equipment[hero];
        GearItem const* const weapon = item(uid);
        if (weapon && weapon->type == hero_weapon(hero) && !wears(worn, uid))
            worn[hero] = uid;
    }
    data.equipment = worn;
}

GearItem* Gear::find(int uid)
{
    auto& bag = edit().inventory;
    auto const found = std::find_if(bag.begin(), bag.end(), [&](GearItem const& one) { return one.uid == uid; });
    return found == bag.end() ? nullptr : &*found;
}

// The pointer leads into the inventory vector, so it must not be used after a weapon has been
// added or erased.
GearItem const* Gear::item(int uid) const
{
    for (GearItem const& one : data().inventory)
        if (one.uid == uid)
            return &one;
    return nullptr;
}

GearItem const* Gear::equipped_item(HeroId hero) const
{
    return item(data().equipment[hero]);
}

bool Gear::is_equipped(int uid) const
{
    return wears(data().equipment, uid);
}

double Gear::gear_bonus(HeroId hero, GearStat stat) const
{
    GearItem const* const weapon = equipped_item(hero);
    if (!weapon)
        return 0;
    return stat == GearStat::damage ? item_power(*weapon) : item_bonus(*weapon);
}

SetBonus Gear::set_bonus() const
{
    return set_bonus_(revision(), [&] {
        std::array<int, RARITY_MAX + 1> at_least{}; // worn weapons of each rarity or better
        // A weapon counts for its own rarity and each one below. Rarities 2, 1 and 1 give 3, 3 and
        // 1 for the steps 0, 1 and 2, so a set of three reaches tier 1.
        for (HeroId hero : state_.party.active_party())
            if (GearItem const* const weapon = equipped_item(hero))
                for (int rarity = 0; rarity <= weapon->rarity; ++rarity)
                    ++at_least[static_cast<std::size_t>(rarity)];

        int tier = RARITY_MAX;
        while (tier > 0 && at_least[static_cast<std::size_t>(tier)] < SET_SIZE)
            --tier;
        SetBonus bonus = set_bonus_at(tier);
        // Without a set the tier is 0, and the count is then of weapons of rarity 1 or better,
        // which is the progress towards the lowest set.
        bonus.count = at_least[static_cast<std::size_t>(std::max(1, tier))];
        return bonus;
    });
}

int Gear::bag_size() const
{
    return BAG_SIZE + BAG_STEP * data().bag_upgrades;
}

int Gear::bag_upgrade_cost() const
{
    return BAG_STEP_COST + BAG_STEP_COST_STEP * data().bag_upgrades;
}

bool Gear::can_upgrade_bag() const
{
    return !state_.trial.trial_running() && state_.purse->shards >= bag_upgrade_cost();
}

// The price depends on bag_upgrades, so it is paid before the counter goes up.
bool Gear::upgrade_bag()
{
    if (!can_upgrade_bag() || !state_.purse.spend_shards(bag_upgrade_cost()))
        return false;
    ++edit().bag_upgrades;
    state_.announcer.tell(Change::inventory);
    state_.save_soon();
    return true;
}

// A weapon type shared by several heroes is listed once. The uid is spent even if add_item() then
// refuses the weapon, so gaps in the numbering are normal.
GearItem Gear::new_item(bool boss, std::span<int const> weights)
{
    std::vector<WeaponType> types;
    for (HeroId hero : state_.party.active_party())
        if (std::find(types.begin(), types.end(), hero_weapon(hero)) == types.end())
            types.push_back(hero_weapon(hero));
    double const boost = state_.well.artifact_value(BoonId::rarity);
    return generate_item(edit().next_item_uid++, boss, types, weights, boost, state_.random);
}

bool Gear::add_item(GearItem const& item)
{
    // The bag can already be over its size, because gift_item() adds without this check, hence the
    // comparison with >=.
    if (static_cast<int>(data().inventory.size()) >= bag_size())
        return false;
    edit().inventory.push_back(item);
    state_.tally.tally_item(item);
    state_.stats.add(StatId::loot, 1);
    state_.announcer.tell(Change::inventory);
    return true;
}

// Unlike add_item(), this adds nothing to the tally or to the loot count.
GearItem Gear::gift_item(int rarity)
{
    std::array<int, RARITY_MAX + 1> weights{};
    // A single weight is set and the others stay 0, so the rarity asked for is the only one with
    // any weight. Values out of range are clamped to the nearest end first.
    weights[static_cast<std::size_t>(std::clamp(rarity, 0, RARITY_MAX))] = 1;
    WeaponType const type = gift_weapon_type();
    GearItem const item = generate_item(edit().next_item_uid++, true, {&type, 1}, weights, 0, state_.random);
    edit().inventory.push_back(item);
    state_.announcer.tell(Change::inventory);
    return item;
}

// A hero without a weapon scores 0. On a tie the earlier hero in the party wins, because the
// comparison is strict, and an empty party gives a sword.
WeaponType Gear::gift_weapon_type() const
{
    WeaponType type = WeaponType::sword;
    double weakest = std::numeric_limits<double>::infinity();
    for (HeroId hero : state_.party.active_party()) {
        GearItem const* const weapon = equipped_item(hero);
        double const score = weapon ? item_score(*weapon) : 0;
        if (score < weakest) {
            weakest = score;
            type = hero_weapon(hero);
        }
    }
    return type;
}

void Gear::take_off(int uid)
{
    auto& worn = edit().equipment.values;
    std::replace(worn.begin(), worn.end(), uid, 0);
}

void Gear::tell_change()
{
    state_.announcer.tell(Change::upgrades);
    state_.announcer.tell(Change::inventory);
}

// The weapon is taken off its wearer before it is assigned, otherwise two heroes would hold the
// same uid.
bool Gear::equip_item(HeroId hero, int uid)
{
    GearItem const* const weapon = item(uid);
    if (!weapon || weapon->type != hero_weapon(hero))
        return false;
    take_off(uid);
    edit().equipment[hero] = uid;
    tell_change();
    return true;
}

void Gear::unequip_item(HeroId hero)
{
    if (data().equipment[hero] == 0)
        return;
    edit().equipment[hero] = 0;
    tell_change();
}

// Only the lock refuses a sale here; a worn weapon can be sold. The value is worked out before the
// erase, because sold points into the inventory.
double Gear::sell_item(int uid)
{
    GearItem const* const sold = item(uid);
    if (!sold || sold->locked)
        return 0;
    double const value = sell_value(*sold, state_.waves.main_wave());
    take_off(uid);
    std::erase_if(edit().inventory, [&](GearItem const& one) { return one.uid == uid; });
    state_.purse.add_gold(value);
    tell_change();
    return value;
}

double Gear::sell_common_items()
{
    Batch const batch{state_.announcer};
    double sum = 0;
    auto const bag = data().inventory; // selling changes the bag
    for (GearItem const& item : bag)
        if (is_sellable_common(item))
            sum += sell_item(item.uid);
    return sum;
}

int Gear::common_items_count() const
{
    auto const& bag = data().inventory;
    return static_cast<int>(
        std::count_if(bag.begin(), bag.end(), [&](GearItem const& item) { return is_sellable_common(item); }));
}

// Uses the same filter and the same price as sell_common_items(), so it shows what that sale would
// return at the current wave.
double Gear::common_items_value() const
{
    double sum = 0;
    for (GearItem const& item : data().inventory)
        sum += is_sellable_common(item) ? sell_value(item, state_.waves.main_wave()) : 0;
    return sum;
}

bool Gear::set_item_locked(int uid, bool locked)
{
    GearItem* const found = find(uid);
    if (!found)
        return false;
    found->locked = locked;
    state_.announcer.tell(Change::inventory);
    return true;
}

// Weapons in the given table are out of reach, whoever wears them, and the hero's own is the one
// to beat. It is null for an empty slot, and is_better() is then asked with null.
GearItem const* Gear::best_item(HeroId hero, Worn const& worn) const
{
    GearItem const* const now = item(worn[hero]);
    GearItem const* best = now;
    for (GearItem const& candidate : data().inventory)
        if (candidate.type == hero_weapon(hero) && !wears(worn, candidate.uid) && is_better(candidate, best))
            best = &candidate;
    return best == now ? nullptr : best;
}

// The party takes its pick one after the other: what a hero puts down is free for the next.
Gear::Worn Gear::best_equipment() const
{
    Worn worn = data().equipment;
    for (HeroId hero : state_.party.active_party())
        if (GearItem const* const better = best_item(hero, worn))
            worn[hero] = better->uid;
    return worn;
}

int Gear::better_gear_count() const
{
    Worn const best = best_equipment();
    int changed = 0;
    for (HeroId hero : all_ids<HeroId>())
        changed += best[hero] != data().equipment[hero];
    return changed;
}

int Gear::auto_equip()
{
    int const changed = better_gear_count();
    if (changed == 0)
        return 0;
    edit().equipment = best_equipment();
    tell_change();
    return changed;
}

GearItem const* Gear::better_item_for(HeroId hero) const
{
    return best_item(hero, data().equipment);
}

// The first hero to change in best_equipment() still sees the current equipment. Asking each hero
// against that table therefore gives the same yes or no as the full plan.
bool Gear::has_better_gear() const
{
    return has_better_gear_(revision(), [&] {
        HeroRoll const party = state_.party.active_party();
        return std::any_of(party.begin(), party.end(), [&](HeroId hero) { return better_item_for(hero) != nullptr; });
    });
}
