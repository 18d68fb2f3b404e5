// A board beside what it ranks, or below it: its best, the player's own place, and the way to all of it.
#pragma once

#include "look/marks.h"

#include <string_view>

struct Board;
struct Game;

Halves with_board(Box& page, Game const& game); // for a challenge and its board; without a website there is none
void leaderboard(Box& page, Game& game, std::string_view board); // "trial", "dungeon", "deck" or "progress"
Board const* trial_board(Game const& game);                      // this week's, of everybody; null: not here yet

// With everybody or with friends alone: chosen once, for all boards.
bool among_friends(Game const& game);
void scope_pills(Box& head, Game& game);
