// What tests of the card run need: a fight as they want it, and somebody who plays any card.
#pragma once

#include "deck/fight.h"

#include <string>

std::string as_text(DeckRun& run);
DeckRun reload(DeckRun& run);
void make_a_move(DeckRun& run); // any that is allowed, by the run's own dice

// The first fight of a run, with enemies that hold still: 1000 health each, intents as the test wants them.
DeckRun in_a_fight(int enemies = 1, ClassId healer = ClassId::priest);
DeckEvents play(DeckRun& run, DeckCardId card, int target = -1, bool up = false); // as if it were in the hand
