// A board below what it ranks: its best, the player's own place, and the way to all of it.
#pragma once

#include <string_view>

class Box;
struct Game;

void leaderboard(Box& page, Game& game, std::string_view board); // "trial", "dungeon", "deck" or "progress"
