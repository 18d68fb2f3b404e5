/*
 * Spells leave their marks in two places: timers, mist and decoys on the caster's seat, mirrors
 * and dodge charges on the heroes, with the seat's index beside them so that talents and damage
 * find their owner. An enemy's swing is put to dodges() for a miss, while the stage functions cut
 * down a hit in place. tick() wears down what the seat holds, heroes_pass() what the heroes carry.
 * A change to the decoys is reported through decoys_changed(), so a new way to add or remove one
 * has to do the same.
 */
#include "combat/classes/illusionist.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "data/classes/illusionist.h"
#include "player/classes/illusionist.h"

namespace {

using T = TalentId;
using K = SpellKind;

// Heroes are matched by address, so the unit must be the fight's own. The pointer leads into the
// seat's list and is good only until that list changes.
Decoy* decoy_of(Seat& seat, HeroUnit const& hero)
{
    for (Decoy& decoy : seat.illusionist.decoys)
        if (decoy.hero.get() == &hero)
            return &decoy;
    return nullptr;
}

void tick(Seat& seat, double step)
{
    Illusionist& held = seat.illusionist;
    for (double* time : {&held.mist.time, &held.mirage_time, &held.veil_time, &held.hall_time, &held.ball_time})
        run_down(*time, step);
    for (Decoy& decoy : held.decoys)
        decoy.left -= step;
    int const before = held.decoys.size();
    // Once the seat no longer stands, all its decoys go in the next tick. The size is taken
    // before, so that decoys_changed() is called only when one really went.
    held.decoys.remove_if([&](Decoy const& decoy) {
        return !seat.stands() || decoy.left <= 0 || decoy.hp <= 0 || !decoy.hero || !decoy.hero->alive;
    });
    if (held.decoys.size() != before)
        seat.fight.decoys_changed();
}

// decoy

Aim at_hero_without_decoy(Order const& order)
{
    Aim aim = at_front(order);
    for (Decoy const& decoy : order.seat.illusionist.decoys)
        if (order.by_rule() && decoy.hero.get() == aim.hero && decoy.left > DECOY_AUTO_REFRESH_SECONDS)
            aim.unwanted = true;
    return aim;
}

void raise_decoy(Seat& seat, HeroUnit& hero, double share, double seconds, Source source)
{
    double const health = hero.max_hp * share;
    if (Decoy* const decoy = decoy_of(seat, hero)) {
        // Renewing fills the decoy up and never shrinks it: with 30 of 100 left, a cast worth 80
        // makes it 100 of 100. Time goes the same way: 8 seconds left against 5 new ones stay 8.
        decoy->hp = decoy->max = std::max(decoy->max, health);
        decoy->left = decoy->full = std::max(decoy->left, seconds);
        decoy->source = source;
    } else {
        seat.illusionist.decoys.add({hero, health, health, seconds, seconds, source});
    }
    seat.fight.decoys_changed();
}

void decoy(Cast& cast)
{
    raise_decoy(cast.seat, *cast.target, cast.power, cast.seconds(), cast.source());
    HeroLineup beside = neighbours(cast.fight, *cast.target);
    if (cast.seat.has(T::decoy_twin) && !beside.empty()) // whoever comes after the hero, if somebody does
        raise_decoy(cast.seat, beside[beside.size() - 1], cast.power, cast.seconds(), cast.source());
}

// mirror

Aim at_hero_without_mirror(Order const& order)
{
    Aim aim = at_front(order);
    aim.unwanted = order.by_rule() && aim.hero && aim.hero->mirror.time > 0;
    return aim;
}

void give_mirror(Cast& cast, HeroUnit& hero, double share)
{
    // Asked before lay() touches the mirror. A weaker cast leaves guard and owner with the mirror
    // that is already there: against a standing 0.4, a new 0.2 changes neither, while an equal 0.4
    // takes both over.
    bool const weaker = hero.mirror.now() > cast.power * share;
    hero.mirror.lay(cast.power * share, cast.seconds());
    if (weaker)
        return;
    hero.mirror_guard = MIRROR_GUARD_RATIO * share;
    hero.mirror_by = cast.seat.index;
}

void mirror(Cast& cast)
{
    give_mirror(cast, *cast.target, 1);
    if (cast.seat.has(T::mirror_wide))
        for (HeroUnit& neighbour : neighbours(cast.fight, *cast.target))
            give_mirror(cast, neighbour, MIRROR_WIDE_SHARE);
}

// mist

Aim at_party_without_mist(Order const& order)
{
    Aim aim = at_party(order);
    aim.unwanted = order.by_rule() && order.seat.illusionist.mist.time > 0;
    return aim;
}

void mist(Cast& cast)
{
    cast.seat.illusionist.mist = {cast.seconds(), cast.power};
}

// dodge

Aim at_hero_without_charge(Order const& order)
{
    Aim aim = at_front(order);
    aim.unwanted = order.by_rule() && aim.hero && aim.hero->dodge > 0;
    return aim;
}

void dodge(Cast& cast)
{
    HeroUnit& hero = *cast.target;
    // Charges do not add up: the larger number stays, so 3 left and a cast of 2 make 3. The power
    // is rounded, 1.6 gives 2. Time and giver are taken from the latest cast in either case.
    hero.dodge = std::max(hero.dodge, static_cast<int>(std::lround(cast.power)));
    hero.dodge_time = cast.seconds();
    hero.dodge_by = cast.seat.index;
}

// mirage and the ultimates that replace it

void raise_decoys(Cast& cast, double share)
{
    // The power of these ultimates is a duration, so the decoys' health comes as a separate share.
    for (HeroUnit& hero : cast.fight.standing())
        raise_decoy(cast.seat, hero, share, cast.power, cast.source());
}

void mirage(Cast& cast)
{
    cast.seat.illusionist.mirage_time = cast.power;
    raise_decoys(cast, cast.seat.power_of(SpellId::decoy));
}

void great_veil(Cast& cast)
{
    cast.seat.illusionist.veil_time = cast.power;
}

void mirror_hall(Cast& cast)
{
    cast.seat.illusionist.hall_time = cast.power;
}

void masked_ball(Cast& cast)
{
    cast.seat.illusionist.ball_time = cast.power;
    raise_decoys(cast, BALL_DECOY_SHARE);
}

constexpr SpellRules SPELLS[] = {
    {K::decoy, at_hero_without_decoy, decoy},
    {K::mirror, at_hero_without_mirror, mirror},
    {K::mist, at_party_without_mist, mist},
    {K::dodge, at_hero_without_charge, dodge},
    {K::mirage, at_party, mirage},
    {K::great_veil, at_party, great_veil},
    {K::mirror_hall, at_party, mirror_hall},
    {K::masked_ball, at_party, masked_ball},
};

void shatter(Seat& seat, double& damage)
{
    if (seat.is(SpecId::glass))
        damage *= 1 + GLASS_SHATTER_BONUS;
    // The mark is for the first enemy alone; dodges() turns his next swing into a miss and uses it
    // up.
    seat.fight.enemies[0].lost_time = SHATTER_SECONDS;
}

void clear(Seat& seat)
{
    bool const had_decoys = !seat.illusionist.decoys.empty();
    seat.illusionist = {};
    for (HeroUnit& hero : seat.fight.heroes) {
        // Mirrors and charges live on the heroes and outlast the reset above, so they are removed
        // here, and only where this seat gave them: another illusionist's stay.
        if (hero.mirror_by == seat.index)
            hero.mirror = {};
        if (hero.dodge_by == seat.index) {
            hero.dodge = 0;
            hero.dodge_time = 0;
        }
    }
    if (had_decoys)
        seat.fight.decoys_changed();
}

void list_decoys(Seat const& seat, List<DecoyEntry, MAX_HEROES>& entries)
{
    for (Decoy const& decoy : seat.illusionist.decoys) {
        auto const same = [&](DecoyEntry const& entry) { return decoy.hero && entry.index == decoy.hero->index; };
        double const ratio = std::clamp(decoy.hp / std::max(1.0, decoy.max), 0.0, 1.0);
        // The first entry for a hero wins, so the order in which decoy_list() visits the seats
        // decides whose decoy is shown.
        if (decoy.hero && std::none_of(entries.begin(), entries.end(), same))
            entries.add({decoy.hero->index, ratio, decoy.left, std::max(0.1, decoy.full)});
    }
}

void line(Seat& seat, SeatLine& line)
{
    Illusionist& held = seat.illusionist;
    line.rows("decoys", held.decoys, [](Decoy& decoy, SeatLine::Row& row) {
        row.hero(decoy.hero);
        row.number(decoy.hp);
        row.number(decoy.left);
        row.optional(decoy.max);
        row.optional(decoy.full);
        decoy.max = std::max(decoy.max, decoy.hp);
        decoy.full = std::max(decoy.full, decoy.left);
    });
    line.number("mist", held.mist.time);
    line.number("mirage", held.mirage_time);
    line.number("veil", held.veil_time);
    line.number("hall", held.hall_time);
    line.number("ball", held.ball_time);
}

// Which decoy takes a blow: the hero's own, else any. Seats in their order.
struct Taker {
    Seat* seat = nullptr;
    Decoy* decoy = nullptr;
};

Taker taker_for(Combat& fight, HeroUnit const& hero)
{
    // Two rounds over the seats: a hero's own decoy on the last seat still goes before a
    // stranger's on the first.
    for (Seat& seat : fight.healers)
        if (Decoy* const own = decoy_of(seat, hero))
            return {&seat, own};
    for (Seat& seat : fight.healers)
        if (!seat.illusionist.decoys.empty())
            return {&seat, &seat.illusionist.decoys[0]};
    return {};
}

bool somebody_has(Combat const& fight, double Illusionist::*time)
{
    for (Seat const& seat : fight.healers)
        if (seat.illusionist.*time > 0)
            return true;
    return false;
}

Seat* thickest_mist(Combat& fight)
{
    Seat* best = nullptr;
    for (Seat& seat : fight.healers)
        if (seat.illusionist.mist.now() > (best ? best->illusionist.mist.now() : 0))
            best = &seat;
    return best;
}

bool spend_charge(HeroUnit& hero)
{
    if (hero.dodge <= 0 || hero.dodge_time <= 0)
        return false;
    if (--hero.dodge == 0)
        hero.dodge_time = 0;
    return true;
}

// What the illusions give to whoever dodges, whichever made the blow miss.
void reward_dodge(Combat& fight, HeroUnit& hero)
{
    for (Seat& seat : fight.healers)
        if (seat.illusionist.mirage_time > 0) {
            double const share = illusionist::mirage_heal_ratio(*seat.loadout);
            seat.heal(hero, hero.max_hp * share, source_of(SpellId::mirage));
            // One mirage pays for a dodge, however many illusionists hold one. The mist below may
            // still add its own heal.
            break;
        }
    for (Seat& seat : fight.healers)
        if (seat.illusionist.mist.time > 0 && seat.has(T::mist_mend))
            return seat.heal(hero, hero.max_hp * MIST_MEND_RATIO, source_of(SpellId::mist));
}

} // namespace

constexpr ClassRules illusionist::RULES{
    .id = ClassId::illusionist,
    .spells = SPELLS,
    .tick = tick,
    .strike = shatter,
    .wipe = clear,
    .retreat = clear,
    .line = line,
};

void illusionist::decoys(Hit& hit) // during a masked ball, casts and blasts meet them too
{
    Taker const taker = taker_for(hit.fight, hit.hero);
    // Casts and blasts have no `blow` and pass the decoys by, unless somebody holds a masked ball;
    // it need not be the decoy's owner.
    if (!taker.decoy || (!hit.blow && !somebody_has(hit.fight, &Illusionist::ball_time)))
        return;
    Decoy& decoy = *taker.decoy;
    // The decoy takes what its health allows and the rest goes on: of 100, one with 30 left takes
    // 30, and 70 stay in the hit, which is then neither done nor decoyed.
    double const taken = std::min(hit.amount, decoy.hp);
    hit.fight.book_absorbed(decoy.source, taken);
    decoy.hp -= taken;
    hit.amount -= taken;
    hit.done = hit.decoyed = hit.amount <= 0;
    if (decoy.hp > 0)
        return;

    // After this call `decoy` no longer names the broken one, so its source and health must be
    // used before.
    taker.seat->illusionist.decoys.remove_if([](Decoy const& one) { return one.hp <= 0; });
    hit.fight.decoys_changed();
    if (hit.blow && taker.seat->has(T::decoy_burst))
        taker.seat->hurt(hit.striker, DECOY_BURST_BLOWS * taker.seat->blow());
}

void illusionist::mirrors(Hit& hit) // a hall shows every hero a whole mirror
{
    HeroUnit const& hero = hit.hero;
    double share = hero.mirror.now();
    Seat* giver = share > 0 ? &hit.fight.seat_at(hero.mirror_by) : nullptr;
    // A hall raises the share only where the hero's own mirror is weaker, and its caster then
    // deals the damage. A second hall finds the share already raised and changes nothing.
    for (Seat& seat : hit.fight.healers)
        if (seat.illusionist.hall_time > 0 && share < MIRROR_HALL_SHARE) {
            share = MIRROR_HALL_SHARE;
            giver = &seat;
        }
    if (!giver || !hit.striker)
        return;
    // Thrown back before the mend below spares the hero, so the enemy feels a share of the whole
    // amount that came in.
    giver->hurt(hit.striker, hit.amount * share);
    // The talent is that of whoever gave the hero's own mirror; a hall alone mends nothing.
    if (hero.mirror.time > 0 && hit.fight.seat_at(hero.mirror_by).has(T::mirror_mend))
        hit.spare(std::min(1.0, share * MIRROR_MEND_RATIO), source_of(SpellId::mirror));
}

void illusionist::blinding(Hit& hit)
{
    for (Seat const& seat : hit.fight.healers)
        if (seat.illusionist.mirage_time > 0 && seat.has(T::mirage_blind))
            return hit.spare(MIRAGE_BLIND_RATIO, source_of(SpellId::mirage));
}

void illusionist::mirror_guard(Hit& hit)
{
    if (hit.hero.mirror.time > 0)
        hit.spare(hit.hero.mirror_guard, source_of(SpellId::mirror));
}

void illusionist::heroes_pass(Combat& fight, double step)
{
    for (HeroUnit& hero : fight.heroes) {
        // For the dead the whole remaining time is taken as the step, which ends it at once.
        run_down(hero.mirror.time, hero.alive ? step : hero.mirror.time);
        run_down(hero.dodge_time, hero.alive ? step : hero.dodge_time);
        if (hero.dodge_time <= 0)
            hero.dodge = 0;
    }
}

bool illusionist::dodges(Combat& fight, EnemyUnit& enemy, HeroUnit& hero)
{
    if (enemy.dps <= 0)
        return false;
    // This miss comes before the rest: it spends no charge, is not counted and earns no heal.
    if (enemy.lost_time > 0) { // a broken illusion: it counts for nobody
        enemy.lost_time = 0;
        fight.blow_dodged(hero.index);
        return true;
    }
    EnemyRef const striker = enemy;
    Seat const* const mist = thickest_mist(fight);
    double const chance = mist ? mist->illusionist.mist.ratio * (enemy.boss ? MIST_BOSS_SHARE : 1) : 0;
    // Under a veil the blow misses without a roll, and with no chance nothing is rolled either, so
    // the random sequence moves on only when the result matters.
    bool const missed = somebody_has(fight, &Illusionist::veil_time) || (chance > 0 && fight.random.chance(chance));
    // A charge is spent only on a blow that veil and mist let through.
    bool const charged = !missed && spend_charge(hero);
    if (!missed && !charged)
        return false;

    fight.count(StatId::blows_dodged);
    fight.blow_dodged(hero.index);
    reward_dodge(fight, hero);
    Seat& giver = fight.seat_at(hero.dodge_by);
    if (charged && giver.has(T::dodge_counter))
        giver.hurt(striker, DODGE_COUNTER_BLOWS * giver.blow());
    return true;
}

List<DecoyEntry, MAX_HEROES> illusionist::decoy_list(Combat const& fight)
{
    List<DecoyEntry, MAX_HEROES> entries;
    for (Seat const& seat : fight.healers)
        list_decoys(seat, entries);
    for (Seat const& seat : fight.mates)
        list_decoys(seat, entries);
    return entries;
}

double illusionist::mist_left(Combat const& fight)
{
    double longest = 0;
    for (std::deque<Seat> const* seats : {&fight.healers, &fight.mates})
        for (Seat const& seat : *seats)
            longest = std::max({longest, seat.illusionist.mist.time, seat.illusionist.veil_time});
    return longest;
}

double illusionist::left(Seat const& seat, SpellKind illusion)
{
    Illusionist const& held = seat.illusionist;
    switch (illusion) {
    case K::mist: return held.mist.time;
    case K::mirage: return held.mirage_time;
    case K::great_veil: return held.veil_time;
    case K::mirror_hall: return held.hall_time;
    case K::masked_ball: return held.ball_time;
    default: return 0;
    }
}
