// A raid as the server runs it: four fighters and some healers. Chances fall out so that nothing rare happens.
#pragma once

#include "combat/inner.h"
#include "combat/raid_events.h"
#include "combat/snapshot.h"
#include "tests/player/test_player.h"

// The level goes into the config alone: the third number of the fighters stays 10, whatever level
// is asked for.
inline RaidConfig a_raid(int level = 10)
{
    using F = FighterId;
    RaidConfig config;
    config.fighters = {{1, F::duelliste, 10}, {2, F::bourreau, 10}, {3, F::arbaletrier, 10}, {4, F::rempart, 10}};
    config.level = level;
    return config;
}

inline RaidConfig a_duo(DuoRuleId rule)
{
    RaidConfig config = a_raid();
    config.duo = true;
    config.seconds = DUO_MAX_SECONDS;
    config.rule = rule;
    // A fixed day, so that whatever is chosen by the day comes out the same in each run.
    config.day = "2031-05-04";
    return config;
}

// Members are built in the order of their declaration, so server and states must stand before
// fight, which is built from server. Each GameState sits behind a unique_ptr: its address holds
// while states grows, and fight is handed a reference to it.
struct TestRaid {
    explicit TestRaid(std::vector<ClassId> const& classes, RaidConfig const& config = a_raid())
    {
        for (ClassId id : classes) {
            GameState& state = *states.emplace_back(std::make_unique<GameState>(RaidLoadout{id, 25}));
            std::string const name = "player" + std::to_string(states.size());
            if (states.size() == 1)
                fight.set_local_healer(name, state, name);
            else
                fight.add_healer(state);
            // Takes the last healer of the list, so this must follow directly on the call that put
            // her there.
            fight.healers.back().id = fight.healers.back().display_name = name;
        }
        // Must come before start_raid, so that rolls made at the start are scripted too.
        fight.random.script(std::vector<double>(100000, 0.99));
        fight.start_raid(config);
    }

    void pass(double seconds)
    {
        // Ten times 0.1 taken from 1.0 leaves about 1e-16, not 0; without the margin one second
        // would take eleven steps. A rest shorter than a step still costs a whole one: 0.25 passes
        // 0.3 seconds.
        for (double left = seconds; left > 1e-9; left -= 0.1)
            fight.advance(0.1);
    }
    void calm() // nobody strikes
    {
        // Reaches only those who are in the fight now. Whoever joins later strikes with his own
        // strength until this is called again.
        for (HeroUnit& hero : fight.heroes)
            hero.dps = 0;
        for (EnemyUnit& enemy : fight.enemies) {
            enemy.dps = 0;
            enemy.ability = AbilityId::none;
        }
    }
    double party_hp() const
    {
        // Adds up max_hp, so wounds taken in the fight do not change the sum.
        double sum = 0;
        for (HeroUnit const& hero : fight.heroes)
            sum += hero.max_hp;
        return sum;
    }

    GameState server{RaidLoadout{}};
    std::vector<std::unique_ptr<GameState>> states;
    Combat fight{server};
};

// As it travels to the mirrors.
inline std::string snapshot(TestRaid& raid, RaidEvents& events)
{
    // The braces are set by hand. The writer puts its fields into text between them, and the
    // events follow as one more field of the same object.
    std::string text = "{";
    Fields fields = Fields::writer(text);
    write_snapshot(raid.fight, fields);
    Json happened = events.take();
    fields("events", happened);
    return text + "}";
}
