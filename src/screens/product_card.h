// One product of the shop with its price, wherever it is sold.
#pragma once

#include "stage/box.h"

#include "data/ids.h"

class ServerClock;
struct Game;

Box& product_card(Box& cards, Game& game, ProductId id, Where where = {});

std::string season_pass_until(ServerClock const& clock); // "Jusqu'à la fin du mois (encore 12 j)."
