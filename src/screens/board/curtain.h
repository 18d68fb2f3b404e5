// A dark sheet over the whole screen, for a choice that everything else waits for. No key reaches what lies behind.
#pragma once

#include "stage/box.h"

struct Game;

Box& curtain(Box& here, Game& game, float darkness, Where where = {});

// What is written on it, by day and at night
inline constexpr TextStyle ON_CURTAIN{Face::text, 18, rgb(0xe8dcc8), true};
TextStyle curtain_title(float size);
