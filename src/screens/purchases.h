// What is paid with money or by watching an advertisement, on whatever page it is offered, and what players are told
// about it. An advertisement is a short wait here.
#pragma once

#include "online/store.h"
#include "stage/stage.h"

struct Game;

class Purchases {
public:
    explicit Purchases(Game& game);

    Store store;

    void buy(ProductId id);
    void watch_ad(Action reward);                                        // once it is over
    void pay_ads();                                                      // now: the game that earned it ends or waits
    Text ad_words(Text with_ad, Text with_pass, Text without_ads) const; // of its button

private:
    Game& game_;
    std::vector<Action> owed_; // for advertisements that still run
    Timer ad_;                 // the latest
};
