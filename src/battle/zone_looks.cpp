/*
 * Shows in the arena what zones, curses and enemies do, from stroke tables, painted strips, bolts,
 * poses and a veil of colour. Threats that end are looked up in a table holding one set of strokes
 * for a hero who avoided them and one for a hero who suffered them. Functions that fetch actors by
 * index skip those the arena does not have. The strip functions return whether a strip was shown,
 * so a caller can fall back on something else.
 */
#include "battle/zone_looks.h"

#include "battle/strokes.h"

namespace {

using enum Whom;
using enum Way;
using namespace tone;

// clang-format off
constexpr Paint DUST = rgb(0xb58b5a);
constexpr Stroke QUAKE[] = {
    ring(enemies, DUST, 10, 64, 0.6f),
    sparks(enemies, {Anchor::feet, {0, -6}}, DUST, 10, 0.35f, up, {24, 4}),
};

constexpr Stroke ESCAPED[] = {ring(hero, Ink::shield_fill, 12, 54, 0.5f)};
constexpr Stroke ERUPTION[] = {
    Stroke{.whom = hero, .look = looks::pillar, .colour = Ink::lava, .size = 150, .life = 0.7f}
        .or_strip("lava_burst", 1, 1),
    glow(hero, CHEST, Ink::lava, 50, 0.5f),
    sparks(hero, FEET, EMBERS, 14, 0.35f, up, {18, 4}),
};
constexpr Stroke HAMMERED[] = {
    ring(hero, EMBERS, 12, 60, 0.4f).or_strip("rockfall", 1, 1),
    sparks(hero, FEET, EMBERS, 12, 0.3f, up, {20, 4}),
};
constexpr Stroke SCARABS_GONE[] = {
    ring(hero, Ink::scarab, 10, 48, 0.45f),
    sparks(hero, {Anchor::feet, {0, -30}}, rgb(0x5a3f1c), 10, 0.3f, down, {22, 10}),
};
constexpr Stroke LIGHT_AGAIN[] = {
    glow(hero, CHEST, LIGHT, 52, 0.6f),
    ring(hero, GOLD, 12, 56, 0.55f),
};
constexpr Stroke LET_GO[] = {sparks(hero, {Anchor::feet, {0, -30}}, SNAP, 10, 0.3f, down, {22, 10})};
// The second stroke is the one from LET_GO, so a snap ends with the same sparks either way and
// being freed only adds the ring.
constexpr Stroke FREED[] = {ring(hero, HEAL, 10, 50, 0.45f), LET_GO[0]};

// The spans own nothing: they must point at arrays that live as long as the table, such as the
// constants above.
struct ThreatEnd {
    Threat threat{};
    std::span<Stroke const> avoided{};
    std::span<Stroke const> suffered{};
};
// Scarab and dark name the same strokes twice, so their end looks alike whether avoided or not. A
// threat without a row plays nothing.
constexpr ThreatEnd ENDS[] = {
    {Threat::lava,   ESCAPED,      ERUPTION},
    {Threat::hammer, ESCAPED,      HAMMERED},
    {Threat::scarab, SCARABS_GONE, SCARABS_GONE},
    {Threat::dark,   LIGHT_AGAIN,  LIGHT_AGAIN},
    {Threat::snap,   FREED,        LET_GO},
};
// clang-format on

constexpr std::string_view ZONE_STRIPS[] = {"thorns",   "rockfall", "miasma", "silence",
                                            "thin_air", "blizzard", "void"};
// ZoneLook values index this array, so the names must stand in the order of the enum. The assert
// catches a wrong number of names, but not two that are swapped.
static_assert(std::size(ZONE_STRIPS) == static_cast<std::size_t>(ZoneLook::count));

bool show_strip(Arena& arena, std::string_view name, Point at, float size)
{
    PaintedEffect const& painted = arena.sprites().effect(name);
    if (painted)
        arena.effects.show_strip(painted, at, size);
    return static_cast<bool>(painted);
}

// The glow has its own life: at 0.7 or 0.8 seconds it outlasts the bolt's 0.6 at the struck end.
void bolt_between(Arena& arena, Point from, Point to, Paint colour, float radius, float lit)
{
    arena.effects.add({.look = looks::bolt, .at = from, .to = to, .colour = colour, .life = 0.6f});
    arena.effects.add({.look = looks::glow, .at = to, .colour = colour, .size = radius, .life = lit});
}

} // namespace

void quake_effect(Arena& arena)
{
    play(arena, QUAKE, {});
    arena.shake(9);
}

// Both heroes need an actor; with one of them missing no half line is drawn.
void curse_line(Arena& arena, int from, int to)
{
    Actor const* const one = arena.hero(from);
    Actor const* const other = arena.hero(to);
    if (one && other)
        bolt_between(arena, one->head() + Point{0, 40}, other->head() + Point{0, 40}, Ink::curse, 36, 0.7f);
}

void threat_line(Arena& arena, int enemy)
{
    Actor const* const from = arena.enemy(enemy);
    Actor const* const healer = arena.own_healer();
    if (from && healer)
        bolt_between(arena, from->head() + Point{0, 30}, healer->head() + Point{0, 30}, Ink::boss, 44, 0.8f);
}

// Who is alive comes from the fight and not from the actor, so the fallen keep the pose they have.
void party_victory(Arena& arena)
{
    for (HeroUnit const& hero : arena.fight().heroes)
        if (Actor* const actor = hero.alive ? arena.hero(hero.index) : nullptr)
            actor->play(Pose::victory);
}

void enemy_taunt(Arena& arena, int enemy)
{
    for (int place = 0; place < arena.fight().enemies.size(); ++place)
        if (Actor* const actor = enemy < 0 || enemy == place ? arena.enemy(place) : nullptr)
            actor->play(Pose::taunt);
}

bool enemy_fx(Arena& arena, std::string_view crest, int enemy)
{
    Actor const* const on = arena.enemy(enemy);
    return on && show_strip(arena, crest, on->head() - Point{0, 6}, 1);
}

// The look must be a real one: count is only the length of the list and would index past its end.
// The strip takes the scale of the actor it stands on.
bool zone_fx(Arena& arena, ZoneLook look, int hero)
{
    Actor const* const on = arena.hero(hero);
    return on && show_strip(arena, ZONE_STRIPS[static_cast<std::size_t>(look)], on->feet, on->scale);
}

void zone_threat_end(Arena& arena, Threat threat, int hero, bool avoided)
{
    for (ThreatEnd const& end : ENDS)
        if (end.threat == threat)
            play(arena, avoided ? end.avoided : end.suffered, {.target = hero});
}

// One veil at a time: the old one is dropped first, or the tints of two zones would lie over each
// other. The alpha of the given colour is ignored in favour of a fixed 0.16.
void zone_tint(Arena& arena, Colour colour, float seconds)
{
    // With 0.5 seconds asked the veil still lives 0.8, so that fading in and out both fit; with 6
    // asked it lives 6.
    constexpr float LEAST = 0.8f; // it comes in 0.3 and goes in 0.5 seconds
    Rect const place = arena.rect();
    arena.effects.drop(looks::colour_veil);
    arena.effects.add(
        {.look = looks::colour_veil,
         .at = {place.x, place.y},
         .to = {place.right(), place.bottom()},
         .colour = Colour{colour.red, colour.green, colour.blue, 0.16f},
         .life = std::max(LEAST, seconds),
         .leaves = 0.5f,
         .under = true});
}
