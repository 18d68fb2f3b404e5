// The part of the tent about saves on the website: their code, how they fare, and how to end it.
#pragma once

#include <string>

class Box;
struct Game;

void online_saves(Box& page, Game& game); // of a game with a website

std::string local_time_text(double unix_seconds); // 18:05; of another day with its date
