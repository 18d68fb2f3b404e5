/*
 * Keeps the totems of a shaman's seat running and turns what stands into numbers for the rest of
 * the fight. Casts go through the SPELLS table, and a totem spell ends in raise_totem; tick
 * reaches the same function through pass_totem when a totem's time runs out. Rain and fire act by
 * pulses, while stone and wind are read on demand by the functions of the shaman namespace. A
 * change in which totems stand is told through totems_changed.
 */
#include "combat/classes/shaman.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "data/classes/shaman.h"

namespace {

using T = TalentId;
using K = SpellKind;
using E = Element;

double trance(Seat const& seat)
{
    return seat.shaman.trance_time > 0 ? TRANCE_MULT : 1;
}

// Trance multiplies the power here, so it lifts the pulses and the standing effects of stone and
// wind alike, from the moment it starts until its time runs out.
double totem_power(Seat const& seat, Element element)
{
    return seat.power_of(totem_of(element)) * trance(seat);
}

bool stands(Seat const& seat, Element element)
{
    return seat.shaman.totems.left(element) > 0;
}

// Raising an element that already stands resets its time alone: the entry keeps its clock and its
// place in the list, so a refresh neither delays nor repeats a pulse.
void raise_totem(Seat& seat, Spell const& spell)
{
    Totems& totems = seat.shaman.totems;
    Element const element = element_of(spell.id);
    double const seconds = seat.loadout->spells.spell_duration(spell);
    if (Totem* const standing = totems.find(element)) {
        standing->left = seconds;
    } else {
        totems.add({element, seconds});
        // The list has room for one totem fewer than there are elements, so a circle counts when a
        // newly raised one fills it. A refresh takes the other branch and doesn't count again.
        seat.fight.count(StatId::totem_circles, totems.size() == ID_COUNT<Element> - 1);
    }
    if (element == E::stone && seat.has(T::stone_shield)) {
        double const shield = STONE_SHIELD_POWER * seat.healing() * seat.loadout->healer.shield_multiplier();
        seat.shield_all(shield, source_of(SpellId::stone_totem));
    }
    seat.fight.totems_changed();
}

// A totem whose time is over rises again at once while she can pay for it. That is no cast: nothing cools down.
bool raise_again(Seat& seat, Element element)
{
    Spell const* const spell = seat.loadout->spells.spell_def(totem_of(element));
    Gambits const& rules = seat.fight.player.gambits;
    // Seat 0 is the player's: with gambits off or banned, her totems are left to lapse. The other
    // seats renew whenever can_renew agrees.
    bool const left_to_player = seat.index == 0 && (!rules->gambits_enabled || rules.gambits_banned());
    if (!spell || left_to_player || !can_renew(seat, *spell))
        return false;
    pay(seat, *spell);
    raise_totem(seat, *spell);
    return true;
}

// Soothes everybody standing, then with rain_pure lifts one poison a pulse: exchange zeroes each
// time it looks at, and the first that was above zero ends the loop.
void rain(Seat& seat)
{
    double const power = totem_power(seat, E::rain);
    for (HeroUnit& hero : seat.fight.standing())
        seat.soothe(hero, power, source_of(SpellId::rain_totem));
    if (!seat.has(T::rain_pure))
        return;
    for (HeroUnit& hero : seat.fight.standing())
        if (std::exchange(hero.ailments.poison_time, 0) > 0)
            return;
}

void fire(Seat& seat)
{
    Combat& fight = seat.fight;
    double const damage = totem_power(seat, E::fire) * seat.blow();
    if (seat.has(T::fire_wide))
        seat.hurt_others(damage * FIRE_WIDE_SHARE);
    if (!fight.enemies.empty())
        seat.hurt(fight.enemies[0], damage);

    // The heal follows the computed damage, not what the enemy lost, and is capped by the hero's
    // max_hp. If the fight is over after the blow, nobody is healed.
    HeroUnit* const hero = seat.has(T::fire_mend) && !fight.over() ? fight.most_wounded() : nullptr;
    if (hero)
        seat.soothe(
            *hero, std::min(damage * FIRE_MEND_RATIO, hero->max_hp * FIRE_MEND_CAP), source_of(SpellId::fire_totem));
}

double pulse_seconds(Element element) // 0: it only stands there
{
    return element == E::rain ? TOTEM_PULSE_SECONDS : element == E::fire ? TOTEM_FIRE_SECONDS : 0;
}

void pulse(Seat& seat, Element element)
{
    if (element == E::fire && seat.blow() <= 0)
        return;
    element == E::rain ? rain(seat) : fire(seat);
    seat.fight.totem_pulsed(seat.index, element);
}

void pass_totem(Seat& seat, Totem& totem, double step)
{
    // Copied because totem is a reference into the list, and remove_if may move entries while the
    // lambda still compares.
    Element const element = totem.element;
    if (totem.left <= step) {
        if (raise_again(seat, element))
            return;
        seat.shaman.totems.remove_if([&](Totem const& one) { return one.element == element; });
        return seat.fight.totems_changed();
    }
    totem.left -= step;
    double const every = pulse_seconds(element);
    totem.clock += every > 0 ? step : 0;
    if (every == 0 || totem.clock < every)
        return;
    // Subtracting instead of zeroing keeps the rhythm: with an interval of 2, a clock at 1.9 and a
    // step of 0.2, it pulses at 2.1 and starts again from 0.1. One step gives at most one pulse.
    totem.clock -= every;
    pulse(seat, element);
}

void tick(Seat& seat, double step)
{
    run_down(seat.shaman.trance_time, step);
    // Passing a totem can change the list, so the walk goes over now() and finds each element
    // again; one that is gone, or a fight that is over, is skipped.
    for (Totem const& each : seat.shaman.totems.now()) {
        Totem* const totem = seat.shaman.totems.find(each.element);
        if (totem && !seat.fight.over())
            pass_totem(seat, *totem, step);
    }
}

// totems

Aim at_worn_totem(Order const& order) // gambits let a fresh one stand
{
    double const left = order.seat.shaman.totems.left(element_of(order.spell.id));
    return {.unwanted = order.by_rule() && left > TOTEM_REFRESH_SECONDS};
}

void totem(Cast& cast)
{
    raise_totem(cast.seat, cast.spell);
}

// trance and the ultimates that replace it

void begin_trance(Cast& cast)
{
    Seat& seat = cast.seat;
    seat.shaman.trance_time = cast.power;
    if (seat.has(T::trance_heal))
        seat.heal_all(TRANCE_HEAL_POWER * seat.healing(), cast.source());
    if (seat.has(T::trance_storm))
        seat.strike_all(TRANCE_STORM_BLOWS);
}

void great_tide(Cast& cast)
{
    cast.seat.heal_all(cast.power, cast.source());
    raise_totem(cast.seat, *cast.seat.loadout->spells.spell_def(SpellId::rain_totem));
}

void quake(Cast& cast)
{
    for (EnemyUnit& enemy : cast.fight.enemies)
        cast.fight.slow(enemy, 1, cast.power);
    cast.fight.quake_struck();
}

void chain_lightning(Cast& cast)
{
    cast.seat.strike_all(cast.power);
    cast.seat.haste.lay(CHAIN_HASTE, CHAIN_HASTE_SECONDS);
}

constexpr SpellRules SPELLS[] = {
    {K::totem, at_worn_totem, totem},
    {K::trance, at_none, begin_trance},
    {K::great_tide, at_party, great_tide},
    {K::quake, at_enemy, quake},
    {K::chain_lightning, at_enemy, chain_lightning},
};

// Serves as the strike hook: it leaves the damage alone and lengthens each standing totem, with no
// upper limit here.
void thunderbolt(Seat& seat, double&)
{
    Totems& totems = seat.shaman.totems;
    for (Totem& totem : totems)
        totem.left += THUNDERBOLT_TOTEM_SECONDS;
    if (!totems.empty())
        seat.fight.totems_changed();
}

void wipe(Seat& seat)
{
    bool const stood = !seat.shaman.totems.empty();
    seat.shaman = {};
    if (stood)
        seat.fight.totems_changed();
}

void line(Seat& seat, SeatLine& line)
{
    PerId<Element, double> left;
    for (Totem const& totem : seat.shaman.totems)
        left[totem.element] = totem.left;
    line.times("totems", left);
    line.number("trance", seat.shaman.trance_time);
    if (!line.reading())
        return;

    // Compared before the list is cleared, and by standing or not: a mere difference in seconds
    // isn't a change. The rebuilt list follows element order, with clocks at 0.
    bool changed = false;
    for (Element element : all_ids<Element>())
        changed = changed || stands(seat, element) != (left[element] > 0);
    seat.shaman.totems.clear();
    for (Element element : all_ids<Element>())
        if (left[element] > 0)
            seat.shaman.totems.add({element, left[element]});
    if (changed)
        seat.fight.totems_changed();
}

} // namespace

constexpr ClassRules shaman::RULES{
    .id = ClassId::shaman,
    .spells = SPELLS,
    .tick = tick,
    .strike = thunderbolt,
    .wipe = wipe,
    .line = line,
};

double Totems::left(Element element) const
{
    for (Totem const& totem : *this)
        if (totem.element == element)
            return totem.left;
    return 0;
}

Totem* Totems::find(Element element)
{
    for (Totem& totem : *this)
        if (totem.element == element)
            return &totem;
    return nullptr;
}

void shaman::stone(Hit& hit)
{
    double strongest = 0; // of several shamans
    // Takes the best shaman, not the sum: powers of 0.1 and 0.15 spare 0.15, if the cap allows it.
    // The cap comes after trance, so trance can't lift a stone above it.
    for (Seat const& seat : hit.fight.healers)
        if (stands(seat, E::stone))
            strongest = std::max(strongest, std::min(TOTEM_STONE_CAP, totem_power(seat, E::stone)));
    hit.spare(strongest, source_of(SpellId::stone_totem));
}

void shaman::wind_edge(Blow& blow)
{
    for (Seat const& seat : blow.fight.healers)
        if (stands(seat, E::wind) && seat.has(T::wind_edge))
            blow.cleave = std::max(blow.cleave, WIND_EDGE_SHARE);
}

// The two bonuses add, and 0 means none; cooldown_rate and enemy_pace are factors, where 1 is
// neutral.
double shaman::party_damage(Seat const& seat)
{
    double const rain = stands(seat, E::rain) && seat.has(T::rain_vigor) ? RAIN_VIGOR_BONUS : 0;
    return rain + (stands(seat, E::wind) && seat.is(SpecId::storm) ? STORM_WIND_DAMAGE : 0);
}

double shaman::party_haste(Seat const& seat)
{
    return stands(seat, E::wind) ? totem_power(seat, E::wind) : 0;
}

double shaman::cooldown_rate(Seat const& seat)
{
    return stands(seat, E::wind) && seat.has(T::wind_carry) ? WIND_CARRY_RATE : 1;
}

double shaman::enemy_pace(Combat const& fight)
{
    // The first match returns, so a second shaman slows no further.
    for (Seat const& seat : fight.healers)
        if (stands(seat, E::stone) && seat.has(T::stone_quake))
            return 1 - STONE_QUAKE_SLOW;
    return 1;
}

List<StandingTotem, 112> shaman::standing_totems(Combat const& fight)
{
    List<StandingTotem, 112> totems;
    for (Seat const& seat : fight.healers)
        for (Element element : all_ids<Element>())
            if (stands(seat, element))
                totems.add(
                    {seat.index, seat.unit ? seat.unit->index : -1, element, seat.shaman.totems.left(element)});
    return totems;
}
