// Places and other ranks, in words.
#pragma once

#include <string>

std::string place_word(int rank);              // 4e, #4, 4.º
std::string podium_word(int place);            // 1 to 3: 1er, 1st
std::string place_text(int rank, int players); // 4e sur 120; without a rank: not on the board
std::string ordinal(int rank);                 // 3e, 3., 3.ª: for "your %s ascension"
