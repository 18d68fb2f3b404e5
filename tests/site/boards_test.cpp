/*
 * Plays three people against a test site and checks the boards, profiles and searches they get
 * back. The helpers post progress, scores and finished duos as a game or the raid server would,
 * and the tests then read the site's pages as one of the three. Whose eyes a page is read with
 * matters, since friends see more than strangers. The site's time is the field now, which tests
 * push forward to let days and weeks end.
 */
#include "tests/site/test_site.h"
#include "wire/board.h"
#include "wire/duo.h"
#include "wire/friends.h"

namespace {

struct SiteBoards : testing::Test, TestSite {
    Asks zoe = Asks::as(1);
    Asks ali = Asks::as(2);
    Asks noor = Asks::as(3);

    void climb(Asks const& who, char const* name, int ascensions, int waves, int best_wave)
    {
        Progress const progress{
            .name = name,
            .class_id = ClassId::druid,
            .ascensions = ascensions,
            .waves = waves,
            .best_wave = best_wave};
        // Every entry gets a later time than the one before, because time decides between equals.
        now += 10;
        EXPECT_EQ(post(who, "/api/progress", json_of(progress)).status, 200);
    }
    std::string order(ProgressTab tab)
    {
        std::string names;
        Board const board = look<Board>(zoe, "/api/progress");
        for (BoardRow const& row : board.ranking(tab).top)
            names += row.name.substr(0, 1);
        return names;
    }
    // Returns the status rather than checking it, so that refusals can be tested as well.
    int reach(Asks const& who, std::string const& period, std::string const& board, std::string const& name = "Zoé")
    {
        return post(
                   who, "/api/scores",
                   R"({"board":")" + board + R"(","period":")" + period + R"(","name":")" + name +
                       R"(","score":7,"format":2})")
            .status;
    }
};

} // namespace

TEST_F(SiteBoards, of_equals_the_first_one_leads)
{
    climb(zoe, "Zoé", 1, 50, 20);
    climb(ali, "Ali", 1, 80, 20);
    climb(noor, "Noor", 0, 500, 30);
    // Zoé and Ali lead with one ascension each, and Ali's 80 waves beat Zoé's 50. Noor's 500 waves
    // do not make up for having no ascension.
    EXPECT_EQ(order(ProgressTab::general), "AZN");
    // Equal at one ascension, so Zoé leads because she got there first.
    EXPECT_EQ(order(ProgressTab::ascensions), "ZAN");
    EXPECT_EQ(order(ProgressTab::waves), "NAZ");
    EXPECT_EQ(order(ProgressTab::best_wave), "NZA");
    // Now she equals Ali in everything. He had 80 waves first and leads in general, while her best
    // wave of 20 keeps its older time, so a new post must not renew the time of a value that stays
    // the same.
    climb(zoe, "Zoé", 1, 80, 20); // more waves, and still the first with her best one
    EXPECT_EQ(order(ProgressTab::general), "AZN");
    EXPECT_EQ(order(ProgressTab::best_wave), "NZA");
    // Equals do not share a rank: with the same best wave Zoé is second and Ali third.
    EXPECT_EQ(look<PlayerProfile>(ali, "/api/players/" + zoe.token()).best_wave_rank, 2);
    EXPECT_EQ(look<PlayerProfile>(zoe, "/api/players/" + ali.token()).best_wave_rank, 3);
    climb(noor, "Noor", 0, 1, 1); // the newest entry counts
    EXPECT_EQ(order(ProgressTab::waves), "AZN");
    EXPECT_EQ(ask(zoe, HttpMethod::get, "/api/progress").body.find("00000000-"), std::string::npos); // ids stay here
}

TEST_F(SiteBoards, a_period_has_one_name)
{
    struct Case {
        char const* board;
        std::string period;
        bool taken;
    };
    // Dungeons are counted by day, trials and decks by week. Other spellings of a good period,
    // such as "2027-1-1" or "W02974", are refused, since each would otherwise open a board of its
    // own.
    for (Case const& each : {
             Case{"dungeon", "2027-01-01", true},
             Case{"dungeon", "2027-1-1", false},
             Case{"dungeon", "2027-01-01" + std::string(100, 'x'), false},
             Case{"dungeon", "2026-12-31", true}, // it has just ended
             Case{"dungeon", "2026-12-30", false},
             Case{"dungeon", "W2974", false},
             Case{"trial", "W2974", true},
             Case{"trial", "W02974", false},
             Case{"trial", "W2975", false},
             Case{"deck", "W2974", true},
             Case{"chess", "W2974", false},
         })
        EXPECT_EQ(reach(zoe, each.period, each.board), each.taken ? 200 : 422) << each.board << " " << each.period;
}

TEST_F(SiteBoards, a_week_that_has_ended_is_known_for_nine_more)
{
    now = 1798416000; // its Monday
    reach(zoe, "W2974", "deck");
    // The last second of week 2983: ten weeks after that Monday week 2984 begins. Ali's score is
    // written then, and Zoé's row from week 2974 must still be there.
    now += 10 * 7 * DAY_SECONDS - 1;
    reach(ali, "W2983", "deck", "Ali");
    Board const board = look<Board>(zoe, "/api/leaderboard?board=deck&period=W2974");
    EXPECT_TRUE(board.closed);
    EXPECT_EQ(board.players, 1);
}

TEST_F(SiteBoards, who_has_left_them_is_known_to_her_friends_alone)
{
    arrive(zoe, "Zoé", 90);
    arrive(ali, "Ali", 80);
    arrive(noor, "Noor", 70);
    // Ali is her friend and Noor is not; below, the two look at the same pages.
    befriend(zoe, ali);
    EXPECT_EQ(reach(zoe, "W2974", "trial"), 200);
    post(zoe, "/api/duo/invite", R"({"token":")" + ali.token() + "\"}");
    tell("/api/duos/1/result", R"({"raid":"duo-1","finished_at":1798761700,"result":{"seconds":100,"mode":"duo"}})");

    auto const found = [&](Asks const& who) {
        return look<FoundPlayers>(who, "/api/friends/search?name=zo").players.size();
    };
    auto const pairs = [&](Asks const& who) { return look<DuoBoard>(who, "/api/duo/board").pairs; };
    std::string const her = "/api/players/" + zoe.token();
    EXPECT_EQ(found(noor), 1u);
    EXPECT_EQ(pairs(noor), 1);
    ASSERT_TRUE(look<PlayerProfile>(noor, her).trial);
    EXPECT_EQ(look<PlayerProfile>(noor, her).trial->rank, 1);
    EXPECT_EQ(look<PlayerProfile>(noor, "/api/players/" + ali.token()).best_wave_rank, 2);

    // Erasing her scores takes her off the boards. For Noor she is gone from search, duos and
    // profile, and Ali moves up to rank 1. Ali himself still finds her and her best wave, but
    // without a rank.
    EXPECT_EQ(ask(zoe, HttpMethod::erase, "/api/scores").status, 200);
    EXPECT_EQ(found(noor), 0u);
    EXPECT_EQ(pairs(noor), 0);
    EXPECT_EQ(ask(noor, HttpMethod::get, her).status, 404);
    EXPECT_EQ(post(noor, "/api/friends", R"({"token":")" + zoe.token() + "\"}").status, 404);
    EXPECT_EQ(look<PlayerProfile>(noor, "/api/players/" + ali.token()).best_wave_rank, 1);
    EXPECT_EQ(found(ali), 1u);
    EXPECT_EQ(pairs(ali), 1);
    EXPECT_EQ(look<PlayerProfile>(ali, her).best_wave, 90);
    EXPECT_FALSE(look<PlayerProfile>(ali, her).best_wave_rank);

    EXPECT_EQ(reach(zoe, "W2974", "trial"), 422); // the game sends it as soon as it misses her row
    // The next day is a new dungeon period, and a score there brings her back for strangers. The
    // trial week is still the same one, so it stays closed to her.
    now += DAY_SECONDS;
    EXPECT_EQ(reach(zoe, "2027-01-02", "dungeon"), 200);
    EXPECT_EQ(found(noor), 1u);
    EXPECT_EQ(reach(zoe, "W2974", "trial"), 422); // what she had left stays off
}

TEST_F(SiteBoards, a_pair_stands_on_the_duos_board_with_its_best_run)
{
    for (auto const& [who, name] : {std::pair{zoe, "Zoé"}, {ali, "Ali"}, {noor, "Noor"}})
        arrive(who, name);
    befriend(zoe, ali);
    befriend(ali, noor);
    int duo = 0;
    // The site numbers duos from 1, and the counter has to follow it to report the right one. It
    // is also the last digit of finished_at, so later duos end later.
    auto const play = [&](Asks const& host, Asks const& guest, std::string const& seconds) {
        post(host, "/api/duo/invite", R"({"token":")" + guest.token() + "\"}");
        ++duo;
        tell(
            "/api/duos/" + std::to_string(duo) + "/result",
            R"({"finished_at":179876170)" + std::to_string(duo) + R"(,"result":{"mode":"duo","seconds":)" + seconds +
                "}}");
    };
    play(zoe, ali, "90");
    play(ali, noor, "100");
    play(ali, zoe, "120");
    play(zoe, ali, "110");
    DuoBoard const board = look<DuoBoard>(noor, "/api/duo/board");
    // Four runs make two pairs, because it does not matter who invited whom. The longer run is the
    // better one: of 90, 120 and 110 seconds, 120 stands.
    EXPECT_EQ(board.pairs, 2);
    ASSERT_EQ(board.top.size(), 2u);
    EXPECT_EQ(board.top[0].seconds, 120);
    EXPECT_EQ(board.top[0].names, (std::vector<std::string>{"Ali", "Zoé"}));
    EXPECT_EQ(board.top[1].rank, 2);
    EXPECT_TRUE(board.top[1].me);
    // The run of Ali and Noor counts for Zoé as well, since one friend in the pair is enough.
    EXPECT_EQ(look<DuoBoard>(zoe, "/api/duo/board?scope=friends").pairs, 2); // Ali's, too
    // A day later the board is empty: it holds the runs of one day.
    now += 86400;
    EXPECT_EQ(look<DuoBoard>(noor, "/api/duo/board").pairs, 0);
}

TEST_F(SiteBoards, another_name_begins_anew)
{
    arrive(zoe, "Zoé");
    ask(zoe, HttpMethod::erase, "/api/scores");
    // The same name after leaving does not bring her back, so a game that simply sends its
    // progress again cannot undo her choice.
    arrive(zoe, "Zoé");
    EXPECT_EQ(order(ProgressTab::general), "");
    arrive(zoe, "Ida");
    EXPECT_EQ(order(ProgressTab::general), "I");
    // Once she has come back as Ida, her old name is accepted again.
    arrive(zoe, "Zoé");
    EXPECT_EQ(order(ProgressTab::general), "Z");
}
