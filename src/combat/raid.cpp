// How raids and duos begin, what their clocks bring, and how they end.
#include "combat/inner.h"

namespace {

// The brand

void brand_healer(Combat& fight)
{
    HeroLineup healers;
    for (HeroUnit& hero : fight.standing())
        if (hero.is_healer())
            healers.add(hero);
    // With a single healer standing nobody else could heal the branded one, so no brand is set.
    if (healers.size() < 2)
        return;
    HeroUnit& hero = *one_of(fight, healers);
    hero.ailments.brand_time = RAID_BRAND_SECONDS;
    Text const in_duo = "Marque sur %s : seul l'autre soigneur peut le soigner !";
    Text const in_raid = "Marque du Colosse sur %s : seul un autre soigneur peut le soigner !";
    fight.say(fight.raid.duo ? in_duo : in_raid, name_of(hero));
}

void pass_brand(Combat& fight, double seconds)
{
    if (fight.raid.duo && !duo_rule(fight.raid.rule).brand)
        return;
    double& clock = fight.inner->brand_clock;
    clock -= seconds;
    if (clock > 0)
        return;
    // Wound up before the brand is tried, so a try that finds too few healers waits a full
    // interval for the next.
    clock = fight.raid.duo ? DUO_BRAND_INTERVAL : RAID_BRAND_INTERVAL;
    brand_healer(fight);
}

// The sweep

void eye_weakest(Combat& fight)
{
    HeroUnit* weakest = nullptr;
    // Health is compared in points, not as a share: a fighter with 250 of 250 is chosen over one
    // with 300 of 1000. On a tie the first one stays.
    for (HeroUnit& hero : fight.standing())
        if (!hero.is_healer() && (!weakest || hero.hp < weakest->hp))
            weakest = &hero;
    if (!weakest)
        return;
    fight.inner->swept = *weakest;
    // The hero's mark and the clock start out equal, and pass_sweep then copies the clock into the
    // mark to keep them in step.
    weakest->ailments.sweep_time = fight.inner->sweep_clock = RAID_SWEEP_WINDUP;
    fight.sweep_started(weakest->index);
    fight.say("Le Colosse prépare un Balayage sur %s : soignez-le vite !", name_of(*weakest));
}

void sweep(Combat& fight, HeroUnit& hero)
{
    // Let go before the early return, so even a sweep whose target has died makes room for the
    // next one to be eyed.
    fight.inner->swept = {};
    if (!hero.alive || fight.enemies.empty())
        return;
    double const climbed = 1 + RAID_CLIMB_DPS * raids::climb(fight);
    double const rage = fight.enemies[0].phase2 ? BOSS_PHASE_DAMAGE : 1;
    double const damage = cast_hit(fight, hero, RAID_SWEEP_RATIO * climbed * rage);
    fight.hurt(hero, {.amount = damage, .announced = true});
}

void pass_sweep(Combat& fight, double seconds)
{
    HeroUnit* const eyed = fight.inner->swept.get();
    double& clock = fight.inner->sweep_clock;
    clock -= seconds;
    if (eyed && eyed->alive)
        eyed->ailments.sweep_time = std::max(0.0, clock);
    if (clock > 0)
        return;
    // One clock serves both the pause and the wind-up. After a strike this interval stands. When
    // eye_weakest finds a target it replaces the interval with the wind-up, and when it finds none
    // the full interval passes before another look.
    clock = RAID_SWEEP_INTERVAL;
    if (eyed)
        sweep(fight, *eyed);
    else
        eye_weakest(fight);
}

// The enemies

double party_hp(Combat const& fight)
{
    double sum = 0;
    for (HeroUnit const& hero : fight.heroes)
        sum += hero.max_hp;
    return sum;
}

double party_dps(Combat const& fight) // with what the fighters' skills are worth
{
    double sum = 0;
    for (HeroUnit const& hero : fight.heroes)
        sum += hero.dps * guild_fighter_worth(hero.skill);
    return sum;
}

void spawn_monster(Combat& fight)
{
    Enemy const& row = raid_monster();
    double const levels = raids::climb(fight);
    double const healers = static_cast<double>(fight.healers.size());
    // The health is what the party deals in RAID_MONSTER_SECONDS, scaled by the row and the climb.
    // The damage works the same way from the party's health, with one bonus share for each healer
    // beyond the first: three healers give 1 + 2 * RAID_HEALER_DPS_BONUS.
    double const hp = party_dps(fight) * RAID_MONSTER_SECONDS * row.hp * (1 + RAID_CLIMB_HP * levels);
    double const dps = party_hp(fight) / RAID_KILL_SECONDS * (1 + RAID_HEALER_DPS_BONUS * (healers - 1)) * row.dps *
        (1 + RAID_CLIMB_DPS * levels);
    add_enemy(fight, make_enemy(fight, row, std::max(1.0, hp), dps, true));
}

// The party can clear a stage in a set time, and would fall to it without heals in another.
void spawn_duo_stage(Combat& fight)
{
    int const stage = fight.current_wave;
    bool const boss = duo_boss_stage(stage);
    DuoStage const rows = duo_stage(fight.raid.day, stage, duo_rule(fight.raid.rule).extra);
    double hp = 0;
    double dps = 0;
    for (Enemy const* row : rows) {
        hp += row->hp;
        dps += row->dps;
    }
    // The stage's total is split by the rows' own numbers: rows with hp 1 and 3 get a quarter and
    // three quarters of it. More enemies in a stage thus share the same total and don't raise it.
    double const hp_share = party_dps(fight) * (boss ? DUO_BOSS_SECONDS : DUO_STAGE_SECONDS) / hp;
    double const dps_share = party_hp(fight) / DUO_KILL_SECONDS / dps;
    for (Enemy const* row : rows)
        add_enemy(fight, make_enemy(fight, *row, std::max(1.0, row->hp * hp_share), row->dps * dps_share, boss));
}

void begin_stage(Combat& fight)
{
    clear_enemies(fight);
    if (fight.raid.duo)
        spawn_duo_stage(fight);
    else
        spawn_monster(fight);
    fight.enemies_changed();
    if (!fight.over()) // unless somebody who heard of it has stopped the fight
        fight.wave_started(fight.current_wave);
}

RaidResult result_of(Combat const& fight, bool won, bool held)
{
    RaidResult result;
    result.won = won;
    result.held = held;
    result.duo = fight.raid.duo;
    // Time spent, not time left: a raid of 300 seconds with 40 left gives 260.
    result.seconds = fight.raid.seconds - fight.raid_left;
    // An empty field counts as nothing left. Otherwise only the first enemy is measured, even if a
    // duo stage has several.
    result.monster_left = fight.enemies.empty() ? 0 : std::clamp(fight.enemies[0].health(), 0.0, 1.0);
    result.damage = fight.wave_meter.damage;
    result.stage = fight.raid.duo ? fight.current_wave : 0;
    for (Seat const& seat : fight.healers)
        result.healing.push_back(seat.raid_healing);
    for (HeroUnit const& hero : fight.heroes)
        result.fighters_alive += hero.alive && !hero.is_healer();
    return result;
}

} // namespace

// Shared by begin and the mirror, so it sets up the ticket, the clocks and an empty field but
// neither party nor enemies.
void raids::load(Combat& fight, RaidConfig const& config)
{
    fight.raid = config;
    fight.raid.running = true;
    fight.raid_left = config.seconds;
    fight.inner->brand_clock = RAID_BRAND_FIRST;
    fight.inner->sweep_clock = RAID_SWEEP_FIRST;
    fight.inner->swept = {};
    clear_field(fight);
    fight.current_wave = 1;
    fight.fight_level = std::max(1, config.level);
    fight.wave_event = config.duo ? duo_event(duo_rule(config.rule)) : WaveEvent{};
    begin_clocks(fight);
}

void raids::begin(Combat& fight, RaidConfig const& config)
{
    load(fight, config);
    // The party has to stand before the stage begins, because the enemies' health and damage are
    // worked out from its numbers.
    build_party(fight);
    begin_stage(fight);
    fight.party_rebuilt();
}

void raids::pass(Combat& fight, double seconds)
{
    if (!fight.raid.running)
        return;
    run_down(fight.raid_left, seconds);
    // finish empties fight.raid, so the brand and the sweep must not run after it in the same
    // step.
    if (fight.raid_left == 0)
        return finish(fight, false, true);
    pass_brand(fight, seconds);
    if (!fight.raid.duo)
        pass_sweep(fight, seconds);
}

void raids::stage_is_won(Combat& fight)
{
    if (!fight.raid.duo)
        return finish(fight, true, false);
    // The fallen are raised only after a boss stage. After other stages they stay down.
    if (duo_boss_stage(fight.current_wave))
        for (HeroUnit& hero : fight.heroes.now())
            if (!hero.alive)
                fight.revive(hero, DUO_BOSS_REVIVE);
    // The fight may have been stopped during the revivals, and then no further stage may begin.
    if (fight.over())
        return;
    ++fight.current_wave;
    begin_stage(fight);
}

void raids::finish(Combat& fight, bool won, bool held)
{
    // Taken first, because the lines below wipe the raid, its time and the enemies that the result
    // is read from. raid_finished comes last, when the fight is idle and cleared.
    RaidResult const result = result_of(fight, won, held);
    fight.state = Combat::State::IDLE;
    for (Seat& seat : fight.healers)
        cancel_cast(seat);
    fight.raid = {};
    fight.raid_left = 0;
    clear_enemies(fight);
    fight.enemies_changed();
    fight.raid_finished(result);
}

double raids::ramp(Combat const& fight)
{
    return fight.duo_active() ? duo_ramp(fight.duo_seconds(), duo_rule(fight.raid.rule)) : 1;
}

double raids::climb(Combat const& fight)
{
    std::vector<int> levels;
    for (RaidFighter const& fighter : fight.raid.fighters)
        levels.push_back(fighter.level);
    // A fight of level 12 against a team level of 9 climbs by 3. A team above the fight's level
    // gets 0, so enemies are never weakened by it.
    return std::max(0, fight.fight_level - raid_team_level(levels));
}

void Combat::set_local_healer(std::string id, GameState const& numbers, std::string name)
{
    healers[0].id = std::move(id);
    healers[0].display_name = std::move(name);
    // Only the address is kept, so the numbers must live as long as the seat points to them.
    healers[0].loadout = &numbers;
}

void Combat::start_raid(RaidConfig const& config)
{
    state = State::IDLE; // whoever is still at work finds the fight over
    // The config is copied into the task, as the caller's own may be gone by the time it runs.
    when_done(*this, [this, config] { raids::begin(*this, config); });
}
