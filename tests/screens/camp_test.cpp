// Where the camp's painting lies, and what stands on it.
#include "screens/camp_layout.h"
#include "screens/camp_page.h"
#include "screens/camp_places.h"
#include "screens/notices.h"
#include "tests/screens/test_game.h"

// The expected rectangle is where the painting lies on the screen, and it may reach past the view.
// On the longer phone the painting grows by 1.08, from 720 by 1280 to 777.6 by 1382.4: 28.8 are
// lost at each side, and the foot stays on the lower edge, since 97.6 + 1382.4 = 1480.
TEST(Camp, its_painting_fits_every_screen)
{
    struct Case {
        char const* what;
        CampRoom room;
        Rect scene;
    };
    // Beside a page the painting is fitted into the column: it begins at 70 + 14 = 84, is 1080 -
    // 84 = 996 high and 996 * 9 / 16 = 560.25 wide, which leaves about 8 at each side of the 576.
    for (Case const& one : {
             Case{"a phone", {.view = {0, 0, 720, 1280}, .top = 12, .bottom = 112}, {0, 0, 720, 1280}},
             Case{
                 "sky stands over it on a longer phone",
                 {.view = {0, 0, 720, 1480}},
                 {-28.8f, 97.6f, 777.6f, 1382.4f}},
             Case{"its edges may go", {.view = {0, 0, 720, 1200}}, {0, -40, 720, 1280}},
             Case{
                 "wide screens have a wide one",
                 {.view = {0, 0, 1920, 1080}, .top = 70, .bottom = 14},
                 {0, 0, 1920, 1080}},
             Case{
                 "on a phone on its side, some of the sky goes",
                 {.view = {0, 0, 1560, 720}, .bottom = 80},
                 {105.7f, -104.6f, 1348.7f, 758.6f}},
             Case{
                 "above a page on a wide screen, sky goes under the header",
                 {.view = {0, 0, 1440, 900}, .top = 12, .covered = true},
                 {0, -36.6f, 1440, 810}},
             Case{
                 "beside a page",
                 {.view = {0, 0, 1920, 1080}, .top = 70, .bottom = 14, .column = 576},
                 {8, 84, 560.25f, 996}},
         }) {
        SCOPED_TRACE(one.what);
        Rect const scene = CampLayout{one.room}.scene();
        EXPECT_NEAR(scene.x, one.scene.x, 0.2f);
        EXPECT_NEAR(scene.y, one.scene.y, 0.2f);
        EXPECT_NEAR(scene.width, one.scene.width, 0.2f);
        EXPECT_NEAR(scene.height, one.scene.height, 0.2f);
    }
}

TEST(Camp, pills_keep_clear_of_edges_and_names)
{
    // The painting fills this screen exactly, so a spot's fractions turn into screen positions by
    // 720 and 1280.
    CampLayout const layout{{.view = {0, 0, 720, 1280}, .top = 12, .bottom = 112}};
    Rect const name = layout.plate({0.5f, 0.5f}, 18);
    Rect const names[] = {name};
    Size const size{160, 44};
    EXPECT_EQ(layout.pill({0, 0.3f}, size, names).x, 16);
    EXPECT_EQ(layout.pill({1, 0.3f}, size, names).right(), 704);
    // A pill stays 6 above the lower bar, which is 112 high here, and 16 away from the sides, so
    // its right edge ends at 720 - 16 = 704.
    EXPECT_EQ(layout.pill({0.5f, 1}, size, names).bottom(), 1280 - 112 - 6);
    EXPECT_EQ(layout.pill({0.5f, 0}, size, names).y, layout.strip().bottom() + 6);
    EXPECT_EQ(layout.pill({0.5f, name.middle().y / 1280}, size, names).y, name.bottom() + 2); // somebody sits above
    Rect const pills[] = {layout.pill({0, 0.3f}, size, names)};
    // The second spot lies only 0.01 * 1280 = 12.8 below the first, less than the 44 of a pill, so
    // the later pill gives way and stands directly under the earlier one.
    EXPECT_EQ(layout.pill({0, 0.31f}, size, names, pills).y, pills[0].bottom());
}

TEST(Camp, beside_a_page_pills_stay_in_its_column_and_off_the_party)
{
    CampLayout const layout{{.view = {0, 0, 1920, 1080}, .top = 70, .bottom = 14, .column = 576}};
    Rect const names[] = {layout.plate({0.36f, 0.59f}, 18), layout.plate({0.625f, 0.59f}, 18)};
    // The spot is at 8 + 0.87 * 560.25 = 495, so a pill of 200 centred there would end at 595,
    // over the page. It is moved back to end at 560.
    EXPECT_EQ(layout.pill({0.87f, 0.3f}, {200, 44}, names).right(), 576 - 16);
    EXPECT_EQ(layout.pill({0.5f, 0.645f}, {126, 60}, names).y, names[0].bottom() + 2); // too wide between the two
}

// The line break is put where the wider of the two lines is as narrow as possible, and a dot at
// the break is dropped. The measure here gives 10 for each byte, so "nouveau palier du bestiaire"
// takes 270 and must break: 140 over 120 wins against 70 over 190 and 170 over 90.
TEST(Camp, long_hints_break_where_they_are_narrowest)
{
    struct Case {
        char const* hint;
        char const* lines;
    };
    for (Case const& one : {
             Case{"quêtes et succès", "quêtes et succès"},
             Case{"donjon · épreuve · deck · duo", "donjon · épreuve\ndeck · duo"},
             Case{"nouveau palier du bestiaire", "nouveau palier\ndu bestiaire"},
         })
        EXPECT_EQ(
            sign_lines(one.hint, 240, [](std::string_view text) { return 10.0f * static_cast<float>(text.size()); }),
            one.lines);
}

TEST(Camp, beside_a_page_the_well_keeps_its_sign_also_with_five_companions)
{
    TestGame game{{1728, 1080}, R"({"healer_level": 40, "ascensions": 5, "divine": {"fifth_slot": 1},
        "owned_heroes": ["paladin"], "party_slots": ["warrior", "archer", "mage", "rogue", "paladin"]})"};
    // With fewer companions the test would pass without trying the crowded case.
    ASSERT_EQ(game.state.party.active_party().size(), 5u);
    game.game().go.open(SPELLS_PAGE);
    game.pass(0.5f);
    EXPECT_LT(game.stage.widget("camp_well").rect().bottom(), game.stage.widget("Aldric").rect().y)
        << "below him lies the journal";
}

TEST(Camp, a_page_over_it_closes_by_a_touch_beside_its_places)
{
    struct Case {
        char const* what;
        Size screen;
        char const* place;
        Page const& page;
        Point beside;
    };
    for (Case const& one : {
             Case{"the sky over a phone's page", {720, 1280}, "L'autel", SPELLS_PAGE, {540, 150}},
             Case{"the grass below a computer's challenges", {1920, 1080}, "Défis", DUNGEON_PAGE, {960, 1060}},
         }) {
        SCOPED_TRACE(one.what);
        TestGame game{one.screen, R"({"healer_level": 20})"};
        game.tap("Camp");
        game.tap(one.place);
        EXPECT_TRUE(game.game().go.page() == one.page);
        game.stage.tap(one.beside);
        game.pass(0.3f);
        EXPECT_TRUE(game.game().go.page() == CAMP_PAGE);
    }
}

// The close button tells where the card lies: it must share its middle with the page's list and
// not with the whole screen, whose middle is at 960.
TEST(Camp, beside_it_a_card_lies_over_its_page)
{
    TestGame game{{1920, 1080}};
    game.game().go.open(FORMATION_PAGE);
    game.pass(0.3f);
    game.tap("Tableau");
    EXPECT_NEAR(game.stage.widget("Fermer").rect().middle().x, game.stage.widget("page_list").rect().middle().x, 1);
}

TEST(Camp, each_sign_leads_to_its_place_also_on_its_neighbours_ground)
{
    TestGame game{{720, 1280}, R"({"healer_level": 20})"};
    for (CampPlace const& place : camp_places()) {
        game.game().go.open(CAMP_PAGE);
        game.pass(0.3f);
        // The words' parent is the sign itself. Touching its middle as a point, and not by name,
        // lets whatever lies on top there take the touch, so a neighbour's ground over the sign
        // would lead to the wrong place.
        Box const* const words = game.stage.widget(place.name.str()).parent();
        game.stage.tap(words->rect().middle());
        game.pass(0.3f);
        EXPECT_EQ(game.game().go.page().place, place.id) << place.name.str();
    }
}

TEST(Camp, tells_what_waits_and_leads_there)
{
    TestGame game{{720, 1280}, R"({"relics_owned": ["staff_dawn", "tome_echo"], "relics_seen": ["staff_dawn"]})"};
    // Two relics are owned and one was seen, so tome_echo is the news. Opening the page is enough
    // to mark it as seen.
    EXPECT_TRUE(page_notice(game.game(), RELICS_PAGE));
    game.game().go.open(RELICS_PAGE);
    game.pass(0.3f);
    EXPECT_FALSE(page_notice(game.game(), RELICS_PAGE));
    game.state.settings.set(Switch::notices_enabled, false);
    EXPECT_FALSE(camp_notice(game.game()));
}

TEST(Camp, beginners_are_told_of_one_place_at_a_time)
{
    TestGame game{{720, 1280}, R"({"healer_level": 5, "relics_owned": ["staff_dawn"],
        "hero_levels": {"warrior": {"level": 30}}})"};
    // This reads the list for the whole camp, where a beginner's notices are held back, while
    // place_notice asks for one place and holds nothing back.
    auto const told = [&game](Place place) {
        return place_notices(game.game())[static_cast<std::size_t>(place)].notice.waits;
    };
    EXPECT_TRUE(told(Place::altar));
    EXPECT_FALSE(told(Place::fire));
    EXPECT_TRUE(place_notice(game.game(), Place::fire).notice); // the arena tells of both
    game.tap("Camp");
    game.tap("L'autel");
    EXPECT_FALSE(told(Place::altar));
    EXPECT_TRUE(told(Place::fire));
    game.tap("Aventure");
    game.tap("team_square");
    EXPECT_FALSE(told(Place::fire)) << "she knows it, whichever way she came";
}

TEST(Camp, beginners_are_told_of_what_can_be_taken_before_what_can_be_bought)
{
    // The game began 10,000 seconds before the clock's time, so less than three hours have passed.
    TestGame game{{720, 1280}, R"({"started_at": 1789990000})"};
    game.clock.anchor(1'790'000'000); // the gift of the day waits in the journal, the starter pack in the shop
    game.game().go.visit(Place::journal);
    PlaceNotices const notices = place_notices(game.game());
    // The journal has been visited and still goes first, because its gift still waits. The chest
    // is silent only in the camp's list and tells its notice when asked alone.
    EXPECT_TRUE(notices[static_cast<std::size_t>(Place::journal)].notice);
    EXPECT_FALSE(notices[static_cast<std::size_t>(Place::chest)].notice);
    EXPECT_TRUE(place_notice(game.game(), Place::chest).notice);
}

TEST(Camp, names_the_partys_own_place_also_from_the_dungeon)
{
    TestGame game{{720, 1280}, R"({"healer_level": 20, "wave": 47, "best_wave_run": 47, "best_wave_ever": 47,
        "dungeon_keys": 1})"};
    ASSERT_TRUE(game.state.dungeon.start_dungeon());
    game.game().go.open(CAMP_PAGE);
    game.pass(0.3f);
    // The wave comes from the party's own adventure, 47 in the record, although a dungeon is
    // running.
    EXPECT_TRUE(game.stage.shows("Vague 47 · Caverne"));
}

TEST(Camp, tells_first_what_was_begun)
{
    TestGame game{{720, 1280}, R"({"healer_level": 20, "best_wave_ever": 30})"};
    game.clock.anchor(1.8e9);
    ASSERT_TRUE(game.state.trial.start_challenge(ClassId::priest));
    ASSERT_TRUE(game.state.trial.pause_challenge());
    // Both reasons hold at once and are joined by a comma, so their order is part of what is
    // tested.
    EXPECT_EQ(place_notice(game.game(), Place::board).notice.reason.str(), "épreuve en pause, clés de donjon");
}
