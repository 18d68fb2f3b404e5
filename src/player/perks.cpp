/*
 * Answers what a hero gains from the perks picked for him and from the company he keeps. Only the
 * picks are stored, one per hero and tier; the synergies are counted anew from the active party
 * and the healer's class. synergy_counts feeds the other synergy methods, and perk_mod adds their
 * bonus to that of the picks for one key. choose_perk changes a pick, and settle drops those that
 * the tables no longer offer.
 */
#include "player/game_state.h"
#include "words/numbers.h"

namespace {

bool is_offered(HeroId hero, int tier, PerkId perk)
{
    auto const offers = perk_offers(hero, tier);
    return std::any_of(offers.begin(), offers.end(), [&](HeroPerk const& offer) { return offer.id == perk; });
}

// The healer has no type here: her origin hangs on her class and is counted in synergy_counts. So
// role synergies never reach her through synergy_mod, while origin ones do.
bool is_of_type(HeroId hero, Synergy type)
{
    return hero != HeroId::healer && (hero_def(hero).origin == type || hero_def(hero).role == type);
}

} // namespace

void Perks::settle(Fields const*)
{
    // A perk that has left its tier becomes none, so pending_perk_count reports the tier again if
    // it still has offers and the level is reached.
    for (HeroId hero : all_ids<HeroId>())
        for (int tier = 0; tier < static_cast<int>(std::size(PERK_LEVELS)); ++tier)
            if (hero_perk(hero, tier) != PerkId::none && !is_offered(hero, tier, hero_perk(hero, tier)))
                edit().hero_perks[hero][static_cast<std::size_t>(tier)] = PerkId::none;
}

HeroTrait Perks::hero_trait(HeroId hero) const
{
    return hero_def(hero).trait;
}

std::string Perks::hero_trait_text(HeroId hero) const
{
    switch (hero_trait(hero)) {
    case HeroTrait::dodge:
        return fill("Esquive %s des coups.", {percent_text(DODGE_CHANCE + perk_mod(hero, PerkKey::dodge))});
    case HeroTrait::selfheal:
        // decimal gives a bare number, so the ratio is multiplied by 100 and the percent sign
        // stands in the text.
        return fill("Se soigne de %s %% de ses PV max par seconde.", {decimal(PALADIN_SELF_HEAL_RATIO * 100)});
    case HeroTrait::berserk:
        return fill("Perd %s de ses PV max à chaque coup.", {percent_text(BERSERK_SELF_DAMAGE_RATIO)});
    default: return {};
    }
}

bool Perks::choose_perk(HeroId hero, int tier, PerkId perk)
{
    // is_offered comes first: the tier indexes two arrays after it, and a tier without this perk
    // never gets that far. Picking the same perk again is refused, so nothing is edited or
    // announced.
    if (!is_offered(hero, tier, perk) || hero_perk(hero, tier) == perk ||
        state_.heroes.hero_level(hero) < PERK_LEVELS[tier])
        return false;
    edit().hero_perks[hero][static_cast<std::size_t>(tier)] = perk;
    state_.announcer.tell(Change::upgrades);
    return true;
}

double Perks::perk_mod(HeroId hero, PerkKey key) const
{
    // The sum is kept per hero and key together with revision(), so it relies on the revision
    // moving when the party, the healer's class or a pick changes.
    return mods_[hero][key](revision(), [&] {
        double sum = synergy_mod(hero, key);
        for (PerkId id : data().hero_perks[hero])
            if (HeroPerk const* const perk = find_perk(hero, id); perk && perk->key == key)
                sum += perk->value;
        return sum;
    });
}

double Perks::synergy_mod(HeroId hero, PerkKey key) const
{
    // The healer is not looked up in the party, which lists the other heroes. A benched hero
    // shares nothing.
    if (state_.detached || (hero != HeroId::healer && !state_.party.active_party().has(hero)))
        return 0;
    PerId<Synergy, int> const counts = synergy_counts();
    double sum = 0;
    // An origin synergy serves the whole party, a role synergy only the heroes of that role.
    for (SynergyDef const& synergy : synergies())
        if (synergy.stat == key && (synergy.is_origin || is_of_type(hero, synergy.id)))
            sum += synergy_value(synergy.id, counts[synergy.id]);
    return sum;
}

PerId<Synergy, int> Perks::synergy_counts() const
{
    PerId<Synergy, int> counts;
    ++counts[healer_origin(state_.healer->healer_class)];
    for (HeroId hero : state_.party.active_party()) {
        ++counts[hero_def(hero).origin];
        ++counts[hero_def(hero).role];
    }
    return counts;
}

std::vector<Synergy> Perks::synergies_woken_by(HeroId benched) const
{
    // He is counted already, and the members + 1 below would count him twice.
    if (state_.party.active_party().has(benched))
        return {};
    PerId<Synergy, int> const counts = synergy_counts();
    std::vector<Synergy> woken;
    for (SynergyDef const& synergy : synergies()) {
        int const members = counts[synergy.id];
        // Only a rise in value matters. If a synergy grew at 2 and at 4 members, joining one other
        // would wake it, but joining two others would not.
        if (is_of_type(benched, synergy.id) &&
            synergy_value(synergy.id, members + 1) > synergy_value(synergy.id, members))
            woken.push_back(synergy.id);
    }
    return woken;
}

std::vector<ActiveSynergy> Perks::active_synergies() const
{
    PerId<Synergy, int> const counts = synergy_counts();
    std::vector<ActiveSynergy> active;
    for (SynergyDef const& synergy : synergies())
        if (double const value = synergy_value(synergy.id, counts[synergy.id]); value > 0)
            active.push_back({synergy.id, counts[synergy.id], value});
    return active;
}

int Perks::pending_perk_count(HeroId hero) const
{
    int pending = 0;
    for (int tier = 0; tier < static_cast<int>(std::size(PERK_LEVELS)); ++tier)
        pending += !perk_offers(hero, tier).empty() && hero_perk(hero, tier) == PerkId::none &&
            state_.heroes.hero_level(hero) >= PERK_LEVELS[tier];
    return pending;
}

bool Perks::has_pending_perk() const
{
    HeroRoll const party = state_.party.active_party();
    return std::any_of(party.begin(), party.end(), [&](HeroId hero) { return pending_perk_count(hero) > 0; });
}
