/*
 * Puts lessons before a player in a test game and checks when their panel shows, where it lies and
 * when it counts as done. In the saves a "tutorial_step" of 0 begins the tutorial and -1 means
 * that it is over. A test then starts a lesson by name, lets the tutor choose one, or asks a
 * lesson directly whether it would be useful. The tutor follows the open page and the deeds it is
 * told of, so time has to pass after a change before the stage is read. What was learnt is kept in
 * the game's state, beyond the panel itself.
 */
#include "screens/board/run_recap.h"
#include "screens/lessons/tutor.h"
#include "screens/toasts.h"
#include "tests/screens/test_game.h"

TEST(Lessons, lead_a_new_player_through_the_first_fight)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": 0})"};
    // Without this the party's own rules could heal the hero before the player does.
    game.state.gambits.set_gambits_enabled(false);
    EXPECT_TRUE(game.stage.shows("Tutoriel"));
    game.fight.heroes[0].hp = 1;
    Rect const party = game.game().fight_view.party();
    // The touch lands near the left edge of the party, on the first hero, and that alone completes
    // the first step.
    game.stage.tap({party.x + 40, party.middle().y});
    game.pass(0.3f);
    EXPECT_EQ(game.state.lessons->tutorial_step, 1);
    // The hero is wounded again so that there is something to heal. Beginning the spell is enough
    // for the step: the retreat breaks it off, and the lesson moves on all the same.
    game.fight.heroes[0].hp = 1;
    ASSERT_TRUE(game.fight.cast(SpellId::heal, 0));
    game.fight.retreat(); // a wave's end cancels it, too
    game.pass(0.3f);
    EXPECT_EQ(game.state.lessons->tutorial_step, 2);
    game.tap("Terminer");
    EXPECT_EQ(game.state.lessons->tutorial_step, -1);
    EXPECT_FALSE(game.stage.shows("Tutoriel"));
}

TEST(Lessons, point_with_an_arrow_where_it_covers_nothing)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": 0})"};
    // Looks through the corners drawn on the canvas for one that is centred on the target and lies
    // 8 to 20 above its top. For a target whose top is at 300, that is a corner between 280 and
    // 292.
    auto const has_arrow = [&game](std::string_view over) {
        Rect const target = game.stage.widget(over).rect();
        auto const& corners = game.stage.canvas().corners;
        return std::any_of(corners.begin(), corners.end(), [&target](Canvas::Corner const& corner) { // its tip
            float const above = target.y - corner.y;
            return std::abs(corner.x - target.middle().x) < 0.01f && above > 8 && above < 20;
        });
    };
    EXPECT_TRUE(has_arrow("hero")) << "on the arena's ground";
    // The tutor is told of the deed directly, which brings the step about the spell without a
    // touch on the arena.
    game.game().tutor.note(Deed::tap);
    game.pass(0.3f);
    EXPECT_FALSE(has_arrow("spell")) << "in the mana";
}

TEST(Lessons, do_not_begin_again_after_the_last_step)
{
    // The tutorial's steps are 0, 1 and 2, so a saved 3 lies past the end and is read as finished.
    TestGame game{{720, 1280}, R"({"game_version": "1.0", "tutorial_step": 3})"};
    EXPECT_EQ(game.state.lessons->tutorial_step, -1);
    EXPECT_FALSE(game.stage.shows("Tutoriel"));
}

TEST(Lessons, come_once_and_not_to_whoever_found_out_alone)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1})"};
    // The tutor has to be allowed to begin lessons by itself; the tests that call start() do
    // without this.
    game.game().tutor.teaches = true;
    game.pass(20);                          // once nothing else is told
    EXPECT_TRUE(game.stage.shows("Leçon")); // how spells explain themselves
    game.tap("Passer la leçon");
    EXPECT_TRUE(game.state.lessons.lesson_done("spell_info"));

    // Opening the page on her own counts as having learnt its lesson, though the lesson was never
    // shown.
    TestGame knowing{{720, 1280}, R"({"tutorial_step": -1, "lessons_done": ["spell_info"], "gold": 60})"};
    knowing.game().go.open(GAMBITS_PAGE);
    knowing.pass(0.3f);
    EXPECT_TRUE(knowing.state.lessons.lesson_done("gambits"));

    // A rule that was there from the start is no news. The square therefore leads to the spells,
    // and the lesson about rules stays open for later.
    TestGame strange{{720, 1280}, R"({"tutorial_step": -1, "gambit_slots_seen": 0})"};
    strange.tap("healer_square");
    EXPECT_EQ(strange.game().go.page(), SPELLS_PAGE) << "the first rule is there from the start";
    EXPECT_FALSE(strange.state.lessons.lesson_done("gambits"));
}

TEST(Lessons, wait_while_a_duo_is_told_of)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1})"};
    game.pass(2);
    // Whatever the game says at its start has to be over first, or the silence checked below could
    // have another cause.
    while (!game.game().is_quiet())
        game.pass(0.1f);
    game.game().tutor.teaches = true;
    game.game().recap.raid_ends("Défi en duo", {}, {});
    game.pass(2);
    // The recap keeps the tutor from beginning anything. Even a lesson started by name stays
    // hidden until the recap is closed.
    EXPECT_FALSE(game.game().tutor.plays());
    game.game().tutor.start("healer");
    game.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("lesson"));
    game.tap("Continuer");
    EXPECT_TRUE(game.stage.shows("lesson"));
}

TEST(Lessons, help_a_party_that_keeps_falling_on_one_wave)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1, "gold": 1000})"};
    auto const useful = find_lesson("wall")->useful;
    // The lesson is of no use after none, one or two falls on the same wave, and becomes useful
    // with the third. Clearing the wave starts the count again.
    for (int falls = 0; falls < 3; ++falls) {
        EXPECT_FALSE(useful(game.game())) << falls;
        game.fight.party_wiped();
    }
    EXPECT_TRUE(useful(game.game()));
    game.fight.wave_cleared(game.fight.current_wave, 5, 5);
    EXPECT_FALSE(useful(game.game()));
}

TEST(Lessons, leave_the_place_free_to_which_they_lead)
{
    for (auto const& [lesson, place] : {std::pair{"gear", "camp_rack"}, std::pair{"journal", "camp_journal"}}) {
        TestGame game{{720, 1280}, R"({"tutorial_step": -1})"};
        game.game().tutor.start(lesson);
        game.game().go.open(CAMP_PAGE);
        game.pass(0.5f);
        Rect const panel = game.stage.widget("lesson").rect();
        // An empty common part means that the panel and the place to be touched do not overlap
        // anywhere.
        EXPECT_TRUE(common_part(panel, game.stage.widget(place).rect()).empty()) << lesson;
    }
}

TEST(Lessons, lead_back_whoever_leaves_the_place_they_speak_of)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1, "gold": 1000})"};
    constexpr char const* BUY =
        "Tout ce qui est à vous est ici : rangs des sorts, attributs. Achetez ce que l'or permet.";
    game.game().tutor.start("healer");
    game.pass(0.3f);
    game.game().go.open(CAMP_PAGE);
    game.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("lesson")); // the healer's square is not here
    // Being on the page fulfils the step that led there, so the lesson goes on to what can be
    // bought.
    game.game().go.open(SPELLS_PAGE);
    game.pass(0.5f);
    EXPECT_TRUE(game.stage.shows(BUY));
    // She left without buying, so the lesson falls back to the step that shows the way instead of
    // speaking of a page she no longer sees.
    game.game().go.open(FIGHT_PAGE);
    game.pass(0.5f);
    EXPECT_TRUE(game.stage.shows("lesson"));
    EXPECT_FALSE(game.stage.shows(BUY));
    game.game().go.open(SPELLS_PAGE);
    game.pass(0.5f);
    // Once something is bought, leaving the page ends the lesson instead of calling her back.
    game.game().tutor.note(Deed::buy);
    game.game().go.open(FIGHT_PAGE);
    game.pass(0.5f);
    EXPECT_TRUE(game.state.lessons.lesson_done("healer")); // only a farewell was left
}

TEST(Lessons, point_at_nothing_that_only_looks_like_what_they_speak_of)
{
    using Case = std::tuple<char const*, bool, Page const*>;
    // The flag tells whether the first step is passed, so that the second is the one put to the
    // test. On each of these pages a widget resembles the one meant, and the panel must hide
    // rather than point at it.
    for (auto const& [lesson, passed, page] : {
             Case{"ascension", false, &DUNGEON_PAGE}, // a tab there has the same picture
             Case{"team", true, &SPELLS_PAGE},        // whose button spends on spells
             Case{"talents", true, &GEAR_PAGE},
         }) {
        TestGame game{{720, 1280}, R"({"tutorial_step": -1, "gold": 1000})"};
        game.game().tutor.start(lesson);
        game.pass(0.3f);
        if (passed)
            game.tap("Passer cette étape");
        EXPECT_TRUE(game.stage.shows("lesson")) << lesson;
        game.game().go.open(*page);
        game.pass(0.5f);
        EXPECT_FALSE(game.stage.shows("lesson")) << lesson;
    }
}

TEST(Lessons, speak_of_nothing_that_is_closed)
{
    using Case = std::pair<char const*, char const*>;
    for (auto const& [lesson, door] : {
             Case{"report", "journal_square"},
             Case{"drawer", "stats_handle"},
             Case{"mail", "mail_square"},
             Case{"challenges", "icon_challenge"},
         })
        for (bool const opens : {true, false}) {
            // Each lesson is played twice: once through the door it points at, once by passing
            // that step. Only behind the open door is there a last step to finish. Passed, the
            // lesson has nothing left to speak of, and both ways count as done.
            TestGame game{{720, 1280}, R"({"tutorial_step": -1})"};
            game.game().tutor.start(lesson);
            game.pass(0.3f);
            game.tap(opens ? door : "Passer cette étape");
            EXPECT_EQ(game.stage.shows("Terminer"), opens) << lesson;
            // Closing what was opened ends the lesson, even though its last button was not
            // pressed.
            game.stage.back();
            game.pass(0.3f);
            EXPECT_FALSE(game.stage.shows("lesson")) << lesson;
            EXPECT_TRUE(game.state.lessons.lesson_done(lesson)) << lesson;
        }
}

TEST(Lessons, go_on_where_a_step_was_passed_and_in_the_language_that_is_spoken)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1, "gold": 1000})"};
    game.game().tutor.start("healer");
    game.pass(0.3f);
    // A step that was passed stays passed. After the detour through the camp the lesson goes on
    // with the buying, even in the arena, where a step fulfilled only by being on the page would
    // have been shown again.
    game.stage.tap("Passer cette étape");
    game.game().go.open(CAMP_PAGE);
    game.pass(0.3f);
    game.game().go.open(FIGHT_PAGE);
    game.pass(0.3f);
    constexpr char const* BUY =
        "Tout ce qui est à vous est ici : rangs des sorts, attributs. Achetez ce que l'or permet.";
    EXPECT_TRUE(game.stage.shows(BUY));
    // The language changes while the panel is open, so its text has to be translated anew and not
    // kept as it was first written.
    speak(LanguageId::en, {{BUY, "All that is yours is here."}});
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("All that is yours is here."));
    // The language is not part of this game alone, so it is set back for the tests that follow.
    speak(LanguageId::fr);
}

TEST(Lessons, come_back_once_a_hint_was_read_that_would_hide_the_heroes)
{
    for (Size const size : {Size{1560, 720}, Size{1844, 1037}}) {
        TestGame game{size, R"({"tutorial_step": -1})"};
        // Hints from the game's start are cleared away, since one of them would keep the lesson
        // hidden from the beginning.
        game.game().toasts.clear();
        game.game().tutor.start("healer");
        game.stage.pass(1);
        EXPECT_TRUE(game.stage.shows("lesson")) << size.width;
        game.game().toasts.hint("Une fois dans la vie");
        game.stage.pass(1);
        EXPECT_TRUE(game.stage.shows("Une fois dans la vie")) << size.width;
        EXPECT_FALSE(game.stage.shows("lesson")) << size.width;
        // The hint has had its time by now, and the lesson must return by itself without being
        // started again.
        game.stage.pass(7);
        EXPECT_TRUE(game.stage.shows("lesson")) << size.width;
    }
}

TEST(Lessons, cover_no_button_of_the_header)
{
    for (Size const size : {Size{900, 1152}, Size{1560, 720}}) {
        TestGame game{size, R"({"tutorial_step": 0})"};
        game.pass(1);
        ASSERT_TRUE(game.stage.shows("lesson")) << size.width;
        // It is not enough that the button is drawn: with the panel open, a touch must still reach
        // it.
        EXPECT_TRUE(game.can_touch("speed")) << size.width;
    }
}

TEST(Lessons, scroll_to_all_of_what_they_speak_of)
{
    for (auto const& [lesson, page, name] :
         {std::tuple{"gear", &GEAR_PAGE, "equip_best"}, std::tuple{"ascension", &ASCENSION_PAGE, "next_life"}}) {
        // The screen is lower than in the other tests, so the page has more to scroll. The level,
        // the waves and the sword give both pages something to show.
        TestGame game{
            {720, 1040},
            R"({"tutorial_step": -1, "best_wave_ever": 60, "best_wave_run": 60, "healer_level": 30,
                "inventory": [{"uid": 1, "type": "sword"}], "next_item_uid": 2})"};
        game.game().tutor.start(lesson);
        game.game().go.open(*page);
        game.pass(1);
        // A step that is only to be read may come first; the one that scrolls to the widget
        // follows it.
        if (game.stage.shows("Compris"))
            game.tap("Compris");
        game.pass(1);
        Rect const it = game.stage.widget(name).rect();
        // The part inside the list must be as high as the widget itself. One 60 high with 20 below
        // the edge would share only 40 and fail.
        EXPECT_EQ(common_part(it, game.stage.widget("page_list").rect()).height, it.height) << lesson;
    }
}

TEST(Lessons, lead_to_the_page_that_they_speak_of)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1, "gold": 1e6, "best_wave_ever": 60, "recruits_seen": []})"};
    // Without a lesson the fire leads to whatever is new there.
    game.game().go.visit(Place::fire);
    EXPECT_EQ(game.game().go.page(), FORMATION_PAGE) << "somebody can be recruited";
    game.game().go.close();
    game.game().tutor.start("team");
    // The same visit, now with the lesson running, must end at the companions, where the button it
    // speaks of is.
    game.game().go.visit(Place::fire);
    game.pass(0.3f);
    EXPECT_EQ(game.game().go.page(), COMPANIONS_PAGE);
    EXPECT_TRUE(game.stage.shows("bulk_upgrade"));
}

TEST(Lessons, lie_below_the_page_that_they_speak_of)
{
    for (auto const& [lesson, page] : {std::pair{"recruit", &FORMATION_PAGE}, std::pair{"gear", &GEAR_PAGE}}) {
        TestGame game{{720, 1280}, R"({"tutorial_step": -1})"};
        game.game().tutor.start(lesson);
        game.game().go.open(CAMP_PAGE); // where its first step shows, which is shorter
        game.pass(0.5f);
        // The panel grows with the step that belongs to this page, so the list has to make room
        // for it again and may not keep the space it had before.
        game.game().go.open(*page);
        game.pass(0.5f);
        Rect const panel = game.stage.widget("lesson").rect();
        EXPECT_TRUE(common_part(panel, game.stage.find("page_list")->rect()).empty()) << lesson;
    }
}

TEST(Lessons, tell_of_the_first_relics_though_a_boss_leaves_two)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1})"};
    auto const useful = find_lesson("relic")->useful;
    EXPECT_FALSE(useful(game.game()));
    // The boss leaves two relics at once, so a lesson that waited for a count of exactly one would
    // be missed. It is useful until the relics are marked as seen.
    for (RelicId const relic : boss_relics(20))
        game.state.relics.grant_relic(relic);
    EXPECT_TRUE(useful(game.game()));
    game.state.lessons.mark_relics_seen();
    EXPECT_FALSE(useful(game.game()));
}

TEST(Lessons, lead_to_the_attributes_whoever_has_only_found_her_spells)
{
    // A spell has already been raised, so only the attributes are still unknown to her. The gold
    // makes the lesson useful.
    TestGame game{{720, 1280}, R"({"tutorial_step": -1, "gold": 60, "spell_ranks": {"heal": 3}})"};
    ASSERT_TRUE(find_lesson("healer")->useful(game.game()));
    game.game().tutor.start("healer");
    game.pass(0.3f);
    game.tap("healer_square");
    EXPECT_EQ(game.game().go.page(), ATTRIBUTES_PAGE);
}

TEST(Lessons, take_nobody_for_a_recruiter_who_only_opened_the_game)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1})"};
    // Loading a save without any recruits must not pass for having recruited somebody, or the
    // lesson would never come.
    EXPECT_FALSE(game.state.lessons.lesson_done("recruit"));
}

TEST(Lessons, can_be_read_again)
{
    TestGame game{{720, 1280}, R"({"tutorial_step": -1, "lessons_done": ["class:priest", "gear", "wall"]})"};
    game.game().go.open(SETTINGS_PAGE);
    game.pass(0.3f);
    game.tap("Revoir une leçon");
    // A lesson chosen from the list starts whether or not it would be useful at the moment.
    game.tap("Bloqué sur une vague"); // though nothing holds the party back now
    EXPECT_TRUE(game.stage.shows("Leçon"));
    game.tap("Passer la leçon");

    game.game().go.open(SETTINGS_PAGE);
    game.pass(0.3f);
    game.tap("Revoir le tutoriel");
    EXPECT_TRUE(game.stage.shows("Tutoriel"));
    // Reading the tutorial again also forgets the lessons that were done, so they can come once
    // more. The one for the healer's class is kept.
    EXPECT_FALSE(game.state.lessons.lesson_done("gear"));
    EXPECT_TRUE(game.state.lessons.lesson_done("class:priest"));
}

TEST(Lessons, have_steps_that_can_be_met)
{
    // A high level and plenty of gold, so that the steps are built for a game in which much is
    // open.
    TestGame game{{720, 1280}, R"({"healer_level": 20, "gold": 1e6, "tutorial_step": -1})"};
    for (Lesson const& lesson : all_lessons()) {
        // The steps are made from the state of the game at that moment, so a lesson could end up
        // with none, or with one that has no words. Every lesson in the list is tried.
        std::vector<LessonStep> const steps = lesson.steps(game.game());
        EXPECT_FALSE(steps.empty()) << lesson.id;
        for (LessonStep const& step : steps)
            EXPECT_FALSE(step.text.empty()) << lesson.id;
    }
}
