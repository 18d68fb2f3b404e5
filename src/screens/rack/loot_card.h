// A weapon has dropped: whom it suits, and a button that puts it into his hand.
#pragma once

#include "data/gear.h"
#include "look/inks.h"

class GameState;
struct Game;

void show_loot(Game& game, GearItem const& item); // among the short messages

struct LootVerdict {
    std::string words{};
    Ink ink = Ink::soft;
    HeroId hero{}; // gains most by it; none: nobody does
};
LootVerdict loot_verdict(GameState const& state, GearItem const& item);
