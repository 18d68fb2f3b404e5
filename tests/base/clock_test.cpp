/*
 * Checks the conversion between dates and Unix seconds, the zone offset around a change to summer
 * time, and a clock that is set and moved by hand.
 */
#include "base/date.h"
#include "base/device_clock.h"

#include <cmath>
#include <gtest/gtest.h>

TEST(Date, there_and_back)
{
    Date const leap{2024, 2, 29, 23, 59, 58};
    EXPECT_EQ(unix_seconds_at(leap), 1709251198);
    // The fraction is cut off, not rounded up into March.
    EXPECT_EQ(date_at(1709251198.9), leap);
    EXPECT_EQ(date_at(-1), (Date{1969, 12, 31, 23, 59, 59}));
    for (Date const& never :
         {Date{2023, 2, 29}, Date{2024, 13, 1}, Date{2024, 257, 1}, Date{2024, 1, 0}, Date{2024, 1, 1, 24},
          Date{2024, 1, 1, 1, -1}})
        EXPECT_EQ(unix_seconds_at(never), -1);
    EXPECT_EQ(date_at(INFINITY).year, 9999);
    EXPECT_EQ(date_at(NAN).year, 1970);
}

TEST(DeviceClock, knows_when_summer_time_began)
{
    // POSIX counts zones westwards, so CET-1 is one hour ahead of UTC.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    constexpr double CHANGE = 1806195600; // 28 March 2027, 1:00 UTC
    EXPECT_EQ(DEVICE_CLOCK.zone_seconds(CHANGE - 1), 3600);
    EXPECT_EQ(DEVICE_CLOCK.zone_seconds(CHANGE), 7200);
    unsetenv("TZ");
    tzset();
}

TEST(DeviceClock, a_test_moves_it_by_hand)
{
    DeviceClock clock;
    std::int64_t const real = clock.milliseconds();
    EXPECT_GE(clock.milliseconds(), real);
    EXPECT_GT(clock.unix_seconds(), 1.7e9);

    clock.set(1000, 7200);
    clock.advance(1.5);
    EXPECT_EQ(clock.unix_seconds(), 1001.5);
    // The milliseconds count only what was advanced, 1.5 s, and not the 1000 s that were set.
    EXPECT_EQ(clock.milliseconds(), 1500);
    EXPECT_EQ(clock.zone_seconds(), 7200);
}
