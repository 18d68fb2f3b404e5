#include "battle/attacks.h"

namespace {

std::string_view thrown_by(AttackKind kind)
{
    switch (kind) {
    case AttackKind::ranged: return "shot_arrow";
    case AttackKind::magic: return "shot_magic";
    case AttackKind::knife: return "shot_knife";
    case AttackKind::nature: return "shot_nature";
    case AttackKind::shadow: return "shot_shadow";
    default: return {}; // strikes by hand
    }
}

void strike(Arena& arena, Actor* who, Actor const* whom, std::string_view thrown)
{
    if (!who)
        return;
    who->play(Pose::attack);
    float const ahead = who->is_hero ? 1.0f : -1.0f;
    if (thrown.empty()) {
        who->lunge(34 * ahead);
    } else if (whom) {
        arena.effects.push_back(
            {.look = looks::shot,
             .on = whom->id,
             .from = who->feet + Point{24 * ahead, -56} * who->scale,
             .painted = &arena.sprites().effect(thrown),
             .size = 0.9f,
             .life = 0.3f,
             .age = -0.12f});
    }
}

} // namespace

void hero_attack(Arena& arena, int hero, AttackKind kind)
{
    strike(arena, arena.hero(hero), arena.enemy(0), thrown_by(kind));
}

void enemy_attack(Arena& arena, int enemy, int hero)
{
    strike(arena, arena.enemy(enemy), arena.hero(hero), {});
}

void heal_burst(Arena&, int) {}
void glyph_burst(Arena&, int, GlyphKind) {}
void party_burst(Arena&, Colour) {}
void coin_burst(Arena&) {}
void speech_bubble(Arena&, Actor const*, Words const&) {}
