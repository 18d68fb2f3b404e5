// Cards of the run: what they say, whose they are, and how new ones are found.
#pragma once

#include "deck/run.h"

namespace deck {

int card_value(DeckCard const& card, bool up);
int card_cost(DeckCard const& card, bool up);
std::string card_text(DeckCard const& card, bool up);
std::string card_title(DeckCard const& card, bool up);
DeckCardKind base_kind(DeckCard const& card); // what it looks like: some heal and do more

std::vector<DeckCardId> starter_deck(ClassId healer_class);
void draw_offer(DeckRun& run, std::span<double const, 3> tier_weights);
bool take_offer(DeckRun& run, int index); // any other index passes

template <class Item>
void shuffle(std::vector<Item>& items, Random& dice)
{
    for (std::size_t i = items.size(); i > 1; --i)
        std::swap(items[i - 1], items[static_cast<std::size_t>(dice.pick(static_cast<int>(i)))]);
}

} // namespace deck
