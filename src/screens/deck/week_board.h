// The card run's floors on their way to the week's board.
#pragma once

#include "player/deck_week.h"

struct Game;

void queue_deck_score(Game& game, int week, DeckScore const& score, ClassId healer_class);
void queue_deck_progress(Game& game); // of the open run
