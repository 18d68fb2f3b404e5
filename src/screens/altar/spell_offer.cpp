/*
 * Turns a spell, the small heal or the healer's own attack into an Offer: art, title, value,
 * detail and, where something is sold, a price with the calls that buy it. A spell goes through up
 * to three stages, and the first two return early: still locked, castable but without ranks, then
 * with a next rank for gold. The sentence on its effect comes from spell_text, while the gain of a
 * rank is looked up by spell kind in a table. The callbacks of an offer hold the game state by
 * reference, so the state must outlive the offer.
 */
#include "screens/altar/spell_offer.h"

#include "base/id_rows.h"
#include "data/classes/bard.h"
#include "data/classes/cartomancer.h"
#include "data/classes/chronomancer.h"
#include "data/classes/dragon.h"
#include "data/classes/druid.h"
#include "data/classes/enchantress.h"
#include "data/classes/illusionist.h"
#include "data/classes/priest.h"
#include "data/classes/scribe.h"
#include "data/classes/shaman.h"
#include "data/classes/weaver.h"
#include "look/figures.h"
#include "look/inks.h"
#include "player/game_state.h"
#include "screens/altar/spell_texts.h"
#include "words/numbers.h"

namespace {

using K = SpellKind;
using S = SpellId;

// The id goes unused and is there so that the function fits RankGain::tell. SPELL_RANK_POWER is a
// factor, hence the 1 taken off: a factor of 1.2 would read as +20 %.
std::string heal_gain(SpellId)
{
    return fill("soin +%d %%", {whole_percent(SPELL_RANK_POWER - 1)});
}
std::string shield_gain(SpellId)
{
    return fill("bouclier +%d %%", {whole_percent(SPELL_RANK_POWER - 1)});
}
// Unlike the two above, STRIKE_RANK_BONUS is already the added share, so nothing is taken off.
std::string damage_gain(SpellId)
{
    return fill("dégâts +%d %%", {whole_percent(STRIKE_RANK_BONUS)});
}
std::string cut_gain(double cut)
{
    return fill("réduction +%s", {percent_text(cut)});
}

// Of spells that share a kind and do different things.
std::string gain_by_name(SpellId spell)
{
    // Reached from the table for melodies, totems, cards and vials. A spell of these kinds without
    // a case of its own is told as a heal, so a new one that does something else needs its case
    // here.
    switch (spell) {
    case S::march: return cut_gain(MARCH_RANK_CUT);
    case S::stone_totem: return cut_gain(STONE_RANK_CUT);
    case S::fire_totem:
    case S::vial_acid: return damage_gain(spell);
    case S::vial_stone:
    case S::tower: return shield_gain(spell);
    case S::strength:
    case S::chariot: return fill("effet +%s", {percent_fine_text(ARCANA_RANK_SHARE)});
    default: return heal_gain(spell);
    }
}

// What one rank adds.
struct RankGain {
    // Null marks kinds that have no gain to tell; rank_gain passes over such a row.
    std::string (*tell)(SpellId) = nullptr;
    IdSet<SpellKind> kinds{};
};
// One row for each way of telling the gain, with the kinds it serves. rank_gain takes the first
// row that fits, so a kind put in two rows would be told by the upper one.
constexpr RankGain RANK_GAINS[] = {
    {heal_gain,
     {K::heal,         K::hot,      K::aoe,        K::party_hot,    K::judgement,    K::bloom,      K::shower,
      K::forest,       K::brambles, K::oak,        K::chord,        K::finale,       K::life_palm,  K::chi_wave,
      K::crane_flight, K::fists,    K::great_tide, K::scarlet_tide, K::consecration, K::mend_all,   K::mend_web,
      K::panacea,      K::siphon,   K::plague,     K::crow_swarm,   K::reaping,      K::glyph_mend, K::quill}},
    {shield_gain, {K::shield, K::party_shield, K::aegis, K::knot, K::bone_ward, K::dead_army}},
    {damage_gain, {K::chain_lightning, K::bleed, K::feast, K::sentence, K::verdict, K::nitro}},
    {gain_by_name, {K::melody, K::totem, K::card, K::vial}},
    {[](SpellId) { return fill("durée +%s", {seconds_text(INVULN_RANK_SECONDS)}); }, {K::invuln}},
    {[](SpellId) { return fill("+%s de PV à la relève", {percent_text(REVIVE_RANK_SHARE)}); }, {K::revive}},
    {[](SpellId) { return cut_gain(BARK_RANK_CUT); }, {K::bark}},
    {[](SpellId) { return fill("multiplicateur +%s", {decimal(BURST_RANK_STEP)}); }, {K::burst}},
    {[](SpellId) { return fill("soin +%d de puissance", {REWIND_RANK_POWER}); }, {K::rewind}},
    {[](SpellId) { return fill("durée +%s", {seconds_text(THREAD_RANK_SECONDS)}); }, {K::thread}},
    {[](SpellId) { return fill("effet +%s", {percent_text(ENCHANT_RANK_SHARE)}); }, {K::enchant}},
    {[](SpellId) { return fill("+%s des PV du héros", {percent_text(DECOY_RANK_SHARE)}); }, {K::decoy}},
    {[](SpellId) { return fill("renvoi +%s", {percent_text(MIRROR_RANK_SHARE)}); }, {K::mirror}},
    {[](SpellId) { return fill("esquive +%s", {percent_text(MIST_RANK_CHANCE)}); }, {K::mist}},
    {[](SpellId) { return cut_gain(GLYPH_WARD_RANK_CUT); }, {K::glyph_ward}},
    {[](SpellId) { return cut_gain(WING_SHELTER_RANK_CUT); }, {K::wing_shelter}},
    {nullptr, RANKLESS_KINDS},
};
// Runs at compile time over the whole table, the row of RANKLESS_KINDS included, although
// rank_gain gets no text from that row.
static_assert(rows_share_ids(RANK_GAINS, &RankGain::kinds));

// Searches by kind, then hands over the id, which only gain_by_name and the functions it calls
// look at. A kind without a teller gives an empty string.
std::string rank_gain(Spell const& spell)
{
    for (RankGain const& gain : RANK_GAINS)
        if (gain.tell && gain.kinds.has(spell.kind))
            return gain.tell(spell.id);
    return {};
}

// Gives the part of the detail that follows the spell's sentence, which is why both texts begin
// with a space.
std::string cost_text(GameState const& state, Spell const& spell)
{
    double const cost = state.spells.spell_mana(spell);
    // A spell that costs nothing has no cost to raise, so only the gain is told.
    if (cost <= 0)
        return fill(" Chaque rang : %s.", {rank_gain(spell)});
    // Ranks raise the cost by equal steps of the unranked cost, not of the present one. The
    // present cost is therefore first divided by what the ranks made of it. With a step of 0.1, a
    // cost of 130 at rank 3 gives 130 / 1.3 = 100 before ranks, and so +10 for each further rank.
    double const before_ranks = cost / (1 + SPELL_RANK_COST_STEP * state.spells.spell_rank(spell.id));
    double const step = before_ranks * SPELL_RANK_COST_STEP;
    Text const resource = state.healer.resource_rule().word;
    // A step under 1000 keeps its decimals, as a small one could otherwise vanish in rounding; a
    // larger one takes the short form.
    return fill(
        " Coûte %d %s. Chaque rang : %s, coût +%s %s.",
        {Amount{cost}, resource, rank_gain(spell), step < 1000 ? decimal(step) : short_number(step), resource});
}

} // namespace

// The spell must be known to the healer's present class, since its base is looked up by id there
// and used without a check.
Offer spell_offer(GameState& state, Spell const& spell, double draw_seconds)
{
    Offer offer{.art = spell_art(spell), .title = spell.name, .folds = true};
    // A locked spell gets neither a buy call nor a rank, just the level that opens it.
    if (!state.spells.is_spell_unlocked(spell)) {
        offer.detail = fill("Se débloque au niveau %d.", {spell.unlock_level});
        offer.price.words = fill("Niv. %d", {spell.unlock_level});
        offer.locked = true;
        return offer;
    }
    offer.detail = spell_text(state, spell, draw_seconds);
    // Spells without ranks keep their sentence, but return before a price or a buy call is set.
    if (!takes_ranks(spell)) {
        offer.value = "Talents seuls";
        offer.value_ink = Ink::soft;
        return offer;
    }
    // Read once and copied into cost_at below. After a purchase the offer has to be built anew, or
    // its rank and prices stay behind.
    int const rank = state.spells.spell_rank(spell.id);
    offer.value = fill("Rang %d", {rank});
    offer.detail = offer.detail.str() + cost_text(state, spell);
    // An ultimate costs what the spell costs whose place it took.
    Spell const& base = *find_class_spell(state.healer->healer_class, spell.id);
    // The price is what the step from the present rank costs; once a further rank is of no use, a
    // word takes its place.
    offer.price = state.spells.spell_rank_useful(spell.id, rank) ? in_gold(spell_rank_cost(base, rank), state)
                                                                 : Price{"Maximum"};
    offer.buy = [&state, id = spell.id] { return state.spells.buy_spell_rank(id); };
    // Price of the rank bought after `ahead` others: at rank 3, cost_at(2) asks for the cost at
    // rank 5, and cost_at(0) matches the price above. Zero tells that no useful rank is left
    // there. Capturing `base` by reference binds the spell it refers to, not the local name, so it
    // holds after the return.
    offer.cost_at = [&state, &base, rank](int ahead) {
        return state.spells.spell_rank_useful(base.id, rank + ahead) ? spell_rank_cost(base, rank + ahead) : 0;
    };
    return offer;
}

// The gain for each rank comes from a growth factor, so 1 is taken off before it is shown as a
// percentage.
std::string tap_text(GameState const& her)
{
    return fill(
        "Touchez un héros, dans l'arène ou son cadre : +%s PV à l'instant, sans incantation. Coûte %d %s ; en "
        "rafale, chaque petit soin coûte un peu plus. +%s par rang.",
        {Amount{her.healer.tap_power()}, Amount{her.healer.tap_mana_cost()}, her.healer.resource_rule().word,
         percent_text(TAP_UPGRADE_GROWTH - 1)});
}

// The small heal is sold as a healer upgrade, not as a spell rank. No highest level is tested
// here, so cost_at gives a price for whatever level it is asked.
Offer tap_offer(GameState& state)
{
    Upgrade<HealerUpgradeId> const& upgrade = *find_upgrade(HealerUpgradeId::tap);
    int const level = state.healer.healer_upgrade_level(upgrade.id);
    return {
        .art = {"tap", "spells"},
        .title = "Petit soin",
        .value = fill("Rang %d", {level}),
        .detail = tap_text(state),
        .folds = true,
        .price = in_gold(state.healer.healer_upgrade_cost(upgrade.id), state),
        .buy = [&state] { return state.healer.buy_healer_upgrade(HealerUpgradeId::tap); },
        .cost_at = [&upgrade, level](int ahead) { return upgrade_cost(upgrade, level + ahead); },
    };
}

// Leaves price, buy and cost_at unset, as there is nothing to sell.
Offer attack_offer(GameState const& state)
{
    HealerClass const& plays = state.healer.healer_class_def();
    Strike const& strike = plays.strike;
    // Damage per second times the seconds between two blows gives one blow: 50 a second at an
    // interval of 1.5 s would show 75.
    std::string const blow = short_number(state.heroes.hero_dps(HeroId::healer) * HERO_ATTACK_INTERVAL);
    Offer offer{
        .title = strike.attack.empty() ? Text{"Poings"} : strike.attack,
        .value = "Automatique",
        .value_ink = Ink::soft,
        .folds = true,
    };
    // The longer text below names the strike and speaks of Élan, so it needs a class that has
    // both. Without either, the fists and their chi are described instead.
    if (strike.id == StrikeId::none || !state.healer.resource_rule().elan) {
        offer.art = {"hundred_fists", "spells"};
        offer.detail =
            fill("Vous frappez l'ennemi de tête : %s dégâts par coup, et chaque coup vous rend du chi.", {blow});
        return offer;
    }
    // The exception for melodies is only mentioned to a class whose book holds one.
    bool const sings = std::any_of(
        plays.spells.begin(), plays.spells.end(), [](Spell const& spell) { return spell.kind == SpellKind::melody; });
    offer.art = {to_text(strike.id), "spells"};
    offer.detail = fill("Entre deux sorts, vos coups font %s dégâts à l'ennemi de tête.", {blow}) + " " +
        Words{
            sings ? Text{"Chaque sort lancé vous donne un Élan, sauf le petit soin et les mélodies."}
                  : "Chaque sort lancé vous donne un Élan, sauf le petit soin."}
            .str() +
        " " + fill("Au troisième, votre coup devient %s.", {strike.name}) + " " + std::string{strike.desc.str()};
    return offer;
}
