/*
 * Undoes damage in three ways: by setting health back to an earlier value, by turning hits into
 * debt, and by queuing heals that land later. The tick samples the standing heroes' health into
 * hp_trail, which the rewinds read, and then sounds the echoes that are due. Under an hourglass,
 * hits go through owe() into the hero's debt; pass_time closes the hourglass, which sets the pace,
 * and drains the debt in later steps, while heals pay it off through debt(). The echoes stage
 * fills the queue that sound_echoes empties.
 */
#include "combat/classes/chronomancer.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "player/classes/chronomancer.h"

#include <cmath>

namespace {

using T = TalentId;
using K = SpellKind;

// Marks the heals that sound_echoes gives, so that the echoes stage passes them over; otherwise an
// echo would queue further echoes.
constexpr Source ECHO = source_of(SpellId::echo);

// The trail

HealthTrail* trail_of(Chronomancer& chronomancer, HeroUnit const& hero)
{
    for (HealthTrail& trail : chronomancer.hp_trail)
        if (trail.hero.get() == &hero)
            return &trail;
    return nullptr;
}

void sample(Seat& seat)
{
    auto& trails = seat.chronomancer.hp_trail;
    // Done before any trail is added, because the list has room for MAX_HEROES trails and no more.
    trails.remove_if([](HealthTrail const& trail) { return !trail.hero; }); // who has left the party
    for (HeroUnit& hero : seat.fight.standing()) {
        HealthTrail* trail = trail_of(seat.chronomancer, hero);
        if (!trail) {
            trails.add({.hero = hero});
            trail = &trails[trails.size() - 1];
        }
        // A full trail drops its oldest sample. That keeps the oldest-first order, which
        // best_health needs when it counts back from the end.
        if (trail->samples.size() == TRAIL_SAMPLES)
            trail->samples.remove_first();
        trail->samples.add(hero.hp);
    }
}

// Gives 0 for a hero without a trail, so callers see nothing lost and change nothing.
double best_health(Seat const& seat, HeroUnit const& hero, double seconds) // of the last seconds
{
    double best = 0;
    for (HealthTrail const& trail : seat.chronomancer.hp_trail) {
        if (trail.hero.get() != &hero)
            continue;
        // Rounded up, so a part of a step counts as a whole sample: with a step of 0.5, 2.2
        // seconds would look at 5 samples. A trail shorter than that is read from its start.
        int const back = static_cast<int>(std::ceil(seconds / TRAIL_STEP));
        for (int i = std::max(0, trail.samples.size() - back); i < trail.samples.size(); ++i)
            best = std::max(best, trail.samples[i]);
    }
    return best;
}

// Sets the health, so no wound, debt or luck has a say in it.
void rewind_hero(Seat& seat, HeroUnit& hero, double seconds, double share, Source source)
{
    double const lost = best_health(seat, hero, seconds) - hero.hp;
    if (!hero.alive || hero.in_stasis() || lost <= 0)
        return;
    // With 40 health, a best of 100 and a share of 0.5, 60 is lost and 30 comes back. The cap
    // matters when the maximum is now lower than the sampled health.
    double const gained = std::min(lost * share, hero.max_hp - hero.hp);
    if (gained <= 0)
        return;
    // This does not go through seat.heal, so the credit, the count, the end of danger and the
    // announcement are made here by hand.
    hero.hp += gained;
    credit(seat, hero, source, gained);
    seat.fight.count(StatId::rewind_healing, gained);
    end_danger(seat, hero, source);
    seat.fight.hero_healed(hero.index, gained, false, seat);
}

// Echoes

void queue_echo(Seat& seat, HeroUnit& hero, double delay, double amount)
{
    seat.chronomancer.echoes.push_back({seat.fight.wave_fight_time + delay, hero, amount});
}

// The queue is not sorted, since delays differ, so it is searched to the end. After an erase the
// index stays, because the next echo has moved into its place.
void sound_echoes(Seat& seat)
{
    auto& echoes = seat.chronomancer.echoes;
    for (std::size_t i = 0; i < echoes.size();) {
        if (echoes[i].at > seat.fight.wave_fight_time) {
            ++i;
            continue;
        }
        // Copied and erased before the heal, so no reference into the vector is held while
        // seat.heal runs. An echo whose hero is gone is dropped without a heal.
        QueuedEcho const echo = echoes[i];
        echoes.erase(echoes.begin() + static_cast<std::ptrdiff_t>(i));
        if (echo.hero)
            seat.heal(*echo.hero, echo.amount, ECHO);
    }
}

void tick(Seat& seat, double step)
{
    Chronomancer& chronomancer = seat.chronomancer;
    run_down(chronomancer.echo_time, step);
    run_down(chronomancer.loop_time, step);
    chronomancer.trail_clock += step;
    if (chronomancer.trail_clock >= TRAIL_STEP) {
        // Subtracting keeps the overshoot: with a step of 0.5, a clock at 0.53 goes on from 0.03,
        // and the sampling does not drift.
        chronomancer.trail_clock -= TRAIL_STEP;
        sample(seat);
    }
    sound_echoes(seat);
}

// Debt

void add_debt(HeroUnit& hero, double amount) // all of it is spread afresh
{
    if (!hero.alive)
        return;
    // The pace is set from the whole sum: 30 still owed and 30 new, over 6 seconds, would be paid
    // at 10 a second. It then holds until more debt is added or the debt is gone.
    hero.ailments.debt += amount;
    hero.ailments.debt_pace = hero.ailments.debt / DEBT_SECONDS;
}

// What was owed before the hourglass stays; heals meanwhile have paid that part first.
void close_hourglass(Combat& fight, HeroUnit& hero)
{
    Ailments& ailments = hero.ailments;
    Seat const& seat = fight.seat_at(ailments.hourglass_by);
    // Heals lower the debt but not hourglass_owed, hence the cap. With 20 owed before and 50
    // during the hourglass, heals of 30 leave 40: the window is 40 and nothing is left from
    // before. Heals of 10 would leave a window of 50 and 10 from before.
    double const window = std::min(std::exchange(ailments.hourglass_owed, 0), ailments.debt);
    // The debt is emptied here because add_debt puts the hero's part back below; without that it
    // would count twice.
    double const before = std::exchange(ailments.debt, 0) - window;
    double const owed = window * (1 - std::min(1.0, chronomancer::hourglass_erase_share(*seat.loadout)));

    HeroLineup standing = fight.standing();
    // The bearer counts among the standing, so 40 owed among four heroes is 10 each, his own part
    // included.
    bool const shared = seat.has(T::hourglass_share) && standing.size() > 1;
    double const each = shared ? owed / standing.size() : owed;
    if (shared)
        for (HeroUnit& other : standing)
            if (&other != &hero)
                add_debt(other, each);
    // owe() raises the debt without a pace, so this call is also what sets the rate at which it
    // will be paid.
    add_debt(hero, before + each);
}

void pay_back(Combat& fight, HeroUnit& hero, double step)
{
    constexpr double NOTHING = 0.001;
    Ailments& ailments = hero.ailments;
    // The last payment is cut to what remains, so the debt cannot go below zero.
    double const due = std::min(ailments.debt, ailments.debt_pace * step);
    ailments.debt -= due;
    if (ailments.debt <= NOTHING)
        ailments.debt = ailments.debt_pace = 0;
    // A hero with 5 health and 8 due loses 4, yet the debt has already fallen by the full 8. Debt
    // therefore never takes the last point.
    double const paid = std::min(due, std::max(0.0, hero.hp - 1)); // what cannot be paid is forgiven
    if (paid > 0)
        lose_health(fight, hero, paid);
}

void freeze_all(Combat& fight, double seconds)
{
    for (EnemyRef enemy : fight.enemies_in_order())
        if (enemy)
            chronomancer::freeze(fight, *enemy, seconds);
}

// Called by pass_time once the stasis time has reached 0. Talents are read from the seat that cast
// last, not from the hero's own.
void end_stasis(Combat& fight, HeroUnit& hero)
{
    Seat& seat = fight.seat_at(hero.ailments.stasis_by);
    if (seat.has(T::stasis_mend))
        seat.heal(hero, hero.max_hp * STASIS_MEND_RATIO, source_of(SpellId::stasis));
    if (seat.has(T::stasis_shock))
        freeze_all(fight, STASIS_SHOCK_SECONDS);
}

// rewind

void rewind(Cast& cast)
{
    Seat& seat = cast.seat;
    double const seconds = chronomancer::rewind_seconds(*seat.loadout);
    // The rewind comes before the heal, because it only makes up the gap to the best health. From
    // 40 with a best of 90, a heal of 20 comes on top of the 90; healing first would let the
    // rewind swallow it.
    rewind_hero(seat, *cast.target, seconds, 1, cast.source());
    seat.heal(*cast.target, cast.power, cast.source());
    if (seat.has(T::rewind_pure))
        cast.target->ailments.poison_time = 0;
    HeroUnit* const next = seat.has(T::rewind_twin) ? cast.fight.lowest({.but = cast.target}) : nullptr;
    if (next)
        rewind_hero(seat, *next, seconds, REWIND_TWIN_SHARE, cast.source());
}

void show_rewind(Order const& order, HealPreview& preview)
{
    HeroUnit const* const hero = at_wounded(order).hero;
    if (!hero)
        return;
    double const best = best_health(order.seat, *hero, chronomancer::rewind_seconds(*order.seat.loadout));
    // Follows rewind(): the heal as it would land plus the full gap to the best health, never less
    // than zero. The twin's share is not shown.
    preview[*hero].amount = landing(*hero, order.power) + std::max(0.0, best - hero->hp);
}

// hourglass

Aim at_debtor(Order const& order)
{
    Aim const aim = at_front(order);
    // A running hourglass refuses a new order, but not one with order.landing set; begin_hourglass
    // then prolongs it.
    bool const runs = aim.hero && aim.hero->ailments.hourglass_time > 0;
    return runs && !order.landing ? Aim{.refusal = "Déjà sous le Sablier."} : aim;
}

void begin_hourglass(Cast& cast)
{
    Ailments& ailments = cast.target->ailments;
    // Only a fresh hourglass starts its sum at zero. A renewed one keeps what was already owed, so
    // that close_hourglass still counts it as part of the window.
    if (ailments.hourglass_time <= 0)
        ailments.hourglass_owed = 0;
    ailments.hourglass_time = std::max(cast.seconds(), ailments.hourglass_time);
    ailments.hourglass_by = cast.seat.index;
}

void haste(Cast& cast)
{
    cast.seat.haste.lay(cast.power, cast.seconds());
}

// stasis

Aim at_lowest(Order const& order)
{
    return at_hero(named_or(order, order.seat.fight.lowest()), "Aucun allié debout.");
}

void begin_stasis(Cast& cast)
{
    Ailments& ailments = cast.target->ailments;
    // The longer time holds, but the latest caster becomes the giver whose talents end_stasis
    // reads.
    ailments.stasis_time = std::max(cast.seconds(), ailments.stasis_time);
    ailments.stasis_by = cast.seat.index;
}

// echo and the ultimates that replace it

void begin_echo(Cast& cast)
{
    cast.seat.chronomancer.echo_time = cast.seconds();
}

void begin_loop(Cast& cast)
{
    // For this spell the power is a length of time, as it is for go_back, which looks that far
    // back, and for time_stop, which freezes that long.
    cast.seat.chronomancer.loop_time = cast.power;
}

void go_back(Cast& cast)
{
    for (HeroUnit& hero : cast.fight.standing())
        rewind_hero(cast.seat, hero, cast.power, 1, cast.source());
    cast.seat.cooldowns = {}; // its own begins after this
}

Aim at_moving_enemy(Order const& order)
{
    return order.seat.fight.enemies.empty() ? Aim{.refusal = "Aucun ennemi à figer."} : Aim{};
}

void time_stop(Cast& cast)
{
    freeze_all(cast.fight, cast.power);
}

constexpr SpellRules SPELLS[] = {
    {K::rewind, at_wounded, rewind, show_rewind},
    {K::hourglass, at_debtor, begin_hourglass},
    {K::haste, at_none, haste},
    {K::stasis, at_lowest, begin_stasis},
    {K::echo, at_none, begin_echo},
    {K::return_, at_party, go_back},
    {K::loop, at_none, begin_loop},
    {K::time_stop, at_moving_enemy, time_stop},
};

// Leaves the strike's damage as it is and freezes the enemy in the first place, so there must be
// one.
void fissure(Seat& seat, double&)
{
    chronomancer::freeze(seat.fight, seat.fight.enemies[0], FISSURE_SECONDS);
}

void forget_wave(Seat& seat)
{
    seat.chronomancer.hp_trail.clear();
    seat.chronomancer.trail_clock = 0;
    // Echo times are counted in the wave's fight time, so they mean nothing in the next wave. The
    // echo and loop times do carry over; only wipe() ends them.
    seat.chronomancer.echoes.clear();
}

void wipe(Seat& seat)
{
    forget_wave(seat);
    seat.chronomancer.echo_time = seat.chronomancer.loop_time = 0;
}

void hero_rises(Seat& seat, HeroUnit& hero) // no rewind reaches back before a fall
{
    seat.chronomancer.hp_trail.remove_if([&](HealthTrail const& trail) { return trail.hero.get() == &hero; });
}

void line(Seat& seat, SeatLine& line)
{
    Chronomancer& chronomancer = seat.chronomancer;
    line.number("echo", chronomancer.echo_time);
    line.number("loop", chronomancer.loop_time);
    double const seconds = chronomancer::rewind_seconds(*seat.loadout);
    // One best value per hero stands for the whole trail, and 0 means there is none. Samples of
    // 70, 90 and 60 within reach travel as 90, and the reader rebuilds a trail holding just that.
    std::array<double, MAX_HEROES> best{};
    for (HealthTrail const& trail : chronomancer.hp_trail)
        if (trail.hero)
            best[static_cast<std::size_t>(trail.hero->index)] = best_health(seat, *trail.hero, seconds);
    line.by_hero("trail", best);
    if (!line.reading())
        return;
    chronomancer.hp_trail.clear();
    for (HeroUnit& hero : seat.fight.heroes)
        if (double const health = best[static_cast<std::size_t>(hero.index)]; health > 0) {
            HealthTrail trail{.hero = hero};
            trail.samples.add(health);
            chronomancer.hp_trail.add(trail);
        }
}

} // namespace

constexpr ClassRules chronomancer::RULES{
    .id = ClassId::chronomancer,
    .spells = SPELLS,
    .tick = tick,
    .strike = fissure,
    .wave_begins = forget_wave,
    .hero_rises = hero_rises,
    .wipe = wipe,
    .line = line,
};

void chronomancer::hourglass(Hit& hit)
{
    if (hit.hero.ailments.hourglass_time <= 0)
        return;
    // The whole amount becomes debt and the hit is marked done, so the hero loses nothing now.
    owe(hit.hero, hit.amount);
    hit.done = true;
}

void chronomancer::debt(Heal& heal)
{
    Ailments& ailments = heal.hero.ailments;
    double const paid = std::min(ailments.debt, heal.amount);
    if (paid <= 0)
        return;
    ailments.debt -= paid;
    // The pace is kept, so a part payment shortens the debt: 60 at 10 a second, healed by 30, ends
    // after 3 seconds instead of 6.
    ailments.debt_pace = ailments.debt > 0 ? ailments.debt_pace : 0;
    heal.amount -= paid;
    // A heal of 30 against a debt of 20 goes on with 10. One of 15 is used up here, and is
    // announced here with what it paid.
    heal.done = heal.amount <= 0;
    credit(heal.by, heal.hero, heal.source, paid);
    if (heal.done && heal.announced)
        heal.by.fight.hero_healed(heal.hero.index, paid, heal.crit, heal.by);
}

void chronomancer::echoes(Heal& heal)
{
    Seat& seat = heal.by;
    Combat& fight = seat.fight;
    if (!seat.is(ClassId::chronomancer) || heal.source == ECHO)
        return;
    if (seat.chronomancer.echo_time > 0) {
        // Echoes go by the amount asked, which debt() does not lower, so a heal swallowed by debt
        // still echoes in full.
        double const amount = heal.asked * echo_share(*seat.loadout);
        for (double delay : ECHO_DELAYS)
            queue_echo(seat, heal.hero, delay, amount);
        for (int beside : {heal.hero.index - 1, heal.hero.index + 1})
            if (seat.has(T::echo_wide) && fight.heroes.has(beside))
                queue_echo(seat, fight.heroes[beside], ECHO_DELAYS[1], amount);
    } else if (seat.is(SpecId::echoes)) {
        // The weaker standing echo of this specialisation gives way while echo_time runs; the two
        // do not add up. The loop below is added to either.
        queue_echo(seat, heal.hero, ECHO_DELAYS[0], heal.asked * ECHOES_ECHO_SHARE);
    }
    if (seat.chronomancer.loop_time > 0)
        for (HeroUnit& other : fight.standing())
            if (&other != &heal.hero)
                queue_echo(seat, other, ECHO_DELAYS[0], heal.asked * LOOP_SHARE);
}

// Only one of them runs at a time: a debt waits for the hourglass, and both wait for the stasis.
void chronomancer::pass_time(Combat& fight, HeroUnit& hero, double step)
{
    // The checks for 0 count on run_down stopping exactly there. When one effect ends, the next
    // begins only with the following step.
    Ailments& ailments = hero.ailments;
    if (ailments.stasis_time > 0) {
        run_down(ailments.stasis_time, step);
        if (ailments.stasis_time == 0)
            end_stasis(fight, hero);
    } else if (ailments.hourglass_time > 0) {
        run_down(ailments.hourglass_time, step);
        if (ailments.hourglass_time == 0)
            close_hourglass(fight, hero);
    } else if (ailments.debt > 0) {
        pay_back(fight, hero, step);
    }
}

void chronomancer::pass_haste(Seat& seat, HeroUnit& hero, double step)
{
    if (seat.haste.time > 0 && seat.has(T::haste_regen))
        seat.soothe(hero, HASTE_REGEN_POWER * seat.healing() * step, source_of(SpellId::haste));
}

double chronomancer::cooldown_rate(Seat const& seat)
{
    return seat.haste.time > 0 && seat.has(T::haste_cool) ? HASTE_COOL_RATE : 1;
}

double chronomancer::cast_haste(Seat const& seat)
{
    // Other classes can lay haste on their seat too, as the dragon's warm wind does, hence the
    // class check.
    return seat.is(ClassId::chronomancer) ? seat.haste.now() : 0;
}

void chronomancer::owe(HeroUnit& hero, double damage)
{
    hero.ailments.debt += damage;
    hero.ailments.hourglass_owed += damage;
}

void chronomancer::freeze(Combat& fight, EnemyUnit& enemy, double seconds)
{
    // A boss is slowed instead of frozen, and enemy_frozen is told which of the two it was.
    if (enemy.boss)
        fight.slow(enemy, TIME_STOP_BOSS_SLOW, seconds);
    else
        enemy.freeze_time = std::max(seconds, enemy.freeze_time);
    fight.enemy_frozen(fight.enemies.place_of(enemy), !enemy.boss);
}
