/*
 * Pins the hash and the seeded dice to fixed results, and checks that scripted rolls go before
 * seeded ones.
 */
#include "base/hash.h"
#include "base/random.h"

#include <gtest/gtest.h>

// Saves, quests and stages rest on these numbers: they may never change.
TEST(StableHash, gives_the_same_numbers_everywhere)
{
    EXPECT_EQ(stable_hash(""), 2872998923u);
    EXPECT_EQ(stable_hash("duo:2974:3"), 2255138485u);
    EXPECT_EQ(stable_hash("élite"), 2066403087u);
}

TEST(StableHash, its_lowest_bit_follows_no_pattern)
{
    int odd = 0;
    int changes = 0;
    for (int i = 1; i < 200; ++i) {
        odd += static_cast<int>(stable_hash("stage:" + std::to_string(i)) % 2);
        changes += stable_hash("stage:" + std::to_string(i)) % 2 != stable_hash("stage:" + std::to_string(i - 1)) % 2;
    }
    // 199 texts are hashed, so a fair lowest bit is odd about 100 times and changes about as
    // often.
    EXPECT_NEAR(odd, 100, 25);
    EXPECT_NEAR(changes, 100, 25);
}

TEST(Random, gives_the_same_rolls_everywhere)
{
    Random chance{42};
    EXPECT_EQ(chance.roll(), 0.7415648787718233);
    EXPECT_EQ(chance.pick(1000), 159);
    EXPECT_DOUBLE_EQ(chance.between(-5, 5), -2.213988697448613);
}

TEST(Random, scripted_rolls_come_first)
{
    Random chance{42};
    chance.script({0.25, 0.999});
    EXPECT_TRUE(chance.chance(0.3));
    // A pick scales the roll: 0.999 * 6 is 5.994, cut to 5.
    EXPECT_EQ(chance.pick(6), 5);
    // The scripted rolls used up none of the seed's own.
    EXPECT_EQ(chance.roll(), Random{42}.roll());
}
