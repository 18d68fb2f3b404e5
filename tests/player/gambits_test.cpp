/*
 * Checks how many gambit rules a healer may use and which of them act. Places come from levels, a
 * purchase and ranks of the tree, while a challenge attempt counts by its own levels. Rules are
 * also stored for places that are still closed; they wait there without acting and follow the
 * healer when the class changes.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

TEST(Gambits, places_open_with_levels_packs_and_ranks)
{
    struct Case {
        char const* name;
        char const* record;
        int places;
        // The value 0 means that no further level opens a place.
        int next_level;
    };
    // The pack gives 5 places even at level 1 and leaves no level to wait for; two ranks then make
    // 5 + 2 = 7.
    constexpr Case CASES[] = {
        {"a new healer", R"({})", 1, 36},
        {"level 36", R"({"healer_level": 36})", 2, 42},
        {"level 42", R"({"healer_level": 42})", 3, 0},
        {"a rank of the tree", R"({"divine": {"gambit": 1}})", 2, 36},
        {"the pack", R"({"purchases": ["gambit_pack"]})", 5, 0},
        {"all of it", R"({"purchases": ["gambit_pack"], "divine": {"gambit": 2}})", 7, 0},
    };
    for (Case const& c : CASES) {
        SCOPED_TRACE(c.name);
        GameState state{TEST_CLOCK};
        state.load(Json::parse(c.record));
        EXPECT_EQ(state.gambits.gambit_slot_count(), c.places);
        EXPECT_EQ(state.gambits.next_gambit_slot_level(), c.next_level);
    }
}

TEST(Gambits, an_attempt_at_the_weekly_challenge_opens_its_own_places)
{
    GameState state{TEST_CLOCK};
    state.load(Json::parse(R"({"purchases": ["gambit_pack"], "divine": {"gambit": 2}})"));
    ASSERT_TRUE(state.trial.start_challenge(ClassId::priest));
    EXPECT_EQ(state.gambits.gambit_slot_count(), 0);
    EXPECT_EQ(state.gambits.next_gambit_slot_level(), 30);
    state.healer.become(ClassId::priest, 30);
    EXPECT_EQ(state.gambits.gambit_slot_count(), 1);
}

TEST(Gambits, only_enabled_rules_in_open_places_act)
{
    GameState state{TEST_CLOCK};
    // Level 36 opens two places. The first rule is disabled and the third lies in a closed place,
    // so only the renew rule in the second acts.
    state.load(Json::parse(
        R"({"healer_level": 36, "gambits": [{"enabled": false}, {"spell": "renew"}, {"spell": "wave"}]})"));
    ASSERT_EQ(state.gambits.active_gambits().size(), 1);
    EXPECT_EQ(state.gambits.active_gambits()[0]->spell, SpellId::renew);

    state.gambits.set_gambits_enabled(false);
    EXPECT_TRUE(state.gambits.active_gambits().empty());
}

TEST(Gambits, rules_follow_the_healer_into_another_class)
{
    GameState state{TEST_CLOCK};
    state.healer.become(ClassId::druid, 42);
    EXPECT_EQ(state.gambits.gambit_rule(6).spell, SpellId::bloom); // where the priest has her renewal

    state.gambits.set_gambit(4, {.spell = SpellId::wave});
    GambitRule const fourth = state.gambits.gambit_rule(3);
    // At level 42 three places are open, so indexes 0 to 2 are rewritten and the rule at index 3
    // must stay as it was.
    EXPECT_EQ(state.gambits.apply_suggested_gambits(), 3);
    EXPECT_EQ(state.gambits.gambit_rule(0), state.healer.healer_class_def().suggested_gambits[0]);
    EXPECT_EQ(state.gambits.gambit_rule(3), fourth);
    EXPECT_TRUE(find_class_spell(ClassId::druid, state.gambits.gambit_rule(4).spell));
}
