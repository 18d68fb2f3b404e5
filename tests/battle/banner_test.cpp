/*
 * Follows one banner through time: a great announcement goes before news that was told earlier but
 * can wait, and the waiting news gets its turn afterwards.
 */
#include "battle/banner.h"
#include "look/inks.h"
#include "tests/stage/test_stage.h"

TEST(Banner, great_news_cut_each_other_and_smaller_news_wait)
{
    TestStage stage{{}, {720, 1280}, &night()};
    Banner banner{stage};
    stage.show([&](Box& screen) { banner.show(screen, {0, 100, 720, 400}); });
    banner.announce_next("Niveau 7 !", {}, Ink::gold); // told just before the wave that brought it
    banner.announce("Victoire !", "+12 or", Ink::gold, Grade::S);
    stage.pass(0.2f);
    EXPECT_TRUE(stage.shows("S"));
    // Now 2.2 s in, the victory still stands; at 3.7 s it has given way.
    stage.pass(2);
    EXPECT_TRUE(stage.shows("Victoire !"));
    EXPECT_FALSE(stage.shows("Niveau 7 !"));
    stage.pass(1.5f);
    EXPECT_FALSE(stage.shows("Victoire !"));
    EXPECT_TRUE(stage.shows("Niveau 7 !"));
    banner.dismiss();
    // Time for the dismissed news to fade out.
    stage.pass(0.6f);
    EXPECT_FALSE(stage.shows("Niveau 7 !"));
}
