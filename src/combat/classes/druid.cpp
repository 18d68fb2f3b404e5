/*
 * Lays healing on heroes ahead of time and cashes it in later. A cast goes through a row of
 * SPELLS: the aim picks a target or refuses, and the action heals at once or stores its effect in
 * the seat, on a hero or on an enemy. The pass functions turn those stored powers into healing and
 * damage, step by step. Stacks live on the heroes and not in a seat, so several druids work on one
 * pile.
 */
#include "combat/classes/druid.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "data/classes/druid.h"
#include "player/classes/druid.h"

namespace {

using T = TalentId;
using K = SpellKind;

// Merges with what the hero already bears: stacks add up to this druid's cap, while power and time
// each keep the greater value on their own. A pile at 10 a second with 2 seconds left, given 6 for
// 8 seconds, goes on at 10 for 8 seconds.
void add_bloom(Seat& seat, HeroUnit& hero, double power, double seconds, int count = 1)
{
    if (!hero.alive)
        return;
    Boosts& boosts = hero.boosts;
    boosts.bloom_stacks = std::min(druid::bloom_max_stacks(*seat.loadout), boosts.bloom_stacks + count);
    boosts.bloom_power = std::max(power, boosts.bloom_power);
    boosts.bloom_time = std::max(seconds, boosts.bloom_time);
    boosts.bloom_by = seat.index;

    int all = 0;
    for (HeroUnit const& one : seat.fight.standing())
        all += one.boosts.bloom_stacks;
    seat.fight.count_most(StatId::blooms_peak, all);
}

void add_own_bloom(Seat& seat, HeroUnit& hero) // as her bloom spell would
{
    Spells const& hers = seat.loadout->spells;
    Spell const& bloom = *hers.spell_def(SpellId::bloom);
    add_bloom(seat, hero, hers.spell_power(bloom), hers.spell_duration(bloom));
}

bool blooms(HeroUnit const& hero)
{
    return hero.alive && hero.boosts.bloom_stacks > 0;
}

int bearers(Combat const& fight)
{
    int count = 0;
    for (HeroUnit const& hero : fight.heroes)
        count += blooms(hero);
    return count;
}

void tick(Seat& seat, double step)
{
    Druid& druid = seat.druid;
    bool const storms = druid.shower_time > 0 && seat.has(T::shower_storm);
    // Steps of 0.4 bring the clock to 0.4, 0.8 and 1.2; the third strikes and leaves 0.2 over. The
    // shower is tested before its time runs down, so its last step still counts.
    druid.storm_clock = storms ? druid.storm_clock + step : 0;
    run_down(druid.shower_time, step);
    if (druid.storm_clock < 1)
        return;
    druid.storm_clock -= 1;
    seat.strike(SHOWER_STORM_BLOWS);
}

// bloom

void bloom(Cast& cast)
{
    add_bloom(cast.seat, *cast.target, cast.power, cast.seconds());
}

// Follows the merge in add_bloom with one stack more, so a change there belongs here too. A pile
// of 10 on 2 stacks for 3 seconds holds 60; a bloom of 8 for 6 seconds, with a cap of 3, makes it
// 10 * 3 * 6 = 180, so 120 more goes to landing.
void show_bloom(Order const& order, HealPreview& preview)
{
    HeroUnit const* const hero = at_wounded_over_time(order).hero;
    if (!hero)
        return;
    Boosts const& boosts = hero->boosts;
    int const stacks = std::min(druid::bloom_max_stacks(*order.seat.loadout), boosts.bloom_stacks + 1);
    double const seconds = std::max(order.seconds(), boosts.bloom_time);
    double const after = std::max(order.power, boosts.bloom_power) * stacks * seconds;
    double const more = std::max(0.0, after - druid::bloom_left(*hero));
    preview[*hero] = {.amount = landing(*hero, more), .seconds = seconds};
}

// shower

void shower(Cast& cast)
{
    Seat& seat = cast.seat;
    seat.druid.shower_time = cast.seconds();
    seat.druid.shower_power = cast.power;
    if (!seat.has(T::shower_dew))
        return;
    double const cost = cast.fight.spell_cost_now(cast.spell, seat.index); // paid right after this
    double const dew = SHOWER_DEW_MANA * bearers(cast.fight);
    // The ceiling is raised by the cost still to be paid, or dew on a nearly full pool would be
    // lost. With a maximum of 100, 95 now, a cost of 20 and 10 of dew, she goes to 105 and ends at
    // 85, not 80.
    seat.mana = std::min(seat.loadout->healer.max_mana() + cost, seat.mana + dew);
}

// bark

void lay_bark(HeroUnit& hero, double share, double seconds)
{
    if (hero.alive)
        hero.boosts.bark.lay(share, seconds);
}

void bark(Cast& cast)
{
    lay_bark(*cast.target, cast.power, cast.seconds());
}

void show_bark(Order const& order, HealPreview& preview)
{
    if (HeroUnit const* const hero = at_front(order).hero)
        preview[*hero].bark = std::max(order.power, hero->boosts.bark.now());
}

// entangle

Aim at_free_enemy(Order const& order)
{
    return order.seat.fight.enemies.empty() ? Aim{.refusal = "Aucun ennemi à retenir."} : Aim{};
}

double danger(EnemyUnit const& enemy) // whoever is held already comes last
{
    // Scaled down and not left out, so a held enemy can still be caught when no free one is left:
    // 50 a second counts as 0.05, behind a free enemy with 1.
    return enemy.dps * (enemy.root.time > 0 ? 0.001 : 1);
}

EnemyUnit* most_dangerous(Combat& fight, EnemyRefs const& but)
{
    EnemyUnit* worst = nullptr;
    for (EnemyUnit& enemy : fight.enemies)
        if (!but.has(enemy) && (!worst || danger(enemy) > danger(*worst)))
            worst = &enemy;
    return worst;
}

void entangle(Cast& cast)
{
    Seat& seat = cast.seat;
    double const feed = seat.has(T::entangle_drain) ? ENTANGLE_DRAIN_POWER * seat.healing() : 0;
    // A blow divided by the time between blows gives damage per second, which pass_roots
    // multiplies by its step.
    double const prick =
        seat.has(T::entangle_thorns) ? ENTANGLE_THORNS_BLOWS * seat.blow() / HERO_ATTACK_INTERVAL : 0;
    EnemyRefs caught;
    for (int left = seat.is(SpecId::root) ? ENTANGLE_ROOT_TARGETS : 1; left > 0; --left) {
        EnemyUnit* const enemy = most_dangerous(cast.fight, caught);
        if (!enemy)
            return;
        cast.fight.slow(*enemy, 1, cast.power);
        // The longer time wins, but thorns, healing and owner are overwritten: a root with 8
        // seconds left, cast anew for 6, keeps its 8 and works for the new caster.
        enemy->root = {std::max(cast.power, enemy->root.time), prick, seat.index};
        enemy->root_heal = feed;
        int const place = cast.fight.enemies.place_of(*enemy);
        // Only the first catch is reported, so this has to stand before caught grows.
        cast.reported = caught.empty() ? place : cast.reported;
        caught.add(*enemy);
        cast.fight.enemy_held(place, !enemy->boss);
    }
}

// burst and the ultimates that replace it

Aim at_blooms(Order const& order)
{
    return bearers(order.seat.fight) > 0 ? Aim{} : Aim{.refusal = "Aucune Floraison à faire éclore."};
}

void burst(Cast& cast)
{
    Seat& seat = cast.seat;
    int opened = 0;
    for (HeroUnit& hero : cast.fight.standing()) {
        if (!blooms(hero))
            continue;
        // The order matters: bloom_left would be 0 after the clearing, and a fertile stack laid
        // before it would be wiped with the old ones.
        double const harvest = druid::bloom_left(hero) * cast.power;
        opened += druid::clear_blooms(hero);
        seat.heal(hero, harvest, cast.source());
        if (seat.has(T::burst_fertile))
            add_own_bloom(seat, hero);
    }
    // One strike for the whole burst, after the loop: stacks of 3 and 2 on two heroes give 5 times
    // the blows of one.
    if (seat.has(T::burst_wild))
        seat.strike(BURST_WILD_BLOWS * opened);
}

void forest(Cast& cast)
{
    for (HeroUnit& hero : cast.fight.standing())
        add_bloom(cast.seat, hero, cast.power, cast.seconds(), FOREST_BLOOMS);
}

void brambles(Cast& cast)
{
    for (HeroUnit& hero : cast.fight.standing()) {
        cast.seat.heal(hero, cast.power, cast.source());
        add_own_bloom(cast.seat, hero);
    }
    judge_enemies(cast.seat);
}

void oak(Cast& cast)
{
    for (HeroUnit& hero : cast.fight.standing()) {
        cast.seat.heal(hero, cast.power, cast.source());
        lay_bark(hero, BARK_THICK_RATIO, cast.seconds());
    }
}

constexpr SpellRules SPELLS[] = {
    {K::bloom, at_wounded_over_time, bloom, show_bloom},
    {K::shower, at_party, shower},
    {K::bark, at_front, bark, show_bark},
    {K::entangle, at_free_enemy, entangle},
    {K::burst, at_blooms, burst},
    {K::forest, at_party, forest},
    {K::brambles, at_party, brambles},
    {K::oak, at_party, oak},
};

void vines(Seat& seat, double&)
{
    seat.fight.slow(seat.fight.enemies[0], VINES_SLOW, VINES_SECONDS);
}

void line(Seat& seat, SeatLine& line)
{
    line.number("shower", seat.druid.shower_time);
    line.number("shower_power", seat.druid.shower_power);
}

} // namespace

constexpr ClassRules druid::RULES{
    .id = ClassId::druid, .spells = SPELLS, .tick = tick, .strike = vines, .line = line};

void druid::bark(Hit& hit)
{
    // Read before spare takes its cut, so the thorns answer the whole blow: 200 struck returns 200
    // times the ratio, however thick the bark.
    double const whole = hit.amount;
    double const cut = hit.hero.boosts.bark.now();
    hit.spare(cut, source_of(SpellId::bark));
    Seat& first = hit.fight.healers[0];
    if (cut > 0 && hit.announced && first.has(T::bark_thorns) && !hit.fight.enemies.empty())
        first.hurt(hit.fight.enemies[0], whole * BARK_THORNS_RATIO);
}

// A harvest that nobody casts. The talent may be anyone's, but the seat in bloom_by does the
// healing, and the blooms count at full worth, without the factor that burst applies. Health
// exactly at the danger ratio does not set it off.
void druid::seed(Combat& fight, HeroUnit& hero)
{
    if (!blooms(hero) || hero.health() >= SEED_DANGER_RATIO || !fight.anyone_has(T::bloom_seed))
        return;
    double const harvest = bloom_left(hero);
    clear_blooms(hero);
    fight.seat_at(hero.boosts.bloom_by).heal(hero, harvest, source_of(SpellId::seed));
}

void druid::pass_shower(Seat& seat, HeroUnit& hero, double step)
{
    double const more = blooms(hero) ? 1 + SHOWER_BLOOM_BONUS : 1;
    if (seat.druid.shower_time > 0)
        seat.soothe(hero, seat.druid.shower_power * more * step, source_of(SpellId::shower));
}

void druid::pass_blooms(Combat& fight, HeroUnit& hero, double step)
{
    if (!blooms(hero))
        return;
    Seat& seat = fight.seat_at(hero.boosts.bloom_by);
    Seat const& first = fight.healers[0];
    Source const source = source_of(SpellId::bloom);
    // Worked out before the stacks can be cleared, as the pollen below still needs it. Power 5 on
    // 3 stacks gives 15 a second, so 3 in a step of 0.2.
    double const each_second = hero.boosts.bloom_power * hero.boosts.bloom_stacks;
    seat.soothe(hero, each_second * step, source);
    if (first.is(SpecId::bramble) && !fight.enemies.empty()) // what they would heal, also on a hero in full health
        seat.hurt(fight.enemies[0], each_second * step * BRAMBLE_DAMAGE_RATIO);

    run_down(hero.boosts.bloom_time, step);
    // The clearing sits inside the test: it runs only once the time is out, and only a pile that
    // still held stacks goes on to scatter pollen.
    if (hero.boosts.bloom_time > 0 || clear_blooms(hero) == 0 || !first.has(T::bloom_pollen))
        return;
    for (HeroUnit& other : fight.standing())
        seat.soothe(other, each_second * POLLEN_RATIO, source);
}

void druid::pass_roots(Combat& fight, EnemyRef enemy, double step)
{
    if (enemy->root.time <= 0)
        return;
    run_down(enemy->root.time, step);
    Drain const root = enemy->root;
    double const feed = enemy->root_heal * step;
    Seat& seat = fight.seat_at(root.by);
    for (HeroUnit& hero : fight.standing())
        seat.soothe(hero, feed, source_of(SpellId::entangle));
    seat.hurt(enemy, root.dps * step);
}

double druid::vigor(Combat const& fight, HeroUnit const& hero)
{
    return hero.boosts.bark.time > 0 && fight.anyone_has(T::bark_vigor) ? BARK_VIGOR_BONUS : 0;
}

double druid::bloom_left(HeroUnit const& hero)
{
    return hero.boosts.bloom_power * hero.boosts.bloom_stacks * hero.boosts.bloom_time;
}

int druid::clear_blooms(HeroUnit& hero)
{
    // The owner stays in bloom_by, because seed asks for it after the clearing.
    hero.boosts.bloom_power = hero.boosts.bloom_time = 0;
    return std::exchange(hero.boosts.bloom_stacks, 0);
}
