// A playing card: its rarity is painted, and it has a picture in its socket, a name along its ribbon, and words.
#pragma once

#include "stage/box.h"

struct Game;

struct PaintedCard {
    int tier = 0;
    Art icon{};
    Words title{};
    float title_size = 15;
};

struct CardText { // where words may stand, as shares of the card's height
    float top = 0;
    float end = 1;
};

Size card_size(Game const& game, float width);
CardText painted_card(Box& card, Game const& game, PaintedCard const& look, Size size);
// Centred in a part of the card, in letters as large as fit.
void fitted_text(
    Box& card, std::string const& words, TextStyle style, float least, Size size, Rect const& shares,
    Where where = {});
