/*
 * Sets the numbers of the cartomancer's cards, wheel and party heal, and estimates what they heal
 * while the player is away. Cards go through card_numbers, which picks the formula by arcana. The
 * estimate has to allow for the cards being drawn in turn, so it depends on how many are unlocked.
 */
#include "player/classes/cartomancer.h"

#include "data/classes/cartomancer.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

void card_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    // For strength and chariot, whose ranks add a fixed step. Tower and sun start from shield and
    // heal instead and ignore it.
    double const share = its.spell.power + ARCANA_RANK_SHARE * its.rank + its.extra(S::fate, FATE_RATIO);
    double const stars = its.factor(S::stars, STARS_BONUS);
    // A card without a duration must not get one from the path.
    if (numbers.duration > 0)
        numbers.duration += its.extra(S::fate, FATE_SECONDS);
    switch (arcana_of(its.spell.id)) {
    case Arcana::strength:
        numbers.power = share;
        numbers.duration += its.extra(T::strength_long, STRENGTH_LONG_SECONDS);
        break;
    case Arcana::chariot: numbers.power = share + its.extra(T::chariot_fast, CHARIOT_FAST_HASTE); break;
    case Arcana::tower: numbers.power = its.shield * its.factor(T::tower_strong, TOWER_STRONG_BONUS) * stars; break;
    case Arcana::sun: numbers.power = its.heal * its.factor(T::sun_power, SUN_POWER_BONUS) * stars; break;
    default: break;
    }
}

int open_cards(GameState const& her)
{
    int count = 0;
    for (Spell const& spell : her.spells.spells())
        count += spell.kind == K::card && her.spells.is_spell_unlocked(spell);
    return count;
}

} // namespace

void cartomancer::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    if (its.spell.id == SpellId::wheel) // the ultimates in its place, too
        numbers.cooldown *= its.has(T::wheel_fast) ? FAST_COOLDOWN_MULT : 1;
    if (its.spell.kind == K::card)
        card_numbers(its, numbers);
    if (its.spell.kind == K::party_hot)
        numbers.power = its.heal;
}

SpellYield cartomancer::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    double const power = her.spells.spell_power(spell) * fighters;
    // The more cards are open, the rarer the sun: if a draw took 6 seconds and 5 cards were open,
    // it would come every 30.
    if (spell.id == SpellId::sun) // each card comes in its turn
        return {.heal = power, .every = CARD_DRAW_SECONDS * open_cards(her)};
    // Power counts for each second of the duration.
    if (spell.kind == K::party_hot)
        return {.heal = power * her.spells.spell_duration(spell)};
    return {};
}

int cartomancer::grand_every(GameState const& her)
{
    // An interval, so the smaller number gives more grand cards.
    return her.path.has_spec(S::arcana) ? GRAND_ARCANA_EVERY_ARCANA : GRAND_ARCANA_EVERY;
}
