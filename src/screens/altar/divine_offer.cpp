/*
 * Builds the shop entry for one node of the divine tree: icon, title, rank, effect, price and what
 * pressing it does. divine_offer reads the node's rank and cap, asks effect_text for the bonus so
 * far, then replaces the detail or the price if the node is closed or full. The entry is a
 * snapshot, so its texts have to be built again after a purchase. Its callbacks keep references to
 * the state and the node, which must both outlive it.
 */
#include "screens/altar/divine_offer.h"

#include "player/game_state.h"
#include "words/numbers.h"

namespace {

using D = DivineId;

// The pattern needs a %d for the total and a %s for the step, in that order. A step of 0.05 at
// rank 3 gives 15 and then 5 percent.
std::string percent_steps(Text pattern, double step, int rank)
{
    return fill(pattern, {whole_percent(step * rank), percent_text(step)});
}

// The total comes from the tree instead of being multiplied here, and no rank is needed. Both
// figures use the finer percent format.
std::string party_steps(GameState const& state, Text pattern, DivineId id)
{
    return fill(pattern, {percent_fine_text(state.divine.party_boost(id)), percent_fine_text(DIVINE_PARTY_STEP)});
}

// The same node feeds whichever reserve the healer uses, so wording and step depend on the current
// healer.
std::string pool_steps(GameState const& state, int rank)
{
    if (state.healer.uses_chi())
        return fill("Chi max +%d · +%d par rang", {DIVINE_CHI_STEP * rank, DIVINE_CHI_STEP});
    return fill("Mana max +%d · +%d par rang", {DIVINE_MANA_STEP * rank, DIVINE_MANA_STEP});
}

Words second_wind_text(GameState const& state, int rank)
{
    // At rank 0 the text says what buying would bring. Once bought, it says whether the effect is
    // switched on; state.waves is read only then and must be set by that time.
    if (rank == 0)
        return "Une défaite ne fait plus reculer d'une vague";
    return state.waves->second_wind_on ? Text{"Acquis · actif"} : "Acquis · coupé";
}

// What the ranks bought so far give.
Words effect_text(GameState const& state, DivineId id, int rank)
{
    // Called with the current rank, so a node not yet bought shows +0 and its step. The one-off
    // nodes have nothing to add up and switch between a promise and an acquired state. An id
    // without a case falls back to the tree's own description.
    switch (id) {
    case D::gold: return percent_steps("Or +%d %% · +%s par rang", DIVINE_GOLD_STEP, rank);
    case D::xp: return percent_steps("XP +%d %% · +%s par rang", DIVINE_XP_STEP, rank);
    case D::heal: return percent_steps("Soins +%d %% · +%s par rang", DIVINE_HEAL_STEP, rank);
    case D::offline: return percent_steps("Efficacité hors ligne +%d %% · +%s par rang", DIVINE_OFFLINE_STEP, rank);
    case D::eternal:
        return fill(
            "Or et XP +%d %%, soins +%d %% · +%s et +%s par rang",
            {whole_percent(ETERNAL_GOLD * rank), whole_percent(ETERNAL_HEAL * rank), percent_text(ETERNAL_GOLD),
             percent_text(ETERNAL_HEAL)});
    case D::mana: return pool_steps(state, rank);
    case D::head_start:
        // Waves count from 1, so rank 0 starts at wave 1; with 5 waves per rank, rank 3 starts at
        // wave 16.
        return fill(
            "Départ à la vague %d · +%d vague%s par rang",
            {1 + DIVINE_HEAD_START_WAVES * rank, DIVINE_HEAD_START_WAVES, plural(DIVINE_HEAD_START_WAVES)});
    case D::gambit: return fill("+%d règle%s de gambit, dès votre première règle", {rank, plural(rank)});
    case D::fifth_slot: return rank > 0 ? Text{"Acquis"} : "Un cinquième combattant rejoint le groupe";
    case D::second_wind: return second_wind_text(state, rank);
    case D::party_hp: return party_steps(state, "PV du groupe +%s · +%s par rang", id);
    case D::party_dps: return party_steps(state, "Dégâts du groupe +%s · +%s par rang", id);
    case D::party_heal: return party_steps(state, "Soins et boucliers +%s · +%s par rang", id);
    default: return state.divine.divine_desc(id);
    }
}

Art art_of(DivineId id)
{
    // An id without a case, such as heal or party_hp, gets the default picture.
    switch (id) {
    case D::gold: return {"icon_coin"};
    case D::xp: return {"icon_xp"};
    case D::mana: return {"icon_mana"};
    case D::head_start: return {"icon_wave"};
    case D::gambit: return {"icon_gambits"};
    case D::fifth_slot: return {"icon_team"};
    case D::second_wind: return {"icon_wind"};
    case D::offline: return {"icon_moon"};
    case D::party_dps: return {"weapon_sword"};
    case D::party_heal: return {"status_shield"};
    case D::eternal: return {"icon_star"};
    default: return {"status_hot"};
    }
}

bool is_party_node(DivineId id)
{
    return std::find(PARTY_DIVINE_IDS.begin(), PARTY_DIVINE_IDS.end(), id) != PARTY_DIVINE_IDS.end();
}

} // namespace

Offer divine_offer(GameState& state, Divine const& node)
{
    DivineTree const& tree = state.divine;
    int const rank = tree.divine_rank(node.id);
    int const cap = tree.divine_max(node.id);
    // An eternal node shows its rank without a cap. buy goes back to the live state, while cost_at
    // works from the rank and cap copied now: ahead 0 is the next rank, and the price is 0 once
    // the cap is reached. At rank 3 of 5, ahead 0 and 1 have a price and ahead 2 gives 0.
    Offer offer{
        .art = art_of(node.id),
        .title = node.name,
        .value = node.eternal ? fill("Rang %d", {rank}) : fill("Rang %d / %d", {rank, cap}),
        .detail = effect_text(state, node.id, rank),
        .price = in_shards(tree.divine_cost(node.id), state),
        .buy = [&state, id = node.id] { return state.divine.buy_divine(id); },
        .cost_at = [&node, rank, cap](int ahead) { return rank + ahead < cap ? divine_cost(node, rank + ahead) : 0; },
    };
    // Tested before the full case, since an eternal node stays closed while other ranks are
    // missing. Only the texts are replaced; buy and cost_at stay as set above.
    if (int const missing = tree.eternal_ranks_missing(); node.eternal && missing > 0) {
        offer.detail =
            fill("S'ouvre quand tout l'arbre est au maximum : encore %d rang%s.", {missing, plural(missing)});
        offer.price = {"Fermé"};
    } else if (tree.is_divine_maxed(node.id)) {
        // For a party node the cap may be just the current tier. While it is below
        // PARTY_DIVINE_CAP, the detail adds what opens the next tier and the price says that a
        // tier is reached, not the maximum.
        bool const next_tier = is_party_node(node.id) && cap < PARTY_DIVINE_CAP;
        if (next_tier)
            offer.detail = offer.detail.str() + " · " +
                fill("les trois au rang %d ouvrent %d rangs de plus", {cap, PARTY_DIVINE_TIER});
        offer.price = {next_tier ? Text{"Palier atteint"} : "Maximum"};
    }
    return offer;
}
