/*
 * Runs the dragon's breath and the form it pays for. Out of form, time, casts, roars and strikes
 * fill the breath; a form spell empties it and starts form_time. While that runs, her unit stands
 * in front, in_form swaps three of her spells for party-wide ones, and the stages change the blows
 * and hits of her unit. All of it hangs on seat.dragon, where form_time above 0 means she is in
 * form, and end_form is the one way back.
 */
#include "combat/classes/dragon.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "data/classes/dragon.h"
#include "player/classes/dragon.h"

namespace {

using T = TalentId;
using K = SpellKind;

void gain_breath(Seat& seat, double amount) // none in form
{
    Dragon& held = seat.dragon;
    // Held at the maximum, and the loadout's gain applies to each source alike.
    if (held.form_time <= 0)
        held.breath = std::min(DRAGON_BREATH_MAX, held.breath + amount * dragon::breath_gain(*seat.loadout));
}

Seat* dragon_of(Combat& fight, HeroUnit const& hero) // whose unit he is, when she is a dragon now
{
    // The healer index is only looked up for a healer's unit; for any other hero the answer is
    // null, and the stages leave him alone.
    Seat* const seat = hero.is_healer() ? &fight.seat_at(hero.healer) : nullptr;
    return seat && seat->dragon.form_time > 0 ? seat : nullptr;
}

// The form

void show_form(Seat& seat) // on her unit: a dragon stands in front
{
    // A seat may have no unit on the field; the form then runs on the seat alone.
    if (!seat.unit)
        return;
    bool const in_form = seat.dragon.form_time > 0;
    seat.unit->form_time = seat.dragon.form_time;
    seat.unit->row = in_form ? PartyRow::front : seat.loadout->party.hero_row(HeroId::healer);
}

void begin_form(Cast& cast)
{
    Seat& seat = cast.seat;
    seat.dragon.breath = 0;
    // The spell's power is the length of the form. form_full keeps that length while form_time
    // runs down.
    seat.dragon.form_time = seat.dragon.form_full = cast.power;
    seat.dragon.form_kind = cast.spell.kind;
    show_form(seat);
    cast.reported = seat.unit ? seat.unit->index : -1;
    cast.fight.say("Métamorphose : la dragonne prend sa forme de dragon !");
}

void end_form(Seat& seat)
{
    // Makes repeated calls harmless, as when a fall has already ended the form before the next
    // tick. It also keeps the breath she has gathered when she falls out of form.
    if (seat.dragon.form_kind == K::none)
        return;
    // Everything but the roar goes back to its defaults, so a roar outlasts the form it was cast
    // in.
    seat.dragon = {.roar = seat.dragon.roar};
    show_form(seat);
}

void tick(Seat& seat, double step)
{
    Dragon& held = seat.dragon;
    // Before the check of the form, because the roar runs down in form and out of it.
    run_down(held.roar.time, step);
    if (held.form_time <= 0) {
        if (seat.stands())
            gain_breath(seat, DRAGON_BREATH_PER_SECOND * step);
        return;
    }
    run_down(held.form_time, step);
    // A form also ends when she no longer stands. Otherwise show_form runs again, so that the time
    // on her unit keeps up with the seat's.
    if (held.form_time <= 0 || !seat.stands())
        end_form(seat);
    else
        show_form(seat);
}

// wing_shelter

void wing_shelter(Cast& cast)
{
    cast.target->boosts.wing.lay(cast.power, cast.seconds());
    HeroUnit* next = nullptr;
    // Finds the neighbour with the least health, the first one on a tie; there may be none. Only
    // the talent makes use of him.
    for (HeroUnit& neighbour : neighbours(cast.fight, *cast.target))
        if (!next || neighbour.health() < next->health())
            next = &neighbour;
    if (next && cast.seat.has(T::wing_twin))
        next->boosts.wing.lay(cast.power, cast.seconds());
}

// roar

void begin_roar(Cast& cast)
{
    cast.seat.dragon.roar = {cast.seconds(), cast.power};
    // Adds nothing when she roars in form, since gain_breath refuses it then.
    gain_breath(cast.seat, DRAGON_BREATH_ROAR);
}

// The four forms share begin_form. They differ by the power that sets their length and by the kind
// kept in form_kind, which flies(), scales() and power() read.
constexpr SpellRules SPELLS[] = {
    {K::wing_shelter, at_front, wing_shelter}, {K::roar, at_none, begin_roar},
    {K::metamorph, at_none, begin_form},       {K::solar_dragon, at_none, begin_form},
    {K::bronze_dragon, at_none, begin_form},   {K::celestial_dragon, at_none, begin_form},
};

// What becomes of her other spells in form: they reach the whole party.

void breathe(Cast& cast)
{
    cast.bounces = false;
    cast.seat.heal_all(cast.power, cast.source());
}

void scale_all(Cast& cast)
{
    cast.seat.shield_all(cast.power, cast.source());
}

void wing_all(Cast& cast)
{
    for (HeroUnit& hero : cast.fight.standing())
        hero.boosts.wing.lay(DRAGON_WING_ALL_RATIO, cast.seconds());
}

// These three stand outside SPELLS and are reached through in_form, which returns their address;
// they must therefore outlive the call.
constexpr SpellRules BREATH{K::heal, at_party, breathe, show_heal_all};
constexpr SpellRules SCALE_ALL{K::shield, at_party, scale_all, show_shield_all};
constexpr SpellRules WING_ALL{K::wing_shelter, at_party, wing_all};

void conflagration(Seat& seat, double& damage)
{
    seat.hurt_others(damage * ELAN_STRIKE_BLOWS);
    gain_breath(seat, DRAGON_BREATH_STRIKE);
}

void hero_falls(Seat& seat, HeroUnit& fallen)
{
    // Ends the form at once instead of waiting for the next tick.
    if (seat.unit.get() == &fallen)
        end_form(seat);
}

void retreat(Seat& seat)
{
    end_form(seat);
    // Needed besides end_form, which returns early out of form and leaves the breath standing. The
    // roar stays; only wipe() clears it.
    seat.dragon.breath = 0;
}

void wipe(Seat& seat)
{
    retreat(seat);
    seat.dragon.roar = {};
}

void line(Seat& seat, SeatLine& line)
{
    Dragon& held = seat.dragon;
    line.kept("breath", held.breath);
    line.number("form", held.form_time);
    line.id("form_kind", held.form_kind);
    line.number("roar", held.roar.time);
    if (line.reading()) // it does not travel
        held.form_full = held.form_time > 0 ? std::max(held.form_full, held.form_time) : 0;
}

bool flies(Combat const& fight) // a celestial dragon
{
    // The kind alone is enough, because end_form clears it together with the time.
    for (Seat const& seat : fight.healers)
        if (seat.dragon.form_kind == K::celestial_dragon)
            return true;
    return false;
}

// Adds to whatever shield there is, which stays its giver's.
void thicken_shield(Seat& seat, HeroUnit& hero, double amount)
{
    // Only a hero without a shield gets her as its giver. The sum stops at his maximum health: 90
    // and 30 on a hero of 100 give 100.
    if (hero.shield.amount <= 0)
        hero.shield = {0, source_of(SpellId::metamorph), seat.index};
    hero.shield.amount = std::min(hero.max_hp, hero.shield.amount + amount);
}

// A heal over time beside the one that runs: the stronger rate and the longer time hold.
void leave_embers(Seat& seat, HeroUnit& hero)
{
    double const regen = DRAGON_EMBER_REGEN_POWER * seat.healing();
    // With 8 a second running for 3 more seconds, new embers of 5 for 6 seconds would make 8 for 6
    // seconds. Source and giver become hers either way.
    double const seconds = std::max(DRAGON_EMBER_REGEN_SECONDS, hero.hot.time);
    hero.hot = {seconds, std::max(regen, hero.hot.now()), source_of(SpellId::heal), seat.index};
}

} // namespace

constexpr ClassRules dragon::RULES{
    .id = ClassId::dragon,
    .spells = SPELLS,
    .tick = tick,
    .strike = conflagration,
    .hero_falls = hero_falls,
    .wipe = wipe,
    .retreat = retreat,
    .line = line,
};

void dragon::claws(Blow& blow)
{
    if (Seat const* const seat = dragon_of(blow.fight, blow.hero))
        blow.damage *= DRAGON_CLAW_MULT * fierceness(*seat->loadout);
}

void dragon::shelter(Hit& hit)
{
    hit.spare(hit.hero.boosts.wing.now(), source_of(SpellId::wing_shelter));
}

void dragon::scales(Hit& hit)
{
    Seat* const seat = dragon_of(hit.fight, hit.hero);
    if (!seat)
        return;
    hit.spare(dragon::scales(*seat->loadout), source_of(SpellId::metamorph));
    // Read after spare, so the count and the bronze dragon's shield both go by the amount as it
    // stands then, not by the first size of the hit.
    hit.fight.count(StatId::dragon_absorbed, hit.amount);
    HeroUnit* const other = hit.fight.lowest({.but = &hit.hero});
    if (seat->dragon.form_kind == K::bronze_dragon && hit.announced && other)
        thicken_shield(*seat, *other, hit.amount * DRAGON_BRONZE_SHARE);
}

void dragon::scale_effects(Hit& hit)
{
    Seat& giver = hit.fight.seat_at(hit.shield_by);
    // Goes by the shield's source, so one that thicken_shield created sets off neither talent,
    // while an ember scale it only thickened still does.
    if (hit.shield != source_of(SpellId::ember_scale) || hit.absorbed <= 0 || !giver.is(ClassId::dragon))
        return;
    if (giver.has(T::scale_spikes))
        giver.hurt(hit.culprit(), hit.absorbed * DRAGON_SCALE_SPIKES_RATIO);
    // The mend needs the shield to break in this very hit, and a hit that has not ended.
    if (giver.has(T::scale_mend) && hit.broken && !hit.ended())
        giver.heal(hit.hero, hit.hero.max_hp * DRAGON_SCALE_MEND_RATIO, hit.shield);
}

void dragon::floor(Hit& hit)
{
    if (dragon_of(hit.fight, hit.hero))
        hit.leave_a_point();
}

HeroUnit& dragon::taunt(Combat& fight, EnemyUnit const& enemy, HeroUnit& target)
{
    for (Seat& seat : fight.healers) {
        HeroUnit* const unit = seat.unit.get();
        // A dragon who is already the target is passed over, so no chance is drawn for her.
        if (seat.dragon.form_time <= 0 || !unit || !unit->alive || unit->in_stasis() || unit == &target)
            continue;
        // Chance is drawn for bosses only; other enemies always turn to her. The first dragon able
        // to taunt settles it, even when the boss resists, and a second one gets no try.
        bool const resists = enemy.boss && !fight.random.chance(DRAGON_BOSS_TAUNT);
        return resists ? target : *unit;
    }
    return target;
}

double dragon::dodge(Combat const& fight)
{
    return flies(fight) ? DRAGON_CELESTIAL_DODGE : 0;
}

double dragon::roar(Combat const& fight)
{
    double strongest = 0;
    // Roars do not add up: 0.2 and 0.3 give 0.3.
    for (Seat const& seat : fight.healers)
        strongest = std::max(strongest, seat.dragon.roar.now());
    return strongest;
}

double dragon::enemy_pace(Combat const& fight)
{
    // A factor on the enemies' pace, 1 when no celestial dragon flies. A second one slows them no
    // further.
    return flies(fight) ? 1 - DRAGON_CELESTIAL_SLOW : 1;
}

Text dragon::breath_short(Order const& order)
{
    if (!is_form_spell(order.spell))
        return {};
    // Asked before the breath, which is empty in form and would otherwise give the wrong reason.
    // An empty text means nothing stands in the way.
    if (order.seat.dragon.form_time > 0)
        return "Déjà en dragon.";
    return order.seat.dragon.breath >= DRAGON_BREATH_FULL ? Text{} : "Le Souffle n'est pas plein.";
}

double dragon::power(Seat const& seat, Spell const& spell)
{
    return seat.dragon.form_time > 0 ? form_power(*seat.loadout, spell.id, seat.dragon.form_kind) : 1;
}

SpellRules const* dragon::in_form(Seat const& seat, Spell const& spell)
{
    // Null leaves the spell to its usual rules, as it does for spells not named below.
    if (seat.dragon.form_time <= 0)
        return nullptr;
    switch (spell.id) {
    case SpellId::heal: return &BREATH;
    case SpellId::ember_scale: return &SCALE_ALL;
    case SpellId::wing_shelter: return &WING_ALL;
    default: return nullptr;
    }
}

double dragon::cast_time(Order const& order)
{
    bool const at_once = order.seat.dragon.form_time > 0 && order.spell.id == SpellId::warm_wind;
    return at_once ? 0 : order.seat.loadout->spells.spell_cast_time(order.spell);
}

void dragon::after_cast(Cast& cast)
{
    Seat& seat = cast.seat;
    if (!seat.is(ClassId::dragon))
        return;
    bool const heals = cast.spell.id == SpellId::heal;
    // A form spell earns no breath. Casts made in form come through here too, but gain_breath
    // drops what they would add.
    if (!is_form_spell(cast.spell))
        gain_breath(seat, DRAGON_BREATH_PER_CAST + (heals && seat.has(T::ember_breath) ? DRAGON_EMBER_BREATH : 0));
    if (heals && seat.has(T::ember_regen))
        for (HeroUnit& hero : cast.fight.standing())
            if (!cast.target || &hero == cast.target)
                leave_embers(seat, hero);
    if (cast.spell.id != SpellId::warm_wind)
        return;
    if (seat.has(T::wind_pure))
        for (HeroUnit& hero : cast.fight.standing())
            hero.ailments.poison_time = 0;
    if (seat.has(T::wind_haste))
        seat.haste.lay(DRAGON_WIND_HASTE, cast.seconds());
}

bool dragon::auto_form(Combat& fight)
{
    Seat const& seat = fight.healers[0];
    HeroUnit const* const weakest = fight.lowest();
    Spell const* const form = seat.loadout->spells.spell_def(SpellId::metamorph);
    bool const needed = form && weakest && weakest->health() < DRAGON_AUTO_RATIO;
    // Tested from left to right, so the spell is known to exist before can_cast reads it. True
    // comes back only when the cast itself succeeds.
    return needed && fight.player.gambits->gambits_enabled && fight.can_cast(*form) &&
        fight.cast(SpellId::metamorph, -1, true);
}

HeroLineup dragon::units(Combat const& fight)
{
    HeroLineup found;
    for (Seat const& seat : fight.healers)
        if (seat.dragon.form_time > 0 && seat.unit)
            found.add(*seat.unit);
    return found;
}
