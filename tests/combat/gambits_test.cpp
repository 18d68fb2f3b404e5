/*
 * Checks how gambit rules, each a condition, a threshold and a spell in a numbered slot, turn into
 * casts. run_gambits goes through the slots in order and starts the first cast that is not
 * refused. The tests switch gambits on, shape the heroes' health and ailments, call run_gambits by
 * hand, and then read the healer's running cast or the count from gambit_casts.
 */
#include "tests/combat/campaign.h"
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

TEST(Gambits, casts_are_counted_by_what_a_rule_asks)
{
    Campaign game{R"({"healer_level": 41})"};
    Combat& fight = game.fight;
    // Runs one rule once. Cooldowns are cleared before and the cast is cancelled after, or the
    // next call would be refused and not counted. Gambits are on for this one run only.
    auto const cast_by = [&](GambitRule const& rule) {
        game.state.gambits.set_gambits_enabled(true);
        game.state.gambits.set_gambit(0, rule);
        fight.healers[0].cooldowns = {};
        run_gambits(fight);
        fight.cancel_cast();
        game.state.gambits.set_gambits_enabled(false);
    };
    using C = GambitCondition;
    // The same condition and spell with another threshold is another rule, so the two are counted
    // apart: 2 and 1 below.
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
    // Cast with a threshold of 20 and asked for with 0, yet counted: this condition does not use
    // its threshold, so it does not tell rules apart.
    cast_by({.condition = C::ally_scarabs, .threshold = 20, .spell = SpellId::shield});
    EXPECT_EQ(fight.gambit_casts({.condition = C::ally_scarabs, .threshold = 0, .spell = SpellId::shield}), 1);
}

// Three heroes at 90, 55 and 65 % of their health, the second in front.
TEST(Gambits, a_rule_names_the_hero_it_has_found)
{
    using A = Ailments;
    using C = GambitCondition;
    // Both lie outside the hero indexes 0 to 2, so a cast that names nobody differs from no cast
    // at all.
    constexpr int SPELL_PICKS = -1;
    constexpr int NO_CAST = -2;
    struct Case {
        C condition;
        // The hp conditions are strict: at 55 % a threshold of 55 does not hold and 60 does. For
        // wounded_at_least it is a number of heroes, and the one at 90 % does not count.
        int threshold;
        // A pointer to member lets one table set different timers; null leaves the heroes without
        // ailments.
        double A::*ailment; // on the first and the last, for so many seconds
        double first;
        double last;
        int target;
    };
    // clang-format off
    constexpr Case CASES[] = {
        {C::ally_hp_below,    55, nullptr,          0, 0, NO_CAST},
        {C::ally_hp_below,    60, nullptr,          0, 0, 1},
        {C::front_hp_below,   70, nullptr,          0, 0, 1},
        {C::wounded_at_least,  2, nullptr,          0, 0, SPELL_PICKS},
        {C::wounded_at_least,  3, nullptr,          0, 0, NO_CAST},
        {C::ally_poisoned,     0, &A::poison_time,  9, 5, 0}, // the first, not the most urgent
        {C::ally_bombed,       0, &A::bomb_time,    9, 5, 2},
        {C::ally_antiheal,     0, &A::wound_time,   0, 5, 2},
        {C::ally_marked,       0, &A::mark_time,    3, 5, 2}, // the first has a shield
        {C::ally_cursed,       0, &A::mark_time,    3, 5, NO_CAST},
        {C::enemy_casting,     0, nullptr,          0, 0, NO_CAST},
        {C::mana_above,      100, nullptr,          0, 0, SPELL_PICKS},
    };
    // clang-format on
    for (Case const& c : CASES) {
        SCOPED_TRACE(std::string{to_text(c.condition)} + " " + std::to_string(c.threshold));
        TestFight fight{{.heroes = {{.hp = 900}, {.hp = 550, .row = PartyRow::front}, {.hp = 650}}}};
        fight->player.gambits.set_gambits_enabled(true);
        fight->player.gambits.set_gambit(0, {true, c.condition, c.threshold, SpellId::heal});
        // One point of shield is enough for ally_marked to pass over him, though his mark has less
        // time left.
        fight.hero(0).shield.amount = 1;
        if (c.ailment) {
            fight.hero(0).ailments.*c.ailment = c.first;
            fight.hero(2).ailments.*c.ailment = c.last;
        }
        run_gambits(*fight);
        RunningCast const& cast = fight.healer(0).casting;
        // A null target means that the rule left the choice to the spell. The value counts only
        // while she is casting.
        int const named = cast.target ? cast.target->index : SPELL_PICKS;
        EXPECT_EQ(fight.healer(0).is_casting() ? named : NO_CAST, c.target);
    }
}

TEST(Gambits, a_refused_rule_lets_the_next_try)
{
    using C = GambitCondition;
    TestFight fight{{.healers = {{.level = 41}}, .heroes = {{.hp = 100}}}};
    GambitRule const cleanse{true, C::ally_hp_below, 50, SpellId::cleanse}; // he has no ailment
    GambitRule const heal{true, C::ally_hp_below, 50, SpellId::heal};
    fight->player.gambits.set_gambits_enabled(true);
    fight->player.gambits.set_gambit(0, cleanse);
    fight->player.gambits.set_gambit(1, heal);
    // Both conditions hold at 10 % health, so only the stun keeps her from casting.
    fight.healer(0).unit->ailments.stun_time = 5;
    run_gambits(*fight);
    EXPECT_FALSE(fight.healer(0).is_casting());
    fight.healer(0).unit->ailments.stun_time = 0;
    run_gambits(*fight);
    EXPECT_EQ(fight.healer(0).casting.spell, SpellId::heal);
    run_gambits(*fight); // she casts already
    EXPECT_EQ(fight->gambit_casts(heal), 1);
    // A refused attempt is not counted, even though the cleanse rule was tried first.
    EXPECT_EQ(fight->gambit_casts(cleanse), 0);
}
