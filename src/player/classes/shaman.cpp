/*
 * Works out the shaman's spell numbers and what her rain totem and great tide heal while nobody
 * plays. Totems share one spell kind, so spell_numbers passes them to totem_numbers, which tells
 * them apart by element. Both change the numbers in place, and yield_away reads figures back
 * through her.spells.
 */
#include "player/classes/shaman.h"

#include "data/classes/shaman.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

double stone_ratio(SpellBasis const& its)
{
    // The talent swaps the base, while rank and earth path add to it. The sum is not limited here:
    // totem_numbers hands it to set_power with the cap.
    double const base = its.has(T::stone_thick) ? STONE_THICK_RATIO : its.spell.power;
    return base + STONE_RANK_CUT * its.rank + its.extra(S::earth, EARTH_STONE_BONUS);
}

void totem_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    // Stands before the switch so that it reaches totems of every element; rain adds its own
    // seconds to it.
    numbers.duration += its.extra(S::earth, EARTH_TOTEM_SECONDS);
    switch (element_of(its.spell.id)) {
    case Element::rain:
        numbers.power = its.heal * its.factor(T::rain_power, RAIN_POWER_BONUS) * its.factor(S::tide, TIDE_HEAL_BONUS);
        numbers.duration += its.her.healer.hot_upgrade_seconds() + its.extra(S::tide, TIDE_RAIN_SECONDS);
        break;
    case Element::stone: numbers.set_power(stone_ratio(its), TOTEM_STONE_CAP); break;
    case Element::wind: numbers.power += its.extra(T::wind_strong, WIND_STRONG_HASTE); break;
    case Element::fire:
        numbers.power =
            its.blows() * its.factor(T::fire_hot, FIRE_HOT_BONUS) * its.factor(S::storm, STORM_FIRE_BONUS);
        break;
    default: break;
    }
}

} // namespace

void shaman::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    switch (its.spell.kind) {
    case K::heal: numbers.power *= its.factor(S::tide, TIDE_HEAL_BONUS); break;
    case K::totem: totem_numbers(its, numbers); break;
    case K::trance: numbers.power += its.extra(T::trance_long, TRANCE_LONG_SECONDS); break;
    case K::great_tide: numbers.power = its.heal; break;
    case K::chain_lightning: numbers.power = its.blows(); break;
    default: break;
    }
}

SpellYield shaman::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    double const power = her.spells.spell_power(spell);
    if (spell.kind == K::great_tide)
        return {.heal = power * fighters};
    // Asks for the id, because the kind would let the other totems through as well.
    if (spell.id != SpellId::rain_totem)
        return {};
    // A totem that stands is raised again in its last seconds, on average half of them early.
    double const every = std::max(1.0, her.spells.spell_duration(spell) - TOTEM_REFRESH_SECONDS / 2);
    // The heal covers one whole interval, not one second, and the interval goes out beside it.
    // With 20 seconds of duration and a refresh window of 4, every is 18; a pulse each 3 seconds
    // then makes 6 heals per fighter.
    return {.heal = power * fighters * every / TOTEM_PULSE_SECONDS, .every = every};
}
