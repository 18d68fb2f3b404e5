// The cards that an attempt at the weekly challenge holds, as small chips: a touch tells what each does.
#pragma once

#include "data/trial_cards.h"
#include "stage/box.h"

struct Game;

Box& held_cards(Box& box, Game& game, PerId<BoonId, int> const& copies, Where where = {});

Art boon_art(Game const& game, TrialCard const& card); // its own picture, or what stands in for it
