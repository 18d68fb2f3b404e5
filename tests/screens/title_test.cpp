// From the title into a game, and back.
#include "tests/base/full_disk.h"
#include "tests/screens/test_program.h"

TEST(Title, leads_into_a_game_and_finds_it_again)
{
    TestProgram test;
    test.tap("Nouvelle partie");
    ASSERT_TRUE(test.program.game());
    EXPECT_TRUE(test.player.is_running());
    EXPECT_FALSE(test.stage.shows("Nouvelle partie"));
    // Nothing in the test saves this by hand. Going back to the title must write it, or the game
    // loaded below would not know of wave 7.
    test.player.state.waves.reach(7);
    test.pass(1);

    test.program.open_title();
    test.pass(0.5f);
    EXPECT_FALSE(test.program.game());
    EXPECT_FALSE(test.player.is_running());
    EXPECT_TRUE(test.stage.shows("Emplacement libre"));
    test.tap("Continuer");
    ASSERT_TRUE(test.program.game());
    EXPECT_EQ(test.player.state.waves->best_wave_ever, 7);
}

TEST(Title, whoever_leaves_or_closes_the_game_during_an_advertisement_is_paid)
{
    // Each way out gets a program of its own, as both end the advertisement.
    for (void (Program::*const go)() : {&Program::open_title, &Program::pause}) {
        TestProgram test;
        test.tap("Nouvelle partie");
        test.program.game()->game().purchases.watch_ad([&test] { test.player.state.purse.grant_shards(3); });
        (test.program.*go)();
        // Loaded from the slot again, so the three shards must have been paid and also saved, not
        // only counted in memory.
        ASSERT_TRUE(test.player.load_game(1));
        EXPECT_EQ(test.player.state.purse->shards, 3);
    }
}

TEST(Title, lets_a_game_finish_what_it_put_off)
{
    TestProgram test;
    test.tap("Nouvelle partie");
    Game& game = test.program.game()->game();
    // The game's callback holds a second copy, so the count tells whether the game still lives
    // without touching it. The reference called game must not be used once it has left.
    auto const part = std::make_shared<int>(); // the game keeps it as long as it lives
    game.set_language = [part](LanguageId) {};
    game.leave();
    bool lived = false;
    // Runs in the frame after leaving. The title is already due, but the game may only go once
    // such work is done.
    test.stage.later([&] { lived = part.use_count() > 1; }); // as a wave does that begins in this very frame
    test.pass(0.05f);
    EXPECT_TRUE(lived);
    EXPECT_FALSE(test.program.game());
    test.pass(0.5f);
    // Only the test's own copy is left, so nothing keeps the old game alive.
    EXPECT_EQ(part.use_count(), 1);
}

TEST(Title, erases_a_game_only_after_a_question)
{
    TestProgram test;
    test.tap("Nouvelle partie");
    test.program.open_title();
    test.pass(0.5f);
    test.tap("×");
    test.tap("Annuler");
    EXPECT_TRUE(test.player.slots.has_save(1));
    test.tap("×");
    test.tap("Effacer");
    EXPECT_FALSE(test.player.slots.has_save(1));
}

TEST(Title, shows_all_games_on_a_phone_that_lies_on_its_side)
{
    TestProgram test;
    test.tap("Nouvelle partie");
    test.program.open_title();
    test.stage.resize({1558, 720}, {}, 1);
    test.pass(0.5f);
    // Climbs from the label to the whole entry of the slot. The three steps follow the layout of
    // the title and must change with it.
    Widget const& last = *test.stage.widget("Partie 3").parent()->parent()->parent();
    EXPECT_LE(last.rect().bottom(), test.stage.widget("Quitter le jeu").rect().y);
}

TEST(Title, offers_no_game_that_it_cannot_play)
{
    TestProgram test;
    test.put("save.json", "{broken");
    test.put("save_2.json", R"({"version": 99, "wave": 3})");
    test.pass(0.5f);
    EXPECT_FALSE(test.stage.shows("Continuer"));
    EXPECT_TRUE(test.stage.shows("Nouvelle partie")); // in the third slot
    test.tap("×");                                    // only the damaged one can be erased
    test.tap("Effacer");
    EXPECT_FALSE(test.player.slots.has_save(1));
    // The newer save is still there: nothing in the title may erase or overwrite what this program
    // cannot read.
    EXPECT_TRUE(test.player.slots.save_too_new(2));
}

TEST(Title, leaves_the_program_by_a_second_back_only)
{
    TestProgram test;
    test.stage.back();
    // Too long a pause, so the next back counts as a first one again. Only the third, one second
    // after it, ends the program.
    test.pass(2.5f);
    test.stage.back();
    EXPECT_FALSE(test.ended);
    test.pass(1);
    test.stage.back();
    EXPECT_TRUE(test.ended);
}

TEST(Title, tells_when_a_game_was_played)
{
    double constexpr NOW = 1e9;
    // Times are rounded down: 3 hours and 10 minutes are 3 h, and 50 hours are 2 days. A save from
    // 500 seconds ahead, as a wrong clock leaves it, counts as just now.
    for (auto const& [ago, words] : std::initializer_list<std::pair<double, char const*>>{
             {-500, "jouée à l'instant"},
             {59, "jouée à l'instant"},
             {61, "jouée il y a 1 min"},
             {3599, "jouée il y a 59 min"},
             {3 * 3600 + 600, "jouée il y a 3 h"},
             {50 * 3600, "jouée il y a 2 j"},
         })
        EXPECT_EQ(played_ago(NOW - ago, NOW), words);
    // A time of 0 means that none is known, so nothing is said.
    EXPECT_EQ(played_ago(0, NOW), "");
}

TEST(Title, phones_show_fewer_pictures_over_a_page)
{
    // Only remembers what it was last told. It is declared before the program, so it outlives the
    // stage that uses it.
    struct Phone : Device {
        void cap_frames(int a_second) override { frames = a_second; }
        void keep_awake(bool on) override { awake = on; }
        int frames = 0;
        bool awake = false;
    } phone;
    TestProgram test;
    test.stage.use(phone);
    test.tap("Nouvelle partie");
    EXPECT_TRUE(phone.awake);
    test.player.profile.edit().keep_screen_on = false;

    struct Case {
        bool by_mouse;
        bool saves_battery;
        Page const& page;
        int frames; // 0: as the screen shows them
    };
    // With a mouse a page over the fight costs no pictures, with a finger it halves them from 60
    // to 30. Saving the battery gives 30 in the fight for both.
    for (Case const& one : {
             Case{true, false, SPELLS_PAGE, 0},
             Case{true, true, FIGHT_PAGE, 30},
             Case{false, false, FIGHT_PAGE, 60},
             Case{false, false, SPELLS_PAGE, 30},
             Case{false, true, FIGHT_PAGE, 30},
         }) {
        speak_of_clicks(one.by_mouse);
        test.player.profile.edit().battery_saver = one.saves_battery;
        test.program.game()->game().go.open(one.page);
        test.pass(0.1f);
        EXPECT_EQ(phone.frames, one.frames);
        EXPECT_FALSE(phone.awake);
    }
}

TEST(Title, and_game_say_once_that_the_disk_is_full)
{
    TestProgram test;
    test.tap("Nouvelle partie");
    constexpr std::string_view NOTE =
        "Le disque ne garde plus rien pour le jeu. Libérez de la place, sinon la suite sera perdue.";
    // The second round shows that the note comes back when the disk fills up again, after there
    // was room in between.
    for (int time = 0; time < 2; ++time) {
        {
            // The disk is full only as long as this object lives; the closing brace gives the room
            // back.
            FullDisk const full;
            test.pass(31); // it saves by itself
            EXPECT_TRUE(test.stage.shows(NOTE));
            Widget* const note = test.stage.find("full_disk");
            ASSERT_TRUE(note);
            test.stage.tap(note->find("Fermer")->rect().middle());
            // Long enough for another save to fail, and still the closed note must stay away.
            test.pass(31);
            EXPECT_FALSE(test.stage.shows(NOTE));
        }
        test.pass(31); // there is room again
    }
}

TEST(Title, and_game_are_out_of_reach_while_another_tab_has_the_game)
{
    TestProgram test;
    test.tab_state = "busy";
    test.pass(1);
    EXPECT_TRUE(test.stage.shows("Le jeu est déjà ouvert dans un autre onglet."));
    test.tap("Nouvelle partie");
    // Two quick backs would end the program from a free title. Here they must do nothing, like the
    // tap before them.
    test.stage.back();
    test.stage.back();
    EXPECT_FALSE(test.program.game());
    EXPECT_FALSE(test.ended);
    EXPECT_EQ(test.taken_over, 0);
    test.tap("Jouer ici");
    EXPECT_EQ(test.taken_over, 1);

    // The tab has the game now, so the notice goes and the title can be used again.
    test.tab_state = "held";
    test.pass(1);
    EXPECT_FALSE(test.stage.shows("Jouer ici"));
    test.tap("Nouvelle partie");
    ASSERT_TRUE(test.program.game());
    test.tab_state = "taken";
    test.pass(1);
    EXPECT_TRUE(test.stage.shows("La partie continue dans un autre onglet : celui-ci n'enregistre plus rien."));
    // Another tab writes the same files from now on, so a save from here is refused rather than
    // written over it.
    EXPECT_FALSE(test.player.save_game());
    test.tap("Jouer ici");
    EXPECT_EQ(test.taken_over, 2);
}
