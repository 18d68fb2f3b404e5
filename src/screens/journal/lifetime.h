// What a player has done in all these games, as a table to read.
#pragma once

#include "words/text.h"

#include <vector>

class GameState;

struct LifetimeRow {
    Text label{};
    std::string value{};
};
std::vector<LifetimeRow> lifetime_rows(GameState const& state);
