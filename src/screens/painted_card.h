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

struct CardShape {
    Size size{};
    bool wordy = false; // a lower picture leaves more of the card to its words
};

Size card_size(Game const& game, float width); // as it is painted
// With room for words of this length, in letters of this height.
CardShape card_shape(Game const& game, float width, float length, float letters);

Rect painted_card(
    Box& card, Game const& game, PaintedCard const& look, CardShape const& shape); // gives the words' place
// Centred in a part of the card, in letters as large as fit.
void fitted_text(
    Box& card, std::string const& words, TextStyle const& style, float least, Rect const& part, Where where = {});
