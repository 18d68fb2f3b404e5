// How blows and heals look: leaps and shots of the figures, and sparks.
#pragma once

#include "battle/arena.h"

void hero_attack(Arena& arena, int hero, AttackKind kind);
void enemy_attack(Arena& arena, int enemy, int hero);

void heal_burst(Arena& arena, int hero);
void glyph_burst(Arena& arena, int hero, GlyphKind kind);
void party_burst(Arena& arena, Colour colour);
void coin_burst(Arena& arena);
void speech_bubble(Arena& arena, Actor const* over, Words const& words);
