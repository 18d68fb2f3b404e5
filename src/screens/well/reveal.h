// What happens after a wish: the wheel runs, then the artifact shows. The wish itself is over by then.
#pragma once

#include "player/well.h"
#include "stage/box.h"

struct Game;

struct Reveal {
    WishResult wish{}; // none: nothing to show
    int number = 0;    // each has a wheel of its own
    bool shown = false;
    bool rang = false;

    bool turns() const { return wish.id != BoonId::none && !shown; } // its wheel
};

void make_wish(Game& game, Reveal& reveal);
void reveal_card(Box& page, Game& game, Reveal& reveal);
