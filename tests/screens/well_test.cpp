// Wishes, their wheel, and the collection.
#include "screens/well/wheel.h"
#include "tests/screens/test_game.h"

// Each landing time is bracketed by 0.03 seconds on both sides, so a change to the light's pace
// shows here. The light starts on cell 0 and still takes 1.97 seconds to land there, since it goes
// once around first. Further cells add about 0.076 seconds apiece: (3.72 - 1.97) / 23.
TEST(Wheel, the_light_runs_once_around_and_stops_on_what_was_drawn)
{
    struct Case {
        int target;
        float seconds; // until it lands
    };
    constexpr int CELLS = 24;
    for (Case const& each : {Case{0, 1.97f}, Case{9, 2.65f}, Case{CELLS - 1, 3.72f}}) {
        SCOPED_TRACE(each.target);
        EXPECT_EQ(wheel_light(CELLS, each.target, 0).cell, 0);
        EXPECT_FALSE(wheel_light(CELLS, each.target, each.seconds - 0.03f).landed);
        EXPECT_TRUE(wheel_light(CELLS, each.target, each.seconds + 0.03f).landed);
        // The light is on its target a moment before landed turns true, so the cell alone does not
        // tell that the wheel has ended.
        EXPECT_EQ(wheel_light(CELLS, each.target, each.seconds - 0.1f).cell, each.target);
        EXPECT_EQ(wheel_light(CELLS, each.target, 60).cell, each.target);
    }
}

TEST(Well, opens_for_shards_and_gives_back_what_it_kept)
{
    TestGame game{{720, 1280}, R"({"shards": 120, "pearls_banked": 40})"};
    game.game().go.open(WELL_PAGE);
    game.pass(0.3f);
    EXPECT_TRUE(game.state.lessons->well_unlock_seen);
    game.tap("Ouvrir le puits (100 éclats d'âme)");
    game.tap("Oui");
    EXPECT_EQ(game.state.purse->shards, 20);
    // The 40 banked pearls and 300 more.
    EXPECT_EQ(game.state.well->pearls, 340);
    EXPECT_TRUE(game.stage.shows("Collection : 0 / 24"));
}

TEST(Well, a_wish_is_paid_once_and_its_wheel_can_be_skipped)
{
    // 75 pearls pay for a wish at 30 and then one at 40, which leaves 5.
    TestGame game{{720, 1280}, R"({"artifacts_unlocked": true, "pearls": 75})"};
    game.game().go.open(WELL_PAGE);
    game.pass(0.3f);
    game.tap("Faire un vœu · 30 perles");
    // The price is taken at the tap, while the wheel still hides what was drawn.
    EXPECT_EQ(game.state.well->pearls, 45);
    EXPECT_TRUE(game.stage.shows("Touchez pour passer."));
    EXPECT_FALSE(game.stage.shows("Vœu exaucé !"));
    EXPECT_TRUE(game.stage.shows("Collection : 0 / 24")) << "the page behind would tell before the wheel";
    game.stage.tap(Point{20, 20}); // beside the card
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("Vœu exaucé !"));
    EXPECT_TRUE(game.stage.shows("Collection : 1 / 24"));
    EXPECT_TRUE(game.stage.shows("Nouveau !"));

    game.tap("Encore un vœu · 40 perles sur 45");
    EXPECT_TRUE(game.stage.shows("Touchez pour passer."));
    // Longer than the 3.72 seconds the light needs to reach the last of 24 cells.
    game.pass(5); // it ends by itself
    EXPECT_TRUE(game.stage.shows("5 perles de lune"));
    game.tap("Continuer");
    EXPECT_FALSE(game.stage.shows("Vœu exaucé !"));
    EXPECT_TRUE(game.stage.shows("Encore 45 perles pour un vœu."));
    EXPECT_EQ(game.state.stats[StatId::wishes], 2);
}

TEST(Well, whoever_skips_the_wheel_with_two_taps_pays_for_no_other_wish)
{
    TestGame game{{720, 1280}, R"({"artifacts_unlocked": true, "pearls": 200})"};
    game.game().go.open(WELL_PAGE);
    game.pass(0.3f);
    game.tap("Faire un vœu · 30 perles");
    game.pass(5);
    // The place is looked up while the button is shown, because the wheel is in front during the
    // taps below.
    Point const again = game.stage.at("Encore un vœu · 40 perles sur 170");
    game.stage.tap(again);
    game.pass(0.5f);
    EXPECT_EQ(game.state.well->pearls, 130);
    // The first tap skips the wheel, half a second into its run. The second falls where the button
    // for another wish was, and must not take from the 130 pearls left (200 - 30 - 40).
    for (int tap = 0; tap < 2; ++tap)
        game.stage.tap(again);
    EXPECT_TRUE(game.stage.shows("Vœu exaucé !"));
    EXPECT_EQ(game.state.well->pearls, 130);
}

TEST(Well, pearls_for_an_advertisement_come_once_a_day)
{
    TestGame game{{720, 1280}, R"({"artifacts_unlocked": true})"};
    game.game().go.open(WELL_PAGE);
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("Les perles du jour arrivent dès que la connexion revient."));
    // Before this the page knows no date and promises the pearls for later; an anchored clock lets
    // it offer them.
    game.clock.anchor(1'790'000'000);
    game.pass(0.3f);
    game.tap("+10 perles · Pub");
    EXPECT_EQ(game.state.well->pearls, 0); // while it plays
    game.pass(1.6f);
    EXPECT_EQ(game.state.well->pearls, 10);
    EXPECT_FALSE(game.stage.shows("+10 perles · Pub"));
}
