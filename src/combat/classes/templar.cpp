/*
 * Turns what a templar and certain shields bear into faith, and lets her carry part of the blows
 * meant for others. Several spells just set a timer or an oath target on seat.templar, which the
 * functions of the templar namespace then read on a Hit or Heal. consecration() must come before
 * burn(), which relies on the flag left on the hit, and faith() needs the absorbed amount already
 * filled in. The consecration itself lives in seat.party_hot, and counts as hers while the source
 * there is CONSECRATION.
 */
#include "combat/classes/templar.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "data/classes/templar.h"
#include "player/classes/templar.h"

namespace {

using T = TalentId;
using K = SpellKind;

constexpr Source CONSECRATION = source_of(SpellId::consecration);

// faith

double average_health(Combat const& fight) // of the fallen, too
{
    double sum = 0;
    for (HeroUnit const& hero : fight.heroes)
        sum += hero.max_hp;
    return fight.heroes.empty() ? 0 : sum / fight.heroes.size();
}

// Faith is measured against the party's average max_hp: with an average of 1000, bearing 50 is 5
// percent and gives 5 times FAITH_PER_PERCENT, before the bastion bonus. An empty party gives
// nothing, and FAITH_MAX caps the total.
void gain_faith(Seat& seat, double borne)
{
    double const average = average_health(seat.fight);
    if (average <= 0)
        return;
    double const path = seat.is(SpecId::bastion) ? 1 + BASTION_FAITH_BONUS : 1;
    double const points = borne / average * 100 * FAITH_PER_PERCENT * path;
    seat.templar.faith = std::min(FAITH_MAX, seat.templar.faith + points);
}

// Who gave the shield; for one from somebody else, the first templar.
Seat* keeper_of_shield(Combat& fight, int giver)
{
    if (Seat& seat = fight.seat_at(giver); seat.is(ClassId::templar))
        return &seat;
    for (Seat& seat : fight.healers)
        if (seat.is(ClassId::templar))
            return &seat;
    return nullptr;
}

bool feeds_faith(Source shield)
{
    return shield == source_of(SpellId::faith_shield) || shield == source_of(SpellId::rampart) ||
        shield == Source::holy_hammer;
}

// oath

HeroUnit const* ally_for_oath(Order const& order)
{
    // An ally named in the order wins if alive and not herself. Otherwise the shield target is
    // taken, or, when that is her own unit, the lowest of the others.
    Seat const& seat = order.seat;
    HeroUnit const* const own = seat.unit.get();
    if (order.named && order.named->alive && order.named != own)
        return order.named;
    HeroUnit const* const front = seat.fight.shield_target();
    return front == own ? seat.fight.lowest({.but = own}) : front;
}

Aim at_oath(Order const& order)
{
    return at_hero(ally_for_oath(order), "Aucun allié à aider.");
}

void oath(Cast& cast)
{
    cast.seat.templar.oath_target = *cast.target;
}

HeroUnit* sworn_or(Seat const& seat, HeroUnit* otherwise)
{
    HeroUnit* const sworn = seat.templar.oath_target.get();
    return sworn && sworn->alive ? sworn : otherwise;
}

bool is_sworn(Seat const& seat, HeroUnit const& hero)
{
    return seat.templar.oath_target.get() == &hero;
}

double share_of(Seat const& seat, HeroUnit const& struck) // of a blow, hers to take
{
    // Zero also tells take_share that she has no usable unit, so it dereferences seat.unit only
    // after this check. Vow and oath don't add up; the larger share counts.
    HeroUnit const* const unit = seat.unit.get();
    if (!unit || !unit->alive || unit->in_stasis() || unit == &struck)
        return 0;
    double const vow = seat.templar.vow_time > 0 ? ETERNAL_VOW_SHARE : 0;
    return std::max(vow, is_sworn(seat, struck) ? seat.power_of(SpellId::oath) : 0);
}

// It comes straight off her health, and leaves her a point of it.
void take_share(Hit& hit, Seat& seat)
{
    double taken = hit.amount * share_of(seat, hit.hero);
    if (taken <= 0)
        return;
    HeroUnit& unit = *seat.unit;
    // taken leaves the struck hero's hit, suffered is what she loses. On a hit of 100 with a share
    // of 0.4 and an iron ratio of 0.25 these are 40 and 30; with room for 15 both are halved, so
    // she loses 15 and the hit keeps 80.
    double suffered = taken * (seat.has(T::oath_iron) ? 1 - OATH_IRON_RATIO : 1);
    double const room = bearable(unit);
    bool const too_much = suffered >= room;
    if (too_much) {
        taken *= room / suffered;
        suffered = room;
    }
    bool const sworn = is_sworn(seat, hit.hero);
    if (suffered > 0) {
        bear(hit.fight, unit, suffered);
        gain_faith(seat, suffered);
        if (sworn && seat.has(T::oath_mend))
            seat.soothe(hit.hero, suffered * OATH_MEND_RATIO, source_of(SpellId::oath));
    }
    hit.amount -= taken;
    if (sworn && (too_much || unit.health() < OATH_BREAK_RATIO)) {
        seat.templar.oath_target = {};
        hit.fight.say("Le Serment se rompt !");
    }
}

// consecration

void end_consecration(Seat& seat)
{
    if (seat.party_hot.source == CONSECRATION)
        seat.party_hot = {};
}

void consecrate(Cast& cast)
{
    cast.seat.party_hot = {cast.seconds(), cast.power, CONSECRATION, cast.seat.index};
    cast.seat.templar.consecration_clock = 0;
}

void purify(Seat& seat, double step)
{
    double& clock = seat.templar.consecration_clock;
    clock += step;
    if (clock < CONSEC_PURE_SECONDS)
        return;
    // One poison at most per interval, the first in party order. The surplus carries over, and the
    // interval is spent even when nobody is poisoned.
    clock -= CONSEC_PURE_SECONDS;
    for (HeroUnit& hero : seat.fight.heroes)
        if (hero.alive && hero.ailments.poison_time > 0) {
            hero.ailments.poison_time = 0;
            return;
        }
}

// sentence

void sentence(Cast& cast)
{
    Seat& seat = cast.seat;
    if (seat.has(T::sentence_mute))
        cast.fight.slow(cast.fight.enemies[0], 1, SENTENCE_MUTE_SECONDS);
    // The heal comes from her blow and the spell's power, not from the damage dealt, and its
    // target is chosen after the strike.
    double const healed = seat.blow() * cast.power * SENTENCE_HEAL_SHARE;
    seat.strike(cast.power);

    HeroUnit* const target = sworn_or(seat, lowest_for(seat));
    if (!target)
        return;
    cast.reported = target->index;
    seat.heal(*target, healed, cast.source());
    HeroUnit* const next = cast.fight.most_wounded({.but = target});
    if (seat.has(T::sentence_wide) && next)
        seat.heal(*next, healed * SENTENCE_WIDE_SHARE, cast.source());
}

// rampart and the ultimates that replace it

void raise_rampart(Cast& cast)
{
    cast.seat.templar.rampart_time = cast.power;
    if (cast.seat.has(T::rampart_mend))
        cast.seat.heal_all(RAMPART_MEND_POWER * cast.seat.healing(), cast.source());
}

void aegis(Cast& cast)
{
    cast.seat.shield_all(cast.power, cast.source());
}

void verdict(Cast& cast)
{
    // Enemies are counted before the strike can thin them out: a blow of 100, a power of 2 and
    // three enemies give 600 times VERDICT_HEAL_SHARE.
    double const healed = cast.seat.blow() * cast.power * VERDICT_HEAL_SHARE * cast.fight.enemies.size();
    cast.seat.strike_all(cast.power / cast.fight.wave_event.group); // a wave's event strengthens only the heal
    cast.seat.heal_all(healed, cast.source());
}

void vow(Cast& cast)
{
    cast.seat.templar.vow_time = cast.power;
}

constexpr SpellRules SPELLS[] = {
    {K::consecration, at_party, consecrate, show_party_hot},
    {K::oath, at_oath, oath},
    {K::sentence, at_enemy, sentence},
    {K::rampart, at_none, raise_rampart},
    {K::aegis, at_party, aegis, show_shield_all},
    {K::verdict, at_enemy, verdict},
    {K::eternal_vow, at_party, vow},
};

void tick(Seat& seat, double step)
{
    Templar& templar = seat.templar;
    run_down(templar.rampart_time, step);
    run_down(templar.vow_time, step);
    if (templar::consecration_left(seat) <= 0)
        templar.consecration_clock = 0;
    else if (seat.has(T::consec_pure))
        purify(seat, step);
}

void hammer(Seat& seat, double& damage)
{
    HeroUnit* const hero = sworn_or(seat, seat.fight.lowest()); // a brand keeps no shield off
    if (!hero)
        return;
    // The shield is worked out from the strike's damage, which stays unchanged, and is capped by
    // the hero's max_hp.
    double const shield = damage * ELAN_STRIKE_BLOWS * HAMMER_SHIELD_MULT;
    seat.shield(*hero, std::min(shield, hero->max_hp * HAMMER_SHIELD_CAP), Source::holy_hammer);
}

void hero_falls(Seat& seat, HeroUnit& fallen)
{
    // The fall of the sworn ally ends just the oath; her own fall also ends vow and consecration.
    // Faith and rampart stay.
    bool const herself = seat.unit.get() == &fallen;
    if (herself || seat.templar.oath_target.get() == &fallen)
        seat.templar.oath_target = {};
    if (!herself)
        return;
    seat.templar.vow_time = 0;
    end_consecration(seat);
}

void clear(Seat& seat)
{
    // The consecration lies outside seat.templar, so resetting that struct doesn't end it.
    seat.templar = {};
    end_consecration(seat);
}

void line(Seat& seat, SeatLine& line)
{
    line.kept("faith", seat.templar.faith);
    line.hero("oath", seat.templar.oath_target);
    double left = templar::consecration_left(seat);
    line.number("consecration", left);
    // Reading rebuilds the hot from the time alone and keeps the power already there; at 0 it gets
    // no source, so consecration_left reports nothing.
    if (line.reading())
        seat.party_hot = {left, seat.party_hot.power, left > 0 ? CONSECRATION : Source::none, seat.index};
    line.number("rampart", seat.templar.rampart_time);
    line.number("vow", seat.templar.vow_time);
}

} // namespace

constexpr ClassRules templar::RULES{
    .id = ClassId::templar,
    .spells = SPELLS,
    .tick = tick,
    .strike = hammer,
    .hero_falls = hero_falls,
    .wipe = clear,
    .retreat = clear,
    .line = line,
};

double templar::consecration_left(Seat const& seat)
{
    return seat.party_hot.source == CONSECRATION ? seat.party_hot.time : 0;
}

HeroLinks templar::oath_links(Combat const& fight)
{
    HeroLinks links;
    for (Seat const& seat : fight.healers) {
        HeroUnit const* const unit = seat.unit.get();
        if (!unit || !unit->alive)
            continue;
        for (HeroUnit const& hero : fight.heroes) {
            bool const bound = seat.templar.vow_time > 0 || seat.templar.oath_target.get() == &hero;
            if (bound && hero.alive && &hero != unit)
                links.push_back({.from = unit, .to = &hero, .gold = true});
        }
    }
    return links;
}

void templar::oath(Hit& hit) // each templar takes her share of what the ones before her left
{
    // With two shares of 0.5 that both templars can bear, a hit of 100 falls to 50, then to 25.
    for (Seat& seat : hit.fight.healers)
        if (!hit.ended() && hit.amount > 0)
            take_share(hit, seat);
}

void templar::consecration(Hit& hit) // once, however many consecrate
{
    for (Seat const& seat : hit.fight.healers)
        hit.consecrated = hit.consecrated || consecration_left(seat) > 0;
    if (hit.consecrated)
        hit.spare(CONSECRATION_RATIO, CONSECRATION);
}

void templar::rampart(Hit& hit)
{
    // Measured before spare runs, so the spikes answer the amount that the rampart walls off.
    double const walled = hit.amount * RAMPART_RATIO;
    Seat* spiked = nullptr;
    bool stands = false;
    // Several ramparts spare once, and the first templar found with rampart_spikes alone strikes
    // back, on blows only.
    for (Seat& seat : hit.fight.healers) {
        if (seat.templar.rampart_time <= 0)
            continue;
        stands = true;
        if (!spiked && seat.has(T::rampart_spikes))
            spiked = &seat;
    }
    if (!stands)
        return;
    hit.spare(RAMPART_RATIO, source_of(SpellId::rampart));
    if (hit.blow && spiked)
        spiked->hurt(hit.striker, walled * RAMPART_SPIKES_RATIO);
}

void templar::faith(Hit& hit)
{
    if (hit.absorbed <= 0 || !feeds_faith(hit.shield))
        return;
    Seat* const keeper = keeper_of_shield(hit.fight, hit.shield_by);
    if (!keeper)
        return;
    // The fervent bonus and the echo belong to faith_shield; the other shields just feed faith.
    // The statistic counts the absorbed amount without the bonus.
    bool const by_spell = hit.shield == source_of(SpellId::faith_shield);
    gain_faith(*keeper, hit.absorbed * (by_spell && keeper->has(T::faith_fervent) ? 1 + FAITH_FERVENT_BONUS : 1));
    hit.fight.count(StatId::shield_absorbed_templar, hit.absorbed);
    if (!by_spell || !hit.announced || !hit.broken || !keeper->has(T::faith_echo))
        return;
    // The echo carries the same source, so what it absorbs feeds faith in turn.
    for (HeroUnit& neighbour : neighbours(hit.fight, hit.hero))
        keeper->shield(neighbour, keeper->power_of(SpellId::faith_shield) * FAITH_ECHO_SHARE, hit.shield);
}

void templar::burn(Hit& hit)
{
    // The first consecrating templar with consec_burn answers, and the return stops there: burns
    // don't stack.
    if (!hit.consecrated)
        return;
    for (Seat& seat : hit.fight.healers)
        if (consecration_left(seat) > 0 && seat.has(T::consec_burn))
            return seat.hurt(hit.striker, CONSEC_BURN_BLOWS * seat.blow());
}

void templar::vow_floor(Hit& hit)
{
    // Protects the templar's own unit alone; the others under her vow get no floor from it.
    if (hit.hero.is_healer() && hit.fight.seat_at(hit.hero.healer).templar.vow_time > 0)
        hit.leave_a_point();
}

void templar::sworn_heal(Heal& heal)
{
    // heal.by is whoever heals, so a templar's oath raises her own heals on the sworn hero and
    // nobody else's.
    if (is_sworn(heal.by, heal.hero))
        heal.amount *= 1 + oath_heal_bonus(*heal.by.loadout);
}

Text templar::faith_short(Order const& order)
{
    // Faith equal to the cost is enough; spend_faith takes that same cost.
    return order.seat.templar.faith < order.spell.faith ? Text{"Pas assez de Foi."} : Text{};
}

void templar::spend_faith(Cast& cast)
{
    run_down(cast.seat.templar.faith, cast.spell.faith);
}
