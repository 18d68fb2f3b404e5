/*
 * Asks each board as each of 130 players, after making most of their results equal, and checks
 * that the places have no gaps and no doubles. Town supplies the players and look() reads the
 * board as one of them sees it. The places that the players find for themselves are gathered in a
 * set and compared with the number of players that the board states.
 */
#include "tests/site/town.h"
#include "wire/board.h"

TEST(Town, gives_each_place_once_and_the_same_to_everybody)
{
    constexpr int MANY = 130;
    Town town{MANY};
    // Makes ties the rule: `waves` keeps at most 7 values for 130 players, and each score is 3.
    town.write("UPDATE players SET waves = waves % 7, waves_at = waves_at / 50, best_wave = best_wave % 5;"
               "UPDATE scores SET score = 3, detail = detail % 2, at = at / 100");
    struct Case {
        char const* path;
        ProgressTab tab;
    };
    for (Case const& each : {
             Case{"/api/progress", ProgressTab::general},
             Case{"/api/progress", ProgressTab::ascensions},
             Case{"/api/progress", ProgressTab::waves},
             Case{"/api/progress", ProgressTab::best_wave},
             Case{"/api/leaderboard?board=trial&period=W2974", ProgressTab::none},
             Case{"/api/leaderboard?board=trial&period=W2974&class=druid", ProgressTab::none},
         }) {
        SCOPED_TRACE(std::string{each.path} + std::string{to_text(each.tab)});
        std::set<int> places;
        int players = 0;
        for (int i = 0; i < MANY; ++i) {
            Board const board = town.look<Board>(Town::player(i), each.path);
            Ranking const& ranking = board.ranking(each.tab);
            players = board.players;
            // Some have no place, such as those who left the boards, or those without a druid's
            // score on the druids' board.
            if (!ranking.me)
                continue;
            places.insert(ranking.me->rank);
            // Whoever is high enough to be in the list must find the same player there, namely
            // himself.
            if (auto const place = static_cast<std::size_t>(ranking.me->rank); place <= ranking.top.size()) {
                EXPECT_EQ(ranking.top[place - 1].token, ranking.me->token);
            }
        }
        // A place given twice would leave the set too small, and a gap would push the last place
        // too high. The druids' board has 33 players, so it needs 33 different places, the last
        // being 33.
        EXPECT_EQ(places.size(), static_cast<std::size_t>(players));
        EXPECT_EQ(*places.rbegin(), players);
    }
}
