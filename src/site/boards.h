// Boards, as other subjects ask for them.
#pragma once

#include "site/visit.h"
#include "wire/board.h"

inline constexpr int MOST_ROWS = 50; // a board shows no more

int place_by(Visit& visit, ProgressTab tab, PlayerId const& player);          // 0: none
std::optional<BoardRow> place_in_trial(Visit& visit, PlayerId const& player); // this week's; nothing: she has none
