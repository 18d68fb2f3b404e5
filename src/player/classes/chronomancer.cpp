/*
 * Sets the chronomancer's cast times, powers and durations, and answers what her rewind, hourglass
 * and echoes are worth. The cast bonus applies before the switch and so to each kind of spell; the
 * rest depends on the kind. Of her spells, only rewind yields anything away.
 */
#include "player/classes/chronomancer.h"

#include "data/classes/chronomancer.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

} // namespace

void chronomancer::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    double const echoes = its.factor(S::echoes, ECHOES_HEAL_BONUS);
    // The bonus goes in negative because it shortens the cast.
    numbers.cast_time *= its.factor(S::tempo, -TEMPO_CAST_BONUS);
    switch (its.spell.kind) {
    case K::heal: numbers.power *= echoes; break;
    case K::rewind: {
        double const ranked = its.spell.power + REWIND_RANK_POWER * its.rank; // added, where others grow by a factor
        // Built anew from the spell's own power, so the healer's and the relic's factors have to
        // be put in here. A power of 2 with steps of 0.1 at rank 5 makes 2.5 before them.
        numbers.power = ranked * its.her.healer.healing_multiplier() * its.relic * echoes;
        break;
    }
    case K::hourglass:
        numbers.duration += its.extra(T::hourglass_long, HOURGLASS_LONG_SECONDS);
        numbers.duration += its.extra(S::sands, SANDS_HOURGLASS_SECONDS);
        break;
    case K::haste:
        numbers.power += its.extra(T::haste_strong, HASTE_STRONG_BONUS) + its.extra(S::tempo, TEMPO_HASTE_BONUS);
        break;
    case K::stasis: numbers.duration += its.extra(T::stasis_long, STASIS_LONG_SECONDS); break;
    case K::echo:
        // Replaces the power with the share from echo_share, so that talent has one place to
        // change.
        numbers.power = echo_share(its.her);
        numbers.duration += its.extra(T::echo_long, ECHO_LONG_SECONDS);
        break;
    default: break;
    }
}

SpellYield chronomancer::yield_away(GameState const& her, Spell const& spell, int)
{
    if (spell.kind != K::rewind)
        return {};
    return {
        .heal = REWIND_OFFLINE_POWER * her.healer.healing_multiplier(),
        .bouncing = her.spells.spell_power(spell), // the way back in time does not bounce
    };
}

double chronomancer::rewind_seconds(GameState const& her)
{
    // Either one gives the long rewind, and both give no more.
    bool const longer = her.talents.has_talent(T::rewind_long) || her.path.has_spec(S::sands);
    return longer ? REWIND_LONG_SECONDS : REWIND_SECONDS;
}

double chronomancer::hourglass_erase_share(GameState const& her)
{
    double const talent = her.talents.has_talent(T::hourglass_erase) ? HOURGLASS_ERASE_SHARE : 0;
    // Here talent and path add up: shares of 0.2 and 0.1 erase 0.3, and without either it is 0.
    return talent + (her.path.has_spec(S::sands) ? SANDS_ERASE_SHARE : 0);
}

double chronomancer::echo_share(GameState const& her)
{
    return her.talents.has_talent(T::echo_strong) ? ECHO_STRONG_SHARE : ECHO_SHARE;
}
