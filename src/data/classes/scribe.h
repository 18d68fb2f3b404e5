// The figures of the scribe's glyphs.
#pragma once

#include "data/classes.h"

extern HealerClass const SCRIBE;

constexpr SpellId spell_of(GlyphKind glyph)
{
    switch (glyph) {
    case GlyphKind::ward: return SpellId::glyph_ward;
    case GlyphKind::rise: return SpellId::glyph_rise;
    default: return SpellId::glyph_mend;
    }
}
constexpr GlyphKind glyph_of(SpellKind spell)
{
    switch (spell) {
    case SpellKind::glyph_ward: return GlyphKind::ward;
    case SpellKind::glyph_rise: return GlyphKind::rise;
    default: return GlyphKind::mend;
    }
}
constexpr std::uint32_t glyph_colour(GlyphKind glyph) // 0xRRGGBB
{
    switch (glyph) {
    case GlyphKind::ward: return 0x6FA8DC;
    case GlyphKind::rise: return 0xF2C14E;
    default: return 0x5FD068;
    }
}

// All glyphs
inline constexpr double GLYPH_SECONDS = 30;
inline constexpr int GLYPH_MAX = 2; // on one hero
inline constexpr int GLYPH_MAX_INK = 3;
inline constexpr double GLYPH_AUTO_REFRESH_SECONDS = 5;
inline constexpr double GLYPH_OFFLINE_POWER = 50;

// glyph_mend
inline constexpr double GLYPH_MEND_RATIO = 0.4; // of the hero's health: it acts below
inline constexpr double GLYPH_MEND_HIGH_RATIO = 0.55;
inline constexpr double GLYPH_MEND_STRONG_BONUS = 0.25;
inline constexpr double GLYPH_MEND_REGEN_POWER = 4;
inline constexpr double GLYPH_MEND_REGEN_SECONDS = 5;

// glyph_ward
inline constexpr double GLYPH_WARD_CUT = 0.6;
inline constexpr double GLYPH_WARD_STRONG_CUT = 0.75;
inline constexpr double GLYPH_WARD_RANK_CUT = 0.03;
inline constexpr double GLYPH_WARD_CAP = 0.9;
inline constexpr double GLYPH_WARD_BLOW_RATIO = 0.15; // of the hero's health: it acts on more

// glyph_rise
inline constexpr double RISE_RATIO = 0.25;
inline constexpr double RISE_STRONG_RATIO = 0.4;
inline constexpr double RISE_SHIELD_POWER = 40;
inline constexpr double RISE_CHEAP_SECONDS = 10;
inline constexpr int GLYPH_RISE_MAX = 1; // on the whole party
inline constexpr int GLYPH_RISE_MAX_SEAL = 2;

// quill
inline constexpr double QUILL_STRONG_BONUS = 0.5;

// codex
inline constexpr double GLYPH_WARD_CODEX_SHARE = 0.15; // of the hero's health, as a shield
inline constexpr double CODEX_FAST_SECONDS = 10;
inline constexpr double CODEX_KEEP_SECONDS = 30;

// The paths
inline constexpr double INK_GLYPH_BONUS = 0.25;
inline constexpr double SCRIPT_ERASURE_BONUS = 0.3;
