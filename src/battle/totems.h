// The shamans' totems: small figures on the ground beside their owner.
#pragma once

#include "battle/arena.h"

void show_totems(Arena& arena);                              // those that stand now, each in its place
void light_totems(Arena& arena, Paint colour, bool rings);   // all of them
void totem_pulse(Arena& arena, int healer, Element element); // one acts; seat 0 is the player's
