// What the healer pays with, what her class gathers beside it, and what runs for her right now.
#pragma once

#include "combat/combat.h"
#include "stage/box.h"

void resource_rows(Box& page, Combat const& fight);
std::string running_effect(Combat const& fight); // "  ·  Écho 4 s"; empty: none runs
