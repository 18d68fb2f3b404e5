/*
 * Works out the scribe's spell numbers, the limits on his glyphs and what his mending glyph heals
 * while nobody plays. spell_numbers changes the numbers in place, and the ink path strengthens the
 * three glyph kinds through one shared factor. The limits and the mend ratio are looked up afresh
 * from path and talents at each call.
 */
#include "player/classes/scribe.h"

#include "data/classes/scribe.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

} // namespace

void scribe::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    double const ink = its.factor(S::ink, INK_GLYPH_BONUS);
    switch (its.spell.kind) {
    case K::glyph_mend:
        numbers.power = its.heal * its.factor(T::glyph_mend_strong, GLYPH_MEND_STRONG_BONUS) * ink;
        break;
    case K::glyph_ward: {
        double const cut = its.has(T::glyph_ward_strong) ? GLYPH_WARD_STRONG_CUT : numbers.power;
        // The rank's cut is added before ink multiplies, so ink strengthens the ranks too; the cap
        // is handed over with the finished product.
        numbers.set_power((cut + GLYPH_WARD_RANK_CUT * its.rank) * ink, GLYPH_WARD_CAP);
        break;
    }
    case K::glyph_rise:
        // Talent and seal path lead to the same ratio, so having both gives no more than having
        // one.
        numbers.power = (its.has(T::rise_strong) || its.has(S::seal) ? RISE_STRONG_RATIO : numbers.power) * ink;
        numbers.cut_cooldown(its.extra(T::rise_cheap, RISE_CHEAP_SECONDS));
        break;
    case K::quill:
        numbers.power = its.heal * its.factor(T::quill_strong, QUILL_STRONG_BONUS);
        numbers.cooldown *= its.has(S::script) ? 0 : 1;
        break;
    case K::codex: numbers.cut_cooldown(its.extra(T::codex_fast, CODEX_FAST_SECONDS)); break;
    default: break;
    }
}

SpellYield scribe::yield_away(GameState const& his, Spell const& spell, int)
{
    if (spell.kind != K::glyph_mend)
        return {};
    // Built on its own constant and not on spell_power, so a change to the glyph_mend case above
    // does not reach this figure.
    return {.heal = GLYPH_OFFLINE_POWER * his.healer.healing_multiplier() * his.relics.spell_mult(spell.id)};
}

int scribe::glyph_max(GameState const& his)
{
    return his.path.has_spec(S::ink) ? GLYPH_MAX_INK : GLYPH_MAX;
}

int scribe::glyph_rise_max(GameState const& his)
{
    return his.path.has_spec(S::seal) ? GLYPH_RISE_MAX_SEAL : GLYPH_RISE_MAX;
}

double scribe::glyph_mend_ratio(GameState const& his)
{
    return his.talents.has_talent(T::glyph_mend_high) ? GLYPH_MEND_HIGH_RATIO : GLYPH_MEND_RATIO;
}
