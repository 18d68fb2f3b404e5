// The healer class of the next life.
#pragma once

class Box;
struct Game;

void next_life_picker(Box& page, Game& game);
