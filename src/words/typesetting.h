// How words stand in a line: no-break spaces, so that none ends between a number and its unit, and small letters.
#pragma once

#include <string>
#include <string_view>

std::string typeset(std::string_view text);
std::string with_groups_kept(std::string_view text);      // a long line ends only behind a "·"
std::string_view without_last_dot(std::string_view line); // two lines need no "·" between them
bool bears_number(std::string_view noun);                 // as in "niveau 8"
std::string within_sentence(std::string_view name);       // in small letters, but for German nouns
