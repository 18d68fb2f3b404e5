// Three equal weapons make a better one. Whoever wears or locks a weapon never loses it: it can only grow.
#include "player/game_state.h"

namespace {

// A weapon while the fusion of a whole bag is planned.
struct Piece {
    // A copy, so that a plan can run through several fusions without touching the inventory.
    GearItem item{};
    bool worn = false;
    bool used_up = false;

    bool kept() const { return worn || item.locked; }
};

// Which of two equal weapons lives on: a worn one, then a locked one, then the older.
bool outranks(Piece const& one, Piece const& other)
{
    if (one.worn != other.worn)
        return one.worn;
    // Here both are worn or neither is, so only a lock can still make a difference.
    if (one.kept() != other.kept())
        return one.kept();
    return one.item.uid < other.item.uid;
}

// The first two free twins in the order of the bag. Fewer: there are not enough, or a kept twin will be the base.
std::vector<Piece*> fodder_of(Piece const& base, std::vector<Piece>& bag)
{
    // Take twins 3 (worn), 5 (locked), 8 and 9 (free). As a base, 5, 8 or 9 gets nothing because 3
    // outranks it, while 3 gets 8 and 9. Free twins are therefore saved for the kept weapon that
    // ranks highest.
    std::vector<Piece*> fodder;
    for (Piece& other : bag) {
        if (&other == &base || other.used_up || !same_kind(other.item, base.item))
            continue;
        if (!other.kept()) {
            if (fodder.size() < FUSION_SIZE - 1)
                fodder.push_back(&other);
        } else if (outranks(other, base)) {
            return {};
        }
    }
    return fodder;
}

} // namespace

// The base itself may be worn or locked, since it is not used up. An unknown uid gives an empty
// list. Uids are handed out in rising order, so sorting them puts the oldest first.
std::vector<int> Gear::fusion_fodder(int base_uid) const
{
    std::vector<int> fodder;
    if (GearItem const* const base = item(base_uid))
        for (GearItem const& other : data().inventory)
            if (other.uid != base_uid && same_kind(other, *base) && is_free(other))
                fodder.push_back(other.uid);
    std::sort(fodder.begin(), fodder.end());
    return fodder;
}

bool Gear::can_fuse(int base_uid) const
{
    GearItem const* const base = item(base_uid);
    return base && !is_maxed(*base) && fusion_fodder(base_uid).size() >= FUSION_SIZE - 1;
}

UsefulFusion Gear::useful_fusion_for(HeroId hero) const
{
    GearItem const* const worn = equipped_item(hero);
    UsefulFusion best;
    for (GearItem const& base : data().inventory) {
        // The hero's own weapon may be the base, but one worn by somebody else would grow for that
        // other hero.
        bool const of_others = is_equipped(base.uid) && &base != worn;
        if (base.type != hero_weapon(hero) || of_others)
            continue;
        GearItem const result = fused(base);
        // The result must first beat the worn weapon and later the best result so far. can_fuse()
        // comes last because it searches the bag again.
        if (is_better(result, best.base ? &best.result : worn) && can_fuse(base.uid))
            best = {base.uid, result};
    }
    return best;
}

bool Gear::has_useful_fusion() const
{
    return has_useful_fusion_(revision(), [&] {
        HeroRoll const party = state_.party.active_party();
        return std::any_of(
            party.begin(), party.end(), [&](HeroId hero) { return useful_fusion_for(hero).base != 0; });
    });
}

// Everything is checked before the first change, so a refused step leaves the bag as it was. Two
// equal fodder uids are refused because they would use up only one weapon.
GearItem const* Gear::fuse_items(FusionStep const& step)
{
    GearItem const* const twin = item(step.base);
    if (!twin || is_maxed(*twin) || step.fodder[0] == step.fodder[1])
        return nullptr;
    for (int uid : step.fodder) {
        GearItem const* const other = item(uid);
        if (!other || other == twin || !same_kind(*other, *twin) || !is_free(*other))
            return nullptr;
    }

    // The base grows in place before the erase, which may move it and make this reference and twin
    // stale; that is why the result is looked up again at the end. The equipment and that lookup
    // go by uid, so fused() has to keep it.
    GearItem& base = *find(step.base);
    base = fused(base);
    std::erase_if(edit().inventory, [&](GearItem const& one) {
        return one.uid == step.fodder[0] || one.uid == step.fodder[1];
    });
    state_.stats.add(StatId::fusions, 1);
    state_.announcer.tell(Change::inventory);
    if (is_equipped(step.base))
        state_.announcer.tell(Change::upgrades);
    state_.save_soon();
    return item(step.base);
}

GearItem const* Gear::fuse_item(int base_uid)
{
    if (!can_fuse(base_uid))
        return nullptr;
    // can_fuse() has already made sure of at least two entries, so both indexes exist.
    std::vector<int> const fodder = fusion_fodder(base_uid);
    return fuse_items({base_uid, {fodder[0], fodder[1]}});
}

std::vector<FusionStep> Gear::fusion_plan() const
{
    std::vector<Piece> bag;
    // The pieces are not added to or removed later, only marked as used up, which keeps the
    // pointers from fodder_of() valid.
    for (GearItem const& item : data().inventory)
        bag.push_back({item, is_equipped(item.uid)});

    std::vector<FusionStep> plan;
    std::size_t planned_before;
    // With nine equal free weapons 1 to 9, the first pass fuses 1, 4 and 7. If those are twins
    // again, the second pass fuses 1 with 4 and 7. Each step uses up two pieces, so the loop ends.
    do { // what was just fused may be a twin of the next
        planned_before = plan.size();
        for (Piece& base : bag) {
            if (base.used_up || is_maxed(base.item))
                continue;
            std::vector<Piece*> const fodder = fodder_of(base, bag);
            if (fodder.size() < FUSION_SIZE - 1)
                continue;
            for (Piece* used : fodder)
                used->used_up = true;
            base.item = fused(base.item);
            plan.push_back({base.item.uid, {fodder[0]->item.uid, fodder[1]->item.uid}});
        }
    } while (plan.size() > planned_before);
    return plan;
}

FusionResult Gear::fuse_all()
{
    Batch const batch{state_.announcer};
    FusionResult result;
    // The steps must run in the order of the plan, because a later one may use what an earlier one
    // made.
    for (FusionStep const& step : fusion_plan()) {
        // Read before fusing, because the same weapon is changed in place and a fusion does not
        // have to raise its rarity.
        int const rarity = item(step.base)->rarity;
        GearItem const* const made = fuse_items(step);
        if (!made)
            continue;
        ++result.fusions;
        if (made->rarity > rarity)
            result.ranked.push_back(display_name(*made));
    }
    return result;
}
