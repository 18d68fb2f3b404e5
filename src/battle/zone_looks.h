// What zones and enemies do to the arena itself: veils, crests, taunts, quakes.
#pragma once

#include "battle/arena.h"

enum class ZoneLook : std::uint8_t { thorns, rockfall, miasma, silence, thin_air, blizzard, void_, count };

void quake_effect(Arena& arena);
void curse_line(Arena& arena, int from, int to);
void party_victory(Arena& arena);
void enemy_taunt(Arena& arena, int enemy = -1);                 // -1: all of them
bool enemy_fx(Arena& arena, std::string_view crest, int enemy); // false: nothing was drawn
bool zone_fx(Arena& arena, ZoneLook look, int hero);            // false: nothing was drawn
void zone_threat_end(Arena& arena, Threat threat, int hero, bool avoided);
void zone_tint(Arena& arena, Colour colour, float seconds);
void threat_line(Arena& arena, int enemy); // it fixes its eyes on the healer
