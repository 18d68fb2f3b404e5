// Whoever sits in a waiting room, and what she brings.
#pragma once

#include "stage/box.h"
#include "wire/room_messages.h"

struct Game;

Art class_face(Game& game, ClassId healer_class, bool skin = false);

// With `checked`, it says who is ready and names the spells.
void seat_row(Box& list, Game& game, LobbySeat const& seat, bool checked);
