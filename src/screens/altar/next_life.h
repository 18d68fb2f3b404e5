// The healer class of the next life.
#pragma once

#include "data/ids.h"

#include <string>

class Box;
struct Game;

void next_life_picker(Box& page, Game& game);

std::string ordinal(int rank); // 3e, 3., 3.ª: for "your %s ascension"
