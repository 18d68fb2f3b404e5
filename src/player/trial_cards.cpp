/*
 * Draws, applies and describes the cards of the weekly challenge. roll_trial_offer fills the offer
 * with cards that can still rise and suit the healer's resource, take_trial_card turns one of them
 * into a copy, and trial_value tells what the copies held are worth at the present depth. The
 * texts draw on the same value function as trial_value. Wave events are chosen and worded by the
 * healer's resource too.
 */
#include "player/game_state.h"

#include "words/numbers.h"

namespace {

bool serves_a_pool(BoonId id) // that refills: blood does not
{
    return id == BoonId::clarity || id == BoonId::mana_font;
}

double phoenix_delay(int copies)
{
    // The first copy has the full delay and each further one takes off a step, so three copies
    // take off two. No copies count like one.
    return TRIAL_PHOENIX_DELAY - TRIAL_PHOENIX_STEP * std::max(0, copies - 1);
}

int draw_tier(std::vector<TrialCard const*> const& pool, Random& random)
{
    std::array<double, TRIAL_TIER_WEIGHTS.size()> weights{};
    double sum = 0;
    for (TrialCard const* card : pool) {
        auto const tier = static_cast<std::size_t>(card->tier);
        // Each tier present adds its weight once, however many cards it has: with weights 70 and
        // 30, five cards of the first and one of the second still sum to 100.
        sum += TRIAL_TIER_WEIGHTS[tier] - weights[tier];
        weights[tier] = TRIAL_TIER_WEIGHTS[tier];
    }
    double roll = random.roll() * sum;
    std::size_t tier = 0;
    // Tiers without cards weigh 0 and are stepped over. With weights 70, 0 and 30, a roll of 75
    // leaves 5 after the first, passes the second and stops at the third.
    while (tier + 1 < weights.size() && roll >= weights[tier])
        roll -= weights[tier++];
    return static_cast<int>(tier);
}

} // namespace

void TrialCardsAttempt::fields(Fields& f)
{
    f("cards", trial_cards, {0, TRIAL_CARD_MAX_LEVEL});
    f("offer", trial_offer);
    // Ids that no longer name a card are dropped, so that an offer holds only cards that can be
    // shown.
    std::erase_if(trial_offer, [](BoonId id) { return !find_trial_card(id); });
}

double TrialCards::trial_value(BoonId id) const
{
    TrialCard const* const card = trial_has(id) ? find_trial_card(id) : nullptr;
    return card ? trial_card_value(*card, trial_copies(id), trial_depth()) : 0;
}

double TrialCards::trial_depth() const
{
    // Depth is 1 at the first wave and grows by the same amount with each later one; outside a
    // running trial it stays 1.
    return state_.trial.trial_running() ? 1 + TRIAL_DEPTH_GROWTH * std::max(0, state_.waves->wave - 1) : 1;
}

double TrialCards::trial_purifier_seconds() const
{
    int const copies = trial_copies(BoonId::purifier);
    // 0 stands for no purifier and also avoids dividing by zero.
    return copies > 0 ? TRIAL_PURIFIER_SECONDS / copies : 0;
}

double TrialCards::trial_phoenix_delay() const
{
    return phoenix_delay(trial_copies(BoonId::phoenix));
}

std::string TrialCards::trial_card_text(TrialCard const& card, int level) const
{
    // A card not yet held is described as its first copy.
    int const at = std::max(1, level);
    double const value = trial_card_value(card, at, trial_depth());
    switch (card.id) {
    case BoonId::vitality: return fill(card.desc, {decimal(value * 100)});
    case BoonId::purifier: return fill(card.desc, {decimal(TRIAL_PURIFIER_SECONDS / at)});
    case BoonId::phoenix: return fill(card.desc, {decimal(phoenix_delay(at)), whole_percent(value)});
    default: return fill(card.desc, {whole_percent(value)});
    }
}

int TrialCards::trial_card_percent(TrialCard const& card, int level) const
{
    bool const tells_more = card.id == BoonId::vitality || card.id == BoonId::purifier || card.id == BoonId::phoenix;
    // -1 marks a card whose text is not just one whole percentage.
    if (tells_more || card.desc.french().find("%d") == std::string_view::npos)
        return -1;
    return whole_percent(trial_card_value(card, std::max(1, level), trial_depth()));
}

bool TrialCards::trial_card_applies(TrialCard const& card) const
{
    return !serves_a_pool(card.id) || state_.healer.resource_rule().refills;
}

bool TrialCards::roll_trial_offer()
{
    std::vector<TrialCard const*> pool;
    for (TrialCard const& card : ::trial_cards())
        if (trial_copies(card.id) < TRIAL_CARD_MAX_LEVEL && trial_card_applies(card))
            pool.push_back(&card);

    std::vector<BoonId>& offer = edit().trial_offer;
    offer.clear();
    while (offer.size() < TRIAL_CARD_CHOICES && !pool.empty()) {
        int const tier = draw_tier(pool, state_.random);
        // Never empty, as the tier was drawn from the cards still in the pool.
        std::vector<TrialCard const*> of_tier;
        std::copy_if(
            pool.begin(), pool.end(), std::back_inserter(of_tier), [&](auto* card) { return card->tier == tier; });
        TrialCard const* const drawn =
            of_tier[static_cast<std::size_t>(state_.random.pick(static_cast<int>(of_tier.size())))];
        offer.push_back(drawn->id);
        // A drawn card leaves the pool, so no offer shows it twice; a small pool gives fewer
        // choices.
        std::erase(pool, drawn);
    }
    return !offer.empty();
}

bool TrialCards::take_trial_card(BoonId id)
{
    auto const& offer = data().trial_offer;
    if (!state_.trial.trial_running() || std::find(offer.begin(), offer.end(), id) == offer.end())
        return false;
    ++edit().trial_cards[id];
    // Emptying the offer lets it yield only one card.
    edit().trial_offer.clear();
    state_.announcer.tell(Change::upgrades);
    return true;
}

bool TrialCards::wave_event_applies(WaveEvent const& event) const
{
    // A mana factor of 1 changes nothing, so such an event suits every healer; others need a pool
    // that refills.
    return event.mana == 1 || state_.healer.resource_rule().refills;
}

std::string TrialCards::wave_event_desc(WaveEvent const& event) const
{
    ResourceId const resource = state_.healer.resource_rule().id;
    Text own{};
    if (event.id == WaveEventId::blessing)
        own = pool_text(resource, PoolText::wave_blessing);
    if (event.id == WaveEventId::eclipse)
        own = pool_text(resource, PoolText::wave_eclipse);
    // The event's own description serves when the resource has no wording for it.
    return std::string{(own.empty() ? event.desc : own).str()};
}
