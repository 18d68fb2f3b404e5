/*
 * Sells permanent ranks for soul shards, describes them and gives the shards back. Prices, limits
 * and the lock on the eternal node all derive from the stored ranks, so buying or refunding
 * changes only those and then tells the rest of the game. An id without a node costs 0, has a
 * maximum of 0 and cannot be bought.
 */
#include "player/game_state.h"

#include "data/divine.h"
#include "words/numbers.h"

namespace {

int paid_for(Divine const& node, int ranks) // each rank costs `cost_growth` more than the one before
{
    // The second term sums the growth of the ranks after the first. At cost 10 and growth 5, three
    // ranks come to 30 + 5 * 3 = 45, which is 10 + 15 + 20.
    return ranks * node.cost + node.cost_growth * (ranks * (ranks - 1) / 2);
}

} // namespace

void DivineTree::settle(Fields const*)
{
    // Ranks in the withdrawn aura node are turned back into shards. The rank is set to 0 in the
    // same step, so settling again finds nothing and pays nothing twice.
    int const withdrawn = divine_rank(DivineId::aura);
    if (withdrawn == 0)
        return;
    edit().divine[DivineId::aura] = 0;
    state_.purse.give_back_shards(paid_for(REMOVED_AURA_DIVINE, withdrawn));
}

double DivineTree::party_boost(DivineId id) const
{
    return DIVINE_PARTY_STEP * divine_rank(id);
}

int DivineTree::divine_cost(DivineId id) const
{
    Divine const* const node = find_divine(id);
    // The leading :: picks the free function; without it the name would mean this method.
    return node ? ::divine_cost(*node, divine_rank(id)) : 0;
}

int DivineTree::divine_max(DivineId id) const
{
    Divine const* const node = find_divine(id);
    if (!node)
        return 0;
    // Nodes outside the party group have a fixed maximum. Inside it, the lowest rank of the group
    // sets the limit for all, so a node that runs ahead must wait for the others.
    if (std::find(PARTY_DIVINE_IDS.begin(), PARTY_DIVINE_IDS.end(), id) == PARTY_DIVINE_IDS.end())
        return node->max;
    int lowest = PARTY_DIVINE_CAP;
    for (DivineId party : PARTY_DIVINE_IDS)
        lowest = std::min(lowest, divine_rank(party));
    return party_divine_cap(lowest);
}

bool DivineTree::is_divine_maxed(DivineId id) const
{
    return divine_rank(id) >= divine_max(id);
}

int DivineTree::eternal_ranks_missing() const
{
    int missing = 0;
    for (Divine const& node : divine_tree())
        if (!node.eternal)
            missing += std::max(0, node.max - divine_rank(node.id));
    return missing;
}

bool DivineTree::buy_divine(DivineId id)
{
    Divine const* const node = find_divine(id);
    // The tests that cost nothing come first; spend_shards is the last step that can refuse, so
    // shards leave the purse only for a rank that is granted.
    if (!node || state_.trial.trial_running() || is_divine_maxed(id) ||
        (node->eternal && eternal_ranks_missing() > 0))
        return false;
    if (!state_.purse.spend_shards(divine_cost(id)))
        return false;
    ++edit().divine[id];
    // Owning this node is not enough for the run under way: the waves have to be told as well.
    if (id == DivineId::second_wind)
        state_.waves.set_second_wind(true);
    state_.announcer.tell(Change::upgrades);
    if (id == DivineId::fifth_slot)
        state_.announcer.tell(Change::party);
    return true;
}

std::string DivineTree::divine_desc(DivineId id) const
{
    Divine const* const node = find_divine(id);
    if (!node)
        return {};
    switch (id) {
    case DivineId::gold: return fill(node->desc, {percent_text(DIVINE_GOLD_STEP)});
    case DivineId::xp: return fill(node->desc, {percent_text(DIVINE_XP_STEP)});
    case DivineId::heal: return fill(node->desc, {percent_text(DIVINE_HEAL_STEP)});
    case DivineId::mana:
        // A resource with its own wording uses that text and the chi step; an empty text falls
        // through to the node's description and the mana step.
        if (Text const own = pool_text(state_.healer.resource_rule().id, PoolText::divine_desc_mana); !own.empty())
            return fill(own, {DIVINE_CHI_STEP});
        return fill(node->desc, {decimal(DIVINE_MANA_STEP)});
    case DivineId::head_start: return fill(node->desc, {DIVINE_HEAD_START_WAVES, plural(DIVINE_HEAD_START_WAVES)});
    case DivineId::offline: return fill(node->desc, {percent_text(DIVINE_OFFLINE_STEP)});
    case DivineId::party_hp:
    case DivineId::party_dps:
    case DivineId::party_heal: return fill(node->desc, {percent_fine_text(DIVINE_PARTY_STEP)});
    case DivineId::eternal:
        return fill(node->desc, {percent_text(ETERNAL_GOLD), percent_text(ETERNAL_XP), percent_text(ETERNAL_HEAL)});
    default: return std::string{node->desc.str()};
    }
}

int DivineTree::divine_refund() const
{
    int paid = 0;
    // Relies on paid_for following the same prices as buying; if one changes without the other, a
    // refund no longer matches what was spent.
    for (Divine const& node : divine_tree())
        paid += paid_for(node, divine_rank(node.id));
    return paid;
}

int DivineTree::refund_divine()
{
    // Totalled before the ranks are cleared, as it would be 0 afterwards. The party leaves its
    // closed slots only once the ranks that opened them are gone.
    int const paid = divine_refund();
    Batch const batch{state_.announcer};
    edit().divine = {};
    state_.purse.give_back_shards(paid);
    state_.party.leave_closed_slots();
    state_.announcer.tell(Change::upgrades);
    state_.announcer.tell(Change::party);
    state_.save_soon();
    return paid;
}
