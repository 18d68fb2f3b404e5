/*
 * Lets a healer throw vials whose ingredients pair up into recipes. A vial first does its own
 * effect, then brew either leaves its ingredient waiting in the seat's state or completes a pair,
 * which set_off hands to the function of that recipe. Elixir, panacea, opus and the class strike
 * change that state so that later recipes are stronger or go off all at once. The stage functions
 * at the end act on what vials and recipes left on heroes, shields and enemies, crediting the seat
 * noted there. The tables in SPELLS and RULES are how the fight reaches the rest.
 */
#include "combat/classes/alchemist.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "player/classes/alchemist.h"

namespace {

using I = Ingredient;
using K = SpellKind;
using T = TalentId;

// The mark by which a shield is known as a stone one, both when alloy is laid on it and when it
// absorbs a hit.
constexpr Source STONE = source_of(SpellId::vial_stone);

// recipes

struct Brew {
    Seat& seat;
    HeroUnit* ally = nullptr;  // whom the vial was thrown at that completes it
    HeroUnit* stone = nullptr; // who got the last stone vial
    double mult = 1;
};

constexpr int NOBODY = -1; // the recipe has nobody to act on: it does not go off
// Equal to the index of the first hero, so the number alone does not tell the side; set_off
// reports that separately.
constexpr int ENEMIES = 0; // it acts on them, and is shown on the first

int place_of(HeroUnit const* hero)
{
    return hero ? hero->index : NOBODY;
}

// Prefers the hero the vial was thrown at, then the last to get a stone vial, then whoever the
// fight would shield. The total is spread over the duration: 60 over 6 seconds is laid as 10 a
// second.
int guard_elixir(Brew const& brew)
{
    HeroUnit* hero = brew.ally ? brew.ally : brew.stone;
    if (!hero)
        hero = brew.seat.fight.shield_target();
    double const healed = brew.seat.power_of(SpellId::vial_stone) * GUARD_ELIXIR_SHARE * brew.mult;
    if (hero)
        brew.seat.lay_hot(*hero, healed / GUARD_ELIXIR_SECONDS, GUARD_ELIXIR_SECONDS, Source::recipe);
    return place_of(hero);
}

// The acid vial's power counts in blows, so times one blow it gives all the damage the acid can
// do, and a share of that heals. The hero the vial was thrown at plays no part.
int transmutation(Brew const& brew)
{
    HeroUnit* const hero = lowest_for(brew.seat);
    double const eaten = brew.seat.power_of(SpellId::vial_acid) * brew.seat.blow();
    if (hero)
        brew.seat.heal(*hero, eaten * TRANSMUTATION_SHARE * brew.mult, Source::recipe);
    return place_of(hero);
}

int tonic(Brew const& brew)
{
    HeroUnit* const hero = brew.ally ? brew.ally : best_hitter(brew.seat.fight);
    if (!hero)
        return NOBODY;
    Boosts& boosts = hero->boosts;
    // The longer time stays but the share is replaced, so a plain tonic after one under elixir
    // lowers the share without shortening it.
    boosts.tonic = {std::max(boosts.tonic.time, TONIC_SECONDS), TONIC_SHARE * brew.mult};
    boosts.tonic_by = brew.seat.index;
    return hero->index;
}

int corrosion(Brew const& brew)
{
    if (brew.seat.fight.enemies.empty())
        return NOBODY;
    brew.seat.fight.enemies[0].corrode.lay(CORROSION_BONUS * brew.mult, CORROSION_SECONDS);
    return ENEMIES;
}

// A stone shield that is used up, or one from another source, does not count.
bool bears_stone(HeroUnit const* hero)
{
    return hero && hero->shield.amount > 0 && hero->shield.source == STONE;
}

// The recipe strengthens a shield that is already there and makes none. If the vial's target bears
// no stone shield, the last stone target is tried; if his is gone too, nothing goes off.
int alloy(Brew const& brew)
{
    HeroUnit* const hero = bears_stone(brew.ally) ? brew.ally : brew.stone;
    if (!bears_stone(hero))
        return NOBODY;
    hero->shield.alloy = ALLOY_RATIO * brew.mult;
    return hero->index;
}

int explosion(Brew const& brew)
{
    if (brew.seat.fight.enemies.empty())
        return NOBODY;
    brew.seat.strike_all(EXPLOSION_BLOWS * brew.mult);
    return ENEMIES;
}

int take_effect(RecipeId recipe, Brew const& brew)
{
    switch (recipe) {
    case RecipeId::guard_elixir: return guard_elixir(brew);
    case RecipeId::transmutation: return transmutation(brew);
    case RecipeId::tonic: return tonic(brew);
    case RecipeId::corrosion: return corrosion(brew);
    case RecipeId::alloy: return alloy(brew);
    case RecipeId::explosion: return explosion(brew);
    default: return NOBODY;
    }
}

void set_off(Seat& seat, RecipeId recipe, HeroUnit* target)
{
    HeroUnit* const stone = seat.alchemist.stone_target.get();
    double const elixir = seat.alchemist.elixir_time > 0 ? ELIXIR_RECIPE_MULT : 1;
    // The fallen are turned into null here, so the recipes need not ask whether their heroes live.
    // Elixir multiplies on top of the loadout's own factor.
    Brew const brew{
        .seat = seat,
        .ally = target && target->alive ? target : nullptr,
        .stone = stone && stone->alive ? stone : nullptr,
        .mult = alchemist::recipe_mult(*seat.loadout) * elixir,
    };
    int const place = take_effect(recipe, brew);
    // A recipe without anyone to act on is neither counted nor shown, though brew has already
    // taken its ingredients.
    if (place == NOBODY)
        return;
    seat.fight.count(StatId::recipes_brewed);
    bool const on_enemies = recipe == RecipeId::corrosion || recipe == RecipeId::explosion;
    seat.fight.recipe_brewed(seat.index, recipe, place, on_enemies);
}

void forget_ingredient(Alchemist& alchemist)
{
    alchemist.ingredient = I::none;
    alchemist.window = 0;
}

// Three ways through: a free mix sets off each recipe that holds the ingredient, a matching pair
// sets off one, and otherwise the vial is left waiting.
void brew(Seat& seat, Ingredient ingredient, HeroUnit* target)
{
    Alchemist& alchemist = seat.alchemist;
    if (alchemist.opus_time > 0 || alchemist.mix_charges > 0) {
        // The comparison subtracts 1 or 0: while opus runs no charge is spent. Two charges stay
        // two under opus and become one without it.
        alchemist.mix_charges -= alchemist.opus_time <= 0;
        forget_ingredient(alchemist);
        // A recipe may end the fight, so that is asked again before each one.
        for (Recipe const& recipe : recipes())
            if (recipe.holds(ingredient) && !seat.fight.over())
                set_off(seat, recipe.id, target);
        return;
    }
    RecipeId const recipe = alchemist::recipe_for(seat, ingredient);
    if (recipe == RecipeId::none) { // the same one again waits anew
        alchemist.ingredient = ingredient;
        alchemist.window = alchemist::recipe_window_seconds(*seat.loadout);
        return;
    }
    // Forgotten before the recipe goes off, and the completing vial is not kept either. Of three
    // different vials the first two make a recipe and the third waits for a new partner.
    forget_ingredient(alchemist);
    set_off(seat, recipe, target);
}

// Elixir and opus run on while the seat is down; only the waiting ingredient is lost with it.
void tick(Seat& seat, double step)
{
    Alchemist& alchemist = seat.alchemist;
    run_down(alchemist.window, step);
    run_down(alchemist.elixir_time, step);
    run_down(alchemist.opus_time, step);
    if (alchemist.window <= 0 || !seat.stands())
        forget_ingredient(alchemist);
}

// vials

Aim at_vial(Order const& order)
{
    // Without a named hero the fourth kind goes to the best hitter, as it strengthens blows.
    switch (ingredient_of(order.spell.id)) {
    case I::life: return at_wounded(order);
    case I::stone: return at_front(order);
    case I::acid: return at_enemy(order);
    default: return at_hero(named_or(order, best_hitter(order.seat.fight)), "Aucun allié debout.");
    }
}

// The amount given to lay_hot is per second, so the linger power is a rate and not a total as in
// guard_elixir.
void throw_life(Cast& cast)
{
    Seat& seat = cast.seat;
    seat.heal(*cast.target, cast.power, cast.source());
    if (seat.has(T::life_splash))
        for (HeroUnit& neighbour : neighbours(cast.fight, *cast.target))
            if (neighbour.is_wounded())
                seat.heal(neighbour, cast.power * LIFE_SPLASH_SHARE, cast.source());
    if (seat.has(T::life_linger))
        seat.lay_hot(*cast.target, LIFE_LINGER_POWER * seat.healing(), LIFE_LINGER_SECONDS, cast.source());
}

void throw_stone(Cast& cast)
{
    Seat& seat = cast.seat;
    seat.shield(*cast.target, cast.power, cast.source());
    if (seat.has(T::stone_wide))
        for (HeroUnit& neighbour : neighbours(cast.fight, *cast.target))
            seat.shield(neighbour, cast.power * STONE_WIDE_SHARE, cast.source());
    if (seat.has(T::stone_cure))
        cast.target->ailments.poison_time = 0;
    // Kept for guard elixir and alloy, which fall back on this hero when the completing vial was
    // thrown elsewhere.
    seat.alchemist.stone_target = *cast.target;
}

// The blows are the whole damage, spread over the duration, which therefore must not be 0: 3 blows
// of 20 over 6 seconds make 10 a second. The slow lasts just as long.
void eat_away(Cast& cast, EnemyUnit& enemy, double blows)
{
    double const seconds = cast.seconds();
    enemy.acid.lay(cast.seat.blow() * blows / seconds, seconds, cast.seat.index);
    if (cast.seat.has(T::acid_slow))
        cast.fight.slow(enemy, ACID_SLOW, seconds);
}

// Needs at least one enemy; the second is looked at only when there is one.
void throw_acid(Cast& cast)
{
    eat_away(cast, cast.fight.enemies[0], cast.power);
    if (cast.seat.has(T::acid_wide) && cast.fight.enemies.size() > 1)
        eat_away(cast, cast.fight.enemies[1], cast.power * ACID_WIDE_SHARE);
}

void throw_ember(Cast& cast)
{
    Boosts& boosts = cast.target->boosts;
    boosts.ember.lay(cast.power, cast.seconds());
    boosts.ember_mend = cast.seat.has(T::ember_mend) ? EMBER_MEND_SHARE : 0;
    // Ember and tonic share this field: whoever laid the last of the two is credited with the
    // healing of both.
    boosts.tonic_by = cast.seat.index;
}

void vial(Cast& cast)
{
    Ingredient const ingredient = ingredient_of(cast.spell.id);
    switch (ingredient) {
    case I::life: throw_life(cast); break;
    case I::stone: throw_stone(cast); break;
    case I::acid: throw_acid(cast); break;
    default: throw_ember(cast); break;
    }
    // Last on purpose: a stone vial must have laid its shield before alloy can look for it.
    brew(cast.seat, ingredient, cast.target);
}

void show_vial(Order const& order, HealPreview& preview)
{
    if (order.spell.id == SpellId::vial_life)
        show_heal(order, preview);
    if (order.spell.id == SpellId::vial_stone)
        show_shield(order, preview);
}

// elixir and the ultimates that replace it

void elixir(Cast& cast)
{
    cast.seat.heal_all(cast.power, cast.source());
    cast.seat.alchemist.elixir_time = cast.seconds();
}

void panacea(Cast& cast) // it heals first: a wound still halves it
{
    for (HeroUnit& hero : cast.fight.standing()) {
        cast.seat.heal(hero, cast.power, cast.source());
        clear_ailments(hero);
    }
    // Added to charges still left, not set, so unspent ones are kept.
    cast.seat.alchemist.mix_charges += PANACEA_CHARGES;
}

void opus(Cast& cast)
{
    // The power of this spell is a time in seconds.
    cast.seat.alchemist.opus_time = cast.power;
}

// A slow of 1 is a full stop. It is laid before the strike.
void nitro(Cast& cast)
{
    for (EnemyUnit& enemy : cast.fight.enemies)
        cast.fight.slow(enemy, 1, NITRO_STUN_SECONDS);
    cast.seat.strike_all(cast.power);
}

constexpr SpellRules SPELLS[] = {
    {K::vial, at_vial, vial, show_vial},
    {K::elixir, at_party, elixir, show_heal_all},
    {K::panacea, at_party, panacea, show_heal_all},
    {K::opus, at_none, opus},
    {K::nitro, at_enemy, nitro},
};

// Gives one charge, so the next vial sets off each recipe that holds its ingredient. The passed
// number is left alone.
void grand_mix(Seat& seat, double&)
{
    ++seat.alchemist.mix_charges;
}

void wipe(Seat& seat)
{
    seat.alchemist = {};
}

void line(Seat& seat, SeatLine& line)
{
    line.id("ingredient", seat.alchemist.ingredient);
    line.number("window", seat.alchemist.window);
    line.number("elixir", seat.alchemist.elixir_time);
}

} // namespace

constexpr ClassRules alchemist::RULES{
    .id = ClassId::alchemist,
    .spells = SPELLS,
    .tick = tick,
    .strike = grand_mix,
    .wipe = wipe,
    .line = line,
};

// Any seat with the talent is enough; it need not be the one that threw the ember. The roll is
// made only while the ember burns.
void alchemist::ember_crit(Blow& blow)
{
    bool const burns = blow.hero.boosts.ember.time > 0 && blow.fight.anyone_has(T::ember_crit);
    if (!burns || !blow.fight.random.chance(EMBER_CRIT))
        return;
    blow.damage *= 2;
    blow.doubled = true;
}

// Adds the shares of both effects: with a tonic of 0.1 and a mend of 0.05, a blow of 200 heals its
// hero for 30. It needs the final damage, so it belongs after the steps that change it.
void alchemist::tonic(Blow& blow)
{
    Boosts const& boosts = blow.hero.boosts;
    double const share = boosts.tonic.now() + (boosts.ember.time > 0 ? boosts.ember_mend : 0);
    blow.fight.seat_at(boosts.tonic_by).soothe(blow.hero, blow.damage * share, Source::tonic);
}

// Only what the shield absorbed is thrown back: 40 absorbed at a ratio of 0.5 hurts the culprit
// for 20, credited to the shield's maker.
void alchemist::alloy(Hit& hit)
{
    if (hit.shield == STONE)
        hit.fight.seat_at(hit.shield_by).hurt(hit.culprit(), hit.absorbed * hit.hero.shield.alloy);
}

// The last step counts in full: with 0.05 seconds left, a step of 0.1 still deals damage for 0.1.
void alchemist::pass_acid(Combat& fight, EnemyRef enemy, double step)
{
    Drain& acid = enemy->acid;
    if (acid.time <= 0)
        return;
    run_down(acid.time, step);
    fight.seat_at(acid.by).hurt(enemy, acid.dps * step);
}

// Acts for the first seat only, and only if the player has active rules. Nothing happens unless
// life or stone is already waiting, so it completes a pair and never opens one.
bool alchemist::throw_partner(Combat& fight)
{
    Seat const& seat = fight.healers[0];
    Ingredient const waiting = seat.alchemist.ingredient;
    bool const has_partner = waiting == I::life || waiting == I::stone;
    if (!has_partner || fight.player.gambits.active_gambits().empty())
        return false;
    SpellId const partner = waiting == I::life ? SpellId::vial_stone : SpellId::vial_life;
    Spell const* const vial = seat.loadout->spells.spell_def(partner);
    // Tests are ordered so that an unknown vial or one that cannot be cast is never aimed. The
    // order names nobody, just as the cast below does.
    bool const possible = vial && fight.can_cast(*vial) && !aim_of(order_for(seat, *vial, nullptr, true)).refused();
    return possible && fight.cast(partner, -1, true);
}

// Changes nothing, so it can be asked ahead of a throw. None means that the vial would be left
// waiting.
RecipeId alchemist::recipe_for(Seat const& seat, Ingredient ingredient)
{
    Recipe const* const recipe = recipe_of(seat.alchemist.ingredient, ingredient);
    return recipe ? recipe->id : RecipeId::none;
}
