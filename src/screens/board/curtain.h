// A dark sheet over the whole screen, for a choice that everything else waits for. No key reaches what lies behind.
#pragma once

#include "stage/box.h"

struct Game;

Box& curtain(Box& here, Game& game, float darkness, Where where = {});
Box& curtain_card(Box& here, Game& game, Words const& title, Action back); // in the wooden frame of all questions

// What is written on it, by day and at night
inline constexpr TextStyle ON_CURTAIN{Face::text, 18, rgb(0xe8dcc8), true};
TextStyle curtain_title(float size);
