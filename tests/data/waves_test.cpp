/*
 * Holds the formulas for waves, zones and weeks to numbers worked out beforehand. The tests walk
 * small tables, with rows on both sides of a border where a rule changes, so a new balance shows
 * up as a wrong row. Negative or huge input must end in a sensible value, since such numbers are
 * asked for as well.
 */
#include "base/date.h"
#include "data/waves.h"
#include "data/weeks.h"

#include <gtest/gtest.h>

TEST(Waves, strength_of_an_enemy)
{
    struct Case {
        int wave;
        ZoneId zone;
        bool early;
        double hp;
        double dps;
    };
    // Without a zone the wave's own counts: wave 101 lies in the castle, which is 1.25 times as
    // strong (200 / 160). Naming the forest takes that away: 9.806525e7 / 1.25 = 7.84522e7.
    constexpr Case CASES[] = {
        {1, ZoneId::none, true, 136, 1.8}, // the first waves are soft ...
        {30, ZoneId::none, true, 6435.81, 23.43609},
        {41, ZoneId::none, true, 30221.36, 78.39905},
        {1, ZoneId::none, false, 160, 3}, // ... but not in a dungeon
        {1, ZoneId::castle, false, 200, 3.75},
        {101, ZoneId::none, true, 9.806525e+07, 13091.97}, // the castle
        {101, ZoneId::forest, true, 7.84522e+07, 10473.58},
    };
    for (Case const& c : CASES) {
        // Compares the ratio with 1, so one tolerance serves 136 and 98 million alike.
        EXPECT_NEAR(enemy_hp(c.wave, c.zone, c.early) / c.hp, 1, 1e-6) << c.wave << to_text(c.zone);
        EXPECT_NEAR(enemy_dps(c.wave, c.zone, c.early) / c.dps, 1, 1e-6) << c.wave << to_text(c.zone);
    }
}

TEST(Waves, number_of_enemies)
{
    // A boss, as at 20 and 340, stands alone; the others grow from two to four.
    for (auto [wave, count] : {std::pair{1, 2}, {4, 2}, {5, 3}, {8, 3}, {9, 4}, {19, 4}, {20, 1}, {21, 4}, {340, 1}})
        EXPECT_EQ(enemies_in_wave(wave), count) << wave;
}

TEST(Waves, gold_never_falls)
{
    EXPECT_NEAR(gold_per_enemy(1), 35, 1e-9);
    EXPECT_EQ(gold_per_enemy(0), gold_per_enemy(1));
    for (int wave = 2; wave <= 60; ++wave) {
        // Waves 24 to 33 pay exactly the same, hence the strict comparison.
        bool const plateau = wave >= 25 && wave <= 33;
        EXPECT_EQ(gold_per_enemy(wave) == gold_per_enemy(wave - 1), plateau) << wave;
        EXPECT_GE(gold_per_enemy(wave), gold_per_enemy(wave - 1)) << wave;
    }
    // A skipped boss wave pays ten times the gold of one enemy, a common one what it pays when
    // fought.
    EXPECT_NEAR(skipped_wave_gold(40), 10 * gold_per_enemy(40), 1e-6);
    EXPECT_EQ(skipped_wave_gold(39), wave_gold(39));
}

TEST(Waves, ascension)
{
    constexpr int NEEDED[] = {40, 50, 60, 70, 80, 90, 100, 110, 120, 130, 140, 145, 150, 155, 160, 160};
    for (int made = 0; made < 16; ++made)
        EXPECT_EQ(ascension_wave(made), NEEDED[made]) << made;
    EXPECT_EQ(ascension_wave(-3), 40);
    EXPECT_EQ(ascension_wave(1'000'000'000), 160);

    // The estimate does not add up the table above, which would give 1760 for 16. It goes on in
    // tens, 40 + 50 + ... + 190 = 1840, and then adds 200 each time.
    for (auto [count, waves] : {std::pair{-1, 0}, {0, 0}, {1, 40}, {3, 150}, {16, 1840}, {17, 2040}, {18, 2240}})
        EXPECT_EQ(ascension_waves_estimate(count), waves) << count;
    // At 200 apiece the sum passes the range of 32 bits and must not turn negative.
    EXPECT_GT(ascension_waves_estimate(1'000'000'000), 0);

    for (auto [wave, shards] : {std::pair{-5, 0}, {9, 0}, {40, 8}, {100, 31}, {160, 64}})
        EXPECT_EQ(ascension_base_shards(wave), shards) << wave;
}

TEST(Zones, by_wave)
{
    using enum ZoneId;
    for (auto [wave, zone] :
         {std::pair{-5, meadow},
          {0, meadow},
          {20, meadow},
          {21, forest},
          {101, castle},
          {280, forge},
          {281, crystal},
          {100'000, crystal}})
        EXPECT_EQ(zone_for_wave(wave).id, zone) << wave;
    EXPECT_EQ(zone_after(20)->id, forest);
    // The last zone has no end and so no successor.
    EXPECT_EQ(zone_after(281), nullptr);
}

TEST(Weeks, begin_on_monday)
{
    // 1 January 1970 was a Thursday, so week 0 has only four days.
    constexpr double MONDAY = 4 * DAY_SECONDS; // the first one of 1970
    EXPECT_EQ(week_number(0), 0);
    EXPECT_EQ(week_number(MONDAY - 1), 0);
    EXPECT_EQ(week_number(MONDAY), 1);
    EXPECT_EQ(week_start(1), MONDAY);
    EXPECT_EQ(week_number(week_start(2974)), 2974);
    // 1e300 fits no integer, and converting it unchecked would be undefined.
    EXPECT_GE(week_number(1e300), 0);
}

TEST(Weeks, names)
{
    EXPECT_EQ(week_id(2974), "W2974");
    EXPECT_EQ(week_of_id("W12"), 12);
    // The whole text must match. -1 marks a wrong id, as 0 is a real week.
    for (char const* wrong : {"", "W", "w12", "12", "W1.5", "W-3", "W12 ", "W99999999999"})
        EXPECT_EQ(week_of_id(wrong), -1) << wrong;
}
