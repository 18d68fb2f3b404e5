// How the healers' own strikes land, and what the dragon does.
#include "battle/attacks.h"
#include "battle/cast_looks.h"
#include "battle/strokes.h"
#include "battle/totems.h"

namespace {

using enum Whom;
using enum Way;
using namespace tone;

// 24 below the head is the same point as NECK, so across and down count from the neck: struck(0,
// -40) lies 16 above the head point, struck(-40, -60) lies 36 above it and 40 to the left.
constexpr Anchor struck(float across, float down) // from where they are struck
{
    return {Anchor::head, {across, 24 + down}};
}

// clang-format off
constexpr Stroke SMITE[] = {
    bolt(enemy, SKY, NECK, LIGHT, 0.45f),
    glow(enemy, NECK, GOLD, 48, 0.5f),
    ring(standing, LIGHT, 10, 36, 0.5f),
};
// The roots anchor resolves to the healer's feet, so this beam runs from her feet to the enemy's
// instead of starting in her hands, as a beam does by default.
constexpr Stroke VINES[] = {
    beam(enemy, FEET, Ink::bloom, 0.45f, {Anchor::roots, {}}),
    ring(enemy, Ink::bloom, 8, 56, 0.6f),
    glow(enemy, NECK, LEAF, 40, 0.5f),
};
constexpr Stroke DISSONANCE[] = {
    beam(enemy, NECK, SONG, 0.4f),
    ring(enemy, SONG, 10, 58, 0.6f),
    ring(standing, SONG, 8, 30, 0.5f),
};
constexpr Stroke THUNDERBOLT[] = {
    bolt(enemy, SKY, NECK, STORM, 0.4f),
    glow(enemy, NECK, STORM, 48, 0.5f),
    ring(enemy, STORM, 8, 54, 0.5f),
};
constexpr Stroke BLADE[] = {
    beam(enemy, NECK, CARD, 0.35f),
    glow(enemy, NECK, CARD, 46, 0.5f),
    ring(enemy, CARD, 8, 52, 0.5f),
};
// The size given to sparks is half of the room: {16, 8} scatters them over 32 by 16 around the
// neck.
constexpr Stroke HEMORRHAGE[] = {
    beam(enemy, NECK, BLOOD, 0.35f),
    glow(enemy, NECK, BLOOD, 46, 0.5f),
    sparks(enemy, NECK, BLOOD, 12, 0.4f, down, {16, 8}),
};
constexpr Stroke HOLY_HAMMER[] = {
    bolt(enemy, SKY, NECK, HAMMER, 0.4f),
    glow(enemy, NECK, HAMMER, 50, 0.5f),
    ring(enemy, HAMMER, 10, 58, 0.6f),
    sparks(enemy, NECK, HAMMER, 10, 0.4f, down, {16, 8}),
};
constexpr Stroke FISSURE[] = {
    bolt(enemy, struck(0, -40), FEET, TICK, 0.4f),
    glow(enemy, NECK, FROST, 44, 0.5f),
    ring(enemy, TICK, 8, 52, 0.5f),
};
constexpr Stroke STING[] = {
    beam(enemy, NECK, NEEDLE, 0.3f),
    glow(enemy, NECK, NEEDLE, 44, 0.5f),
    sparks(enemy, NECK, NEEDLE, 10, 0.4f, down, {16, 8}),
};
// For other looks a painted strip takes the place of the effect. A shot keeps flying from the
// throwing hand to the neck and carries the strip along as its picture.
constexpr Stroke GRAND_MIX[] = {
    shot(enemy, NECK, ACID, 0.25f, "shot_flask"),
    glow(enemy, NECK, ACID, 54, 0.55f),
    ring(enemy, EMBER, 10, 70, 0.65f),
    sparks(enemy, NECK, ACID, 12, 0.45f, up, {18, 8}),
    sparks(enemy, NECK, EMBER, 10, 0.45f, down, {18, 8}),
};
constexpr Stroke SCYTHE[] = {
    bolt(enemy, struck(-40, -60), FEET, BONE, 0.4f),
    glow(enemy, NECK, BONE, 46, 0.5f),
    sparks(enemy, NECK, BONE, 10, 0.45f, down, {18, 10}),
};
// The last glow falls on living heroes who carry an enchantment; where there are none, that stroke
// adds nothing.
constexpr Stroke RUNE_BREAK[] = {
    beam(enemy, NECK, SPARK, 0.3f),
    glow(enemy, NECK, SPARK, 50, 0.5f),
    ring(enemy, SPARK, 8, 56, 0.5f),
    sparks(enemy, NECK, SPARK, 12, 0.4f, down, {18, 10}),
    glow(enchanted, {Anchor::head, {0, 20}}, SPARK, 22, 0.5f),
};
constexpr Stroke SHATTER[] = {
    beam(enemy, NECK, SHARD, 0.3f),
    glow(enemy, NECK, WHITE, 46, 0.45f),
    ring(enemy, SHARD, 6, 50, 0.45f, NECK),
    sparks(enemy, NECK, SHARD, 14, 0.45f, down, {22, 12}),
};
// beam takes its end before its start. The first one runs from {-34, 6} to {34, 42} off the head,
// so its middle is the neck at {0, 24}.
constexpr Stroke ERASURE[] = {
    beam(enemy, struck(34, 18), INK, 0.35f, struck(-34, -18)), // a stroke through him
    beam(enemy, NECK, INK, 0.3f),
    glow(enemy, NECK, INK, 46, 0.5f),
    sparks(enemy, NECK, INK, 10, 0.4f, down, {18, 10}),
};
// These strokes fall on the whole row of enemies, whichever one healer_strike was given. That one
// must still be found, or nothing is played.
constexpr Stroke CONFLAGRATION[] = {
    ring(enemies, FIRE, 10, 58, 0.6f),
    glow(enemies, CHEST, FIRE, 46, 0.5f),
    sparks(enemies, {Anchor::feet, {0, -20}}, FIRE, 14, 0.6f, up, {28, 8}),
};

// No stroke here reads the cue's target or colour, which is why dragon_burst can play the table
// with an empty cue. The same holds for BREATH.
constexpr Stroke DRAGON[] = {
    ring(healer, FIRE, 14, 96, 0.7f),
    ring(healer, GOLD, 8, 64, 0.9f),
    glow(healer, BELLY, FIRE, 70, 0.6f),
    sparks(healer, {Anchor::feet, {0, -30}}, FIRE, 24, 0.8f, up, {48, 12}),
};
constexpr Paint WARM = rgb(0xffd27a);
constexpr Stroke BREATH[] = {
    glow(healer, {Anchor::head, {30, 40}}, WARM, 54, 0.5f),
    ring(standing, WARM, 8, 40, 0.6f),
};

// The span only points at a table, so the strokes must outlive the row, as the constants above do.
struct StrikeLook {
    StrikeId id{};
    std::span<Stroke const> strokes{};
};
using S = StrikeId;
// A strike without a row is not an error: healer_strike gets null from find_row and draws nothing.
constexpr std::array STRIKES{
    StrikeLook{S::smite,         SMITE},
    StrikeLook{S::vines,         VINES},
    StrikeLook{S::dissonance,    DISSONANCE},
    StrikeLook{S::thunderbolt,   THUNDERBOLT},
    StrikeLook{S::blade,         BLADE},
    StrikeLook{S::hemorrhage,    HEMORRHAGE},
    StrikeLook{S::holy_hammer,   HOLY_HAMMER},
    StrikeLook{S::fissure,       FISSURE},
    StrikeLook{S::sting,         STING},
    StrikeLook{S::grand_mix,     GRAND_MIX},
    StrikeLook{S::scythe,        SCYTHE},
    StrikeLook{S::rune_break,    RUNE_BREAK},
    StrikeLook{S::shatter,       SHATTER},
    StrikeLook{S::erasure,       ERASURE},
    StrikeLook{S::conflagration, CONFLAGRATION},
};
// clang-format on
static_assert(rows_match_ids(STRIKES));

} // namespace

void healer_strike(Arena& arena, StrikeId strike, int enemy)
{
    // All three lookups come before the first effect, so a strike is played in full or not at all.
    StrikeLook const* const row = find_row(STRIKES, strike);
    if (!row || !arena.enemy(enemy) || !arena.own_healer())
        return;
    // The number becomes the cue's target, which Whom::enemy reads as a place among the enemies.
    // The cue brings no colour, so each stroke in the tables has to name its own.
    play(arena, row->strokes, {enemy});
    // The totems are no figures that a stroke could name, so their flash is added here, without
    // rings and thus with the smaller, shorter glow.
    if (strike == StrikeId::thunderbolt)
        light_totems(arena, STORM, false);
}

void dragon_burst(Arena& arena)
{
    if (!arena.own_healer())
        return;
    play(arena, DRAGON, {});
    arena.shake(4);
}

void dragon_breath(Arena& arena)
{
    // Leaving here also skips party_burst, so without an own healer the party gets no light
    // either.
    if (!arena.own_healer())
        return;
    play(arena, BREATH, {});
    party_burst(arena, WARM);
}
