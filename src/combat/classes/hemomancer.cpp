/*
 * Lets a healer pay with her own health and turns the damage she deals into healing. Damage comes
 * in through feed, which finds her seat, limits the amount by an allowance that refills in tick,
 * and passes it to herself, her linked heroes and, while a pact or tide runs, the party. Costs go
 * out through bleed_for, which sets her mana to the health she has left. The casts mostly just set
 * the links and timers that those two paths read.
 */
#include "combat/classes/hemomancer.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "data/classes/hemomancer.h"
#include "player/classes/hemomancer.h"

namespace {

using T = TalentId;
using K = SpellKind;

constexpr Source MIST = source_of(SpellId::crimson_mist);

// Blows are the total over the whole bleed, spread evenly: 6 blows of 50 over 12 seconds make 25 a
// second. Seconds must be above 0.
void lay_bleed(Seat& seat, EnemyUnit& enemy, double blows, double seconds)
{
    enemy.bleed.lay(seat.blow() * blows / seconds, seconds, seat.index);
}

// What her damage gives back to her, by the way it is dealt and the pact that runs.
double lifesteal(Seat const& seat)
{
    // The bleeding flag is up only while pass_bleed deals its damage, which is how a bleed is told
    // from a strike here.
    double const gulp = seat.hemomancer.bleeding && seat.has(T::bleed_gulp) ? BLEED_GULP_MULT : 1;
    double const pact = seat.hemomancer.pact_time > 0 ? PACT_STEAL_MULT : 1;
    return hemomancer::lifesteal(*seat.loadout) * gulp * pact;
}

void feed_link(Seat& seat, HeroUnit& hero, double amount)
{
    Heal const heal = seat.fight.heal({
        .by = seat,
        .hero = hero,
        .amount = amount,
        .source = source_of(SpellId::blood_link),
        .announced = false,
    });
    seat.fight.count(StatId::link_healing, heal.gained);
}

void feed_links(Seat& seat, double dealt)
{
    HeroUnit* const first = seat.hemomancer.link_target.get();
    HeroUnit* const second = seat.hemomancer.link_second.get();
    // With a second link both heroes get the reduced share: 100 dealt at a power of 0.4 gives each
    // 40 times the twin share, not 40 in all.
    double const share = seat.power_of(SpellId::blood_link) * (second ? LINK_TWIN_SHARE : 1);
    if (first)
        feed_link(seat, *first, dealt * share);
    if (first && second)
        feed_link(seat, *second, dealt * share);
}

void feed_party(Seat& seat, double dealt)
{
    double const tide = seat.hemomancer.tide_time > 0 ? SCARLET_TIDE_SHARE : 0;
    double const pact = seat.hemomancer.pact_time > 0 && seat.has(T::pact_share) ? PACT_SHARE_RATIO : 0;
    if (tide + pact > 0)
        for (HeroUnit& hero : seat.fight.standing())
            seat.soothe(hero, dealt * (tide + pact), source_of(SpellId::blood_pact));
}

// While her mist lies, it may bite every second.
void hunger(Seat& seat, double step)
{
    bool const hungry = seat.party_hot.time > 0 && seat.party_hot.source == MIST && seat.has(T::mist_hunger);
    double& clock = seat.hemomancer.mist_clock;
    // Anything but her own mist in the party's healing slot sets the clock back to 0. Steps of 0.3
    // reach 1.2 at the fourth, which bites and carries 0.2 over.
    clock = hungry ? clock + step : 0;
    if (clock < 1)
        return;
    clock -= 1;
    seat.strike_all(MIST_HUNGER_BLOWS);
}

void tick(Seat& seat, double step)
{
    Hemomancer& hemomancer = seat.hemomancer;
    run_down(hemomancer.pact_time, step);
    run_down(hemomancer.tide_time, step);
    // Counted in shares of her full health. It drains at the very rate that caps it in feed, so a
    // used-up allowance is whole again after one second and half back after half a second.
    run_down(hemomancer.blood_drawn, BLOOD_DRAW_PER_SECOND * step);
    hunger(seat, step);
}

void link(Cast& cast)
{
    HeroUnit* const second = cast.seat.has(T::link_twin) ? cast.fight.lowest({.but = cast.target}) : nullptr;
    cast.seat.hemomancer.link_target = *cast.target;
    // Written even when there is no second hero, so that a new cast does not leave the old twin
    // linked.
    cast.seat.hemomancer.link_second = second ? HeroRef{*second} : HeroRef{};
}

void bleed(Cast& cast)
{
    cast.reported = 0;
    lay_bleed(cast.seat, cast.fight.enemies[0], cast.power, cast.seconds());
    if (cast.seat.has(T::bleed_spread) && cast.fight.enemies.size() > 1)
        lay_bleed(cast.seat, cast.fight.enemies[1], cast.power, cast.seconds());
}

// blood_pact and the ultimates that replace it

void pact(Cast& cast)
{
    cast.seat.hemomancer.pact_time = cast.power;
}

void scarlet_tide(Cast& cast)
{
    cast.seat.heal_all(cast.power, cast.source());
    cast.seat.hemomancer.tide_time = SCARLET_TIDE_SECONDS;
}

void feast(Cast& cast)
{
    // Each hero is healed by one enemy's worth of the strike, however many were struck: a blow of
    // 40 at power 3 heals 120.
    double const drained = cast.seat.blow() * cast.power;
    cast.seat.strike_all(cast.power);
    cast.seat.heal_all(drained, cast.source());
}

Aim with_own_blood(Order const& order)
{
    return order.seat.unit ? Aim{} : Aim{.refusal = "Aucun allié à aider."};
}

void offering(Cast& cast)
{
    // A share of her present health, not of her maximum, and read before she bleeds: 800 at 0.25
    // gives 200, and the shields are reckoned from that 200.
    double const given = cast.seat.unit->hp * cast.power;
    hemomancer::bleed_for(cast.seat, given);
    cast.seat.shield_all(given * OFFERING_SHIELD, cast.source()); // herself it does not reach
}

constexpr SpellRules SPELLS[] = {
    {K::blood_link, at_front, link},          {K::bleed, at_enemy, bleed}, {K::pact, at_none, pact},
    {K::scarlet_tide, at_none, scarlet_tide}, {K::feast, at_enemy, feast}, {K::offering, with_own_blood, offering},
};

void hemorrhage(Seat& seat, double&)
{
    lay_bleed(seat, seat.fight.enemies[0], HEMORRHAGE_BLOWS, HEMORRHAGE_SECONDS);
}

void wipe(Seat& seat)
{
    // Links and timers go, but the drawn blood stays, so a wipe does not hand her a fresh
    // allowance.
    seat.hemomancer = {.mist_clock = seat.hemomancer.mist_clock, .blood_drawn = seat.hemomancer.blood_drawn};
}

void line(Seat& seat, SeatLine& line)
{
    line.hero("link", seat.hemomancer.link_target);
    line.hero("link2", seat.hemomancer.link_second);
    line.number("pact", seat.hemomancer.pact_time); // or her own game would refuse what costs nothing now
}

} // namespace

constexpr ClassRules hemomancer::RULES{
    .id = ClassId::hemomancer,
    .spells = SPELLS,
    .tick = tick,
    .strike = hemorrhage,
    .wipe = wipe,
    .line = line,
};

void hemomancer::feed(Combat& fight, UnitId source, double dealt)
{
    for (Seat& seat : fight.healers) {
        if (seat.unit_id() != source || !seat.unit)
            continue;
        if (!seat.loadout->healer.uses_blood())
            return;
        HeroUnit& unit = *seat.unit;
        double const health = std::max(1.0, unit.max_hp);
        // If the allowance were 0.1 a second, with 0.04 drawn and 1000 health, the room would be
        // 60: of 100 dealt, 60 feed her and the rest is lost to links and party too.
        double const room = std::max(0.0, BLOOD_DRAW_PER_SECOND - seat.hemomancer.blood_drawn) * health;
        double const fed = std::min(dealt, room);
        if (fed <= 0)
            return;
        seat.hemomancer.blood_drawn += fed / health;
        // The leading colons pick the function above that takes a seat; without them the name
        // would find the one in the hemomancer namespace, which takes a loadout.
        seat.soothe(unit, fed * ::lifesteal(seat), Source::blood);
        feed_links(seat, fed);
        feed_party(seat, fed);
        return;
    }
}

void hemomancer::pass_bleed(Combat& fight, EnemyRef enemy, double step)
{
    Drain& bleed = enemy->bleed;
    if (bleed.time <= 0)
        return;
    run_down(bleed.time, step);
    Seat& seat = fight.seat_at(bleed.by);
    // Raised just around hurt, so that lifesteal sees it if this damage comes back through feed,
    // and lowered before any other damage.
    seat.hemomancer.bleeding = true;
    seat.hurt(enemy, bleed.dps * step);
    seat.hemomancer.bleeding = false;
}

void hemomancer::begin_mist(Seat& seat)
{
    seat.hemomancer.mist_clock = 0;
    if (seat.has(T::mist_pure))
        for (HeroUnit& hero : seat.fight.standing())
            hero.ailments.poison_time = 0;
}

void hemomancer::blood_ward(Hit& hit) // every hemomancer with a talent acts
{
    if (hit.shield != source_of(SpellId::blood_ward))
        return;
    for (Seat& seat : hit.fight.healers) {
        if (seat.has(T::ward_spikes))
            seat.hurt(hit.culprit(), hit.absorbed * WARD_SPIKES_RATIO);
        if (hit.broken && seat.has(T::ward_mend) && !hit.ended())
            seat.heal(hit.hero, hit.hero.max_hp * WARD_MEND_RATIO, hit.shield);
    }
}

void hemomancer::no_self_heal(Heal& heal)
{
    heal.done = !is_passive(heal.source) && !is_foreign(heal.source) && is_her_blood(heal.by, &heal.hero);
}

bool hemomancer::is_her_blood(Seat const& seat, HeroUnit const* hero)
{
    return hero && hero == seat.unit.get() && seat.plays == ClassId::hemomancer;
}

bool hemomancer::can_bleed(Seat const& seat, double cost)
{
    // Stricter than the payment itself: with a floor of 0.1 and 1000 maximum health, 300 can pay
    // 200 but not 201. Without a unit only free spells pass.
    return cost <= 0 || (seat.unit && seat.unit->hp - cost >= seat.unit->max_hp * BLOOD_FLOOR);
}

void hemomancer::pay(Cast& cast)
{
    if (cast.seat.loadout->healer.uses_blood())
        bleed_for(cast.seat, cast.fight.spell_cost_now(cast.spell, cast.seat.index));
}

void hemomancer::bleed_for(Seat& seat, double cost)
{
    if (cost <= 0 || !seat.unit || !seat.unit->alive) // the spell may have felled her
        return;
    HeroUnit& unit = *seat.unit;
    double const before = unit.hp;
    // Paying never kills: 30 health and a cost of 50 leave 1.
    unit.hp = std::max(1.0, before - cost);
    seat.fight.note_health_drop(unit, before); // may heal her
    // Set last, because the health may have changed again in the call before.
    seat.mana = unit.hp;
}

double hemomancer::party_damage(Seat const& seat)
{
    return seat.hemomancer.pact_time > 0 && seat.has(T::pact_war) ? PACT_WAR_BONUS : 0;
}

double hemomancer::boil(Combat const& fight, HeroUnit const& hero)
{
    for (Seat const& seat : fight.healers) {
        bool const linked = seat.hemomancer.link_target.get() == &hero || seat.hemomancer.link_second.get() == &hero;
        if (linked && seat.has(T::link_boil))
            return LINK_BOIL_BONUS;
    }
    return 0;
}

bool hemomancer::is_free(Seat const& seat)
{
    return seat.hemomancer.pact_time > 0 && seat.loadout->healer.uses_blood();
}

HeroLinks hemomancer::blood_links(Combat const& fight)
{
    HeroLinks links;
    for (Seat const& seat : fight.healers)
        for (HeroRef linked : {seat.hemomancer.link_target, seat.hemomancer.link_second})
            if (seat.unit && linked && linked->alive)
                links.push_back({.from = seat.unit.get(), .to = linked.get()});
    return links;
}
