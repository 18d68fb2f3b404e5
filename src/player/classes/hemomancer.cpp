/*
 * Sets the numbers of the hemomancer's spells and estimates the blood she gains each second. Some
 * powers are scaled from what is already there, others are set anew from heal, shield or blows.
 * blood_income joins lifesteal on her own damage with natural healing.
 */
#include "player/classes/hemomancer.h"

#include "data/classes/hemomancer.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

} // namespace

void hemomancer::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    double const crimson = its.factor(S::crimson, CRIMSON_BONUS);
    switch (its.spell.kind) {
    case K::heal: numbers.power *= crimson; break;
    case K::party_hot:
        numbers.power = its.heal * crimson;
        numbers.duration += its.her.healer.hot_upgrade_seconds() + its.extra(T::mist_long, MIST_LONG_SECONDS);
        break;
    case K::shield:
        numbers.power =
            its.shield * its.factor(T::ward_strong, WARD_STRONG_BONUS) * its.factor(S::martyr, MARTYR_WARD_BONUS);
        break;
    // The talent sets a share of its own and does not add to the spell's.
    case K::blood_link: numbers.power = its.has(T::link_strong) ? LINK_STRONG_SHARE : its.spell.power; break;
    case K::bleed: numbers.power = its.blows() * its.factor(T::bleed_deep, BLEED_DEEP_BONUS); break;
    case K::pact: numbers.power += its.extra(T::pact_long, PACT_LONG_SECONDS); break;
    case K::scarlet_tide: numbers.power = its.heal; break;
    case K::feast: numbers.power = its.blows(); break;
    default: break;
    }
}

SpellYield hemomancer::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    if (spell.kind == K::party_hot)
        return {.heal = her.spells.spell_power(spell) * her.spells.spell_duration(spell) * fighters};
    return {};
}

double hemomancer::lifesteal(GameState const& her)
{
    return BLOOD_LIFESTEAL * (her.path.has_spec(S::vampire) ? 1 + VAMPIRE_STEAL_BONUS : 1);
}

double hemomancer::blood_income(GameState const& her)
{
    double const health = her.heroes.hero_max_hp(HeroId::healer);
    // Her damage counts only up to a part of her health: with 1000 health, a limit of 0.05 and 80
    // damage a second, 50 is drawn.
    double const drawn = std::min(her.heroes.hero_dps(HeroId::healer), BLOOD_DRAW_PER_SECOND * health);
    // Lifesteal applies to the drawn part alone; natural healing comes even without damage.
    return drawn * lifesteal(her) + health * NATURAL_REGEN_RATIO;
}
