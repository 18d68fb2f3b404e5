/*
 * Feeds a Detail with steady streams of pictures and watches its share fall at 12 a second, stop
 * at 0.5, and return to 1 after a long quick stretch.
 */
#include "stage/detail.h"

#include <gtest/gtest.h>

namespace {

float after(Detail& detail, float seconds, int pictures_a_second)
{
    for (int i = 0; i < static_cast<int>(seconds * static_cast<float>(pictures_a_second)); ++i)
        detail.frame(1 / static_cast<float>(pictures_a_second), 0.5f);
    return detail.share();
}

} // namespace

TEST(Detail, follows_what_the_machine_can_draw)
{
    Detail detail;
    EXPECT_EQ(after(detail, 60, 23), 1);
    EXPECT_LT(after(detail, 2, 12), 1);
    EXPECT_EQ(after(detail, 20, 12), 0.5f) << "letters must stay readable";
    EXPECT_EQ(after(detail, 30, 60), 0.5f) << "too early: it would swing to and fro";
    EXPECT_EQ(after(detail, 5000, 60), 1);
}

TEST(Detail, a_single_slow_picture_changes_nothing)
{
    Detail detail;
    // Twenty slow pictures, each followed by three seconds of quick ones, must not add up to a
    // lower share.
    for (int i = 0; i < 20; ++i) {
        detail.frame(0.25f, 0.5f);
        EXPECT_EQ(after(detail, 3, 60), 1);
    }
}
