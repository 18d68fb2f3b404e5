/*
 * Checks rank_pearls against a table: in a field of 100, place 10 still earns 30 pearls, while
 * places 11 and 0 get 15.
 */
#include "data/pearls.h"

#include <gtest/gtest.h>

TEST(Pearls, by_place_on_a_board)
{
    struct Case {
        int rank;
        int players;
        int pearls;
    };
    constexpr Case CASES[] = {
        {1, 20, 60},  {2, 20, 50},   {3, 20, 40},   {4, 20, 15}, // the top tenth holds two
        {4, 100, 30}, {10, 100, 30}, {11, 100, 15}, {0, 100, 15},
    };
    for (Case const& c : CASES)
        EXPECT_EQ(rank_pearls(c.rank, c.players), c.pearls) << c.rank << " of " << c.players;
}
