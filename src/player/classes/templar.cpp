/*
 * Works out the templar's spell numbers, her bonus on heals under the oath, and what consecration
 * and sentence heal while nobody plays. spell_numbers changes the numbers in place: shields grow
 * from its.shield, consecration from its.heal, and the two striking spells from its.blows().
 * yield_away reads power and duration back through her.spells.
 */
#include "player/classes/templar.h"

#include "data/classes/templar.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

// The healer is counted apart from the fighters, hence the 1 in the divisor, which also keeps it
// above zero for an empty party. A healer of 100 with fighters of 200 and 300 gives 600 / 3 = 200.
double average_health(GameState const& her) // of the party with its healer
{
    HeroRoll const fighters = her.party.active_party();
    double sum = her.heroes.hero_max_hp(HeroId::healer);
    for (HeroId hero : fighters)
        sum += her.heroes.hero_max_hp(hero);
    return sum / (fighters.size() + 1);
}

} // namespace

void templar::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    double const bastion = its.factor(S::bastion, BASTION_SHIELD_BONUS);
    switch (its.spell.kind) {
    case K::shield: numbers.power = its.shield * its.factor(T::faith_strong, FAITH_STRONG_BONUS) * bastion; break;
    case K::aegis: numbers.power = its.shield * bastion; break;
    case K::consecration:
        numbers.power = its.heal;
        numbers.duration += its.her.healer.hot_upgrade_seconds() + its.extra(T::consec_long, CONSEC_LONG_SECONDS);
        break;
    case K::oath:
        numbers.power = its.has(T::oath_strong) ? OATH_STRONG_SHARE : its.spell.power;
        // Has to come after the talent's choice: the vow path overrides it, whether or not
        // oath_strong is owned.
        if (its.has(S::vow))
            numbers.power = VOW_OATH_SHARE;
        break;
    case K::sentence:
        numbers.power = its.blows() * its.factor(T::sentence_strong, SENTENCE_STRONG_BONUS) *
            its.factor(S::crusade, CRUSADE_SENTENCE_BONUS);
        break;
    case K::verdict: numbers.power = its.blows(); break;
    case K::rampart: numbers.power += its.extra(T::rampart_long, RAMPART_LONG_SECONDS); break;
    default: break;
    }
}

SpellYield templar::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    double const power = her.spells.spell_power(spell);
    if (spell.kind == K::consecration)
        return {.heal = power * her.spells.spell_duration(spell) * fighters};
    // The heal is a share of the damage dealt, held to one average health bar however hard the
    // blow lands.
    if (spell.kind == K::sentence)
        return {
            .heal = std::min(her.heroes.hero_dps(HeroId::healer) * power * SENTENCE_HEAL_SHARE, average_health(her))};
    return {};
}

double templar::oath_heal_bonus(GameState const& her)
{
    return her.path.has_spec(S::vow) ? VOW_HEAL_BONUS : OATH_HEAL_BONUS;
}
