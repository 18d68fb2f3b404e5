// Boards, as other subjects ask for them.
#pragma once

#include "site/visit.h"
#include "wire/board.h"

inline constexpr int MOST_ROWS = 50; // that a board shows

std::optional<BoardRow> place_in_trial(Visit& visit, std::string const& player); // of this week; nothing: none
