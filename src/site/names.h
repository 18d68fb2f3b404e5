// What no player and no guild may be called.
#pragma once

#include <string_view>

// False: it insults, pretends to be of the team, or has signs that nobody sees.
bool is_decent(std::string_view name);
bool suits_a_player(std::string_view name); // who may not even bear the words for whoever helps players
