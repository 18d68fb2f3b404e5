// The shop: what is owned is no longer for sale.
#include "tests/screens/test_game.h"

TEST(Shop, an_offer_that_is_owned_is_gone)
{
    TestGame game{{1920, 1080}, R"({"started_at": 1789990000})"};
    game.clock.anchor(1'790'000'000);
    game.game().go.open(SHOP_PAGE);
    game.pass(0.3f);
    EXPECT_TRUE(game.state.lessons->starter_seen);
    EXPECT_TRUE(game.stage.shows("Pour bien commencer"));
    game.tap("5,99 €"); // the starter pack, which holds the first of the packs that are for ever
    EXPECT_FALSE(game.stage.shows("Pour bien commencer"));
    EXPECT_FALSE(game.stage.shows("Pack Gambits") && !game.stage.shows("Déjà acquis"));
    EXPECT_TRUE(game.state.shop.owns(ProductId::gambit_pack));
    EXPECT_EQ(game.state.purse->shards, 50);
}

TEST(Shop, a_skin_costs_pearls_or_money)
{
    TestGame game{{720, 1280}, R"({"artifacts_unlocked": true, "pearls": 301})"};
    game.game().go.open(SHOP_PAGE);
    game.pass(0.3f);
    game.tap("300 perles"); // the first one, of the priestess
    EXPECT_TRUE(game.state.looks.wears_skin(ClassId::priest));
    EXPECT_EQ(game.state.well->pearls, 1);
    game.tap("300 perles"); // now of the druid
    EXPECT_FALSE(game.state.looks.skin_owned(ClassId::druid));
    EXPECT_TRUE(game.game().toasts.waits("Il vous manque 299 perles de lune."));
}

TEST(Shop, leads_back_to_where_the_page_before_it_was_opened)
{
    TestGame game{{720, 1280}, R"({"healer_level": 20, "artifacts_unlocked": true})"};
    Navigation& go = game.game().go;
    for (Page const* home : {&FIGHT_PAGE, &CAMP_PAGE}) {
        go.open(*home);
        go.visit(Place::den);
        game.pass(0.3f);
        game.tap("Plus de perles · Boutique");
        ASSERT_EQ(go.page(), SHOP_PAGE);
        game.stage.back();
        EXPECT_EQ(go.page(), *home);
    }
}
