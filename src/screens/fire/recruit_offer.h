// A companion who would join for gold.
#pragma once

#include "data/ids.h"
#include "screens/offer.h"

Offer recruit_offer(Game& game, HeroId hero);
