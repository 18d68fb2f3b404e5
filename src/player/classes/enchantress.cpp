/*
 * Sets the share that the enchantress's blades give, how long her enchantments and ultimates last,
 * and the strength of her shields. Blade shares are worked out in blade_share, the relic's factor
 * coming after. guard_cap uses shield_mult, so what strengthens her shields raises their limit as
 * well.
 */
#include "player/classes/enchantress.h"

#include "data/classes/enchantress.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

double blade_share(SpellBasis const& its) // of each blow
{
    double share = its.spell.power;
    switch (blade_of(its.spell.id)) {
    case Blade::guard:
        share *= its.factor(T::guard_strong, GUARD_STRONG_BONUS) * its.factor(S::ward, WARD_GUARD_BONUS);
        break;
    // The talent's share replaces the usual one, where guard's bonuses multiply it.
    case Blade::echo: share = its.has(T::echo_blade_strong) ? ECHO_BLADE_STRONG_SHARE : share; break;
    default: share = its.has(T::life_blade_strong) ? LIFE_STRONG_SHARE : share; break;
    }
    // Ranks are added after the blade's own bonus but before the path's: (0.1 * 1.5 + 0.05) * 1.2
    // = 0.24.
    return (share + ENCHANT_RANK_SHARE * its.rank) * its.factor(S::runes, RUNES_BONUS);
}

} // namespace

void enchantress::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    switch (its.spell.kind) {
    case K::enchant:
        numbers.power = blade_share(its) * its.relic;
        numbers.duration += its.her.healer.hot_upgrade_seconds() + its.extra(S::runes, RUNES_SECONDS);
        break;
    // For this spell and the next, power is a time in seconds.
    case K::empower: numbers.power += its.extra(T::empower_long, EMPOWER_LONG_SECONDS); break;
    case K::arsenal: numbers.power += its.extra(T::arsenal_long, ARSENAL_LONG_SECONDS); break;
    default: break;
    }
}

SpellYield enchantress::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    if (spell.id != SpellId::blade_life)
        return {};
    return {
        .heal = ENCHANT_OFFLINE_POWER * her.healer.healing_multiplier(),
        .every = her.spells.spell_duration(spell) / std::max(1, fighters), // one blade for each
    };
}

double enchantress::shield_mult(GameState const& her)
{
    return her.healer.shield_multiplier() * (her.path.has_spec(S::ward) ? 1 + WARD_SHIELD_BONUS : 1);
}

double enchantress::guard_cap(GameState const& her)
{
    return ENCHANT_GUARD_CAP_POWER * her.healer.healing_multiplier() * shield_mult(her);
}

double enchantress::empower_haste(GameState const& her)
{
    return EMPOWER_HASTE + (her.path.has_spec(S::edge) ? EDGE_EMPOWER_BONUS : 0);
}
