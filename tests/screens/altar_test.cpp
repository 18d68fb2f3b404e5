// What the altar sells, and the end of a life.
#include "screens/altar/divine_offer.h"
#include "screens/board/ranks.h"
#include "screens/upgrade_offers.h"
#include "tests/player/test_player.h"
#include "tests/screens/test_game.h"

TEST(Offers, one_press_buys_what_the_purse_pays)
{
    struct Case {
        double purse;
        int wanted;
        int count;
        double cost;
    };
    // A cost of 0 marks the end of what is sold: pieces 0 to 4 ahead cost 10 each, and there is no
    // sixth.
    Offer const offer{.price = {"10", Coin::gold, true}, .cost_at = [](int ahead) { return ahead < 5 ? 10 : 0; }};
    for (Case const& each : {
             Case{1000, 1, 1, 10}, Case{35, 10, 3, 30}, // the fourth is too dear
             Case{1000, 0, 5, 50},                      // there are no more
             Case{5, 10, 1, 10},                        // the button says what one costs
         }) {
        // A wanted count of 0 means as many as can be had. The count is at least 1 even when the
        // purse holds only 5, so a plan does not prove that it can be paid: its cost must still be
        // held against the purse.
        Purchase const purchase = plan_purchase(offer, each.purse, each.wanted);
        EXPECT_EQ(purchase.count, each.count);
        EXPECT_EQ(purchase.cost, each.cost);
    }
}

TEST(Offers, tell_what_they_bring_and_when_they_open_or_are_complete)
{
    speak(LanguageId::fr);
    struct Case {
        char const* save;
        std::function<Offer(GameState&)> of;
        char const* price;
        char const* detail; // begins
    };
    auto const attribute = [](HealerUpgradeId id) {
        // The id is captured by value, since the inner function outlives the call that made it.
        return [id](GameState& state) { return attribute_offer(state, *find_upgrade(id)); };
    };
    auto const node = [](DivineId id) {
        return [id](GameState& state) { return divine_offer(state, *find_divine(id)); };
    };
    // The 6 % is part of the step that is shown too: 21.2 is 20 with 6 % on top, and 0.53 is 0.5
    // with it.
    constexpr char const* SHELL = R"({"artifacts_unlocked": true, "artifacts": {"clarity": 0}})"; // all mana +6 %
    // Where nothing can be bought, the price holds a word instead of a number: the level that
    // opens it, that it is closed, or that it is complete.
    for (Case const& each : {
             Case{SHELL, attribute(HealerUpgradeId::mana), "50", "148 mana max · +21,2 par niveau"},
             Case{SHELL, attribute(HealerUpgradeId::regen), "Niv. 2", "7,4 mana/s · +0,53 par niveau"},
             Case{"{}", attribute(HealerUpgradeId::cdr), "Niv. 6", "Recharges normales"},
             Case{
                 R"({"healer_level": 9, "healer_upgrades": {"cdr": 15}})", attribute(HealerUpgradeId::cdr), "Maximum",
                 "Recharges -"},
             Case{"{}", node(DivineId::eternal), "Fermé", "S'ouvre quand tout l'arbre"},
             Case{R"({"divine": {"party_hp": 100}})", node(DivineId::party_hp), "Palier atteint", "PV du groupe"},
             Case{R"({"divine": {"fifth_slot": 1}})", node(DivineId::fifth_slot), "Maximum", "Acquis"},
             Case{R"({"shards": 3})", node(DivineId::gold), "1", "Or +0"},
         }) {
        GameState state{TEST_CLOCK};
        state.load(Json::parse(each.save));
        Offer const offer = each.of(state);
        EXPECT_EQ(offer.price.words.str(), each.price);
        EXPECT_EQ(offer.detail.str().find(each.detail), 0u) << offer.detail.str();
    }
}

TEST(Altar, ends_a_life_and_begins_the_next_as_another_class)
{
    TestGame game{
        {720, 1280}, R"({"healer_level": 20, "gold": 5000, "wave": 45, "best_wave_run": 45, "best_wave_ever": 45})"};
    game.game().go.open(ASCENSION_PAGE);
    game.pass(0.3f);
    game.tap("Druide");
    EXPECT_EQ(game.state.ascension.upcoming_healer_class(), ClassId::druid);
    // Read before the ascension, because the dialog names this number and the purse must hold
    // exactly it afterwards.
    int const gain = game.state.ascension.shards_on_ascension();
    ASSERT_GT(gain, 0);
    game.stage.tap(game.stage.find("ascend")->rect().middle());
    game.pass(0.3f);
    ASSERT_TRUE(game.game().dialogs.any());
    std::string const yes = fill("Ascension · +%d éclat%s", {gain, plural(gain)});
    Widget* answer = nullptr; // the dialog's, not the page's
    // The page has a button with the same words. Climbing from "Pas maintenant", which stands in
    // the dialog, the first ancestor that also holds the words gives the dialog's own button.
    for (Widget* at = game.stage.root().find("Pas maintenant"); at && !answer; at = at->parent())
        answer = at->find(yes);
    ASSERT_TRUE(answer);
    // -1 tells a callback that never ran from one that ran in life 0.
    int paid_life = -1;
    game.game().purchases.watch_ad([&] { paid_life = game.state.ascension->ascensions; });
    game.stage.tap(answer->rect().middle());
    EXPECT_EQ(paid_life, 0) << "the life in which she watched it";
    game.pass(0.5f);
    EXPECT_EQ(game.state.ascension->ascensions, 1);
    EXPECT_EQ(game.state.healer->healer_class, ClassId::druid);
    EXPECT_EQ(game.state.purse->shards, gain);
    // The fight has to follow the state into the new life, or it would go on at the old wave.
    EXPECT_EQ(game.fight.current_wave, game.state.waves->wave);
    EXPECT_TRUE(game.can_touch("Bénédiction d'or")) << "the tree on which she spends her shards";
}

TEST(Altar, counts_ascensions_as_each_language_does)
{
    for (auto const& [language, third] : std::initializer_list<std::pair<LanguageId, char const*>>{
             {LanguageId::fr, "3e"}, {LanguageId::es, "3.ª"}, {LanguageId::de, "3."}, {LanguageId::en, "3"}}) {
        speak(language);
        EXPECT_EQ(ordinal(3), third);
    }
    // Puts back French, which the other tests read, and checks the one French number with an
    // ending of its own.
    speak(LanguageId::fr);
    EXPECT_EQ(ordinal(1), "1re");
}

TEST(Altar, counts_shards_to_the_last)
{
    TestGame game{{1280, 720}, R"({"healer_level": 5, "shards": 20411})"};
    game.game().go.open(SPELLS_PAGE);
    game.pass(0.3f);
    // Gold is shortened to forms like 1,5K, but shards are written out, with a no-break space
    // between the thousands.
    EXPECT_TRUE(game.stage.shows("20\u00A0411"));
}

TEST(Altar, sells_the_upgrades_that_buy_themselves_for_shards_or_money)
{
    // 10 shards cannot pay the 150, so the unlocking below can only come from the product bought
    // for money, and the shards stay untouched.
    TestGame game{{720, 1280}, R"({"healer_level": 5, "shards": 10, "ascensions": 1})"};
    game.game().go.open(ATTRIBUTES_PAGE);
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("Amélioration auto · 150 éclats"));
    game.tap(find_product(ProductId::auto_upgrade_pack)->price.str());
    EXPECT_TRUE(game.state.upgrades->auto_upgrade_unlocked);
    EXPECT_EQ(game.state.purse->shards, 10);
    EXPECT_FALSE(game.stage.shows("Amélioration auto · 150 éclats"));
}

TEST(Altar, changes_the_path_and_puts_the_others_away)
{
    TestGame game{{720, 1280}, R"({"healer_level": 12})"};
    game.game().go.open(SPELLS_PAGE);
    game.pass(0.3f);
    game.tap("Sacré");
    game.tap("Oui");
    EXPECT_EQ(game.state.path->specialization, SpecId::sacred);
    // Once a path is chosen the others are hidden, so "Changer" has to bring them back before
    // another can be tapped.
    EXPECT_FALSE(game.stage.shows("Divin"));
    game.tap("Changer");
    game.tap("Divin");
    game.tap("Oui");
    EXPECT_EQ(game.state.path->specialization, SpecId::divine);
    EXPECT_FALSE(game.stage.shows("Discipline"));
}

TEST(Altar, keeps_within_a_phone_in_every_language)
{
    for (LanguageId const language : all_ids<LanguageId>()) {
        speak_translated(language);
        TestGame game{{720, 1280}, R"({"ascensions": 40})"};
        for (ClassId const plays : all_ids<ClassId>()) {
            // Level 12 is past level 10, where the paths open, so the page has its full choice to
            // lay out.
            game.state.healer.become(plays, 12); // chooses among the paths
            for (Page const* page : {&SPELLS_PAGE, &ASCENSION_PAGE}) {
                game.game().go.open(*page);
                game.pass(0.1f);
                // A list that long words stretch to one side would have its middle shifted by more
                // than 1 from that of the room.
                EXPECT_NEAR(game.stage.widget("page_list").rect().middle().x, game.stage.room().middle().x, 1)
                    << to_text(plays) << ", " << to_text(language);
            }
        }
    }
    speak(LanguageId::fr);
}

TEST(GambitsPage, changes_moves_and_suggests_rules)
{
    TestGame game{{720, 1280}, R"({"healer_level": 42})"};
    Gambits const& gambits = game.state.gambits;
    game.game().go.open(GAMBITS_PAGE);
    game.pass(0.3f);
    // Both rules are copied before the first touch, to compare with after the page has changed
    // them.
    GambitRule const heals = gambits.gambit_rule(0);
    GambitRule const cleanses = gambits.gambit_rule(1);

    game.tap("Un allié sous le seuil de PV");
    game.tap("Un allié est maudit");
    // Only the condition is exchanged: the spell stays, and the threshold falls to 0 as a curse
    // needs none. A condition that does need one starts at 50.
    EXPECT_EQ(gambits.gambit_rule(0), (GambitRule{true, GambitCondition::ally_cursed, 0, heals.spell}));
    game.tap("Un allié est maudit");
    game.tap("Mana au-dessus du seuil");
    EXPECT_EQ(gambits.gambit_rule(0).threshold, 50);
    game.tap("Monter");
    // "Monter" moved the second rule above the first, so the two have changed places.
    EXPECT_EQ(gambits.gambit_rule(0), cleanses);
    EXPECT_EQ(gambits.gambit_rule(1).condition, GambitCondition::mana_above);

    // auto makes a copy here; a reference would change along with the rules and the comparisons
    // would prove nothing.
    auto const own = gambits->gambits;
    auto const suggest = [&game] {
        game.tap("Règles conseillées");
        game.tap("Oui");
    };
    suggest();
    EXPECT_NE(gambits->gambits, own);
    game.tap("Reprendre mes règles");
    EXPECT_EQ(gambits->gambits, own);
    suggest();
    game.tap("Monter"); // a change of the player's own: the old rules are forgotten
    EXPECT_FALSE(game.stage.shows("Reprendre mes règles"));
}

TEST(GambitsPage, stays_on_the_screen_in_every_language)
{
    for (LanguageId const language : all_ids<LanguageId>())
        for (Size const size : {Size{900, 1200}, Size{1280, 720}}) {
            speak_translated(language);
            TestGame game{size, R"({"healer_level": 42})"};
            game.state.gambits.set_gambit(0, {true, GambitCondition::front_hp_below, 50, SpellId::heal});
            game.game().go.open(GAMBITS_PAGE);
            game.pass(0.3f);
            // The right edge is what is measured: a label too long for its language would push it
            // past the screen.
            EXPECT_LE(game.stage.widget("page_list").rect().right(), game.stage.screen().width)
                << to_text(language) << ", " << size.width;
        }
    speak(LanguageId::fr);
}

TEST(GambitsPage, shows_what_will_come_before_the_first_rule)
{
    TestGame game{{720, 1280}, R"({"healer_level": 50, "ascensions": 1})"};
    ASSERT_TRUE(game.state.trial.start_challenge(ClassId::priest));
    game.game().go.open(GAMBITS_PAGE);
    game.pass(0.3f);
    // The attempt has a level of its own, so the 50 of the main game opens no rule here.
    EXPECT_TRUE(game.stage.shows("Première règle au niveau 30"));
    EXPECT_TRUE(game.stage.shows("Puis une règle de plus aux niveaux 36 et 42."));
    EXPECT_FALSE(game.stage.shows("Règles conseillées"));

    // What is sold does not count in the challenge.
    EXPECT_FALSE(game.stage.shows("Les gambits tout de suite, et 2 règles de plus · Boutique"));
    game.game().go.open(FORMATION_PAGE);
    game.pass(0.3f);
    // Something that the page does show comes first, or the missing sentence below could simply
    // mean that the page never opened.
    EXPECT_TRUE(game.stage.shows("Derrière"));
    EXPECT_FALSE(game.stage.shows("L'Arbre divin ouvre une place pour un compagnon de plus."));
    game.state.healer.become(ClassId::priest, 42);
    game.game().go.open(GAMBITS_PAGE);
    game.pass(0.3f);
    // Level 42 has reached all three steps, 30, 36 and 42, and so has three rules.
    EXPECT_TRUE(game.stage.shows("Règle 3"));
    EXPECT_FALSE(game.stage.shows("Encore une règle avec Esprit tactique (Arbre divin)."));
}

TEST(Builds, are_saved_named_and_put_back_by_touches)
{
    TestGame game{{720, 1280}, R"({"healer_level": 10, "owned_heroes": ["paladin"], "party_slots": ["", "", "mage"],
        "inventory": [{"uid": 1, "type": "staff"}], "equipment": {"mage": 1}})"};
    // Reads the slot anew at each call, since the touches below keep changing it.
    auto const first = [&game] { return game.state.builds.build_slots()[0]; };
    game.game().go.open(SPELLS_PAGE);
    game.pass(0.3f);
    game.tap("Builds");
    game.tap("Enregistrer");
    ASSERT_TRUE(first().saved);
    EXPECT_FALSE(game.state.builds.build_slots()[1].saved);

    game.tap("Remplacer");
    EXPECT_TRUE(game.stage.shows("Remplacer « Build 1 » par votre build actuel ?"));
    game.tap("Annuler");
    game.tap("build_name");
    game.stage.type("  Foudre ");
    game.pass(0.1f);
    // Blanks at both ends are dropped. The name is kept while she types; enter only gives up the
    // focus.
    EXPECT_EQ(first().name, "Foudre");
    game.stage.type(Key::enter);
    game.pass(0.1f);
    EXPECT_FALSE(game.stage.focus());

    // The saved build still names weapon 1. Loading leaves out what is gone, counts it in the
    // message and puts on the rest.
    game.state.gear.sell_item(1);
    game.tap("Charger");
    EXPECT_TRUE(game.game().toasts.waits(std::string{"Build chargé, sauf : armes vendues ou fusionnées (1)."}));
    EXPECT_FALSE(game.game().dialogs.any());

    game.tap("Builds");
    game.tap("Remplacer");
    EXPECT_TRUE(game.stage.shows("Remplacer « Foudre » par votre build actuel ?"));
    game.tap("Oui");
    // Replacing takes the mage's present weapon, no longer the sold one, but keeps the name that
    // was given to the slot.
    EXPECT_NE(first().weapons[HeroId::mage], 1);
    EXPECT_EQ(first().name, "Foudre");
}
