// What the website hears of one player, and what it owes her.
#include "online/error_reports.h"
#include "online/letters.h"
#include "online/progress.h"
#include "online/rewards.h"
#include "online/scores.h"
#include "online/telemetry.h"
#include "tests/together/devices.h"

namespace {

// The shelf holds the website and the clocks; the device plays against it. Members are built from
// top to bottom, so the shelf must stand before the device that is given it, and both before the
// references into the device's game.
struct Services : testing::Test {
    Shelf shelf;
    TestDevice device{shelf};
    Player& player = device.game->player;
    Website& site = device.game->site;

    Services()
    {
        // A name and a running game are given before time passes, so each test starts with a
        // player who can stand on a board. A test that wants no name has to clear it again.
        player.profile.edit().player_name = "Zoé";
        player.new_game(1);
        device.pass(10); // it knows the website's time now
    }
    // Time goes in quarter seconds, the device first and then the frame, so a frame sees what has
    // arrived in its own step. pass(1, frame) calls the frame four times, pass(130, frame) 520
    // times; with zero or less nothing happens.
    void pass(double seconds, std::function<void(double)> const& frame)
    {
        for (; seconds > 0; seconds -= 0.25) {
            device.pass(0.25);
            frame(0.25);
        }
    }
    // Goes straight to the website, past the device and its network: the answer is there at once,
    // without passing time. The request is signed as the player's own, which is how a board can
    // tell which entry is hers.
    HttpReply ask(SiteRequest const& request)
    {
        return shelf.site.answer({.address = request.path(), .headers = site.signed_headers(request)});
    }
};

} // namespace

TEST_F(Services, a_score_waits_for_the_website_and_a_closed_week_pays_once)
{
    Boards boards{site};
    Scores scores{site, boards, player.state, player.profile};
    Rewards rewards{site, boards, player.state, player.profile};
    auto const frame = [&](double seconds) {
        scores.frame(seconds);
        rewards.frame(seconds);
    };
    int const week = current_week_number(player.state.clock);
    // The record is put in by a saved game for the week that the game's clock shows now. With any
    // other week in it, 31 would not be the best of the running challenge, which is why the next
    // line asserts it before going on.
    player.state.load(Json::parse(
        R"({"artifacts_unlocked": true, "challenge": {"week": ")" + week_id(week) +
        R"(", "best": 31, "format": 2}})"));
    ASSERT_EQ(player.state.trial->challenge.best, 31);
    // Without a network the score must stay in the profile's queue. Back online, flush() asks for
    // another attempt, and the queue may be emptied once the website has the score.
    device.online = false;
    scores.submit_trial_record();
    pass(1, frame);
    EXPECT_EQ(player.profile.scores.pending_scores().size(), 1u);
    device.online = true;
    scores.flush();
    pass(1, frame);
    EXPECT_TRUE(player.profile.scores.pending_scores().empty());
    SiteRequest const board{.call = SEE_SCORES, .query = "board=trial&period=" + week_id(week)};
    Board const open = read_as<Board>(Json::parse(ask(board).body));
    ASSERT_TRUE(open.me);
    EXPECT_EQ(open.me->score, 31);
    EXPECT_FALSE(open.closed);

    // The seconds that are left of this week. The clocks of the shelf are moved by the same
    // amount, as a device that disagreed with the website about the week would test something
    // else.
    double const to_monday = week_start(week + 1) - shelf.clock.unix_seconds();
    for (DeviceClock* const clock : shelf.clocks)
        clock->advance(to_monday + 60); // not final: somebody's clock may be late
    player.state.trial.refresh_challenge();
    // Counted after the new week was noticed, so that the difference further down comes from the
    // reward alone.
    int const before = player.state.purse->shards;
    pass(130, frame);
    EXPECT_EQ(player.state.purse->shards, before);
    // Ten minutes more bring the clocks well past the point where the closed week becomes final.
    for (DeviceClock* const clock : shelf.clocks)
        clock->advance(600);
    // The first round brings the 5 shards. The second asks for the same sum, not for 10 more than
    // before: a week that was paid once must not be paid again while the frames go on.
    for (int i = 0; i < 2; ++i) {
        pass(130, frame);
        EXPECT_EQ(player.state.purse->shards, before + 5);
    }
}

TEST_F(Services, a_score_that_waits_for_a_name_holds_no_reward_back)
{
    Boards boards{site};
    Rewards rewards{site, boards, player.state, player.profile};
    player.profile.edit().player_name.clear();
    int const week = current_week_number(player.state.clock);
    player.state.load(Json::parse(
        R"({"artifacts_unlocked": true, "rd_week": {"week": )" + std::to_string(week) + R"(, "best": 7}})"));
    // Put into the queue by hand, and no Scores object exists here that could send it. It
    // therefore still waits when the week closes, and Rewards must pay without waiting for it.
    player.profile.scores.queue_score({.board = "deck", .period = week_id(week), .score = 7});
    double const to_monday = week_start(week + 1) - shelf.clock.unix_seconds();
    // 660 seconds are the 60 and the 600 of the test above in one step: the week is over and
    // final.
    for (DeviceClock* const clock : shelf.clocks)
        clock->advance(to_monday + 660);
    player.state.deck_week.rd_refresh_week();
    int const before = player.state.well->pearls;
    pass(130, [&](double seconds) { rewards.frame(seconds); });
    EXPECT_EQ(player.state.well->pearls, before + 15);
}

TEST_F(Services, a_record_that_the_board_has_lost_comes_back_once)
{
    Boards boards{site};
    Scores scores{site, boards, player.state, player.profile};
    Rewards rewards{site, boards, player.state, player.profile};
    int const week = current_week_number(player.state.clock);
    player.state.load(Json::parse(R"({"challenge": {"week": ")" + week_id(week) + R"(", "best": 31, "format": 2}})"));
    // Twelve steps of a quarter second give the website three seconds to answer, and Scores the
    // time to see the board and send what is missing there. No board yet, or a board without her,
    // counts as 0.
    auto const look = [&] { // as the page does, ten times a second
        for (int i = 0; i < 12; ++i)
            pass(0.25, [&](double seconds) {
                boards.look({.board = "trial", .period = week_id(week)});
                scores.frame(seconds);
            });
        auto const& board = boards.look({.board = "trial", .period = week_id(week)}).board;
        return board && board->me ? board->me->score : 0;
    };
    scores.submit_trial_record();
    EXPECT_EQ(look(), 31);
    // After the first deletion the device finds its record gone and sends it again, so 31 comes
    // back. After the second it must leave things as they are, hence 0; otherwise a website that
    // refuses a score would be sent it for ever.
    for (int const shown : {31, 0}) { // the second time the board does not want it
        shelf.write("DELETE FROM scores");
        // Comes after the deletion, so that the next look is at the emptied table.
        boards.look_again("trial");
        EXPECT_EQ(look(), shown);
    }
}

TEST_F(Services, who_leaves_the_boards_is_on_none)
{
    Boards boards{site};
    PublicProgress progress{site, boards, player.state, player.profile};
    Rewards rewards{site, boards, player.state, player.profile};
    auto const frame = [&](double seconds) { rewards.frame(seconds); };
    // Declared before the connection whose function writes into it, so it is still there when the
    // connection goes.
    std::vector<bool> left;
    Connection const hears = rewards.left.connect([&](bool ok) { left.push_back(ok); });
    progress.send();
    pass(1, frame);
    // Her name has to be seen once before she leaves; without this, its absence at the end would
    // prove nothing.
    EXPECT_NE(ask({.call = SEE_PROGRESS}).body.find("Zoé"), std::string::npos);
    rewards.leave_boards();
    pass(1, frame);
    // New progress after leaving gives send() something to tell. It must not put her back among
    // the others.
    player.state.waves.reach(9);
    progress.send();
    pass(1, frame);
    EXPECT_EQ(left, std::vector{true});
    EXPECT_EQ(ask({.call = SEE_PROGRESS}).body.find("Zoé"), std::string::npos);
}

TEST_F(Services, a_letter_whose_answer_was_lost_comes_again_once)
{
    auto letters = std::make_unique<Letters>(site, player.profile);
    // With no letter written yet, the first question brings nothing. The letter is put into the
    // website's table afterwards, so what comes later is that one.
    letters->ask(true);
    device.pass(1);
    EXPECT_TRUE(letters->take().empty());
    shelf.write("INSERT INTO letters (player, shards) VALUES ('" + player.profile->player_id.text + "', 5)");
    // The website hears the question and may note that it gave the letter, but the device learns
    // nothing of it.
    device.loses_answers = true;
    letters->ask(true);
    device.pass(1);
    EXPECT_TRUE(letters->take().empty());

    device.loses_answers = false;
    // A new object over the same profile: whatever the old one remembered only in memory is gone,
    // and the letter must still be found.
    letters = std::make_unique<Letters>(site, player.profile); // the program was started anew
    letters->ask(true);
    device.pass(1);
    PlayerId const her = player.profile->player_id;
    // The id changes between the answer and take(). A letter for her must not fall to another
    // player, nor be lost by this: with her own id back, asking again brings it.
    player.profile.adopt_player_id({"00000000-0000-4000-8000-000000000000"}); // a game of somebody else was opened
    EXPECT_TRUE(letters->take().empty());
    player.profile.adopt_player_id(her);
    letters->ask(true);
    device.pass(1);
    EXPECT_EQ(letters->take().size(), 1u);
    // Now that it was taken, another question must not bring it a second time.
    letters->ask(true);
    device.pass(1);
    EXPECT_TRUE(letters->take().empty());
}

TEST_F(Services, nothing_is_asked_for_that_a_full_disk_could_not_keep)
{
    Letters letters{site, player.profile};
    shelf.write("INSERT INTO letters (player, shards) VALUES ('" + player.profile->player_id.text + "', 5)");
    for (bool const has_room : {false, true}) {
        // A closed gate lets nothing be written. The letter must then stay with the website, as
        // its gift could not be saved; with the gate open the same letter arrives.
        device.game->files.gate.open = has_room;
        letters.ask(true);
        device.pass(1);
        EXPECT_EQ(letters.take().size(), has_room ? 1u : 0u);
    }
    // In SQL count(given_at) passes over rows without a value, so "1" says that the one letter is
    // marked as given.
    EXPECT_EQ(shelf.read("SELECT count(given_at) FROM letters"), "1");
}

TEST_F(Services, statistics_are_sent_once_and_never_against_the_players_will)
{
    player.release_party();
    // Begins before a game runs, so the next five seconds pass on the title and must not be
    // counted as play.
    Telemetry telemetry{site, player, device.game->files, device.clock}; // on the title
    auto const frame = [&](double seconds) { telemetry.frame(seconds); };
    pass(5, frame);
    player.new_game(1);
    player.state.load(Json::parse(R"({"best_wave_ever": 12, "tutorial_step": -1})"));
    // Added before the first frame of the new game: these 5000 are the past of the save, and the
    // report may hold only what is added while it watches.
    player.state.stats.add(StatId::waves_cleared, 5000); // in her life
    pass(15, frame);
    player.state.stats.add(StatId::waves_cleared, 2);
    pass(15, frame);
    // Pausing hands over the report, and the second after it lets the report reach the website.
    // The numbers are 15 + 15 = 30 seconds without the 5 on the title, 2 waves without the 5000,
    // and wave_10 because the best wave is 12.
    telemetry.pause();
    device.pass(1);
    std::string const sent = shelf.read("SELECT report FROM reports WHERE kind = 'play'");
    for (char const* part : {R"("id":"start")", R"("id":"wave_10")", R"("seconds":30)", R"("waves":2)"})
        EXPECT_NE(sent.find(part), std::string::npos) << part << " in " << sent;
    EXPECT_EQ(sent.find("Zoé"), std::string::npos);

    // While switched off, a purchase, 400 seconds and a better wave go by. Neither they nor what
    // follows after switching on again may add a second report, so the count below is still 1.
    telemetry.set_enabled(false);
    telemetry.reach("purchase");
    pass(400, frame);
    player.state.load(Json::parse(R"({"best_wave_ever": 22, "tutorial_step": -1})"));
    telemetry.set_enabled(true);
    pass(15, frame);
    telemetry.reach("purchase");
    telemetry.pause();
    device.pass(1);
    EXPECT_EQ(shelf.read("SELECT count(*) FROM reports"), "1");

    telemetry.set_enabled(false);
    // A second object over the same files finds the choice again, so it outlasts the first one.
    // The inner parentheses keep the macro from splitting its argument at the commas within the
    // braces.
    EXPECT_FALSE((Telemetry{site, player, device.game->files, device.clock}.enabled()));
}

TEST_F(Services, equal_errors_are_counted_without_the_players_folder)
{
    ErrorReports errors{site, device.game->files.path("")};
    // The same text three times has to become one entry with a count of 3. The path holds the
    // device's real folder, which must leave as "user:/".
    for (int i = 0; i < 3; ++i)
        log_error("Cannot read " + device.game->files.path("save.json"));
    // This attempt fails. Its three errors must be kept and go along with the next one, or the
    // count of 3 would be missing from the report.
    device.online = false;
    errors.send(true);
    device.pass(1);
    device.online = true;
    log_error("Another one");
    errors.send(true);
    device.pass(1);
    std::string const sent = shelf.read("SELECT report FROM reports WHERE kind = 'errors'");
    EXPECT_NE(sent.find("Cannot read user:/save.json"), std::string::npos) << sent;
    EXPECT_NE(sent.find(R"("count":3)"), std::string::npos) << sent;
    EXPECT_EQ(sent.find(device.folder.path()), std::string::npos);
    EXPECT_NE(errors.last_log_lines().find("Cannot read user:/save.json"), std::string::npos);
}
