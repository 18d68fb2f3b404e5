/*
 * Sets the numbers of the druid's spells and estimates their healing while the player is away.
 * Most powers start from the basis's heal, while bark, entangle and burst work on the spell's own
 * power. The estimate multiplies power by seconds for what heals over time, and by fighters for
 * what reaches the party.
 */
#include "player/classes/druid.h"

#include "data/classes/druid.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

void bark_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    // The talent replaces the base share; the step for each rank is added to either, and the cap
    // goes along with the sum.
    double const base = its.has(T::bark_thick) ? BARK_THICK_RATIO : its.spell.power;
    numbers.set_power(base + BARK_RANK_CUT * its.rank, BARK_CAP);
    numbers.cooldown *= its.has(S::root) ? FAST_COOLDOWN_MULT : 1;
}

} // namespace

void druid::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    // For bloom, shower and forest; brambles and oak heal without it.
    double const grove = its.factor(S::grove, GROVE_HEAL_BONUS);
    if (its.spell.id == SpellId::burst) // the ultimates in its place, too
        numbers.cooldown *= its.has(T::burst_fast) ? FAST_COOLDOWN_MULT : 1;
    switch (its.spell.kind) {
    case K::bloom:
        numbers.power = its.heal * grove;
        numbers.duration += its.her.healer.hot_upgrade_seconds() + its.extra(T::bloom_long, BLOOM_LONG_SECONDS);
        break;
    case K::shower: numbers.power = its.heal * its.factor(T::shower_power, SHOWER_POWER_BONUS) * grove; break;
    case K::bark: bark_numbers(its, numbers); break;
    // Power is a time in seconds here.
    case K::entangle: numbers.power += its.extra(T::entangle_long, ENTANGLE_LONG_SECONDS); break;
    case K::burst: numbers.power += BURST_RANK_STEP * its.rank; break;
    case K::forest: numbers.power = its.heal * grove; break;
    case K::brambles:
    case K::oak: numbers.power = its.heal; break;
    default: break;
    }
}

SpellYield druid::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    double const power = her.spells.spell_power(spell);
    double const seconds = her.spells.spell_duration(spell);
    switch (spell.kind) {
    // A power of 10 over 8 seconds gives 80 for a bloom; a shower over 4 fighters gives 320, and a
    // forest that times its blooms.
    case K::bloom: return {.heal = power * seconds};
    case K::shower: return {.heal = power * seconds * fighters};
    case K::forest: return {.heal = power * FOREST_BLOOMS * seconds * fighters};
    case K::brambles:
    case K::oak: return {.heal = power * fighters};
    default: return {};
    }
}

int druid::bloom_max_stacks(GameState const& her)
{
    // The path counts as 1, so it allows exactly one more.
    return BLOOM_MAX_STACKS + her.path.has_spec(S::grove);
}
