// The part of the tent about saves on the website: their code, how they fare, and how to end it.
#pragma once

class Box;
struct Game;

void online_saves(Box& page, Game& game); // of a game with a website
