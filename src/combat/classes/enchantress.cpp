/*
 * Turns the blows of fighters into healing and shields. Spells lay blades in the seat's list or
 * start a timer there, and tick runs both down. For each blow, blades caps the damage and hands it
 * to feed once per healer, which scales it and passes it to the handler of each blade that
 * blades_on finds. Since sharp_blade raises the same blow.damage that blades reads, its doubling
 * reaches the healing only if it runs first. The marks on the heroes are a separate summary,
 * rebuilt by mark_blades.
 */
#include "combat/classes/enchantress.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "data/classes/enchantress.h"
#include "player/classes/enchantress.h"

namespace {

using T = TalentId;
using K = SpellKind;

constexpr IdSet<Blade> ALL_BLADES{Blade::life, Blade::guard, Blade::echo};

bool is_fighter(HeroUnit const& hero)
{
    return hero.alive && !hero.is_healer() && hero.dps > 0;
}

HeroLineup fighters(Combat const& fight)
{
    HeroLineup found;
    for (HeroUnit& hero : fight.standing())
        if (is_fighter(hero))
            found.add(hero);
    return found;
}

// The one test of who bears what, for feeding as well as for haste, might and the bastion. An
// arsenal goes before the single blade but does not remove it: that one keeps running down in the
// list and shows again if it outlasts the arsenal.
IdSet<Blade> blades_on(Seat const& seat, HeroUnit const& hero)
{
    if (!hero.alive || hero.is_healer())
        return {};
    if (seat.enchantress.arsenal_time > 0)
        return ALL_BLADES;
    Enchantment const* const enchant = enchantress::enchant_of(seat, hero);
    return enchant ? IdSet<Blade>{enchant->blade} : IdSet<Blade>{};
}

double strength(Seat const& seat)
{
    double const empowered = seat.enchantress.empower_time > 0 ? EMPOWER_MULT : 1;
    return empowered * (seat.enchantress.forge_time > 0 ? FORGE_MULT : 1);
}

double blade_seconds(Seat const& seat, Blade blade)
{
    Spells const& spells = seat.loadout->spells;
    return spells.spell_duration(*spells.spell_def(spell_of(blade)));
}

void tick(Seat& seat, double step)
{
    Enchantress& held = seat.enchantress;
    for (double* time : {&held.empower_time, &held.arsenal_time, &held.forge_time, &held.bastion_time})
        run_down(*time, step);
    for (Enchantment& enchant : held.enchants)
        enchant.left -= step;
    // The empty reference is tested before the hero behind it is read, so the order of these
    // conditions matters.
    held.enchants.remove_if([](Enchantment const& one) { return one.left <= 0 || !one.hero || !one.hero->alive; });
}

// What a blow feeds

double heal_by_blade(Seat& seat, HeroUnit& hero, double amount, Source source) // what was too much
{
    Heal const landed =
        seat.fight.heal({.by = seat, .hero = hero, .amount = amount, .source = source, .announced = false});
    seat.fight.count(StatId::enchant_healing, landed.gained);
    // A heal of 100 on a hero who lacks 60 gains 60 and returns 40, which feed_life may turn into
    // a shield.
    return landed.amount - landed.gained;
}

void feed_life(Seat& seat, HeroUnit& hero, double amount)
{
    Source const source = source_of(SpellId::blade_life);
    double const over = heal_by_blade(seat, hero, amount, source);
    if (seat.has(T::life_over) && over > 0.5)
        seat.add_shield(hero, over * enchantress::shield_mult(*seat.loadout), source);
}

HeroLineup next_on_each_side(Combat const& fight, HeroUnit const& hero) // past the fallen
{
    HeroUnit* before = nullptr;
    HeroUnit* after = nullptr;
    // Relies on the heroes coming in rising index order: before is overwritten up to the last
    // smaller index, after keeps the first greater one. With 0, 1, 3 and 4 standing, hero 3 gets 1
    // and 4; at an end of the row there is just one neighbour.
    for (HeroUnit& other : fight.standing()) {
        if (other.index < hero.index)
            before = &other;
        if (other.index > hero.index && !after)
            after = &other;
    }
    HeroLineup found;
    for (HeroUnit* const one : {before, after})
        if (one)
            found.add(*one);
    return found;
}

void feed_guard(Seat& seat, HeroUnit& hero, double amount)
{
    double const cap = enchantress::guard_cap(*seat.loadout);
    // Hands over the new total and not the addition, so the cap covers all that has piled up: with
    // a cap of 300, a shield of 250 fed 80 more becomes 300. A neighbour is held to the same cap
    // by his own shield.
    auto const build = [&](HeroUnit& bearer, double more) {
        seat.shield(bearer, std::min(cap, bearer.shield.amount + more), source_of(SpellId::blade_guard));
    };
    double const shield = amount * enchantress::shield_mult(*seat.loadout);
    build(hero, shield);
    if (seat.has(T::guard_share))
        for (HeroUnit& neighbour : next_on_each_side(seat.fight, hero))
            build(neighbour, shield * GUARD_SHARE_RATIO);
}

void feed_echo(Seat& seat, HeroUnit const& hero, double amount, int blows)
{
    HeroUnit* const first = seat.fight.lowest({.but = &hero});
    HeroUnit* const second = seat.has(T::echo_blade_wide) ? seat.fight.lowest({.but = &hero, .nor = first}) : nullptr;
    // The test for more than 0 is needed because 0 divides evenly too: a hero who strikes under an
    // arsenal without a laid blade has a count of 0, and each of his blows would otherwise cure
    // poison.
    bool const pure = seat.has(T::echo_blade_pure) && blows > 0 && blows % ECHO_BLADE_PURE_BLOWS == 0;
    for (HeroUnit* const one : {first, second}) {
        if (!one)
            continue;
        if (pure)
            one->ailments.poison_time = 0;
        heal_by_blade(seat, *one, amount, source_of(SpellId::blade_echo));
    }
}

int count_blow(Seat& seat, HeroUnit const& hero) // with the blade that she laid; an arsenal counts none
{
    for (Enchantment& enchant : seat.enchantress.enchants)
        if (enchant.hero.get() == &hero)
            return ++enchant.blows;
    return 0;
}

void feed(Seat& seat, HeroUnit& hero, double damage)
{
    IdSet<Blade> const blades = blades_on(seat, hero);
    // Counted once a blow, before the loop, so that three blades do not count it three times.
    int const blows = blades.empty() ? 0 : count_blow(seat, hero);
    for (Blade blade : blades) {
        double const amount = damage * seat.power_of(spell_of(blade)) * strength(seat);
        if (blade == Blade::life)
            feed_life(seat, hero, amount);
        if (blade == Blade::guard)
            feed_guard(seat, hero, amount);
        if (blade == Blade::echo)
            feed_echo(seat, hero, amount, blows);
        // A blade's effect can end the fight or find the bearer fallen, so this is asked again
        // before the next blade.
        if (!hero.alive || seat.fight.over())
            return;
    }
}

// enchant

void lay_blade(Seat& seat, HeroUnit& hero, Blade blade, double seconds)
{
    auto& enchants = seat.enchantress.enchants;
    Enchantment const* const before = enchantress::enchant_of(seat, hero);
    // Laying the same blade again keeps the count, so the run towards the next pure echo goes on;
    // another blade starts at 0. It is copied here because the removal below makes the pointer
    // before unusable.
    int const blows = before && before->blade == blade ? before->blows : 0;
    enchants.remove_if([&](Enchantment const& one) { return !one.hero || one.hero.get() == &hero; });
    enchants.add({hero, blade, seconds, seconds, blows});
}

// The strongest bears a blade first; a guard, whoever stands in front.
bool bears_before(Blade blade, HeroUnit const& one, HeroUnit const& other)
{
    if (blade == Blade::guard && one.row != other.row)
        return one.row == PartyRow::front;
    return one.dps > other.dps;
}

// Passes each fighter's enchantment, or null for none, to fits and keeps the best of those
// accepted. On a tie the earlier fighter stays.
template <class Fits>
HeroUnit const* best_bearer(Seat const& seat, Blade blade, Fits fits)
{
    HeroUnit const* best = nullptr;
    for (HeroUnit const& hero : fighters(seat.fight))
        if (fits(enchantress::enchant_of(seat, hero)) && (!best || bears_before(blade, hero, *best)))
            best = &hero;
    return best;
}

// Bare fighters qualify, and bearers of this same blade when it is about to run out. A fighter
// with a different blade never does, so rules do not swap blades back and forth.
HeroUnit const* bearer_in_need(Seat const& seat, Blade blade)
{
    return best_bearer(seat, blade, [&](Enchantment const* enchant) {
        return !enchant || (enchant->blade == blade && enchant->left < ENCHANT_REFRESH_SECONDS);
    });
}

HeroUnit const* any_bearer(Seat const& seat, Blade blade) // rather than take another blade off
{
    HeroUnit const* const same =
        best_bearer(seat, blade, [&](Enchantment const* enchant) { return enchant && enchant->blade == blade; });
    return same ? same : best_bearer(seat, blade, [](Enchantment const*) { return true; });
}

// A fighter picked by hand is taken even if he bears another blade. Otherwise the blade looks for
// someone in need. If there is nobody, a rule gets an unwanted aim and holds back, while a cast by
// hand goes on to any_bearer and may renew a blade early.
Aim at_bearer(Order const& order)
{
    constexpr Text NOBODY = "Aucun allié à enchanter.";
    bool const chosen = order.named && !order.automatic; // rules name the wounded: the blade finds its own bearer
    if (chosen && order.named->is_healer())
        return {.refusal = "Seuls les combattants portent une lame."};
    if (chosen)
        return at_hero(is_fighter(*order.named) ? order.named : nullptr, NOBODY);

    Blade const blade = blade_of(order.spell.id);
    if (HeroUnit const* const hero = bearer_in_need(order.seat, blade))
        return {.hero = hero};
    return order.by_rule() ? Aim{.unwanted = true} : at_hero(any_bearer(order.seat, blade), NOBODY);
}

void enchant(Cast& cast)
{
    lay_blade(cast.seat, *cast.target, blade_of(cast.spell.id), cast.seconds());
}

// empower

Aim at_enchanted(Order const& order)
{
    Enchantress const& held = order.seat.enchantress;
    bool const any = held.arsenal_time > 0 || !held.enchants.empty();
    return any ? Aim{} : Aim{.refusal = "Aucun héros enchanté."};
}

void empower(Cast& cast)
{
    // Power holds seconds here, not an amount of healing; arsenal, eternal_forge and rune_bastion
    // use it the same way.
    cast.seat.enchantress.empower_time = cast.power;
}

// arsenal and the ultimates that replace it

Aim at_fighters(Order const& order)
{
    return fighters(order.seat.fight).empty() ? Aim{.refusal = "Aucun allié à enchanter."} : Aim{};
}

void arsenal(Cast& cast)
{
    Seat& seat = cast.seat;
    seat.enchantress.arsenal_time = cast.power;
    double const shield = ARSENAL_SHIELD_POWER * seat.healing() * enchantress::shield_mult(*seat.loadout);
    if (seat.has(T::arsenal_shield))
        for (HeroUnit& hero : fighters(cast.fight))
            seat.shield(hero, shield, cast.source());
}

void eternal_forge(Cast& cast)
{
    cast.seat.enchantress.forge_time = cast.power;
    for (Enchantment& enchant : cast.seat.enchantress.enchants)
        enchant.left = enchant.full = FORGE_SECONDS;
}

void steel_storm(Cast& cast)
{
    // The power is a number of volleys, cut to a whole one: 2.9 gives 2. With four fighters, 3
    // volleys are at most 12 blows. A blow can end the fight or cost a later striker his life, so
    // both are asked again before each one.
    for (int volley = 0; volley < static_cast<int>(cast.power); ++volley)
        for (HeroUnit& hero : fighters(cast.fight)) {
            if (cast.fight.over())
                return;
            if (is_fighter(hero) && !hero.in_stasis())
                hero_blow(cast.fight, hero);
        }
}

void rune_bastion(Cast& cast)
{
    cast.seat.enchantress.bastion_time = cast.power;
}

constexpr SpellRules SPELLS[] = {
    {K::enchant, at_bearer, enchant},        {K::empower, at_enchanted, empower},
    {K::arsenal, at_fighters, arsenal},      {K::eternal_forge, at_enchanted, eternal_forge},
    {K::steel_storm, at_enemy, steel_storm}, {K::rune_bastion, at_enchanted, rune_bastion},
};

void rune_break(Seat& seat, double& damage)
{
    if (seat.is(SpecId::edge))
        damage *= 1 + EDGE_RUNE_BREAK_BONUS;
    for (Enchantment& enchant : seat.enchantress.enchants)
        enchant.left = enchant.full = blade_seconds(seat, enchant.blade);
}

void hero_falls(Seat& seat, HeroUnit& fallen)
{
    seat.enchantress.enchants.remove_if([&](Enchantment const& one) { return one.hero.get() == &fallen; });
}

void clear(Seat& seat)
{
    seat.enchantress = {};
    // The marks are stored on the heroes, so emptying the seat alone would leave them showing
    // blades that are gone.
    enchantress::mark_blades(seat.fight);
}

void line(Seat& seat, SeatLine& line)
{
    line.rows("enchants", seat.enchantress.enchants, [](Enchantment& enchant, SeatLine::Row& row) {
        row.hero(enchant.hero);
        row.id(enchant.blade);
        row.number(enchant.left);
        // Whoever receives the row may have no full time yet; raising it to at least what is left
        // keeps left from exceeding it.
        enchant.full = std::max(enchant.full, enchant.left); // it does not travel
    });
    line.number("empower", seat.enchantress.empower_time);
    line.number("arsenal", seat.enchantress.arsenal_time);
}

// An arsenal hides every single blade, and the blade that lasts longer the other.
void mark(HeroUnit& hero, Seat const& seat)
{
    IdSet<Blade> const blades = blades_on(seat, hero);
    if (blades.empty())
        return;
    bool const all = seat.enchantress.arsenal_time > 0;
    // Without an arsenal, a set that is not empty can only come from a laid blade, so enchant_of
    // is not null here.
    double const left = all ? seat.enchantress.arsenal_time : enchantress::enchant_of(seat, hero)->left;
    // More blades win whatever their time; with equal numbers the longer time wins. A single blade
    // with 8 seconds replaces one with 5, and an arsenal with 2 seconds left replaces both.
    bool const more = blades.size() > hero.enchant.size();
    if (!more && (blades.size() < hero.enchant.size() || left <= hero.enchant_time))
        return;
    hero.enchant = blades;
    hero.enchant_time = left;
}

bool bastion_holds(Hit const& hit)
{
    for (Seat const& seat : hit.fight.healers)
        if (seat.enchantress.bastion_time > 0 && !blades_on(seat, hit.hero).empty())
            return true;
    return false;
}

} // namespace

constexpr ClassRules enchantress::RULES{
    .id = ClassId::enchantress,
    .spells = SPELLS,
    .tick = tick,
    .strike = rune_break,
    .hero_falls = hero_falls,
    .wipe = clear,
    .retreat = clear,
    .line = line,
};

Enchantment const* enchantress::enchant_of(Seat const& seat, HeroUnit const& hero)
{
    for (Enchantment const& enchant : seat.enchantress.enchants)
        if (enchant.hero.get() == &hero)
            return &enchant;
    return nullptr;
}

void enchantress::mark_blades(Combat& fight)
{
    // Each hero is wiped first, because mark only ever replaces what it finds with more blades or
    // a longer time and would never take an expired one off.
    for (HeroUnit& hero : fight.heroes) {
        hero.enchant = {};
        hero.enchant_time = 0;
        for (Seat const& seat : fight.healers)
            mark(hero, seat);
        for (Seat const& seat : fight.mates)
            mark(hero, seat);
    }
}

void enchantress::sharp_blade(Blow& blow) // the first enchantress with the talent and her blade on him decides
{
    if (blow.doubled)
        return;
    for (Seat const& seat : blow.fight.healers) {
        if (!seat.has(T::life_crit) || !blades_on(seat, blow.hero).has(Blade::life))
            continue;
        if (blow.fight.random.chance(LIFE_CRIT_CHANCE))
            blow.damage *= 2;
        // Leaves after the first seat that qualifies, whether the roll succeeded or not, so two
        // enchantresses do not get two chances.
        return;
    }
}

void enchantress::blades(Blow& blow)
{
    // The cap limits only what feeds the blades; blow.damage itself stays. With a cap of 0.2, a
    // hero of 1000 health who strikes for 500 feeds 200, and each healer's blades get that full
    // 200.
    double const damage = std::min(blow.damage, blow.hero.max_hp * ENCHANT_BLOW_CAP);
    for (Seat& seat : blow.fight.healers)
        if (!blow.fight.over())
            feed(seat, blow.hero, damage);
}

void enchantress::bastion(Hit& hit)
{
    if (bastion_holds(hit))
        hit.spare(BASTION_RATIO, source_of(SpellId::arsenal));
}

void enchantress::bastion_keeps(Hit& hit) // the shield absorbs without wearing down
{
    if (hit.absorbed <= 0 || !bastion_holds(hit))
        return;
    // Gives back what the blow took: a shield of 100 that absorbed 40 returns from 60 to 100. It
    // therefore belongs after the absorbing, and broken is taken back for a shield that was used
    // up.
    hit.hero.shield.amount += hit.absorbed;
    hit.broken = false;
}

void enchantress::guard_blade(Hit& hit)
{
    if (hit.shield != source_of(SpellId::blade_guard) || hit.absorbed <= 0)
        return;
    hit.fight.count(StatId::enchant_healing, hit.absorbed);
    // What a guard blade absorbs counts as her healing for any hit, but spikes need a blow with a
    // striker to answer. The first healer with the talent returns the damage, and the others add
    // nothing.
    if (!hit.blow)
        return;
    for (Seat& seat : hit.fight.healers)
        if (seat.has(T::guard_spikes))
            return seat.hurt(hit.striker, hit.absorbed * GUARD_SPIKES_RATIO);
}

// Sums over the healers, and within one seat the empowerment and the fast arsenal add up too. A
// seat adds nothing to a hero who bears none of its blades.
double enchantress::haste(Combat const& fight, HeroUnit const& hero)
{
    double sum = 0;
    for (Seat const& seat : fight.healers) {
        Enchantress const& held = seat.enchantress;
        bool const fast = held.arsenal_time > 0 && seat.has(T::arsenal_haste);
        if ((held.empower_time <= 0 && !fast) || blades_on(seat, hero).empty())
            continue;
        sum += (held.empower_time > 0 ? empower_haste(*seat.loadout) : 0) + (fast ? ARSENAL_HASTE : 0);
    }
    return sum;
}

// Unlike haste this does not add up: the first seat that fits gives the bonus once.
double enchantress::might(Combat const& fight, HeroUnit const& hero)
{
    for (Seat const& seat : fight.healers)
        if (seat.enchantress.empower_time > 0 && seat.has(T::empower_war) && !blades_on(seat, hero).empty())
            return EMPOWER_WAR_BONUS;
    return 0;
}

double enchantress::mana_regen(Seat const& seat)
{
    return seat.enchantress.empower_time > 0 && seat.has(T::empower_calm) ? 1 + EMPOWER_CALM_REGEN : 1;
}
