/*
 * Works out the monk's spell numbers from path and talents, and what three of her spells heal
 * while nobody plays. spell_numbers changes the numbers in place; yield_away then multiplies a
 * spell's power by the number of heals it stands for.
 */
#include "player/classes/monk.h"

#include "data/classes/monk.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

} // namespace

void monk::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    double const crane = its.factor(S::crane, CRANE_HEAL_BONUS);
    // Matched by id and ahead of the switch, so this factor applies on top of whatever the case
    // for the spell's kind does.
    if (its.spell.id == SpellId::meditation) // the ultimates in its place, too
        numbers.cooldown *= its.has(T::meditation_fast) ? FAST_COOLDOWN_MULT : 1;
    switch (its.spell.kind) {
    case K::heal: numbers.power *= crane; break;
    case K::life_palm:
        // The power that came in is dropped here and rebuilt from its.heal, whereas K::heal only
        // scales what it was given.
        numbers.power = its.heal * crane;
        numbers.duration += its.her.healer.hot_upgrade_seconds() + its.extra(T::palm_long, PALM_LONG_SECONDS);
        break;
    case K::chi_wave:
    case K::crane_flight:
    case K::fists: numbers.power = its.heal * crane; break;
    case K::transfer: numbers.power = its.has(T::transfer_cheap) ? TRANSFER_CHEAP_RATIO : its.spell.power; break;
    case K::guard:
        numbers.power = its.has(T::guard_iron) ? GUARD_IRON_RATIO : its.spell.power;
        numbers.cooldown *= its.has(S::turtle) ? FAST_COOLDOWN_MULT : 1;
        break;
    default: break;
    }
}

SpellYield monk::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    double const power = her.spells.spell_power(spell);
    switch (spell.kind) {
    case K::chi_wave: return {.heal = power * CHI_WAVE_OFFLINE_HEALS};
    // The power counts once per attack interval: 12 seconds at an interval of 2 would make 6
    // heals. The number of fighters plays no part.
    case K::life_palm: return {.heal = power * her.spells.spell_duration(spell) / HERO_ATTACK_INTERVAL};
    case K::crane_flight: return {.heal = power * fighters};
    default: return {};
    }
}

double monk::transfer_gain(GameState const& her)
{
    return TRANSFER_GAIN * her.healer.healing_multiplier();
}
