// The card run, by touches.
#include "deck/cards.h"
#include "deck/fight.h"
#include "look/landmarks.h"
#include "screens/deck/figure.h"
#include "screens/deck/news.h"
#include "screens/journal.h"
#include "screens/navigation.h"
#include "screens/toasts.h"
#include "tests/base/test_folder.h"
#include "tests/screens/test_game.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {

// The first fight of a run, changed where a test asks for more, on the screen.
void show_fight(
    TestGame& game, std::function<void(DeckRun&)> const& change = [](DeckRun&) {})
{
    game.state.deck_week.rd_start(ClassId::priest);
    // The change comes last, when the talisman is taken and the first room entered, so it finds a
    // dealt hand and standing enemies that it can replace.
    game.state.deck_week.rd_move([&change](DeckRun& run) {
        deck::take_talisman(run, 0);
        deck::enter_room(run, 0);
        change(run);
        return true;
    });
    game.game().go.open(DECK_PAGE);
    game.pass(0.5f);
    // The button is looked up in the language being spoken, because one test shows this fight in
    // all of them.
    game.tap(Text{"Reprendre le run"}.str());
}

TEST(DeckPage, leads_from_the_board_into_a_fight_and_back)
{
    TestGame game;
    // This refers to the live run, so each check below sees what the last touch has changed.
    // Values to compare with later, such as the energy, are copied.
    DeckRun const& run = game.state.deck_week->rd_run;
    game.game().go.open(DECK_PAGE);
    game.pass(0.5f);
    game.tap("Lancer un run");
    game.tap("Prêtresse");
    ASSERT_EQ(run.phase, DeckPhase::talisman);
    game.tap(find_talisman(run.talismans[0])->name.french());
    ASSERT_EQ(run.phase, DeckPhase::map);
    Widget* const room = game.stage.find("deck_room");
    ASSERT_TRUE(room);
    game.stage.tap(room->rect().middle());
    game.pass(1);
    ASSERT_EQ(run.phase, DeckPhase::fight);

    // A card and its target; then the turn ends.
    auto const heal = std::find_if(run.fight.hand.begin(), run.fight.hand.end(), [](HeldCard const& card) {
        // The hand is dealt by the game, so the test looks for whatever card needs an ally as its
        // target instead of naming one.
        return find_deck_card(card.id)->target == DeckTarget::ally;
    });
    ASSERT_NE(heal, run.fight.hand.end());
    int const energy = run.fight.energy;
    int const cost = find_deck_card(heal->id)->cost;
    game.tap(find_deck_card(heal->id)->name.french());
    EXPECT_EQ(run.fight.energy, energy) << "it waits for its target";
    game.tap("Bram");
    EXPECT_EQ(run.fight.energy, energy - cost);
    game.pass(0.5f);
    // The second click comes with no time between, and only the first may count: the run goes from
    // turn 1 to turn 2, not to 3.
    for (int click = 0; click < 2; ++click)
        game.stage.tap("Fin du tour");
    EXPECT_EQ(run.turns, 2);
    EXPECT_EQ(run.phase, DeckPhase::fight) << "nobody ends two turns so fast";
    game.pass(3);

    // Going back closes the fight but does not give up the run, which can be taken up again from
    // the board.
    game.stage.back();
    game.pass(0.5f);
    EXPECT_TRUE(run.active());
    game.tap("Reprendre le run");
    EXPECT_TRUE(game.stage.find("close_deck"));
}

TEST(DeckPage, a_message_stands_beside_the_floor)
{
    for (Size const screen : {Size{720, 1280}, Size{1558, 720}}) {
        TestGame game{screen};
        show_fight(game);
        game.game().toasts.say("Classement : vous êtes 1er.");
        game.pass(0.5f);
        Rect const message = game.stage.widget(landmark::TOAST).rect();
        // The message has to fit between the floor's name on its left and the turn's number on its
        // right, on a narrow screen as well as a low one.
        EXPECT_GE(message.x, game.stage.widget("Étage 1 / 13 · Combat").rect().right());
        EXPECT_LE(message.right(), game.stage.widget("Tour 1").rect().x);
    }
}

TEST(DeckPage, no_message_covers_the_way_out)
{
    TestGame game;
    show_fight(game);
    Rect const cross = game.stage.widget("close_deck").rect();
    game.fight.item_dropped(game.state.gear.gift_item(3));
    game.pass(0.5f);
    EXPECT_LT(game.stage.widget(landmark::TOAST).rect().right(), cross.x) << "a weapon";
    // The weapon's message is taken away first, so that the long one is shown and measured and
    // does not wait behind it.
    game.game().toasts.clear();
    game.game().toasts.say(
        "Le disque ne garde plus rien pour le jeu. Libérez de la place, sinon la suite sera perdue.");
    game.pass(0.5f);
    Rect const longest = game.stage.widget(landmark::TOAST).rect();
    // A long text may wrap, but only so far: its height must stay under that of two close buttons.
    EXPECT_LT(longest.right(), cross.x);
    EXPECT_LT(longest.height, 2 * cross.height) << "it stands over the enemies";
}

TEST(DeckPage, steps_back_from_what_was_begun_before_it_closes)
{
    TestGame game;
    show_fight(game);
    // Goes back once and tells whether that closed the deck, which is so when its close button is
    // gone.
    auto const back = [&game] {
        game.stage.back();
        game.pass(0.5f);
        return game.stage.find("close_deck") == nullptr;
    };
    std::vector<HeldCard> const& hand = game.state.deck_week->rd_run.fight.hand;
    game.tap(find_deck_card(hand.front().id)->name.french());
    EXPECT_FALSE(back()) << "the card lies in the hand again";
    EXPECT_TRUE(game.stage.shows("Touchez une carte pour la jouer."));

    // The run is put into a rest by hand. There the list of cards to improve is one step deeper,
    // so the first way back leads to the rest and only the second closes the deck.
    game.state.deck_week.rd_move([](DeckRun& run) {
        run.phase = DeckPhase::rest;
        return true;
    });
    game.pass(0.5f);
    game.tap("Améliorer une carte");
    EXPECT_FALSE(back());
    EXPECT_TRUE(game.stage.shows("Améliorer une carte"));
    EXPECT_TRUE(back());
}

TEST(DeckPage, a_double_click_leaves_no_card_on_the_altar)
{
    TestGame game;
    show_fight(game, [](DeckRun& run) {
        using D = DeckCardId;
        run.phase = DeckPhase::event;
        run.event = DeckPlace::altar;
        run.deck = {{D::heal}, {D::shield}, {D::wave}, {D::renew}, {D::cleanse}, {D::rally}};
    });
    game.tap("Retirer une carte");
    // The list has only just appeared under the finger, so both quick clicks are ignored and all
    // six cards stay. After half a second the same touch takes one away.
    for (int click = 0; click < 2; ++click)
        game.stage.tap("Soin");
    std::vector<HeldCard> const& deck = game.state.deck_week->rd_run.deck;
    EXPECT_EQ(deck.size(), 6u);
    game.pass(0.5f);
    game.tap("Soin");
    EXPECT_EQ(deck.size(), 5u);
}

TEST(DeckPage, a_double_click_chooses_no_way)
{
    TestGame game;
    show_fight(game);
    // Only one frame of 0.016 seconds passes after the change, so a touch that follows comes as
    // fast as the second half of a double click.
    auto const go_to = [&game](DeckPhase phase) {
        game.state.deck_week.rd_move([phase](DeckRun& run) {
            run.phase = phase;
            return true;
        });
        game.stage.refresh();
        game.stage.step(0.016f);
    };
    go_to(DeckPhase::map);
    game.pass(0.5f);
    // The place of the room is kept as a point, since the room is not on the screen during the
    // rest but will lie there again when the map comes back.
    Point const way = game.stage.find("deck_room")->rect().middle();
    go_to(DeckPhase::rest);
    game.pass(0.5f);
    game.stage.tap(way); // as if the button that ends the rest lay there
    go_to(DeckPhase::map);
    game.stage.tap(way);
    // The map has been there for one frame, too short for a touch to choose a room. The same touch
    // works after half a second.
    EXPECT_EQ(game.state.deck_week->rd_run.phase, DeckPhase::map);
    game.pass(0.5f);
    game.stage.tap(way);
    EXPECT_NE(game.state.deck_week->rd_run.phase, DeckPhase::map);
}

TEST(DeckPage, shows_all_of_each_fighter_on_every_screen)
{
    struct Case {
        Size screen;
        int cards;
        int enemies; // one: a boss
    };
    std::vector<Case> cases;
    // Six screens, three sizes of hand and two kinds of enemies make 36 fights. A boss stands
    // alone, so one enemy means a boss.
    for (Size const screen : {Size{1558, 720}, {1280, 720}, {720, 1280}, {720, 1080}, {768, 1024}, {820, 1180}})
        for (int const cards : {5, 7, 10})
            for (int const enemies : {3, 1})
                cases.push_back({screen, cards, enemies});
    for (Case const& each : cases) {
        SCOPED_TRACE(testing::Message() << each.screen.width << " wide, " << each.cards << ", " << each.enemies);
        TestGame game{each.screen};
        show_fight(game, [&each](DeckRun& run) {
            DeckEnemy const enemy = run.fight.enemies.front();
            run.fight.enemies.assign(static_cast<std::size_t>(each.enemies), enemy);
            run.fight.enemies.front().boss = each.enemies == 1;
            // Health and shield get numbers that nothing else here is given, so that 77 finds the
            // enemy's bar and 888 the badge of the last hero. The other heroes have 880, just as
            // wide but not the same text.
            run.fight.enemies.front().hp = 77;
            run.fight.hand.assign(static_cast<std::size_t>(each.cards), run.fight.hand.front());
            for (DeckHero& hero : run.heroes) {
                hero.shield = 880;
                hero.poison = 12;
                hero.hot = 2;
            }
            run.heroes.back().shield = 888;
        });
        game.pass(0.5f);
        Rect const health = game.stage.widget("77").rect();
        EnemyId const name = game.state.deck_week->rd_run.fight.enemies.front().name;
        EXPECT_GE(health.y, game.stage.widget(fill("%s", {enemy_name({name})})).rect().bottom() + 12) << "his bar";
        Rect const mage = game.stage.widget("Orane").parent()->rect();
        EXPECT_LE(health.bottom(), game.stage.widget("Touchez une carte pour la jouer.").rect().y);
        // The enemy's bar may end above the heroes, as on an upright screen, or stand to the right
        // of them, as on a wide one. Either way it covers none of them.
        EXPECT_TRUE(health.bottom() <= mage.y || health.x >= game.stage.widget("Bram").parent()->rect().right());
        EXPECT_LE(game.stage.widget("deck_hand").rect().bottom(), game.stage.room().height);
        EXPECT_LE(game.stage.widget("888").parent()->parent()->rect().right(), game.stage.room().right());
    }
}

TEST(DeckPage, shows_each_card_of_a_hand_with_all_its_words)
{
    std::vector<HeldCard> cards;
    // Each card is tried plain and improved, since the improved one has words of its own.
    for (DeckCard const& card : deck_cards())
        for (bool const up : {false, true})
            cards.push_back({card.id, up});
    for (LanguageId const language : all_ids<LanguageId>()) {
        speak_translated(language);
        for (Size const screen : {Size{720, 1280}, {1280, 720}, {1200, 1600}, {1920, 1080}}) {
            TestGame game{screen};
            show_fight(game);
            // The cards are dealt in groups of this size and the last group takes what is left: 10
            // cards in groups of 4 would make 4, 4 and 2. So every card is seen at every width
            // that a hand gives it.
            for (std::size_t count = 4; count <= 10; ++count) // cards of smaller hands are no narrower
                for (std::size_t first = 0; first < cards.size(); first += count) {
                    std::span const dealt = std::span{cards}.subspan(first, std::min(count, cards.size() - first));
                    game.state.deck_week.rd_move([dealt](DeckRun& run) {
                        run.fight.hand.assign(dealt.begin(), dealt.end());
                        return true;
                    });
                    game.stage.refresh();
                    game.stage.step(0.1f);
                    for (HeldCard const& held : dealt) {
                        std::string const text = deck::card_text(*find_deck_card(held.id), held.up);
                        // The label is found by its full text, so finding it does not prove that
                        // all of it is visible. Only cut tells that.
                        EXPECT_FALSE(static_cast<Label&>(game.stage.widget(text)).cut())
                            << to_text(language) << ", " << screen.width << " wide, " << count << " cards: " << text;
                    }
                }
        }
    }
    // The language is shared by the whole program, and the other tests look for French words.
    speak(LanguageId::fr);
}

TEST(DeckPage, deals_no_card_anew_when_a_hand_needs_fewer_rows)
{
    TestGame game;
    show_fight(game, [](DeckRun& run) {
        using D = DeckCardId;
        run.fight.hand = {{D::heal}, {D::shield}, {D::wave}, {D::renew}, {D::cleanse}, {D::rally}};
    });
    game.pass(0.5f);
    Widget& last = game.stage.widget("Cri de guerre");
    // The handle expires together with its widget, so it shows whether the card was moved or built
    // anew. It must be checked before last is used again, because that reference would then point
    // to nothing.
    std::weak_ptr<Widget*> const card = last.handle();
    EXPECT_GT(last.rect().y, game.stage.widget("Soin").rect().y);
    game.tap("Soin");
    game.tap("Bram");
    ASSERT_FALSE(card.expired());
    // Six cards need two rows and the last lies in the lower one. With Soin played, five fit into
    // one row, so the last card now stands level with Bouclier.
    EXPECT_EQ(last.rect().y, game.stage.widget("Bouclier").rect().y);
}

TEST(DeckPage, a_turn_ends_where_it_did_before_a_card_was_played)
{
    TestGame game{{1280, 800}};
    show_fight(game, [](DeckRun& run) { run.fight.hand.assign(RD_HAND, {DeckCardId::heal}); });
    game.pass(0.5f);
    Rect const before = game.stage.widget("Fin du tour").rect();
    game.tap("Soin");
    game.tap("Bram");
    ASSERT_EQ(game.state.deck_week->rd_run.fight.hand.size(), RD_HAND - 1u);
    // The rectangles must be exactly equal: if the button moved when the hand shrinks from RD_HAND
    // by one, a second touch at the same spot could meet something else.
    EXPECT_TRUE(game.stage.widget("Fin du tour").rect() == before);
}

TEST(DeckPage, a_new_turn_hides_nothing_that_is_told_of_the_healer)
{
    TestGame game;
    show_fight(game);
    game.pass(0.5f);
    // Draws the news of one moment on a canvas of its own, so nothing else of the page is
    // measured. The result is the upper and the lower edge of what was drawn, in this order, as y
    // grows downwards.
    auto const drawn = [&game](std::function<void(DeckNews&)> const& tell) {
        Box* const healer = game.stage.widget("Vous").parent();
        DeckNews news;
        news.figures = {healer->handle()};
        news.stage = healer->parent()->handle();
        tell(news);
        news.tick(game.game(), 0.2f);
        Canvas canvas{game.stage.fonts(), game.stage.pictures()};
        canvas.begin(game.stage.screen(), 1, night());
        news.draw(canvas);
        auto const [low, high] = std::minmax_element(
            canvas.corners.begin(), canvas.corners.end(), [](auto const& a, auto const& b) { return a.y < b.y; });
        return std::pair{low->y, high->y};
    };
    auto const turn = drawn([](DeckNews& news) { news.say("8", {}); });
    // Three blows at once on the same hero give the tallest pile of numbers that is tried.
    auto const blows = drawn(
        [](DeckNews& news) { news.tell(DeckEvents(3, {.kind = DeckEventKind::damage, .hero = 0, .amount = 8})); });
    // The turn's words must begin at or below the lower edge of the numbers, even though both are
    // shown at the same moment.
    EXPECT_GE(turn.first, blows.second);
}

TEST(DeckFigure, stands_there_until_the_picture_of_his_fall_has_come)
{
    TestFolder const art;
    std::string const folder = art.path() + "/assets/sprites/monsters/mob/";
    std::filesystem::create_directories(folder);
    // 20 by 20 pixels of 4 bytes each make the 1600 bytes.
    ASSERT_TRUE(write_png(folder + "idle.png", {20, 20, std::vector<std::uint8_t>(1600, 255)}));
    std::string const idle = read_file(folder + "idle.png");
    // The file is cut off right behind the word IDAT. What comes before it in a PNG tells the
    // size, so the picture is known to exist, but its pixels cannot be read.
    ASSERT_TRUE(store_file(folder + "death.png", idle.substr(0, idle.find("IDAT") + 4))); // its size, no pixels
    Fonts fonts;
    Pictures pictures{art.path()};
    Sprites sprites{pictures};
    Stage stage{fonts, pictures, night()};
    stage.resize({720, 1280}, {}, 1);
    // Counts the corners drawn in one frame, which is enough to tell whether a figure is there
    // without looking at its pixels.
    auto const corners = [&](bool fallen) {
        stage.show([&sprites, fallen](Box& screen) {
            screen.add<DeckFigure>().show(sprites, {.figure = {"mob"}, .fallen = fallen}, {});
        });
        stage.step(0.1f);
        return stage.canvas().corners.size();
    };
    std::size_t const standing = corners(false);
    // As many corners as before mean that the fallen figure is still drawn, from the standing
    // picture, and does not vanish.
    EXPECT_EQ(corners(true), standing);
}

TEST(DeckPage, returns_to_the_board_with_the_treasure_of_a_boss)
{
    TestGame game;
    DeckWeeks& weeks = game.state.deck_week;
    weeks.rd_start(ClassId::priest);
    weeks.rd_move([](DeckRun& run) {
        run.phase = DeckPhase::reward;
        run.act = 2;
        run.act_won = true;
        run.offer = {DeckCardId::divine};
        return true;
    });
    game.game().go.open(DECK_PAGE);
    game.pass(0.5f);
    game.tap("Lancer l'acte 2");
    game.pass(0.5f);
    game.tap("Passer");
    game.pass(0.5f);
    EXPECT_EQ(weeks->rd_run.phase, DeckPhase::map);
    // Passing on the treasure moves the run to the map, but the page shows the board again and not
    // the map, with the next act still to be launched.
    EXPECT_FALSE(game.stage.find("close_deck"));
    EXPECT_TRUE(game.stage.root().find("Lancer l'acte 2"));
}

TEST(DeckPage, counts_the_record_of_a_run_that_is_given_up)
{
    TestGame game;
    DeckWeeks& weeks = game.state.deck_week;
    weeks.rd_start(ClassId::priest);
    weeks.rd_move([](DeckRun& run) {
        run.phase = DeckPhase::map;
        run.floor = 3;
        run.node = 0;
        return true;
    });
    game.game().go.open(DECK_PAGE);
    game.pass(0.5f);
    game.tap("Abandonner le run");
    game.tap("Oui");
    EXPECT_FALSE(weeks->rd_run.exists());
    // Floors count from 0 and the one at index 3 is done, as the run is back on the map, so four
    // floors are counted.
    EXPECT_EQ(weeks->rd_week.best, 4);
}

TEST(DeckPage, counts_a_run_whose_end_was_the_last_that_its_player_saw)
{
    TestGame game;
    game.state.deck_week.rd_start(ClassId::priest);
    game.state.deck_week.rd_move([](DeckRun& run) {
        deck::take_talisman(run, 0);
        run.floor = 2;
        run.node = 0;
        // The first room of floor 2 leads on to this one. It is made a fight whatever the map had
        // drawn, so that there is a turn to end.
        run.map[3][run.map[2][0].next[0]].kind = DeckRoom::fight;
        deck::enter_room(run, run.map[2][0].next[0]);
        // With half a point of health and a poison of 3, the healer does not live through the end
        // of the turn, and the run ends with her.
        run.heroes[0].hp = 0.5;
        run.heroes[0].poison = 3;
        return true;
    });
    game.game().go.open(DECK_PAGE);
    game.pass(0.5f);
    game.tap("Reprendre le run");
    game.tap("Fin du tour");
    ASSERT_EQ(game.state.deck_week->rd_run.phase, DeckPhase::over);
    ASSERT_EQ(game.player.profile.scores.pending_scores().size(), 1u);
    // The floor at index 3 was entered but lost, so only the three before it count.
    EXPECT_EQ(game.player.profile.scores.pending_scores()[0].score, 3);

    // A second game starts from the saved record, as if the player had closed the first one on the
    // screen that told of her defeat. Opening the page there has to count the run and clear it
    // away.
    TestGame next{{720, 1280}, game.state.record()};
    next.game().go.open(DECK_PAGE);
    next.pass(0.5f);
    EXPECT_EQ(next.state.deck_week->rd_week.best, 3);
    EXPECT_FALSE(next.state.deck_week->rd_run.exists());
}

TEST(DeckPage, hides_the_lesson_that_led_to_it)
{
    TestGame game;
    game.game().tutor.start("challenges");
    game.game().go.open(DECK_PAGE);
    game.pass(0.5f);
    EXPECT_TRUE(game.stage.find(landmark::LESSON));
    // The lesson hides as soon as the choice of a class opens, not only once the run itself is on
    // the screen.
    game.tap("Lancer un run");
    EXPECT_FALSE(game.stage.find(landmark::LESSON));
    game.tap("Prêtresse");
    EXPECT_FALSE(game.stage.find(landmark::LESSON));
}

TEST(DeckPage, sends_its_floors_to_the_board_once)
{
    TestGame game{{720, 1280}, R"({"healer_level": 87})"};
    // The challenge has a level of its own. A score sent during it must still carry the 87 from
    // the record.
    game.state.trial.start_challenge(ClassId::priest); // the level at home counts
    DeckWeeks& weeks = game.state.deck_week;
    weeks.rd_start(ClassId::priest);
    // Puts the run on the map with the given floor done and makes every room of the next floor a
    // rest, so the next step needs no fight. The floor must not be the last, because the one after
    // it is changed.
    auto const reach = [&weeks](int floor) {
        weeks.rd_move([floor](DeckRun& run) {
            run.phase = DeckPhase::map;
            run.floor = floor;
            run.node = 0;
            for (MapRoom& room : run.map[static_cast<std::size_t>(floor) + 1])
                room.kind = DeckRoom::rest;
            return true;
        });
    };
    reach(0);
    game.game().go.open(DECK_PAGE);
    game.pass(0.5f);
    game.tap("Reprendre le run");
    game.stage.tap(game.stage.find("deck_room")->rect().middle());
    std::vector<ScoreEntry> const& waiting = game.player.profile.scores.pending_scores();
    ASSERT_EQ(waiting.size(), 1u);
    // Floor 0 was done and the rest is on floor 1, which makes two floors as soon as it is
    // entered.
    EXPECT_EQ(waiting[0].score, 2) << "a floor without a fight counts, too";
    game.stage.back();
    game.pass(0.5f);
    // Going back reports the same run again, which must not add a second entry.
    ASSERT_EQ(waiting.size(), 1u);
    EXPECT_EQ(waiting[0].healer_level, 87);

    reach(3);
    game.tap("Abandonner le run");
    game.tap("Oui");
    // The better result takes the place of the waiting one: floor index 3 gives a score of 4, and
    // there is still a single entry for the board.
    ASSERT_EQ(waiting.size(), 1u);
    EXPECT_EQ(waiting[0].board, "deck");
    EXPECT_EQ(waiting[0].score, 4);
}

TEST(DeckPage, tells_what_a_closed_week_pays)
{
    TestGame game;
    auto const& paid = game.state.events.rd_reward_paid;
    game.state.announcer.tell(paid, RewardPaid{.week = 1, .rank = 2, .players = 40, .pearls = 50});
    EXPECT_TRUE(game.game().toasts.waits(std::string{"Deck de la semaine : 2e sur 40, +50 perles de lune."}));
    std::size_t const lines = game.game().journal.lines().size();
    // This week has no rank and no pearls, and such a reward must leave no line in the journal.
    game.state.announcer.tell(paid, RewardPaid{.week = 2});
    EXPECT_EQ(game.game().journal.lines().size(), lines) << "nothing came";
}

} // namespace
