// What may strike once in the middle of a wave: an enemy in frenzy, one that hunts the healer, a cloud of poison.
#include "combat/inner.h"

#include "data/quests.h"

namespace {

void begin(Combat& fight, FightEventRow const& event)
{
    if (event.id == FightEvent::miasma) {
        for (HeroUnit& hero : fight.standing())
            fight.afflict(hero, Threat::poison, event.duration);
        fight.say(event.toast);
        return fight.event_started(event.id, -1);
    }
    // With no enemy standing the event is lost: pass_event has already taken it out of
    // inner.event, so nothing retries it until schedule_event draws another.
    if (fight.enemies.empty())
        return;
    int const place = fight.random.pick(fight.enemies.size());
    EnemyUnit& enemy = fight.enemies[place];
    (event.id == FightEvent::frenzy ? enemy.enraged : enemy.focus) = event.duration;
    fight.say(event.toast, enemy_name(enemy.name()));
    fight.event_started(event.id, place);
}

} // namespace

void schedule_event(Combat& fight)
{
    Combat::Inner& inner = *fight.inner;
    // Cleared before the early returns, so an event that the last wave left unstruck cannot carry
    // over into a boss fight or a wave without luck.
    inner.event = FightEvent::none;
    if (fight.player.waves.is_boss_fight(fight.current_wave) || !fight.random.chance(EVENT_CHANCE))
        return;
    List<FightEvent, ID_COUNT<FightEvent>> fitting;
    for (FightEventRow const& event : fight_events())
        if (event.min_wave <= fight.current_wave)
            fitting.add(event.id);
    if (fitting.empty())
        return;
    inner.event = fitting[fight.random.pick(fitting.size())];
    inner.event_clock = fight.random.between(EVENT_DELAY_MIN, EVENT_DELAY_MAX);
}

void pass_event(Combat& fight, double seconds)
{
    Combat::Inner& inner = *fight.inner;
    if (inner.event == FightEvent::none)
        return;
    inner.event_clock -= seconds;
    // The exchange empties inner.event before begin runs. The event therefore strikes once, and an
    // event that somebody schedules while begin is at work is not wiped out afterwards.
    if (inner.event_clock <= 0)
        begin(fight, *find_fight_event(std::exchange(inner.event, FightEvent::none)));
}
