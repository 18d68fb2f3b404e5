/*
 * The monk's spells mostly set times, targets and ratios on his seat; much of the healing happens
 * later, when his unit strikes. A blow comes to chi(), which fills his pool and lets
 * heal_by_blow() pay out palm, tiger and fists, while pace() says how fast he strikes. guard()
 * works on the enemy's side: it takes a hit off an ally and sends it through the fight again with
 * the monk as its target. tick() runs the times down and pays out meditation in parts.
 */
#include "combat/classes/monk.h"

#include "combat/boons.h"
#include "combat/spells.h"
#include "data/classes/monk.h"
#include "player/classes/monk.h"

namespace {

using T = TalentId;
using K = SpellKind;

void meditate(Seat& seat, double step)
{
    Monk& monk = seat.monk;
    if (monk.meditation_time <= 0)
        return;
    if (!seat.unit || !seat.unit->alive) {
        monk.meditation_time = 0;
        return;
    }
    // The share of the whole due in this step, taken before the time runs down. The last step is
    // cut to what is left, so the parts add up to one: with 0.3 of 10 seconds left, a step of 0.5
    // pays 0.03.
    double const part = std::min(step, monk.meditation_time) / monk.meditation_total;
    run_down(monk.meditation_time, step);
    seat.soothe(*seat.unit, seat.unit->max_hp * monk.meditation_ratio * part, source_of(SpellId::meditation));
    seat.give_mana(seat.loadout->healer.max_mana() * part);
    if (monk.meditation_time == 0 && seat.has(T::meditation_wake))
        monk.wake_time = MEDITATION_WAKE_SECONDS;
}

void tick(Seat& seat, double step)
{
    Monk& monk = seat.monk;
    for (double* time : {&monk.palm_time, &monk.guard_time, &monk.fists_time, &monk.shell_time, &monk.wake_time})
        run_down(*time, step);
    // Comes after the loop, so that a wake just earned is not shortened by the step that brought
    // it.
    meditate(seat, step);
}

void life_palm(Cast& cast)
{
    cast.seat.monk.palm_time = cast.seconds();
}

// chi_wave

HeroUnit* next_of_wave(Seat const& seat, HeroLineup const& touched) // the least healthy of the wounded
{
    HeroUnit* next = nullptr;
    for (HeroUnit& hero : seat.fight.heroes) {
        bool const fits = hero.is_wounded() && !touched.has(hero) && reaches(seat, hero);
        if (fits && (!next || hero.health() < next->health()))
            next = &hero;
    }
    return next;
}

void chi_wave(Cast& cast)
{
    Seat& seat = cast.seat;
    HeroLineup touched;
    HeroUnit* hero = cast.target;
    double power = cast.power;
    for (int heals = CHI_WAVE_BOUNCES + seat.has(T::wave_long); heals > 0 && hero; --heals) {
        // Noted before the next search, so the wave never returns to a hero; with nobody wounded
        // left it ends early. With a power of 100 and a falloff of 0.8 the heals are 100, 80, 64.
        touched.add(*hero);
        if (seat.has(T::wave_pure))
            hero->ailments.poison_time = 0;
        seat.heal(*hero, power, cast.source());
        power *= CHI_WAVE_FALLOFF;
        hero = next_of_wave(seat, touched);
    }
    if (seat.has(T::wave_shock))
        seat.strike_all(WAVE_SHOCK_BLOWS);
}

// transfer and guard

Aim at_ally(Order const& order)
{
    HeroUnit const* const self = order.seat.unit.get();
    bool const named = order.named && order.named->alive && order.named != self;
    return at_hero(
        named ? order.named : order.seat.fight.lowest({.in_stasis = true, .but = self}), "Aucun allié à aider.");
}

double gift(Order const& order) // health that he can spare
{
    HeroUnit const& self = *order.seat.unit;
    // One point of health stays with him: with 1000 at most, a power of 0.2 and 150 left he gives
    // 149 instead of 200. At 1 point the gift is 0 and at_receiver() refuses.
    return std::min(self.max_hp * order.power, self.hp - 1);
}

Aim at_receiver(Order const& order)
{
    if (!order.seat.unit)
        return {.refusal = "Aucun allié à aider."};
    Aim const aim = at_ally(order);
    return aim.refused() || gift(order) > 0 ? aim : Aim{.refusal = "Trop peu de PV à donner."};
}

void transfer(Cast& cast)
{
    Seat& seat = cast.seat;
    HeroUnit& self = *seat.unit;
    // Worked out before his health falls, because gift() reads it, and both the heal and the bond
    // build on this amount.
    double const given = gift(cast);
    double const before = self.hp;
    self.hp -= given;
    // The price was taken straight from his health, not through hurt(), so the fight has to be
    // told of the drop.
    cast.fight.note_health_drop(self, before);
    seat.heal(*cast.target, given * monk::transfer_gain(*seat.loadout), cast.source());
    if (seat.has(T::transfer_might) && cast.target->alive)
        cast.target->boosts.might.lay(TRANSFER_MIGHT_RATIO, TRANSFER_MIGHT_SECONDS);
    if (seat.has(T::transfer_bond))
        seat.lay_hot(self, given * TRANSFER_BOND_SHARE / TRANSFER_BOND_SECONDS, TRANSFER_BOND_SECONDS, cast.source());
}

void begin_guard(Cast& cast)
{
    Monk& monk = cast.seat.monk;
    monk.guard_target = *cast.target;
    monk.guard_ratio = cast.power;
    monk.guard_time = cast.seconds();
}

// meditation and the ultimates that replace it

void meditation(Cast& cast)
{
    Monk& monk = cast.seat.monk;
    // The floor of 0.1 keeps meditate() from dividing by zero.
    monk.meditation_time = monk.meditation_total = std::max(0.1, cast.seconds());
    monk.meditation_ratio = cast.power;
    if (cast.seat.has(T::meditation_clear) && cast.seat.unit)
        clear_ailments(*cast.seat.unit);
}

void crane_flight(Cast& cast)
{
    for (HeroUnit& hero : cast.fight.standing()) {
        clear_ailments(hero);
        cast.seat.heal(hero, cast.power, cast.source());
    }
}

void fists(Cast& cast)
{
    cast.seat.monk.fists_time = FISTS_SECONDS;
    cast.seat.monk.fists_power = cast.power;
}

void begin_shell(Cast& cast)
{
    cast.seat.monk.shell_time = cast.power;
}

constexpr SpellRules SPELLS[] = {
    {K::life_palm, at_none, life_palm},   {K::chi_wave, at_wounded, chi_wave},
    {K::transfer, at_receiver, transfer}, {K::guard, at_ally, begin_guard},
    {K::meditation, at_none, meditation}, {K::crane_flight, at_party, crane_flight},
    {K::fists, at_none, fists},           {K::shell, at_party, begin_shell},
};

void wipe(Seat& seat)
{
    seat.monk.meditation_time = seat.monk.guard_time = seat.monk.wake_time = 0;
}

// What his blow gives to the most wounded.
void heal_by_blow(Seat& seat, double damage)
{
    Monk const& monk = seat.monk;
    double const palm = monk.palm_time > 0 ? seat.power_of(SpellId::life_palm) : 0;
    if (HeroUnit* const hero = palm > 0 ? most_wounded_for(seat) : nullptr) {
        seat.heal(*hero, palm, source_of(SpellId::life_palm));
        // Searched after the first heal and without its receiver, so the second palm, just as
        // strong, reaches somebody else.
        if (HeroUnit* const next = seat.has(T::palm_double) ? most_wounded_for(seat, hero) : nullptr)
            seat.heal(*next, palm, source_of(SpellId::life_palm));
    }
    if (HeroUnit* const hero = seat.is(SpecId::tiger) ? seat.fight.most_wounded() : nullptr)
        seat.soothe(*hero, damage * TIGER_HEAL_RATIO, Source::tiger);
    if (HeroUnit* const hero = monk.fists_time > 0 ? most_wounded_for(seat) : nullptr)
        seat.heal(*hero, monk.fists_power, source_of(SpellId::meditation));
}

std::uint32_t bit(HeroUnit const& hero)
{
    // One bit a hero, so an index must stay below 32.
    return std::uint32_t{1} << hero.index;
}

// He takes the blow through a chain of his own. Monks who guard each other do not hand it back.
void take_blow(Seat& seat, Hit& hit)
{
    Combat& fight = hit.fight;
    fight.count(StatId::guarded_blows);
    if (hit.striker && seat.has(T::guard_glare))
        fight.slow(*hit.striker, GUARD_GLARE_SLOW, GUARD_GLARE_SECONDS);
    Hurt passed = hit;
    passed.amount *= 1 - seat.monk.guard_ratio;
    // The mark names the hero who was guarded. If he is a monk who guards this one, guard() finds
    // it and leaves the blow where it is; otherwise the two would pass it to and fro.
    passed.handed_on |= bit(hit.hero);
    hit.decoyed = fight.hurt(*seat.unit, passed);
    hit.done = true;
    // The blow may have killed him or ended the fight, so both are asked before he strikes back.
    if (seat.has(T::guard_counter) && seat.unit->alive && !fight.over())
        hero_blow(fight, *seat.unit);
}

} // namespace

constexpr ClassRules monk::RULES{.id = ClassId::monk, .spells = SPELLS, .tick = tick, .wipe = wipe};

void monk::guard(Hit& hit)
{
    for (Seat& seat : hit.fight.healers) {
        bool const guards = seat.monk.guard_time > 0 && seat.monk.guard_target.get() == &hit.hero;
        HeroUnit const* const self = guards ? seat.unit.get() : nullptr;
        bool const able = self && self->alive && !self->in_stasis();
        // The first monk who is fit takes the blow, and no later seat is asked.
        if (able && self != &hit.hero && !(hit.handed_on & bit(*self)))
            return take_blow(seat, hit);
    }
}

void monk::shell(Hit& hit)
{
    for (Seat const& seat : hit.fight.healers)
        if (seat.monk.shell_time > 0)
            return hit.spare(SHELL_RATIO, source_of(SpellId::meditation));
}

void monk::chi(Blow& blow)
{
    if (!blow.hero.is_healer())
        return;
    Seat& seat = blow.fight.seat_at(blow.hero.healer);
    if (!seat.loadout->healer.uses_chi())
        return;
    seat.give_mana(seat.loadout->healer.pool_rise() * boons::font(seat) * blow.fight.wave_event.mana);
    blow.fight.count(StatId::monk_blows);
    heal_by_blow(seat, blow.damage);
}

double monk::pace(Seat const& seat)
{
    Monk const& monk = seat.monk;
    // Zero stops his blows while he meditates, and with them the chi and the heals of
    // heal_by_blow().
    if (monk.meditation_time > 0)
        return 0;
    return (monk.fists_time > 0 ? FISTS_SPEED : 1) * (monk.wake_time > 0 ? MEDITATION_WAKE_SPEED : 1);
}

double monk::fire(Combat const& fight, HeroUnit const& hero)
{
    if (!hero.is_healer())
        return 0;
    Seat const& seat = fight.seat_at(hero.healer);
    return seat.monk.palm_time > 0 && seat.has(T::palm_fire) ? PALM_FIRE_BONUS : 0;
}
