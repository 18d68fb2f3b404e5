// The card run, over the whole screen: a fight, or the room in which the party stands.
#pragma once

#include "screens/deck/rooms.h"

struct DeckScreen {
    bool open = false;
    bool shows_deck = false;
    DeckTable table;
    DeckRooms rooms;
};

void open_deck_screen(Game& game, DeckScreen& deck);
void show_deck_screen(Box& page, Game& game, DeckScreen& deck);
void finish_deck_run(Game& game); // its score counts for the week
std::string deck_floor_text(int floors);
std::string deck_turns_text(int turns);
