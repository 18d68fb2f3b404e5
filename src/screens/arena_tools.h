// Squares over the arena: her pages and the companions' on the left, on the right settings, the journal, the
// mailbox, and the way out of a challenge.
#pragma once

#include "stage/widget.h"

class Box;
struct Game;

inline constexpr float TOOLS_WIDTH = 78; // of a column of squares, with the gaps beside it

Rect shown_at(Stage const& stage, std::string_view name); // what else lies over the arena; nothing: it does not

void arena_tools(Box& arena, Game& game, Action const& open_journal);
