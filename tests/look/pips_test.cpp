/*
 * Checks how a row of pips is drawn by counting quads, and how wide rank pips get.
 */
#include "look/pips.h"

#include "tests/stage/test_stage.h"

TEST(Pips, stand_apart_up_to_twenty_four)
{
    struct Case {
        int total;
        int lit;
        int ghost;
        std::size_t quads;
    };
    // Up to 24 each pip is a quad, even if more are lit than exist. From 25 on it is one bar; when
    // full, nothing is left for the next ones.
    for (Case const& one : {
             Case{0, 0, 0, 1}, // at least one
             Case{24, 30, 2, 24},
             Case{25, 7, 2, 3}, // track, next ones, done ones
             Case{25, 25, 9, 2},
         }) {
        TestStage stage{
            [&](Box& screen) { screen.column().add<PipBar>().show(one.total, one.lit, one.ghost); },
            {720, 100},
            &night()};
        EXPECT_EQ(stage.quads(), one.quads) << one.total;
    }
}

TEST(Pips, five_ranks_make_a_bar)
{
    for (auto const& [rank, width] : {std::pair{1, 9.0f}, {5, 18.0f}, {7, 34.0f}})
        EXPECT_EQ(RankPips::width_for(rank), width);
}
