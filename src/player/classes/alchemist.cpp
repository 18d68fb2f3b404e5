/*
 * Gives the alchemist's spells their power and mana, and her recipes their window and factor.
 * spell_numbers starts from the heal, shield or blows of the basis and puts path and talents on
 * top. yield_away takes the power from her.spells as it comes and adds no bonus again.
 */
#include "player/classes/alchemist.h"

#include "data/classes/alchemist.h"
#include "player/game_state.h"

namespace {

using K = SpellKind;
using S = SpecId;
using T = TalentId;

double vial_power(SpellBasis const& its)
{
    double const vials = its.factor(S::vials, VIALS_BONUS);
    // Already holds the factor of the vials path, so acid and ember must not multiply by it again.
    // Bonuses of 0.5 and 0.2 would make 1.5 * 1.2 = 1.8.
    double const volatile_vials = its.factor(S::volatile_, VOLATILE_BONUS) * vials;
    switch (ingredient_of(its.spell.id)) {
    case Ingredient::life: return its.heal * its.factor(T::life_strong, LIFE_STRONG_BONUS) * vials;
    case Ingredient::stone: return its.shield * its.factor(T::stone_strong, STONE_STRONG_BONUS) * vials;
    case Ingredient::acid: return its.blows() * its.factor(T::acid_strong, ACID_STRONG_BONUS) * volatile_vials;
    // The talent is added to the power here, where the other ingredients are multiplied.
    default: return (its.spell.power + its.extra(T::ember_strong, EMBER_STRONG_HASTE)) * volatile_vials;
    }
}

} // namespace

void alchemist::spell_numbers(SpellBasis const& its, SpellNumbers& numbers)
{
    switch (its.spell.kind) {
    case K::vial:
        numbers.power = vial_power(its);
        numbers.mana *= its.factor(T::recipe_cheap, -RECIPE_CHEAP_DISCOUNT);
        break;
    case K::elixir:
    case K::panacea: numbers.power = its.heal; break;
    case K::nitro: numbers.power = its.blows(); break;
    default: break;
    }
}

SpellYield alchemist::yield_away(GameState const& her, Spell const& spell, int fighters)
{
    // Elixir and panacea reach each fighter: a power of 100 with 4 fighters yields 400. A life
    // vial counts once.
    double const power = her.spells.spell_power(spell);
    if (spell.id == SpellId::vial_life)
        return {.heal = power, .bouncing = power};
    if (spell.kind == K::elixir || spell.kind == K::panacea)
        return {.heal = power * fighters};
    return {};
}

double alchemist::recipe_window_seconds(GameState const& her)
{
    // Talent or path is enough; both together give no longer window.
    bool const nimble = her.talents.has_talent(T::recipe_window) || her.path.has_spec(S::vials);
    return nimble ? RECIPE_WINDOW_LONG : RECIPE_WINDOW;
}

double alchemist::recipe_mult(GameState const& her)
{
    double const dose = her.talents.has_talent(T::recipe_double) ? 1 + RECIPE_DOUBLE_BONUS : 1;
    return dose * (her.path.has_spec(S::alembic) ? 1 + ALEMBIC_BONUS : 1);
}
