// Boards, as other subjects ask for them.
#pragma once

#include "site/visit.h"
#include "wire/board.h"

std::optional<BoardRow> place_in_trial(Visit& visit, std::string const& player); // of this week; nothing: none
