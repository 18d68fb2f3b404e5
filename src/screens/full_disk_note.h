// Says that nothing can be saved any more, until it was read or there is room again. In a browser the page says it.
#pragma once

#include "stage/box.h"

class Player;

void full_disk_note(Box& screen, Player const& player);
