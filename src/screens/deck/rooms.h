// Everything between the fights of the card run: the talisman, the way, cards to find, rests and events, the end.
#pragma once

#include "screens/deck/table.h"

// What the player looks for in the whole deck.
enum class DeckPick : std::uint8_t { none, upgrade, leave };

struct DeckRooms {
    DeckPick pick{};
    int picked = -1; // touched once
    double picked_at = 0;
};

struct DeckExits {
    Action act_over{}; // a boss's treasure was taken
    Action finish{};   // the run has ended
    Action see_deck{};
};

void deck_room(Box& panel, Game& game, DeckRooms& rooms, DeckTable& table, DeckExits const& exits);
std::string talisman_line(DeckRun const& run); // empty: none was taken yet
