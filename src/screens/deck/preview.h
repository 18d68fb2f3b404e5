// What the chosen card would do to a hero, before it is played.
#pragma once

#include "deck/fight.h"
#include "stage/theme.h"
#include "words/text.h"

struct CardPreview {
    double heal = 0;
    double damage = 0; // its price in blood
    double shield = 0;
    Words words{};
    Paint ink{};
};

CardPreview card_preview(DeckRun const& run, int card, DeckHero const& hero, int aimed_hero);
