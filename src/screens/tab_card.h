// Covers the title and the game while another browser tab or program has the game.
#pragma once

#include "stage/box.h"

class WriteGate;

void tab_card(Box& screen, WriteGate const& gate);
