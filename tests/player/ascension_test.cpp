/*
 * Checks the cycle from one run to the next: what a run pays, what survives it, how shards are
 * spent and returned, and how the wave counter moves. Tests load a small JSON record to put a
 * GameState into position, call one of its parts and read the result through others. Keys a record
 * leaves out take their defaults, so it needs to name only what matters to its case.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

namespace {

void load(GameState& state, char const* record)
{
    state.load(Json::parse(record));
}

// Payment goes by best_wave_run and not by wave: the third case stands at 90 but is paid for 100.
// Reaching the minimum exactly is enough. One earlier ascension moves it from 40 to 50, and a run
// begun at wave 31 must reach 41.
TEST(Ascension, pays_by_the_best_wave_of_the_run)
{
    struct Case {
        char const* record;
        int min_wave;
        int shards;
    };
    for (Case const& each : {
             Case{R"({"wave": 39, "best_wave_run": 39})", 40, 0},
             Case{R"({"wave": 40, "best_wave_run": 40})", 40, 8},
             Case{R"({"wave": 90, "best_wave_run": 100})", 40, 31},
             Case{R"({"wave": 40, "best_wave_run": 40, "run_start_wave": 31})", 41, 0},
             Case{R"({"wave": 40, "best_wave_run": 40, "ascensions": 1})", 50, 0},
         }) {
        GameState state{TEST_CLOCK};
        load(state, each.record);
        EXPECT_EQ(state.ascension.ascension_min_wave(), each.min_wave) << each.record;
        EXPECT_EQ(state.ascension.shards_on_ascension(), each.shards) << each.record;
    }
}

TEST(Ascension, begins_the_next_life_with_what_lasts)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"gold": 900, "best_wave_run": 45, "wave": 45, "healer_level": 30, "ascensions": 3,
        "divine": {"head_start": 2}, "relics_owned": ["staff_zeal"], "next_healer_class": "druid",
        "talents": ["heal_chain"], "hero_rows": {"mage": "front"}, "best_wave_ever": 80})");
    EXPECT_EQ(state.ascension.ascend(), 0) << "70 waves are needed by now";

    load(state, R"({"gold": 900, "best_wave_run": 71, "wave": 71, "healer_level": 30, "ascensions": 3, "shards": 5,
        "divine": {"head_start": 2}, "relics_owned": ["staff_zeal"], "next_healer_class": "druid",
        "talents": ["heal_chain"], "hero_rows": {"mage": "front"}, "best_wave_ever": 80})");
    int levels_told = 0;
    // Connected after the load, so the count covers ascend() alone. It must stay 0 although the
    // healer gains levels from the skipped waves.
    auto const on_level = state.events.level_up.connect([&](int) { ++levels_told; });
    EXPECT_EQ(state.ascension.ascend(), 18);

    EXPECT_EQ(state.purse->shards, 23);
    EXPECT_EQ(state.ascension->ascensions, 4);
    // Two ranks of head_start put both counters of the run at 11, while best_wave_ever keeps its
    // 80.
    EXPECT_EQ(state.waves->wave, 11);
    EXPECT_EQ(state.waves->best_wave_run, 11);
    EXPECT_EQ(state.waves->best_wave_ever, 80);
    EXPECT_EQ(state.healer->healer_class, ClassId::druid);
    EXPECT_TRUE(state.talents->talents.empty());
    EXPECT_TRUE(state.relics.has_relic_owned(RelicId::staff_zeal));
    EXPECT_GT(state.healer->healer_level, 1) << "the skipped waves have paid";
    EXPECT_GT(state.purse->gold, 0);
    EXPECT_EQ(levels_told, 0);
}

TEST(Divine, party_ranks_rise_together_and_the_last_node_waits_for_all)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"shards": 1000, "divine": {"party_hp": 100, "party_dps": 100, "party_heal": 99}})");
    // The limit is 100 until party_hp, party_dps and party_heal have reached it together.
    // Party_heal lacks one rank, and buying that rank lifts the limit to 200.
    EXPECT_FALSE(state.divine.buy_divine(DivineId::party_hp));
    EXPECT_TRUE(state.divine.buy_divine(DivineId::party_heal));
    EXPECT_EQ(state.divine.divine_max(DivineId::party_hp), 200);
    EXPECT_FALSE(state.divine.buy_divine(DivineId::eternal));

    load(state, R"({"divine": {"gold": 3, "party_hp": 40}, "shards": 1})");
    EXPECT_DOUBLE_EQ(state.divine.party_boost(DivineId::party_hp), 0.1);
    // Three ranks of gold give back 6 shards and forty of party_hp give back 40, which join the 1
    // in the purse.
    EXPECT_EQ(state.divine.refund_divine(), 6 + 40);
    EXPECT_EQ(state.purse->shards, 47);
}

TEST(Waves, a_wipe_and_a_held_wave_keep_off_bosses)
{
    struct Case {
        char const* record;
        int after_wipe;
    };
    for (Case const& each : {
             Case{R"({"wave": 1})", 1},
             Case{R"({"wave": 37})", 36},
             Case{R"({"wave": 37, "divine": {"second_wind": 1}})", 37},
             Case{R"({"wave": 21, "hold_wave": true})", 19},
         }) {
        GameState state{TEST_CLOCK};
        load(state, each.record);
        // With the hold on, the step back from 21 skips the boss at 20 and ends at 19. Wave 1 is
        // the floor.
        state.waves.register_wipe();
        EXPECT_EQ(state.waves->wave, each.after_wipe) << each.record;
    }

    GameState state{TEST_CLOCK};
    load(state, R"({"wave": 60, "best_wave_run": 60})");
    EXPECT_TRUE(state.waves.set_hold_wave(true));
    EXPECT_EQ(state.waves->wave, 59);
    state.waves.register_wave_cleared(59, 10, 10);
    EXPECT_EQ(state.waves->wave, 59);
    EXPECT_TRUE(state.waves.travel_to_wave(40));
    EXPECT_EQ(state.waves->wave, 39);
    EXPECT_FALSE(state.waves.set_second_wind(false)) << "it was never bought";
}

} // namespace
