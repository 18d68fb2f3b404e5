/*
 * Turns a cast into strokes on the arena. Each look has a row that joins its id to a table of
 * strokes and, where the table leaves paint open, to a colour. cast_effect() first plays the sign
 * of casting on the healer, then finds the row and hands its strokes to play() with the target.
 * Tables are shared between looks that differ in colour alone or not at all. Enchantments and
 * trances need more than their row and are handled in cast_effect() itself.
 */
#include "battle/cast_looks.h"

#include "battle/strokes.h"
#include "battle/totems.h"
#include "data/classes/scribe.h"

namespace {

using enum Whom;
using enum Way;
using namespace tone;

constexpr Paint JUDGEMENT = rgb(0xffb35a);

// clang-format off
constexpr Stroke CASTING[] = {ring(healer, GOLD, 8, 44, 0.45f)};

constexpr Stroke HEALED[] = {
    beam(hero, CHEST, HEAL, 0.5f),
    glow(hero, CHEST, HEAL, 44, 0.55f),
    ring(hero, HEAL, 14, 62, 0.6f).or_strip("cast_heal"),
};
// As in HEALED, the beam leads to the hero and the ring marks him, but there is no glow, which
// keeps the smaller heal quieter.
constexpr Stroke HOT[] = {
    beam(hero, CHEST, LEAF, 0.45f),
    ring(hero, LEAF, 14, 50, 0.6f).or_strip("cast_hot"),
};
constexpr Stroke CLEANSE[] = {
    beam(hero, BELLY, CLEAR, 0.4f),
    Stroke{.whom = hero, .look = looks::swirl, .colour = CLEAR, .size = 40, .life = 0.7f}.or_strip("cast_cleanse"),
    glow(hero, BELLY, WHITE, 36, 0.5f),
};
// The sweep belongs to the healer and is drawn once, while the ring is drawn for the heroes still
// standing.
constexpr Stroke AOE[] = {
    {.whom = healer, .look = looks::sweep, .at = {Anchor::sky, {16, 0}}, .to = {Anchor::ground_ahead, {}},
     .colour = LIGHT, .life = 0.7f},
    ring(standing, LIGHT, 12, 46, 0.6f).or_strip("cast_aoe"),
};
// The second stroke sets neither look nor colour: it names only its strip, with scales and an
// anchor slightly off the feet.
constexpr Stroke SHIELDED[] = {
    beam(hero, HEART, Ink::shield_fill, 0.4f),
    Stroke{.whom = hero}.or_strip("cast_shield", 0.85f, 0.72f, {Anchor::feet, {0, 6}}),
};
// The strokes are aimed at enemy, so here the target handed to cast_effect() is an enemy's place
// and not a hero's. ENTANGLE works the same way.
constexpr Stroke INTERRUPT[] = {
    bolt(enemy, HANDS, NECK, Ink::cast, 0.35f),
    glow(enemy, NECK, Ink::boss, 40, 0.4f),
    ring(enemy, Ink::boss, 10, 56, 0.5f).or_fixed_strip("cast_interrupt", 1, 1, NECK),
};
constexpr Stroke INVULN[] = {
    Stroke{.whom = healer, .look = looks::rays, .at = {Anchor::party_top, {0, -40}}, .colour = LIGHT, .size = 190,
           .life = 1.1f}.or_fixed_strip("cast_invuln", 1.25f, 0.72f, {Anchor::party_feet, {}}),
};
constexpr Stroke REVIVE[] = {
    Stroke{.whom = hero, .look = looks::pillar, .colour = LIGHT, .size = 220, .life = 1.2f}.or_strip("cast_revive"),
    glow(hero, CHEST, GOLD, 50, 0.9f),
};
// One cast shows on three sides: rays above the party, bolts from the sky on the enemies, and a
// glow on the heroes who stand.
constexpr Stroke JUDGED[] = {
    {.whom = healer, .look = looks::rays, .at = {Anchor::party_top, {0, -30}}, .colour = JUDGEMENT, .size = 200,
     .life = 1},
    bolt(enemies, SKY, NECK, JUDGEMENT, 0.45f),
    glow(enemies, NECK, Ink::boss, 44, 0.5f),
    glow(standing, CHEST, GOLD, 40, 0.6f),
};
constexpr Stroke PARTY_SHIELD[] = {
    ring(standing, Ink::shard_fill, 12, 54, 0.6f),
    glow(standing, BELLY, Ink::shield_fill, 46, 0.6f),
};
constexpr Stroke PARTY_HOT[] = {ring(standing, HEAL, 10, 40, 0.7f)};
constexpr Stroke TRANCE[] = {glow(healer, BELLY, STORM, 56, 0.8f)};
// The bolt starts from Anchor::last, where the other bolts in these tables start from the hands or
// the sky.
constexpr Stroke CHAIN_LIGHTNING[] = {
    bolt(enemies, {Anchor::last, {}}, NECK, STORM, 0.45f),
    glow(enemies, NECK, STORM, 40, 0.5f),
};
constexpr Stroke ENTANGLE[] = {
    beam(enemy, FEET, Ink::bloom, 0.4f),
    ring(enemy, Ink::bloom, 10, 60, 0.7f),
    ring(enemy, LEAF, 6, 38, 0.9f),
    glow(enemy, BELLY, Ink::bloom, 40, 0.6f),
};
constexpr Stroke OATH[] = {
    beam(hero, HEART, HAMMER, 0.5f),
    glow(hero, HEART, HAMMER, 40, 0.6f),
    ring(hero, HAMMER, 10, 44, 0.6f),
};
constexpr Stroke THREADS[] = {
    beam(hero, HEART, NEEDLE, 0.5f),
    glow(hero, HEART, NEEDLE, 36, 0.6f),
    sparks(hero, HEART, NEEDLE, 6, 0.4f, down, {12, 8}),
};
// Aimed at first_enemy, so the target of the cast doesn't have to name an enemy.
constexpr Stroke SIPHON[] = {
    beam(first_enemy, HANDS, BONE, 0.5f, NECK),
    glow(first_enemy, NECK, BONE, 40, 0.5f),
    sparks(first_enemy, NECK, BONE, 8, 0.45f, down, {14, 8}),
};
// The paint is left empty because the plague and the crow swarm share these strokes; their rows
// bring a green and a near black.
constexpr Stroke PLAGUE[] = {
    glow(enemies, {Anchor::head, {0, 20}}, {}, 36, 0.6f),
    sparks(enemies, {Anchor::head, {0, 20}}, {}, 8, 0.6f, down, {20, 10}),
};
constexpr Stroke SPECTER[] = {
    ring(hero, BONE, 10, 56, 0.7f),
    sparks(hero, {Anchor::feet, {0, -30}}, BONE, 10, 0.7f, down, {16, 24}),
};
// The strokes of SPECTER again, on the specters instead of one hero. A change to the one usually
// belongs in the other too.
constexpr Stroke DEAD_ARMY[] = {
    ring(specters, BONE, 10, 56, 0.7f),
    sparks(specters, {Anchor::feet, {0, -30}}, BONE, 10, 0.7f, down, {16, 24}),
};
constexpr Stroke BONE_WARD[] = {
    beam(hero, BELLY, IVORY, 0.4f),
    ring(hero, IVORY, 12, 52, 0.6f),
};
constexpr Stroke HARVEST[] = {
    ring(healer, BONE, 12, 80, 0.8f),
    sparks(healer, CHEST, BONE, 12, 0.6f, down, {30, 16}),
};
// Only the glow leaves its paint empty. It takes the colour of the blade, which cast_effect()
// looks up, while beam and sparks stay the same for every enchantment.
constexpr Stroke ENCHANT[] = {
    beam(hero, HEART, SPARK, 0.45f),
    glow(hero, HEART, {}, 36, 0.6f),
    sparks(hero, HEART, SPARK, 8, 0.4f, down, {12, 8}),
};
// Shared by the three glyphs. The beam keeps the colour of ink, and the glow and ring take the
// colour of the glyph's kind.
constexpr Stroke WRITTEN[] = {
    beam(hero, {Anchor::head, {0, 10}}, INK, 0.4f),
    glow(hero, {Anchor::head, {0, 10}}, {}, 30, 0.5f),
    ring(hero, {}, 10, 40, 0.5f),
};
// Strikes and heals in one cast: the blow goes to first_enemy, and the hero strokes go to the
// target.
constexpr Stroke SENTENCE[] = {
    bolt(first_enemy, SKY, NECK, HAMMER, 0.4f),
    glow(first_enemy, NECK, HAMMER, 44, 0.5f),
    ring(first_enemy, HAMMER, 8, 50, 0.5f),
    glow(hero, CHEST, HEAL, 40, 0.55f),
    ring(hero, HEAL, 14, 62, 0.6f).or_strip("cast_heal"),
};
// Shared by the vials thrown to a hero, which differ only in the colour of their rows. The one
// thrown at an enemy has its own table, since whom a stroke is for is fixed in the table.
constexpr Stroke VIAL[] = {
    shot(hero, CHEST, {}, 0.3f, "shot_flask"),
    glow(hero, CHEST, {}, 40, 0.6f),
    ring(hero, {}, 12, 56, 0.55f),
    sparks(hero, CHEST, {}, 10, 0.45f, up, {14, 6}),
};
constexpr Stroke ACID_VIAL[] = {
    shot(first_enemy, CHEST, {}, 0.3f, "shot_flask"),
    glow(first_enemy, CHEST, {}, 40, 0.6f),
    ring(first_enemy, {}, 12, 56, 0.55f),
    sparks(first_enemy, CHEST, {}, 10, 0.45f, down, {14, 6}),
};
constexpr Stroke ELIXIR[] = {
    glow(heroes, CHEST, {}, 36, 0.6f),
    sparks(heroes, FEET, {}, 8, 0.5f, up, {18, 6}),
};
constexpr Stroke OPUS[] = {
    glow(healer, HANDS, GOLD, 56, 0.9f),
    ring(healer, GOLD, 10, 80, 0.8f),
    sparks(healer, HANDS, GOLD, 16, 0.8f, up, {22, 10}),
};
constexpr Stroke NITRO[] = {
    glow(enemies, CHEST, BLAST, 52, 0.5f),
    ring(enemies, BLAST, 10, 64, 0.6f),
    sparks(enemies, CHEST, BLAST, 12, 0.4f, down, {18, 8}),
};

// The colour is passed to play() for strokes with empty paint. Rows whose strokes bring their own
// leave it out.
struct LookRow {
    CastLook id{};
    std::span<Stroke const> strokes{};
    Paint colour{};
};
using L = CastLook;
// Rows follow the order of CastLook, beginning after none. The assertion below stops the build
// when rows and ids no longer match, so a new look needs its row at the same place.
constexpr std::array LOOKS{
    LookRow{L::heal,            HEALED},
    LookRow{L::hot,             HOT},
    LookRow{L::cleanse,         CLEANSE},
    LookRow{L::aoe,             AOE},
    LookRow{L::shield,          SHIELDED},
    LookRow{L::interrupt,       INTERRUPT},
    LookRow{L::invuln,          INVULN},
    LookRow{L::revive,          REVIVE},
    LookRow{L::judgement,       JUDGED},
    LookRow{L::party_shield,    PARTY_SHIELD},
    LookRow{L::party_hot,       PARTY_HOT},
    LookRow{L::trance,          TRANCE},
    LookRow{L::chain_lightning, CHAIN_LIGHTNING},
    LookRow{L::entangle,        ENTANGLE},
    LookRow{L::oath,            OATH},
    LookRow{L::thread,          THREADS},
    LookRow{L::siphon,          SIPHON},
    LookRow{L::plague,          PLAGUE,    rgb(0x9fbf7a)},
    LookRow{L::crow_swarm,      PLAGUE,    rgb(0x3a3a42)},
    LookRow{L::specter,         SPECTER},
    LookRow{L::dead_army,       DEAD_ARMY},
    LookRow{L::bone_ward,       BONE_WARD},
    LookRow{L::cortege,         HARVEST},
    LookRow{L::reaping,         HARVEST},
    LookRow{L::enchant,         ENCHANT},
    LookRow{L::glyph_mend,      WRITTEN,   rgb(glyph_colour(GlyphKind::mend))},
    LookRow{L::glyph_ward,      WRITTEN,   rgb(glyph_colour(GlyphKind::ward))},
    LookRow{L::glyph_rise,      WRITTEN,   rgb(glyph_colour(GlyphKind::rise))},
    LookRow{L::sentence,        SENTENCE},
    LookRow{L::vial_life,       VIAL,      LIFE},
    LookRow{L::vial_stone,      VIAL,      STONE},
    LookRow{L::vial_acid,       ACID_VIAL, ACID},
    LookRow{L::vial_ember,      VIAL,      EMBER},
    LookRow{L::elixir,          ELIXIR,    HEAL},
    LookRow{L::panacea,         ELIXIR,    GOLD},
    LookRow{L::opus,            OPUS},
    LookRow{L::nitro,           NITRO},
};
// clang-format on
static_assert(rows_match_ids(LOOKS));

// Of the blade that is seen on him.
Paint blade_colour(Arena& arena, int target)
{
    // One enchantment gives its own colour. With none, with several, or without a bearer on the
    // arena, the colour is that of Blade::none.
    Actor const* const bearer = arena.hero(target);
    return tone::of(bearer && bearer->hero->enchant.size() == 1 ? *bearer->hero->enchant.begin() : Blade::none);
}

} // namespace

void cast_effect(Arena& arena, CastLook look, int target)
{
    if (!arena.own_healer())
        return;
    // This ring comes before the lookup and so plays even for a look without a row, such as none.
    play(arena, CASTING, {});
    if (LookRow const* const row = find_row(LOOKS, look))
        play(arena, row->strokes, {target, look == CastLook::enchant ? blade_colour(arena, target) : row->colour});
    // A trance also lights the totems, in the same STORM colour as the glow on the healer.
    if (look == CastLook::trance)
        light_totems(arena, STORM, true);
}
