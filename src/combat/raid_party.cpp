// What the fighters of raids and duos can do, and what binds their healers.
#include "combat/inner.h"

namespace {

using T = FighterTrait;

double duel(Combat& fight)
{
    return fight.random.chance(GUILD_DUELIST_CRIT) ? GUILD_DUELIST_MULT : 1;
}

void shoot(Combat& fight, EnemyUnit& enemy)
{
    // The roll comes last, so a blow on an enemy that is not casting, or that cannot be stopped
    // now, uses up no random number.
    if (enemy.casting && !enemy.sig_casting && !enemy.phase2 && fight.random.chance(GUILD_CROSSBOW_INTERRUPT))
        fight.interrupt(enemy);
}

void kindle(HeroUnit const& hero, EnemyUnit& enemy)
{
    // The worth of one blow, times the ratio, spread over the burn's length: a blow of 100 at a
    // ratio of 0.3 over 6 seconds adds 5 a second.
    double const more = hero.dps * HERO_ATTACK_INTERVAL * GUILD_BURN_RATIO / GUILD_BURN_SECONDS;
    enemy.burn = {GUILD_BURN_SECONDS, std::min(hero.dps * GUILD_BURN_CAP, enemy.burn.now() + more)};
}

} // namespace

void raids::banner(Hit& hit) // however many of them stand
{
    if (!hit.fight.raid.running || hit.hero.skill == T::banner)
        return;
    for (HeroUnit const& hero : hit.fight.heroes)
        if (hero.alive && hero.skill == T::banner) {
            // The first living bearer settles it. With a spare of 0.1 a blow of 100 becomes 90,
            // and stays 90 with three bearers.
            hit.amount *= 1 - GUILD_BANNER_SPARE;
            return;
        }
}

void raids::skill(Blow& blow)
{
    EnemyUnit& enemy = blow.fight.enemies[0];
    switch (blow.hero.skill) {
    case T::duelist: blow.damage *= duel(blow.fight); return;
    case T::executioner: blow.damage *= enemy.health() <= 0.5 ? GUILD_EXECUTE_MULT : 1; return;
    case T::burn: return kindle(blow.hero, enemy);
    case T::crossbow: return shoot(blow.fight, enemy);
    default: return;
    }
}

void raids::burn(Combat& fight, EnemyRef enemy, double step)
{
    if (enemy->burn.time <= 0)
        return;
    run_down(enemy->burn.time, step);
    fight.hurt(enemy, enemy->burn.dps * step, UnitId::burn);
}

HeroUnit* raids::taunt(Combat& fight, HeroLineup const& front)
{
    // Each taunter rolls for himself, in the order of the lineup: at a share of 0.3, two of them
    // draw 0.3 + 0.7 * 0.3 = 51 % of the blows.
    for (HeroUnit& hero : front.now())
        if (hero.skill == T::taunt && fight.random.chance(GUILD_TAUNT_SHARE))
            return &hero;
    return nullptr;
}

bool raids::is_branded(Seat const& seat, HeroUnit const& hero)
{
    return hero.ailments.brand_time > 0 && seat.unit.get() == &hero;
}

void raids::brand(Heal& heal)
{
    heal.done = is_branded(heal.by, heal.hero);
}

void raids::echo(Heal& heal) // by the rule of the day, a heal right after the other healer's is weaker
{
    Combat const& fight = heal.by.fight;
    double const share = fight.duo_active() ? duo_rule(fight.raid.rule).echo : 1;
    if (share == 1)
        return;
    HeroUnit& hero = heal.hero;
    double const now = fight.duo_seconds();
    // Below 0 no healer is noted yet, so a first heal keeps its full amount, as does that of a
    // healer who follows herself.
    bool const by_other = hero.healed_by >= 0 && hero.healed_by != heal.by.index;
    if (by_other && now - hero.healed_at < DUO_ECHO_SECONDS)
        heal.amount *= share;
    // Noted only after the comparison, or each heal would look like a repeat of her own. A
    // weakened heal is noted too.
    hero.healed_by = heal.by.index;
    hero.healed_at = now;
}
