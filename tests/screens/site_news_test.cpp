// What the website hears of a game while it is played.
#include "online/telemetry.h"
#include "player/calendar.h"
#include "screens/deck/week_board.h"
#include "screens/navigation.h"
#include "screens/player_name.h"
#include "tests/screens/played_together.h"

namespace {

// Searches from the end and compares the whole address. An empty text means that nothing was
// posted there, which a test may check as well.
std::string told(PlayedWorld const& world, std::string_view path) // last
{
    auto const last = std::find_if(world.asked.rbegin(), world.asked.rend(), [path](HttpRequest const& request) {
        return request.method == HttpMethod::post && request.address == path;
    });
    return last == world.asked.rend() ? "" : last->body;
}

TEST(SiteNews, a_first_name_brings_the_weeks_records_to_their_boards)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    zoe.player.profile.edit().player_name.clear();
    zoe.game().fight.stop();
    zoe.player.state.load(Json::parse(
        R"({"tutorial_step": -1, "artifacts_unlocked": true, "challenge": {"week": ")" +
        week_id(current_week_number(zoe.clock)) + R"(", "best": 31, "format": 2}})"));
    // Two scores now wait for a name: 31 from the challenge in the loaded state, and 7 floors from
    // this queue. Neither may be sent before she has one.
    queue_deck_score(zoe.game(), current_week_number(zoe.clock), {.floors = 7, .turns = 40}, ClassId::druid);
    world.pass(1);
    ASSERT_EQ(told(world, "/api/scores"), "");
    ask_player_name(zoe.game());
    world.pass(0.5);
    EXPECT_FALSE(zoe.game().fight.paused) << "perhaps nobody answers all night";
    zoe.stage.type("Noé");
    world.tap(zoe, "Valider");
    world.pass(2);
    // Both scores go to the same address, and told would give only the last, so all requests are
    // searched.
    for (std::string_view const score : {R"("score":31)", R"("score":7)"})
        EXPECT_TRUE(std::any_of(world.asked.begin(), world.asked.end(), [score](HttpRequest const& request) {
            return request.address == "/api/scores" && request.body.find(score) != std::string::npos;
        })) << score;
}

TEST(SiteNews, a_game_that_came_to_another_device_still_has_its_players_name)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    // Gives the website time to hear her name. It is wiped on the device afterwards, and the
    // loaded state holds none, so the name found at the end must have come back from the website.
    world.pass(2);
    ProfileData& profile = zoe.player.profile.edit();
    profile.player_name.clear();
    profile.name_prompted = false;
    zoe.player.state.load(Json::parse(R"({"tutorial_step": -1})"));
    zoe.program.open_title();
    zoe.program.open_game();
    zoe.game().tutor.teaches = false;
    zoe.player.state.login.mark_login_prompted();
    world.pass(10);
    EXPECT_EQ(profile.player_name, "Zoé");
    EXPECT_FALSE(zoe.shows("Votre nom"));
}

TEST(SiteNews, whoever_waves_the_question_for_her_name_away_is_not_asked_again)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    ProfileData& profile = zoe.player.profile.edit();
    for (bool const by_key : {true, false}) {
        profile.name_prompted = false;
        ask_player_name(zoe.game());
        world.pass(0.3);
        // The question is 0.3 seconds old, and a press beside it must not close it yet. The same
        // press half a second later, in the second round, does.
        zoe.stage.press({5, 5}); // where a button was until now
        zoe.stage.release({5, 5});
        world.pass(0.5);
        ASSERT_TRUE(zoe.shows("Votre nom"));
        if (by_key)
            zoe.stage.type(Key::back);
        else
            zoe.stage.press({5, 5});
        world.pass(0.5);
        EXPECT_FALSE(zoe.shows("Votre nom"));
        EXPECT_TRUE(profile.name_prompted) << by_key;
    }
}

TEST(SiteNews, whose_name_no_guild_takes_may_choose_another)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    // A name that is refused when a guild is founded; the refusal has to lead to the question for
    // a name.
    zoe.player.profile.edit().player_name = "Admin";
    zoe.online.guild.found("Les Veilleurs");
    world.pass(0.5);
    EXPECT_TRUE(zoe.shows("Votre nom"));
}

TEST(SiteNews, the_duos_board_is_the_new_days_after_midnight)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    auto const asked = [&world] {
        return std::count_if(world.asked.begin(), world.asked.end(), [](HttpRequest const& request) {
            return request.address.starts_with("/api/duo/board");
        });
    };
    world.pass(1);
    zoe.game().go.open(DUO_PAGE);
    world.pass(1);
    ASSERT_EQ(asked(), 1);
    world.clock.advance(24 * 3600);
    world.pass(5);
    // One request more for the new day, although five seconds have passed: the board is not asked
    // for again at each refresh.
    EXPECT_EQ(asked(), 2);
}

TEST(SiteNews, the_tabs_of_a_place_count_as_one_screen)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    // Quests, bestiary and achievements follow each other within one place and count once as meta.
    // Then comes the shop, and the return to the quests counts meta a second time: meta 2, shop 1.
    for (Page const* page : {&QUESTS_PAGE, &BESTIARY_PAGE, &ACHIEVEMENTS_PAGE, &SHOP_PAGE, &QUESTS_PAGE}) {
        zoe.game().go.open(*page);
        world.pass(4.5);
    }
    // Pausing sends what has been counted so far, so the test need not wait for the next regular
    // sending.
    zoe.online.telemetry.pause();
    world.pass(0.5);
    std::string const sent = told(world, "/api/telemetry");
    EXPECT_NE(sent.find(R"("meta":2,"shop":1)"), std::string::npos) << sent;
}

} // namespace
