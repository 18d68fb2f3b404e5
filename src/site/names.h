// What no player and no guild may be called.
#pragma once

#include <string_view>

// False: it insults, pretends to be of the team, or has signs that nobody sees.
bool is_decent(std::string_view name);
