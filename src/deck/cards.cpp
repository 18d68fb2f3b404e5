/*
 * Reads a card's numbers and texts for its plain or upgraded form, builds the first deck, and runs
 * the offer of new cards. draw_offer rolls a tier for each place and has cards_left collect what
 * may still go there; take_offer later moves one card into the deck and sends the run back to the
 * map. They share run.offer, and each draw moves run.dice on, so the order of draws decides what
 * comes up.
 */
#include "deck/cards.h"

#include <numeric>

namespace deck {

int card_value(DeckCard const& card, bool up)
{
    return up ? card.value_up : card.value;
}

int card_cost(DeckCard const& card, bool up)
{
    // A negative cost_up means that the upgrade keeps the plain cost; 0 is a real price.
    return up && card.special.cost_up >= 0 ? card.special.cost_up : card.cost;
}

std::string card_text(DeckCard const& card, bool up)
{
    return fill(card.desc, {card_value(card, up)});
}

std::string card_title(DeckCard const& card, bool up)
{
    return std::string{card.name.str()} + (up ? " +" : "");
}

DeckCardKind base_kind(DeckCard const& card)
{
    switch (card.kind) {
    case DeckCardKind::heal_draw:
    case DeckCardKind::heal_hot: return DeckCardKind::heal;
    case DeckCardKind::anthem: return DeckCardKind::heal_all;
    default: return card.kind;
    }
}

std::vector<DeckCardId> starter_deck(ClassId healer_class)
{
    std::vector<DeckCardId> cards(RD_STARTER.begin(), RD_STARTER.end());
    auto const own = class_deck_cards(healer_class);
    cards.insert(cards.end(), RD_STARTER_COPIES, own.empty() ? DeckCardId::heal : own.front().id);
    return cards;
}

namespace {

int roll_tier(Random& dice, std::span<double const, 3> weights)
{
    // With weights 60, 30 and 10 and a roll of 0.7, rest starts at 70, falls to 10 and then to
    // -20: tier 1. The weights need not add up to 1.
    double rest = dice.roll() * std::accumulate(weights.begin(), weights.end(), 0.0);
    for (std::size_t tier = 0; tier < weights.size(); ++tier)
        if (rest -= weights[tier]; rest <= 0)
            return static_cast<int>(tier);
    // Reached only if rounding leaves a bit of rest after the last weight.
    return 0;
}

std::vector<DeckCardId> cards_left(DeckRun const& run, int tier) // -1: of any
{
    std::vector<DeckCardId> cards;
    for (DeckCard const& card : deck_cards()) {
        ClassId const owner = deck_card_class(card.id);
        // What the offer already holds is left out, so its cards differ from each other.
        bool const taken = std::find(run.offer.begin(), run.offer.end(), card.id) != run.offer.end();
        if ((owner == ClassId::none || owner == run.healer_class) && !taken && (tier < 0 || card.tier == tier))
            cards.push_back(card.id);
    }
    return cards;
}

} // namespace

void draw_offer(DeckRun& run, std::span<double const, 3> tier_weights)
{
    constexpr int OFFERED = 3;
    run.offer.clear();
    for (int i = 0; i < OFFERED; ++i) {
        std::vector<DeckCardId> cards = cards_left(run, roll_tier(run.dice, tier_weights));
        // A tier may be used up for this class. The pick below needs at least one card, so then
        // any tier will do.
        if (cards.empty())
            cards = cards_left(run, -1);
        run.offer.push_back(cards[static_cast<std::size_t>(run.dice.pick(static_cast<int>(cards.size())))]);
    }
}

bool take_offer(DeckRun& run, int index)
{
    if (run.phase != DeckPhase::reward && run.phase != DeckPhase::treasure)
        return false;
    // An index outside the offer adds nothing, but the offer is still closed and the run goes on.
    if (index >= 0 && index < static_cast<int>(run.offer.size()))
        run.deck.push_back({run.offer[static_cast<std::size_t>(index)]});
    run.offer.clear();
    run.act_won = false;
    run.phase = DeckPhase::map;
    return true;
}

} // namespace deck
