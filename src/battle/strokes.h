// A look of the fight is a few strokes, written in a table. Each stroke puts one effect on everybody whom it
// concerns.
#pragma once

#include "battle/arena.h"
#include "battle/looks.h"
#include "battle/tones.h"

enum class Whom : std::uint8_t {
    hero,  // the one it is aimed at
    enemy, // the one it is aimed at
    first_enemy,
    healer, // the player's own
    standing,
    heroes, // fallen ones, too
    enemies,
    specters,  // all of them, and the hero it is aimed at
    enchanted, // of those who stand
    given,     // somebody named by whoever plays it
};

struct Anchor {
    enum Part : std::uint8_t {
        feet,
        head,
        heart,
        sky,   // the upper edge straight above what is struck
        hands, // here and below: of the healer
        throwing_hand,
        roots,
        last, // where the last beam or bolt ended; the first begins in her hands
        party_top,
        party_feet,
        ground_ahead, // the lower edge, where the enemies begin
    };
    Part part = feet;
    Point by{};
};
inline constexpr Anchor FEET{};
inline constexpr Anchor CHEST{Anchor::head, {0, 30}};
inline constexpr Anchor BELLY{Anchor::head, {0, 40}};
inline constexpr Anchor HEART{Anchor::heart, {}};
inline constexpr Anchor NECK{Anchor::head, {0, 24}};
inline constexpr Anchor HANDS{Anchor::hands, {}};
inline constexpr Anchor SKY{Anchor::sky, {}};

struct Stroke {
    Whom whom{};
    Effect::Look look = nullptr;
    Anchor at{};
    Anchor to{};
    Paint colour{}; // none: the one it is played in
    float from = 0;
    float size = 0;
    float life = 0;
    int count = 0; // of sparks
    Way way{};
    Size room{};
    // Painted, where there is such a strip; the rest is for when there is none
    std::string_view strip{};
    Anchor stands{};
    float strip_size = 1;
    bool strip_scales = true; // with the figure
    float strip_alpha = 1;

    constexpr Stroke or_fixed_strip(std::string_view name, float its_size, float alpha, Anchor anchor) const
    {
        Stroke painted = or_strip(name, its_size, alpha, anchor);
        painted.strip_scales = false;
        return painted;
    }
    constexpr Stroke or_strip(
        std::string_view name, float its_size = 0.85f, float alpha = 0.72f, Anchor spot = {}) const
    {
        Stroke painted = *this;
        painted.strip = name;
        painted.strip_size = its_size;
        painted.strip_alpha = alpha;
        painted.stands = spot;
        return painted;
    }
};

constexpr Stroke ring(Whom whom, Paint colour, float from, float to, float life, Anchor at = FEET)
{
    return {.whom = whom, .look = looks::ring, .at = at, .colour = colour, .from = from, .size = to, .life = life};
}
constexpr Stroke glow(Whom whom, Anchor at, Paint colour, float radius, float life)
{
    return {.whom = whom, .look = looks::glow, .at = at, .colour = colour, .size = radius, .life = life};
}
constexpr Stroke beam(Whom whom, Anchor to, Paint colour, float life, Anchor from = HANDS)
{
    return {.whom = whom, .look = looks::beam, .at = from, .to = to, .colour = colour, .life = life};
}
constexpr Stroke bolt(Whom whom, Anchor from, Anchor to, Paint colour, float life)
{
    return {.whom = whom, .look = looks::bolt, .at = from, .to = to, .colour = colour, .life = life};
}
constexpr Stroke sparks(Whom whom, Anchor at, Paint colour, int count, float seconds, Way way, Size half)
{
    return {
        .whom = whom,
        .look = looks::sparks,
        .at = at,
        .colour = colour,
        .life = seconds,
        .count = count,
        .way = way,
        .room = {half.width * 2, half.height * 2}};
}

constexpr Stroke shot(Whom whom, Anchor to, Paint colour, float life, std::string_view strip)
{
    return {
        .whom = whom,
        .look = looks::shot,
        .at = {Anchor::throwing_hand, {}},
        .to = to,
        .colour = colour,
        .life = life,
        .strip = strip};
}

struct Cue {
    int target = -1; // a hero or an enemy, as the strokes say
    Paint colour{};
    Actor const* on = nullptr;
};
void play(Arena& arena, std::span<Stroke const> strokes, Cue const& cue);
