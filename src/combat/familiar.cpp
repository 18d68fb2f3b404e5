// The familiar that came along. It acts by chance: as a wave begins, on a clock of its own, and when something
// happens to the party.
#include "combat/boons.h"
#include "combat/inner.h"

#include "data/familiars.h"

namespace {

bool has_luck(Combat& fight, FamiliarEffect const& effect, int hero = -1)
{
    // A chance of zero is turned away before the draw, so a familiar without this effect uses up
    // no random number.
    if (effect.chance <= 0 || !fight.random.chance(effect.chance))
        return false;
    fight.familiar_acted(effect.id, hero);
    return true;
}

void skip_wave(Combat& fight, int wave)
{
    // when_done may run this later than it was asked for. If by then the fight is over, another
    // wave has come or no enemy is left, the skip is dropped.
    if (fight.over() || fight.current_wave != wave || fight.enemies.empty())
        return;
    clear_enemies(fight);
    fight.enemies_changed();
    fight.say("Minuit fait passer la vague %d !", wave);
    if (!fight.over())
        wave_is_won(fight);
}

void rush(Combat& fight)
{
    fight.familiar_rush_time = FAMILIAR_RUSH_SECONDS;
    fight.say("Le renard file : le combat va deux fois plus vite !");
}

void shield_party(Combat& fight, double share)
{
    for (HeroUnit& hero : fight.standing())
        fight.healers[0].shield(hero, hero.max_hp * share, Source::familiar);
}

void breathe_fire(Combat& fight, double share)
{
    // A blow can remove enemies, so each reference is tested just before its own turn and not once
    // for the whole list.
    for (EnemyRef enemy : fight.enemies_from_last())
        if (enemy)
            fight.hurt(enemy, enemy->max_hp * share, UnitId::none);
}

// Only the kinds that act on the clock have a case here. Treasure, skip, key and revive are rolled
// by the functions below, each at its own moment.
void act(Combat& fight, FamiliarKind kind, double power)
{
    switch (kind) {
    case FamiliarKind::rush: return rush(fight);
    case FamiliarKind::mana: return boons::refill(fight.healers[0], power, Source::familiar);
    case FamiliarKind::shield: return shield_party(fight, power);
    case FamiliarKind::breath: return breathe_fire(fight, power);
    default: return;
    }
}

} // namespace

bool familiar_acts(Combat& fight, FamiliarKind kind, int hero)
{
    return has_luck(fight, fight.player.familiars.familiar_effect(kind), hero);
}

void familiar_begins_wave(Combat& fight)
{
    int const wave = fight.current_wave;
    // Reset ahead of the boss check, so a boss wave neither inherits the treasure gold of the wave
    // before nor finds the puppy already spent.
    fight.familiar_treasure = fight.inner->puppy_used = false;
    if (fight.player.waves.is_boss_fight(wave))
        return;
    if (familiar_acts(fight, FamiliarKind::treasure)) {
        fight.familiar_treasure = true;
        fight.say("La mimique ouvre grand son couvercle : vague trésor, son or ×%d !", FAMILIAR_TREASURE_GOLD);
    }
    if (familiar_acts(fight, FamiliarKind::skip))
        when_done(fight, [&fight, wave] { skip_wave(fight, wave); });
}

void familiar_finds_key(Combat& fight) // it tells only of a key that could be kept
{
    FamiliarEffect const effect = fight.player.familiars.familiar_effect(FamiliarKind::key);
    // has_luck is not used here because it would report familiar_acted before the key is known to
    // be granted. The grant comes last, so it is tried only after a lucky draw.
    if (effect.chance <= 0 || !fight.random.chance(effect.chance) || !fight.player.dungeon.grant_familiar_key())
        return;
    fight.familiar_acted(effect.id, -1);
    fight.say("Le lapin a déterré une clé de donjon !");
}

void familiar_guards(Combat& fight, HeroUnit& fallen) // one hero a wave, and none whom the phoenix raises
{
    bool& used = fight.inner->puppy_used;
    if (used || fallen.alive || fallen.phoenix_time > 0)
        return;
    // A failed draw leaves used false, so the next hero to fall in the same wave gets a draw of
    // his own.
    used = familiar_acts(fight, FamiliarKind::revive, fallen.index);
    fallen.pup_time = used ? FAMILIAR_REVIVE_DELAY : 0;
}

void pass_familiar(Combat& fight, double seconds)
{
    run_down(fight.familiar_rush_time, seconds);
    Familiars const& familiars = fight.player.familiars;
    Familiar const* const along = familiars.familiar_plays() ? familiars.familiar_along_def() : nullptr;
    if (!along || along->every <= 0)
        return;
    double& clock = fight.inner->familiar_clock;
    clock += seconds;
    if (clock < along->every)
        return;
    // The period is subtracted, not the clock zeroed, so the excess counts towards the next turn:
    // with a period of 10, a clock at 10.3 goes on from 0.3. It is spent even if the draw below
    // fails.
    clock -= along->every;
    FamiliarEffect const effect = familiars.familiar_effect(along->kind);
    if (has_luck(fight, effect))
        act(fight, along->kind, effect.power);
}

// True means that the puppy has this hero in hand, whether the delay still runs or has just ended
// with the revival.
bool lift_by_puppy(Combat& fight, HeroUnit& hero, double seconds)
{
    if (hero.alive || hero.pup_time <= 0)
        return false;
    run_down(hero.pup_time, seconds);
    if (hero.pup_time > 0)
        return true;
    fight.revive(hero, FAMILIAR_REVIVE_RATIO);
    fight.say(about(hero, "Le chiot vous relève !", "Le chiot relève %s !"), name_of(hero));
    return true;
}
