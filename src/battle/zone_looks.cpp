#include "battle/zone_looks.h"

void quake_effect(Arena&) {}
void curse_line(Arena&, int, int) {}
void party_victory(Arena&) {}
void enemy_taunt(Arena&, int) {}
bool enemy_fx(Arena&, std::string_view, int)
{
    return false;
}
bool zone_fx(Arena&, ZoneLook, int)
{
    return false;
}
void zone_threat_end(Arena&, std::string_view, int, bool) {}
void zone_tint(Arena&, Colour, float) {}
void threat_line(Arena&, int) {}
