// A board below what it ranks: its best, the player's own place, and the way to all of it.
#pragma once

#include <string_view>

class Box;
struct Board;
struct Game;

void leaderboard(Box& page, Game& game, std::string_view board); // "trial", "dungeon", "deck" or "progress"
Board const* trial_board(Game const& game);                      // this week's, of everybody; null: not here yet

// With everybody or with friends alone: chosen once, for all boards.
bool among_friends(Game const& game);
void scope_pills(Box& head, Game& game);
