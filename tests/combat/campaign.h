// A player's own waves, as the fight leads from one to the next. Chances fall out so that nothing rare happens.
#pragma once

#include "combat/inner.h"
#include "data/weeks.h"
#include "tests/player/test_player.h"

struct Campaign {
    ServerClock clock;
    GameState state{clock};
    Combat fight{state};

    explicit Campaign(std::string const& record, int week = 2974)
    {
        clock.anchor(week_start(week) + 3600);
        state.load(Json::parse(record));
        state.gambits.set_gambits_enabled(false);
        start();
    }
    void start()
    {
        fight.random.script(std::vector<double>(10000, 0.99));
        fight.start();
        for (EnemyUnit& enemy : fight.enemies)
            enemy.dps = 0;
    }
    void win()
    {
        while (!fight.over())
            fight.hurt(fight.enemies[0], 1e18, UnitId::none);
    }
    void pass(double seconds) // of the fight
    {
        for (double left = seconds; left > 1e-9; left -= 0.1)
            fight.advance(0.1 / state.settings.combat_speed());
    }
};

// An attempt at the weekly challenge that waits to be resumed.
inline std::string attempt_with(std::string const& fields, int week = 2974)
{
    std::string const id = '"' + week_id(week) + '"';
    return R"({"challenge": {"week": )" + id + R"(, "format": 2}, "trial_paused": {"week": )" + id + ", " + fields +
        "}}";
}
