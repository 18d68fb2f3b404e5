#include "battle/cast_looks.h"

namespace {

std::string_view painted_as(CastLook look)
{
    switch (look) {
    case CastLook::heal: return "cast_heal";
    case CastLook::hot:
    case CastLook::party_hot: return "cast_hot";
    case CastLook::cleanse: return "cast_cleanse";
    case CastLook::aoe: return "cast_aoe";
    case CastLook::shield:
    case CastLook::party_shield: return "cast_shield";
    case CastLook::revive: return "cast_revive";
    case CastLook::interrupt: return "cast_interrupt";
    default: return {};
    }
}

void land(Arena& arena, Actor const& on, std::string_view painted, Colour colour)
{
    PaintedEffect const& effect = arena.sprites().effect(painted);
    float const seconds = static_cast<float>(effect.strip.frames) / effect.strip.per_second;
    arena.effects.push_back({.look = looks::ring, .on = on.id, .colour = colour, .size = on.scale, .life = 0.6f});
    arena.effects.push_back(
        {.look = looks::painted,
         .on = on.id,
         .colour = grey(1, 0.85f),
         .painted = &effect,
         .size = on.scale * 0.9f,
         .life = seconds});
}

} // namespace

void cast_effect(Arena& arena, CastLook look, int target)
{
    Actor const* const healer = arena.own_healer();
    if (!healer)
        return;
    arena.effects.push_back(
        {.look = looks::ring, .on = healer->id, .colour = rgb(0xf2c14e), .size = healer->scale, .life = 0.45f});
    Actor const* const on = look == CastLook::interrupt ? arena.enemy(target) : arena.hero(target);
    if (on && !painted_as(look).empty())
        land(arena, *on, painted_as(look), rgb(0x8fe0a0));
}

void healer_strike(Arena&, StrikeId, int) {}
void dragon_burst(Arena&, int) {}
void dragon_breath(Arena&, int) {}
void channel_effect(Arena&, float) {}
