/*
 * Turns rank, path and talents, as SpellBasis carries them, into the illusionist's spell numbers,
 * and reckons what the mist is worth while nobody plays. spell_numbers edits the numbers it is
 * handed in place, so a kind that the switch does not name keeps them as they came. yield_away
 * reads figures back through his.spells instead of working them out again.
 */
#include "player/classes/illusionist.h"

#include "data/classes/illusionist.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

} // namespace

void illusionist::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    switch (its.spell.kind) {
    case K::decoy:
        // The mask path replaces the base share and does not add to it; the rank's share comes on
        // top either way.
        numbers.power = (its.has(S::mask) ? MASK_DECOY_SHARE : numbers.power) + DECOY_RANK_SHARE * its.rank;
        numbers.duration += its.extra(T::decoy_long, DECOY_LONG_SECONDS);
        break;
    case K::mirror:
        numbers.power = its.has(T::mirror_strong) ? MIRROR_STRONG_SHARE : numbers.power;
        numbers.power = (numbers.power + MIRROR_RANK_SHARE * its.rank) * its.factor(S::glass, GLASS_MIRROR_BONUS);
        break;
    case K::mist: {
        double const chance = its.has(T::mist_dense) ? MIST_DENSE_CHANCE : its.spell.power;
        double const path = its.extra(S::veil, VEIL_MIST_BONUS);
        // Chance, path and rank are summed first, so the relic multiplies all three.
        numbers.set_power((chance + path + MIST_RANK_CHANCE * its.rank) * its.relic, MIST_CHANCE_CAP);
        numbers.duration += its.her.healer.hot_upgrade_seconds() + its.extra(T::mist_thick, MIST_THICK_SECONDS) +
            its.extra(S::veil, VEIL_MIST_SECONDS);
        break;
    }
    case K::dodge:
        numbers.power += its.extra(T::dodge_twin, 1) + its.extra(S::mask, 1);
        numbers.cut_cooldown(its.extra(T::dodge_fast, DODGE_FAST_SECONDS));
        break;
    case K::mirage: numbers.power += its.extra(T::mirage_long, MIRAGE_LONG_SECONDS); break;
    default: break;
    }
}

SpellYield illusionist::yield_away(GameState const& his, Spell const& spell, int)
{
    if (spell.kind != K::mist)
        return {};
    double const seconds = his.spells.spell_duration(spell);
    // A mist that outlasts cooldown and cast stretches the cycle to its own length, so the covered
    // share cannot pass 1: 10 seconds of mist on a 6 second wait count as 10 / 10. The floor of 1
    // below rules out a division by zero.
    double const cycle = std::max(seconds, his.spells.spell_cooldown(spell) + his.spells.spell_cast_time(spell));
    return {.guard = his.spells.spell_power(spell) * seconds / std::max(1.0, cycle)};
}

double illusionist::mirage_heal_ratio(GameState const& his)
{
    return his.talents.has_talent(T::mirage_mend) ? MIRAGE_MEND_RATIO : MIRAGE_HEAL_RATIO;
}
