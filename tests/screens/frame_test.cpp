// The game's frame: the ways between its pages, the header, the map, what greets the player.
#include "screens/away_report.h"
#include "screens/board/side_runs.h"
#include "screens/fight_header.h"
#include "tests/screens/test_game.h"
#include "words/numbers.h"

TEST(Frame, back_closes_one_thing_at_a_time)
{
    // Each test builds a game of its own from a screen size and, where it matters, a save in JSON;
    // what the save leaves out keeps its default.
    TestGame game{{720, 1280}, R"({"healer_level": 20})"};
    int left = 0;
    // Leaving is replaced by a counter, so the test can tell at which press the game would have
    // closed: not at one of the five that still have something to shut, but at the sixth.
    game.game().leave = [&left] { ++left; };
    game.tap("Camp");
    game.tap("L'autel");
    game.game().dialogs.ask("Oublier ce talent ?", {});
    game.pass(0.3f);

    // Time passes after each press, so that whatever closes is gone before the next look and the
    // next press meets only what is left.
    auto const back = [&game] {
        game.stage.back();
        game.pass(0.3f);
    };
    // The dialog lies over the altar, so it takes the first press alone and the page under it has
    // to stay.
    back();
    EXPECT_FALSE(game.game().dialogs.any());
    EXPECT_TRUE(game.game().go.page() == SPELLS_PAGE);
    back();
    EXPECT_TRUE(game.game().go.page() == CAMP_PAGE);
    back();
    EXPECT_TRUE(game.game().go.page() == FIGHT_PAGE);
    // The map is opened over the fight itself. It has to use up one press of its own before a
    // press on the bare fight may leave the game.
    game.tap("wave_medal");
    EXPECT_TRUE(game.stage.shows("La carte"));
    back();
    EXPECT_FALSE(game.stage.shows("La carte"));
    EXPECT_EQ(left, 0);
    back();
    EXPECT_EQ(left, 1);
}

// The way back is the place from which the group of pages was entered: the fight in the first
// half, the camp in the second.
TEST(Frame, pages_lead_back_to_where_they_were_opened)
{
    TestGame game;
    game.tap("healer_square");
    EXPECT_TRUE(game.game().go.page() == SPELLS_PAGE);
    game.tap("× Fermer");
    EXPECT_TRUE(game.game().go.page() == FIGHT_PAGE);
    game.tap("Camp");
    game.tap("L'autel");
    // Changing to a neighbouring tab must not count as a step of the way. Were it remembered,
    // closing the attributes would lead to the spells and not to the camp.
    game.tap("Attributs");
    game.tap("× Fermer");
    EXPECT_TRUE(game.game().go.page() == CAMP_PAGE);
}

TEST(Frame, half_a_computers_screen_is_told_of_as_it_is)
{
    TestGame game{{1920, 1080}};
    // Gives the upper edge of a widget, where y grows downwards. The result of find is used
    // unchecked, so the words must be on the screen or the test crashes instead of failing.
    auto const top_of = [&game](std::string_view words) { return game.stage.root().find(words)->rect().y; };
    EXPECT_LT(top_of("icon_camp"), 540);
    // The French sentence is itself looked up and answers by the present layout: on the wide
    // screen, where the camp's button stands in the upper half, "en bas" has to become "en haut".
    // A lesson or hint would otherwise point to the wrong edge.
    EXPECT_EQ(translate("Camp, en bas"), "Camp, en haut");
    EXPECT_EQ(top_of("Bouclier sacré"), top_of("Vague de lumière"));

    // Half of the width of 1920 gives 960. The same game is resized and not built anew, so the
    // layout and the words that depend on it have to follow while it runs. The limit of 540 still
    // lies below the middle of a window 1000 high.
    game.stage.resize({960, 1000}, {}, 1);
    game.pass(0.3f);
    EXPECT_GT(top_of("icon_camp"), 540);
    EXPECT_EQ(translate("Camp, en bas"), "Camp, en bas");
    EXPECT_GT(top_of("Bouclier sacré"), top_of("Vague de lumière")) << "its key lies below, too";
}

TEST(Frame, a_page_leaves_as_much_of_the_camp_as_it_can)
{
    struct Case {
        Size screen;
        Page const& page;
        float bar; // top of the title over the page
    };
    // The first two expectations are written as the top of the page less the 58 of the title bar
    // above it: 510 - 58 = 452 and 180 - 58 = 122. A page that covers the camp has its bar at 0.
    for (Case const& one : {
             Case{{720, 1600}, RELICS_PAGE, 510 - 58}, // 36 % of the screen stay free above a short one
             Case{{720, 1280}, SPELLS_PAGE, 180 - 58}, // a long one needs more
             Case{{720, 1280}, SETTINGS_PAGE, 0},      // covers the camp
         }) {
        SCOPED_TRACE(one.page.name.french());
        TestGame game{one.screen};
        game.tap("Camp");
        game.game().go.open(one.page);
        // The bar is measured only after half a second, when the page has come to rest; the
        // comparison below still allows 2 units for rounding.
        game.pass(0.5f);
        EXPECT_NEAR(game.stage.find("sheet_bar")->rect().y, one.bar, 2);
    }
}

TEST(Frame, a_page_that_takes_gold_tells_how_much_there_is)
{
    // Three shapes of screen, each entered from the fight and from the camp, make six games.
    // Whether the camp's strip is there is read from the stage and not assumed.
    for (Size const screen : {Size{720, 1280}, Size{1560, 720}, Size{1920, 1080}})
        for (bool const from_camp : {false, true}) {
            TestGame game{screen, R"({"healer_level": 20, "gold": 4321})"};
            game.game().go.open(from_camp ? CAMP_PAGE : FIGHT_PAGE);
            game.game().go.visit(Place::altar);
            game.pass(0.3f);
            bool const in_camp = game.stage.find("camp_strip");
            // Exactly one of the two must hold: either the camp's strip is there, or the page
            // shows the sum itself. Both together would tell it twice, neither would leave the
            // player to guess.
            EXPECT_NE(game.stage.shows(short_number(4321)), in_camp) << screen.width << ", " << from_camp;
        }
}

TEST(Frame, ways_without_a_button_sound_as_those_with_one)
{
    TestGame game;
    Sounds& sounds = game.game().sounds;
    // The tap becomes a tenth of a second of a constant 0.2, so that one sample other than zero is
    // enough to prove that it was played.
    sounds.learn(SoundId::tap, Samples(SOUND_RATE / 10, 0.2f));
    // Asking also uses the sound up: half a second is mixed, five times the length of the tap, and
    // then the clock of the sounds moves on by a second. Each call therefore hears only what has
    // started since the last one.
    auto const is_heard = [&sounds] {
        Samples heard(SOUND_RATE / 2);
        sounds.mix(heard);
        sounds.tick(1);
        return std::any_of(heard.begin(), heard.end(), [](float one) { return one != 0; });
    };
    game.tap("journal_square");
    game.pass(0.5f);
    // The journal was opened by a tap too. This makes sure that nothing of it still sounds, or the
    // next check would pass without the touch beside the journal.
    EXPECT_FALSE(is_heard());
    game.stage.tap(Point{4, 640});
    EXPECT_TRUE(is_heard()) << "beside the journal";
    // Escape goes another way on each of these two pages, so both are tried; the page's name tells
    // which one was silent.
    for (Page const* page : {&FIGHT_PAGE, &CAMP_PAGE}) {
        game.game().go.open(*page);
        game.pass(0.3f);
        game.stage.type(Key::escape);
        EXPECT_TRUE(is_heard()) << page->name.french();
    }
}

TEST(Frame, the_fight_waits_where_the_player_wants_it)
{
    TestGame game;
    game.tap("Aventure");
    EXPECT_TRUE(game.fight.paused);
    // The same button pauses and resumes, and the words over the fight have to say so. The line
    // break is part of the text that is looked for.
    EXPECT_TRUE(game.stage.shows("En pause\nTouchez Aventure pour reprendre"));
    game.tap("Aventure");
    EXPECT_FALSE(game.fight.paused);
    game.tap("Camp");
    EXPECT_TRUE(game.fight.paused);
    // The switch is turned while the camp is still open. The fight has to go on at the next
    // frames, without the player leaving the camp first.
    game.state.settings.set(Switch::pause_in_menus, false);
    game.pass(0.2f);
    EXPECT_FALSE(game.fight.paused);
}

TEST(Frame, how_many_levels_one_press_buys_holds_on_all_pages_for_gold)
{
    TestGame game{{720, 1280}, R"({"healer_level": 20})"};
    game.tap("healer_square");
    game.tap("×10");
    EXPECT_EQ(game.game().buys.gold, 10);
    game.tap("Attributs");
    game.tap("Max");
    // Max is kept as 0, not as a large number, so code that reads this choice must not take 0 for
    // "buy nothing". The choice was ten on the spells page and is changed here from another page
    // of the same group.
    EXPECT_EQ(game.game().buys.gold, 0);
    game.tap("Gambits");
    EXPECT_FALSE(game.stage.shows("×10"));
}

TEST(Header, names_what_is_special_about_the_wave)
{
    struct Case {
        char const* save;
        char const* title;
    };
    for (Case const& one : {
             Case{R"({"wave": 3})", "Prairie"},
             Case{R"({"wave": 20, "best_wave_run": 20})", "BOSS · Prairie"},
             Case{R"({"wave": 5, "best_wave_run": 9, "hold_wave": true})", "Prairie · sur place"},
         }) {
        TestGame game{{720, 1280}, one.save};
        // An event of the wave could have a say in the title, so it is cleared and only the save
        // decides.
        game.fight.wave_event = {};
        EXPECT_EQ(header_title(game.fight).words, one.title);
    }
}

TEST(Header, tells_a_duos_whole_rule_on_a_phone)
{
    RaidConfig duo;
    duo.duo = true;
    // Translations differ in length, so each language is tried with each rule and both classes.
    // The language is set before the game is built, so that its widgets are made in it.
    for (LanguageId const language : all_ids<LanguageId>()) {
        speak_translated(language);
        TestGame game;
        for (ClassId const plays : {ClassId::priest, ClassId::monk}) // a hemomancer's note is read in the toast
            for (DuoRule const& rule : duo_rules()) {
                game.state.healer.become(plays, 12);
                duo.rule = rule.id;
                // The rule is read when the fight begins, hence a new mirror fight for each of
                // them and a moment for the header to take it up.
                game.fight.begin_mirror("", duo, {}, nullptr);
                game.pass(0.1f);
                // The text is put together as the header does it and then serves as the key to
                // find its label. If the header worded it otherwise, the lookup would find
                // nothing, and cut() could not be asked.
                std::string const text = colon(rule.name.str(), game.state.trial.duo_rule_desc(rule, plays));
                EXPECT_FALSE(static_cast<Label&>(game.stage.widget(text)).cut()) << to_text(language) << ": " << text;
            }
    }
    // The language is shared by the whole process. Without this line the tests that run afterwards
    // would look for French words on a screen in the last language of the loop.
    speak(LanguageId::fr);
}

TEST(Header, folds_to_one_line)
{
    TestGame game;
    EXPECT_TRUE(game.stage.shows("Niv. 1"));
    game.tap("fold_header");
    EXPECT_FALSE(game.stage.shows("Niv. 1"));
    // Folding is a setting and not a passing state of the widget, so it is checked in the settings
    // as well as on the screen.
    EXPECT_TRUE(game.state.settings.on(Switch::header_folded));
    game.tap("fold_header");
    EXPECT_TRUE(game.stage.shows("Niv. 1"));
}

TEST(Header, keeps_its_flags_on_a_phone_that_lies_on_its_side)
{
    TestGame game{{1560, 720}, R"({"wave": 33, "best_wave_run": 33, "best_wave_ever": 33})"};
    game.tap("hold");
    EXPECT_TRUE(game.state.waves->hold_wave);
}

TEST(Header, keeps_the_purse_in_a_small_window)
{
    TestGame game{{900, 750}, R"({"healer_level": 60, "gold": 999, "wave": 1084, "best_wave_run": 1084,
        "best_wave_ever": 1084, "divine": {"second_wind": 1}, "shards": 20411, "owned_heroes": ["knife"],
        "party_slots": ["rogue", "knife", "archer", "warrior"]})"}; // all that may stand there, and a long name
    PerId<GuildBuff, TimedBonus> buffs;
    // The guild's bonus of 0.1 runs for another 1000 seconds by the game's own clock, long enough
    // to stand in the header during the whole test.
    buffs[GuildBuff::gold] = {0.1, game.state.clock.now() + 1000};
    game.state.buffs.set_guild_buffs(buffs);
    game.pass(0.3f);
    for (char const* const beside : {"hold", "wind", "Auto"})
        EXPECT_TRUE(game.can_touch(beside)) << beside;
    // The purse must keep at least the same margin on the right as the medal has on the left. With
    // the medal at x = 20, for example, the gold may reach to 880 of the 900.
    EXPECT_LE(game.stage.widget("999").rect().right(), 900 - game.stage.widget("wave_medal").rect().x);
}

TEST(Map, leads_the_party_back_to_a_wave_it_has_reached)
{
    TestGame game{{720, 1280}, R"({"wave": 30, "best_wave_run": 30, "best_wave_ever": 30})"};
    game.tap("wave_medal");
    game.tap("+10"); // no further than the best wave
    // Ten more than 30 would be 40, but the choice stops at the best wave, so the single step back
    // that follows leads to 29.
    EXPECT_TRUE(game.stage.shows("Y aller · vague 30"));
    game.tap("-1");
    game.tap("go_to_wave");
    // The saved wave and the running fight are two things, and the jump has to move both. Were
    // only the first changed, the party would go on fighting at wave 30.
    EXPECT_EQ(game.state.waves->wave, 29);
    EXPECT_EQ(game.fight.current_wave, 29);
    EXPECT_FALSE(game.stage.shows("La carte"));

    // A trial takes the place of the adventure on the screen, yet the map has to go on naming the
    // party's own wave, 29.
    start_trial(game.game(), ClassId::priest);
    game.tap("wave_medal");
    EXPECT_TRUE(game.stage.shows("Vous êtes ici (vague 29)")) << "it waits for her";
}

TEST(AwayReport, doubles_the_gains_of_a_night_also_after_ten_minutes_in_the_pocket)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1})"};
    // The fight is stopped, so that the purse changes only by the absences and the differences
    // below are exact.
    game.game().paused = true;
    game.pass(0.3f);
    // The purse is noted before the first absence, after the eight hours and after the ten
    // minutes, which gives gold[0] to gold[2].
    std::vector<double> gold{game.state.purse->gold};
    for (double const away : {28800.0, 600.0}) { // the first report is still open
        game.state.time_away.apply_offline_seconds(away);
        game.state.events.time_away_settled(true);
        game.pass(0.3f);
        gold.push_back(game.state.purse->gold);
    }
    ASSERT_GT(gold[1], gold[0]);
    game.tap("Doubler avec une pub");
    game.pass(2);
    // The video must add the night's gain once more, although ten short minutes came after it.
    // With 100, 900 and 910 in the purse, it would have to end at 910 + 800 = 1710.
    EXPECT_DOUBLE_EQ(game.state.purse->gold - gold[2], gold[1] - gold[0]);
    // The heading, unlike the doubled gain, belongs to the latest absence of 600 seconds.
    EXPECT_TRUE(game.stage.shows(fill("Absence : %s", {duration_text(600)})));
    game.tap("Continuer");
    EXPECT_FALSE(game.stage.shows("Pendant votre absence"));
}

TEST(AwayReport, tells_what_the_party_did)
{
    ServerClock const clock;
    GameState state{clock};
    state.gambits.set_gambits_enabled(false);
    // Reduces a report to the kinds of its lines, so that their choice and order can be checked
    // apart from their wording.
    auto const parts = [&state](OfflineReport const& report) {
        std::vector<ReportPart> all;
        for (ReportLine const& line : report_lines(state, report))
            all.push_back(line.part);
        return all;
    };
    using enum ReportPart;
    OfflineReport report;
    report.seconds = 3600;
    // The same wave at both ends and nothing cleared: the report has to say that the party was
    // held up, in place of a line about waves.
    report.from_wave = report.to_wave = 12;
    EXPECT_EQ(parts(report), (std::vector{absence, wall}));
    EXPECT_EQ(report_lines(state, report)[1].words, "Le groupe n'a pas tenu la vague 12 sans vous.");

    // That is 21599 seconds, and the line about the limit of six hours is expected nonetheless.
    // The check must therefore leave a little room and not ask for the full 21600.
    report.seconds = 6 * 3600 - 1; // a second short of the most that counts
    report.gold = 500;
    report.to_wave = 15;
    report.waves_cleared = 40;
    report.nuts = 1;
    // The lines are read by their place, so a new line in the middle of the report shifts the
    // numbers below.
    std::vector<ReportLine> const lines = report_lines(state, report);
    EXPECT_EQ(lines[1].words, "Vagues : 12 › 15");
    EXPECT_EQ(lines[3].words, "Sans vous, le groupe ne dépasse pas la vague 1.");
    EXPECT_EQ(lines[4].words, "Le compte s'arrête à 6\u00A0h\u00A000\u00A0min d'absence.");
    EXPECT_EQ(lines[5].words, "L'écureuil a caché 1 noisette : +0 perles de lune, +0 or.");
    // When the player asked the party to stay, the line names the wave where it ended and its 40
    // fights, in place of the way from 12 to 15.
    report.held = true;
    EXPECT_EQ(
        report_lines(state, report)[1].words,
        "Vagues : le groupe est resté sur la vague 15 comme demandé (40 combats)");
}
