// The nodes of the divine tree, bought with soul shards.
#pragma once

#include "data/divine.h"
#include "screens/offer.h"

Offer divine_offer(GameState& state, Divine const& node);
