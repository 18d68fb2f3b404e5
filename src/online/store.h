// What is sold for money: who owns it, when it is on sale, and what it grants. It keeps nothing of its own, and in
// this build nobody pays: a purchase is granted at once.
#pragma once

#include "data/shop.h"

class GameState;

class Store {
public:
    explicit Store(GameState& state) : state_{state} {}

    bool owns(ProductId id) const;
    bool offers(ProductId id) const;
    Text purchase(ProductId id);     // why nothing was bought; empty: it is the player's, perhaps it was before
    bool skips_ads() const;          // their rewards come at once
    static Text restore_purchases(); // why there is nothing to restore: nobody keeps an account of them

private:
    int retired_owned() const;
    bool grant(ProductId id);

    GameState& state_;
};
