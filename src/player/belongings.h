// What was bought belongs to the player, whichever of her games she was in. Each game keeps its purchases; the
// profile keeps those of all of them, also of a game that is erased, and every game gets them when it is opened.
#pragma once

#include "base/fields.h"
#include "data/ids.h"

class GameState;

struct Belongings {
    IdSet<ProductId> products; // that the shop sells for ever
    IdSet<ClassId> skins;
    std::string season; // whose pass was bought

    void fields(Fields& f);
    bool operator==(Belongings const&) const = default;

    void take_from(GameState const& state);
    void give_to(GameState& state) const;
};
