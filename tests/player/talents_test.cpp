/*
 * Checks the rules by which talents are learnt, swapped, forgotten, trimmed and traded, and by
 * which a path is chosen. The tests set up a player with become and then look at what is held and
 * which calls are refused. The numbers fit one point at every second level from 3 on: level 5
 * gives two, level 9 four and level 41 twenty. The order of the talent list counts, since trimming
 * takes from its end.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

using T = TalentId;

TEST(Talents, a_talent_wants_a_point_an_open_spell_its_root_and_no_rival)
{
    struct Case {
        char const* name;
        PlayerIs player;
        T talent;
        bool learnt;
    };
    constexpr ClassId PRIEST = ClassId::priest, WEAVER = ClassId::weaver;
    // Apart from the two cases about points, a refused talent has a point free for it, so the
    // refusal can only come from the rule that the case names.
    Case const cases[] = {
        {"no point before level 3", {PRIEST, 2}, T::heal_chain, false},
        {"the first one", {PRIEST, 3}, T::heal_chain, true},
        {"without its root", {PRIEST, 3}, T::heal_crit, false},
        {"the point is spent", {PRIEST, 3, {}, {T::heal_chain}}, T::heal_crit, false},
        {"on its root", {PRIEST, 5, {}, {T::heal_chain}}, T::heal_crit, true},
        {"beside its rival", {PRIEST, 9, {}, {T::heal_chain, T::heal_crit}}, T::heal_smite, false},
        {"twice", {PRIEST, 9, {}, {T::heal_chain}}, T::heal_chain, false},
        {"of a spell to come", {PRIEST, 3}, T::wave_power, false},
        {"of another class", {PRIEST, 9}, T::thread_long, false},
        {"shared by all classes", {WEAVER, 3}, T::heal_chain, true},
        {"of the tap heal", {WEAVER, 3}, T::tap_cheap, true},
    };
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        GameState state{TEST_CLOCK};
        become(state, c.player);
        EXPECT_EQ(state.talents.learn_talent(c.talent), c.learnt);
    }
}

TEST(Talents, swapping_keeps_the_place_and_forgetting_takes_what_rests_on_it)
{
    GameState state{TEST_CLOCK};
    become(state, {.level = 9, .talents = {T::tap_cheap, T::heal_chain, T::heal_crit, T::renew_long}});
    EXPECT_FALSE(state.talents.swap_talent(T::tap_strong)); // it has no rival to replace
    ASSERT_TRUE(state.talents.swap_talent(T::heal_smite));
    // The new talent stands where its rival heal_crit stood, third and not last, so it is no more
    // likely to be trimmed than before.
    EXPECT_EQ(state.talents->talents, (IdList{T::tap_cheap, T::heal_chain, T::heal_smite, T::renew_long}));
    EXPECT_EQ(state.talents.talent_points_left(), 0);

    // heal_smite rests on heal_chain and goes with it, which frees two points. Forgetting what is
    // not there answers with an empty list.
    EXPECT_EQ(state.talents.forget_talent(T::heal_chain), (std::vector{T::heal_chain, T::heal_smite}));
    EXPECT_EQ(state.talents.talent_points_left(), 2);
    EXPECT_TRUE(state.talents.forget_talent(T::heal_chain).empty());
}

TEST(Talents, a_lower_level_takes_the_last_ones)
{
    GameState state{TEST_CLOCK};
    become(state, {.level = 9, .talents = {T::heal_chain, T::heal_crit, T::tap_cheap, T::tap_strong}});
    // Level 5 has two points for four talents, so the two learnt last have to go.
    state.healer.become(ClassId::priest, 5);
    state.talents.trim_talent_points();
    EXPECT_EQ(state.talents->talents, (IdList{T::heal_chain, T::heal_crit}));
}

TEST(Talents, spare_points_become_shards_once_nothing_can_be_learnt)
{
    GameState state{TEST_CLOCK};
    become(state, {.level = 41});
    EXPECT_TRUE(state.talents.can_learn_any_talent());
    EXPECT_EQ(state.talents.trade_talent_points(1), 0);

    // Nine spells and the tap have two talents each, so twenty points learn all that there is.
    become(state, {.level = 41 + 14});
    for (T id : all_ids<T>())
        state.talents.learn_talent(id);
    // The loop tries every id, but learn_talent refuses rivals and other classes' talents. Level
    // 55 has 27 points, so 7 are left.
    EXPECT_EQ(state.talents->talents.size(), 20);
    EXPECT_EQ(state.talents.tradable_talent_shards(), 2); // for six of the seven that are left
    EXPECT_EQ(state.talents.trade_talent_points(9), 2);
    // Three points make a shard: 7 points give 2 shards and leave 1. Asking for 9 trades only what
    // there is.
    EXPECT_EQ(state.talents.talent_points_left(), 1);
    EXPECT_EQ(state.purse->shards, 2);
    EXPECT_EQ(state.stats[StatId::shards_earned], 2);
    EXPECT_EQ(state.talents.trade_talent_points(1), 0);
}

TEST(Path, a_path_is_chosen_among_those_of_the_class)
{
    GameState state{TEST_CLOCK};
    become(state, {.level = 9});
    EXPECT_FALSE(state.path.choose_specialization(SpecId::sacred));

    become(state, {.level = 10});
    EXPECT_TRUE(state.path.needs_specialization());
    EXPECT_FALSE(state.path.choose_specialization(SpecId::grove));
    EXPECT_TRUE(state.path.choose_specialization(SpecId::sacred));
    EXPECT_FALSE(state.path.choose_specialization(SpecId::sacred));
    EXPECT_TRUE(state.path.choose_specialization(SpecId::divine));
    EXPECT_FALSE(state.path.needs_specialization());

    state.path.leave_closed_path();
    // Only a level below 10 closes the path again, as the next lines show with level 9.
    EXPECT_TRUE(state.path.has_spec(SpecId::divine)); // her level still allows it
    state.healer.become(ClassId::priest, 9);
    state.path.leave_closed_path();
    EXPECT_TRUE(state.path.has_spec(SpecId::none));
}
