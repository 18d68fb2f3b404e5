#include "tests/combat/campaign.h"

#include <gtest/gtest.h>

TEST(Gambits, casts_are_counted_by_what_a_rule_asks)
{
    Campaign game{R"({"healer_level": 41})"};
    Combat& fight = game.fight;
    auto const cast_by = [&](GambitRule const& rule) {
        game.state.gambits.set_gambits_enabled(true);
        game.state.gambits.set_gambit(0, rule);
        fight.healers[0].cooldowns = {};
        run_gambits(fight);
        fight.cancel_cast();
        game.state.gambits.set_gambits_enabled(false);
    };
    using C = GambitCondition;
    GambitRule const below_half{.condition = C::ally_hp_below, .threshold = 50, .spell = SpellId::shield};
    GambitRule const below_most{.condition = C::ally_hp_below, .threshold = 80, .spell = SpellId::shield};
    cast_by(below_half);
    EXPECT_EQ(fight.gambit_casts(below_half), 0); // nobody is that low

    fight.heroes[0].hp = fight.heroes[0].max_hp * 0.4;
    cast_by(below_half);
    cast_by(below_half);
    cast_by(below_most);
    EXPECT_EQ(fight.gambit_casts(below_half), 2);
    EXPECT_EQ(fight.gambit_casts(below_most), 1);

    fight.heroes[0].ailments.scarab_time = 5;
    cast_by({.condition = C::ally_scarabs, .threshold = 20, .spell = SpellId::shield});
    EXPECT_EQ(fight.gambit_casts({.condition = C::ally_scarabs, .threshold = 0, .spell = SpellId::shield}), 1);
}
