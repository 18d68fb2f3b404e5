// How blows and heals look: leaps and shots of the figures, and sparks.
#pragma once

#include "battle/arena.h"

void hero_attack(Arena& arena, int hero, AttackKind kind);
void enemy_attack(Arena& arena, int enemy, int hero);

struct Shot {
    Point from{};
    Point to{};
    Paint colour{}; // of the ball of light that flies where nothing was painted
    float seconds = 0.3f;
    std::string_view strip{};
    bool card = false;
};
void fire(Arena& arena, Shot const& shot);

void heal_burst(Arena& arena, int hero);
void glyph_burst(Arena& arena, int hero, GlyphKind kind);
void party_burst(Arena& arena, Paint colour);
void coin_burst(Arena& arena);
