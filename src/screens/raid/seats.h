// Whoever sits in the room of a raid or duo, and the spells that she brings.
#pragma once

#include "look/inks.h"
#include "stage/box.h"
#include "wire/room_messages.h"

struct Game;

inline constexpr TextStyle HEALER_NAME{Face::bold, 19, Ink::text};

struct SeatLines {
    Box& name;  // with room behind it
    Box& texts; // for what else is told of her
};
SeatLines show_seat(Box& row, Game& game, LobbySeat const& seat);
void spell_icons(Box& line, ClassId plays, std::vector<SpellId> const& spells, Colour tint = {});
