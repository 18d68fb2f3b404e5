/*
 * Loads small saves to see what the store owns and offers, then buys on a live game state. Offers
 * follow from the purchases and unlocks in that state, so each purchase changes what is on sale
 * next. purchase() returns an empty text when it succeeds and otherwise the reason for the player.
 */
#include "online/store.h"

#include "tests/player/test_player.h"

#include <gtest/gtest.h>

using P = ProductId;

TEST(Store, has_on_sale_what_the_player_lacks)
{
    struct Case {
        char const* save;
        ProductId id;
        bool owned;
        bool offered;
    };
    // The prosperity pack stands for four single packs. With none of them, only the whole is
    // offered; with one, the rest takes its place; with three, the last is sold singly and the
    // rest is not offered; with all four, the whole counts as owned. Pearls are offered only once
    // artifacts are unlocked.
    for (Case const& each : {
             Case{"{}", P::prosperity_pack, false, true},
             Case{"{}", P::gold_pack, false, false},
             Case{R"({"purchases": ["gold_pack"]})", P::prosperity_pack, false, false},
             Case{R"({"purchases": ["gold_pack"]})", P::prosperity_rest, false, true},
             Case{R"({"purchases": ["xp_pack", "gold_pack", "offline_xp_pack"]})", P::offline_gold_pack, false, true},
             Case{R"({"purchases": ["xp_pack", "gold_pack", "offline_xp_pack"]})", P::prosperity_rest, false, false},
             Case{
                 R"({"purchases": ["xp_pack", "gold_pack", "offline_xp_pack", "offline_gold_pack"]})",
                 P::prosperity_pack, true, false},
             Case{"{}", P::pearls_small, false, false},
             Case{R"({"artifacts_unlocked": true})", P::pearls_small, false, true},
             Case{"{}", P::wishes_pack, false, true},
             Case{R"({"auto_upgrade_unlocked": true})", P::auto_upgrade_pack, true, false},
             Case{R"({"skins_owned": ["bard"]})", P::skin_bard, true, false},
         }) {
        GameState state{TEST_CLOCK};
        state.load(Json::parse(each.save));
        Store const store{state};
        EXPECT_EQ(store.owns(each.id), each.owned) << each.save << to_text(each.id);
        EXPECT_EQ(store.offers(each.id), each.offered) << each.save << to_text(each.id);
    }
}

TEST(Store, grants_a_purchase_once_but_pearls_each_time)
{
    ServerClock clock;
    GameState state{clock};
    Store store{state};
    state.shop.stamp_start();
    EXPECT_TRUE(store.offers(P::starter_pack));
    // Each purchase is made twice and succeeds twice, but the packs give their contents only the
    // first time.
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(store.purchase(P::starter_pack).empty());
        EXPECT_TRUE(store.purchase(P::artifacts_pack).empty());
        EXPECT_TRUE(store.purchase(P::pearls_small).empty());
    }
    EXPECT_EQ(state.purse->shards, 50);
    EXPECT_EQ(state.well->free_wishes, 10);
    // The 300 come once with the packs, and the small purchase adds 200 each of the two times.
    EXPECT_EQ(state.well->pearls, 300 + 2 * 200);
    // Neither was bought by itself; they came with the packs above.
    EXPECT_TRUE(store.owns(P::gambit_pack) && store.owns(P::wardrobe_pack));
    // Pearls leave no trace among the purchases, so nothing stands in the way of buying them
    // again.
    EXPECT_FALSE(state.shop->purchases.has(P::pearls_small));

    EXPECT_TRUE(store.purchase(P::prosperity_rest).empty());
    // Buying the rest is recorded as the whole pack.
    EXPECT_TRUE(state.shop->purchases.has(P::prosperity_pack));

    EXPECT_EQ(store.purchase(P::season_pass).str(), "Le Pass de saison s'achète dès que la connexion revient.");
    // The season pass needs a known time: the purchase that was refused just before succeeds as
    // soon as the clock is anchored. It is then owned without being listed among the lasting
    // purchases.
    clock.anchor(1'790'000'000);
    EXPECT_TRUE(store.purchase(P::season_pass).empty());
    EXPECT_TRUE(store.owns(P::season_pass) && store.skips_ads());
    EXPECT_FALSE(state.shop->purchases.has(P::season_pass));
}
