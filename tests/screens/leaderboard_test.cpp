/*
 * Opens the progress page with and without a prepared answer from the server and reads what the
 * leaderboard then shows. An answer has to be in place before the page is opened.
 */
#include "tests/screens/social_game.h"

namespace {

TEST(Leaderboard, shows_the_first_five_and_the_player)
{
    SocialGame game;
    game.player.profile.edit().player_name = {};
    std::string rows;
    // A comma goes before each row but the first. Six rows are one more than the page shows at
    // once, so the sixth has to be unfolded.
    for (int rank = 1; rank <= 6; ++rank)
        rows += (rank > 1 ? "," : "") + std::string{R"({"name": "Nr )"} + std::to_string(rank) + R"(", "rank": )" +
            std::to_string(rank) + R"(, "ascensions": 1, "waves": 75})";
    // The player's own row names no ascensions or waves, and both must read as 0.
    game.says["/api/progress"] = R"({"players": 91, "tabs": {"general": {"top": [)" + rows +
        R"(], "me": {"name": "Zoé", "rank": 77, "me": true}}}})";
    game.game().go.open(PROGRESS_PAGE);
    game.go(0.3f);
    for (char const* there :
         {"Nr 5", "Zoé", "77.", "1 ascension · 75 vagues", "0 ascension · 0 vague", "91 joueurs", "Voir le top 6"})
        EXPECT_TRUE(game.stage.shows(there)) << there;
    EXPECT_FALSE(game.stage.shows("Nr 6"));
    EXPECT_FALSE(game.stage.shows("Amis")); // without a name nobody is compared
    game.tap("Voir le top 6");
    EXPECT_TRUE(game.stage.shows("Nr 6"));
}

TEST(Leaderboard, tells_why_it_is_empty)
{
    // No answer is prepared here, so the page has to explain itself.
    SocialGame game;
    game.game().go.open(PROGRESS_PAGE);
    game.go(0.3f);
    EXPECT_TRUE(
        game.stage.shows("Le classement est momentanément fermé. Vos scores sont gardés et partiront plus tard."));
}

} // namespace
