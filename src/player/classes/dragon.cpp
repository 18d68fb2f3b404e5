/*
 * Sets the numbers of the dragon's spells and the factors that apply while she is in a form. Spell
 * numbers are changed in two steps, first for the forms and then by kind. The form factors are
 * separate questions: form_power builds on breath_power, which builds on fierceness, so a bonus
 * put into one reaches those above it.
 */
#include "player/classes/dragon.h"

#include "data/classes/dragon.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

} // namespace

void dragon::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    // The power of a form spell is a length in seconds, so the talent adds to it and not to the
    // duration.
    if (is_form_spell(its.spell))
        numbers.power += its.extra(T::form_long, DRAGON_FORM_LONG_SECONDS);
    switch (its.spell.kind) {
    case K::heal: numbers.power *= its.factor(T::ember_bright, DRAGON_EMBER_BRIGHT_BONUS); break;
    case K::shield:
        numbers.power = its.shield * its.factor(T::scale_strong, DRAGON_SCALE_STRONG_BONUS) *
            its.factor(S::scale, DRAGON_SCALE_PATH_BONUS);
        break;
    case K::party_hot:
        numbers.power = its.heal;
        numbers.duration += its.her.healer.hot_upgrade_seconds() + its.extra(T::wind_long, DRAGON_WIND_LONG_SECONDS);
        break;
    case K::wing_shelter:
        // Each rank adds to the share cut, and the cap goes along with the sum.
        numbers.set_power(numbers.power + WING_SHELTER_RANK_CUT * its.rank, WING_SHELTER_CAP);
        numbers.duration += its.extra(T::wing_long, DRAGON_WING_LONG_SECONDS);
        // After the talent's seconds, so that the path lengthens them too: (6 + 2) * 1.5 = 12, not
        // 11.
        numbers.duration *= its.factor(S::wing, DRAGON_WING_PATH_LONG);
        numbers.cut_cooldown(its.extra(T::wing_cheap, DRAGON_WING_CHEAP_SECONDS));
        break;
    case K::roar: numbers.power = its.has(S::wing) ? DRAGON_WING_PATH_ROAR : numbers.power; break;
    default: break;
    }
}

SpellYield dragon::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    if (spell.kind != K::party_hot)
        return {};
    return {.heal = her.spells.spell_power(spell) * her.spells.spell_duration(spell) * fighters};
}

double dragon::breath_gain(GameState const& her)
{
    // Concerns how much breath is gained; the same path raises the strength of a breath in
    // breath_power.
    return her.path.has_spec(S::flame) ? 1 + DRAGON_FLAME_BREATH_BONUS : 1;
}

double dragon::fierceness(GameState const& her)
{
    return her.talents.has_talent(T::form_fierce) ? 1 + DRAGON_FORM_FIERCE_BONUS : 1;
}

double dragon::breath_power(GameState const& her)
{
    return fierceness(her) * (her.path.has_spec(S::flame) ? 1 + DRAGON_FLAME_HEAL_BONUS : 1);
}

double dragon::form_power(GameState const& her, SpellId spell, SpellKind form)
{
    double const solar = form == K::solar_dragon ? DRAGON_SOLAR_MULT : 1;
    switch (spell) {
    // Breath bonuses reach this spell alone, and the solar form leaves the scale as it is. A share
    // of 0.5, a breath power of 1.2 and a solar factor of 2 make 1.2.
    case SpellId::heal: return DRAGON_BREATH_HEAL_SHARE * breath_power(her) * solar;
    case SpellId::ember_scale: return DRAGON_SCALE_ALL_SHARE;
    case SpellId::warm_wind: return DRAGON_WIND_MULT * solar;
    default: return 1;
    }
}

double dragon::scales(GameState const& her)
{
    // Talent and path lead to the same value and do not add up.
    bool const thick = her.talents.has_talent(T::form_guard) || her.path.has_spec(S::scale);
    return thick ? DRAGON_SCALES_GUARD : DRAGON_SCALES;
}
