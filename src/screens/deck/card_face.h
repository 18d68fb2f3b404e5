// A card of the run: what it costs, what it does, and whose it is.
#pragma once

#include "deck/cards.h"
#include "stage/box.h"

struct Game;

bool deck_card_has_text(Game const& game, float width); // a narrow one has only its name: a touch tells the rest
// As high as it is painted, unless its text needs more room or a low one is asked for.
float deck_card_height(Game const& game, float width, bool low);
void deck_card_face(Box& card, Game& game, HeldCard const& held, float width, bool low = false);

// All cards in rows, as many as fit in the width.
void deck_grid(
    Box& box, Game& game, std::vector<HeldCard> const& cards, float width,
    std::function<void(Box& card, int index)> const& each);
