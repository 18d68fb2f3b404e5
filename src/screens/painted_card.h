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
    bool low = false; // with a smaller picture
};

struct LongText {
    float length = 0;  // as one line
    float letters = 0; // their height
};

Size card_size(Game const& game, float width, bool low = false);                   // as it is painted
CardShape card_for(Game const& game, float width, LongText const& text, bool low); // higher, if the text asks for it

Rect painted_card(
    Box& card, Game const& game, PaintedCard const& face, CardShape const& shape); // gives the words' place
// Centred in a part of the card, in letters as large as fit.
void fitted_text(
    Box& card, std::string const& words, TextStyle const& style, float least, Rect const& part, Where where = {});
