// The guild's hall, on top of its pages. On the first of them its fighters stand there.
#pragma once

#include "stage/box.h"

struct Game;

void guild_hall(Box& page, Game& game, Words const& name, Words const& summary);
