/*
 * Plays the social pages with a website whose answers the test writes into a table by address, and
 * checks both the screen and the requests that went out. A test sets the answer first, then opens
 * a page, then lets the game run so that request and reply can pass. Several tests change the
 * answers or the player while a page is open, since the lists have to follow without being opened
 * again.
 */
#include "screens/friends/friend_search.h"
#include "screens/friends/player_row.h"
#include "screens/friends/profile_sheet.h"
#include "tests/screens/social_game.h"

namespace {

TEST(PlayerRow, tells_when_somebody_was_seen)
{
    struct Case {
        double ago;
        char const* words;
    };
    // The borders of each unit, counted back from a clock at 1e9. A time 5 seconds ahead, as from
    // clocks that disagree, still reads as just now. Units are cut and not rounded: 3599 / 60 is
    // 59.98 and gives 59 minutes, and 86399 seconds stay 23 hours until the full day.
    for (Case const& each :
         {Case{-5, "vu à l'instant"}, Case{59, "vu à l'instant"}, Case{3599, "vu il y a 59 min"},
          Case{86399, "vu il y a 23 h"}, Case{86400, "vu il y a 1 j"}})
        EXPECT_EQ(seen_text({.seen_at = 1e9 - each.ago}, 1e9), each.words);
    // Without a time there are no words at all, rather than an absence counted from zero.
    EXPECT_EQ(seen_text({}, 1e9), "");
}

TEST(FriendsPage, shows_who_gave_a_gift_first)
{
    SocialGame game;
    // The order of the reply is the reverse of what the page has to show: Noor comes last and is
    // not online, but her gift puts her first, and bea stands before Anna.
    game.says["/api/friends"] = R"({"friends": [{"token": "1", "name": "bea", "online": true}, {"token": "2",
        "name": "Anna", "online": true}, {"token": "3", "name": "Noor", "gift_waiting": true}],
        "incoming": [{"token": "4", "name": "WWWWWWWWWWWWWWWW"}], "gifts": {"waiting": 7, "claimed_today": 3}})";
    game.game().go.open(FRIENDS_PAGE);
    game.go(0.3f);
    game.go(0.3f);
    EXPECT_LT(game.stage.at("Noor").y, game.stage.at("Anna").y);
    EXPECT_LT(game.stage.at("Anna").y, game.stage.at("bea").y);
    EXPECT_TRUE(game.stage.shows("Des cadeaux vous attendent dans le Courrier."));
    game.tap("Accepter");
    game.go(0.1f);
    EXPECT_NE(std::find(game.asked.begin(), game.asked.end(), "POST /api/friends/4/accept"), game.asked.end());
}

TEST(FriendsPage, shows_who_comes_while_it_is_open)
{
    struct Case {
        Page const& page;
        char const* words;
    };
    for (Case const& each : {Case{FRIENDS_PAGE, "Anna"}, Case{DUO_PAGE, "Anna vous invite au défi du jour."}}) {
        SocialGame game;
        game.says["/api/friends"] = "{}";
        game.game().go.open(each.page);
        game.go(0.3f);
        game.says["/api/friends"] =
            R"({"incoming": [{"token": "1", "name": "Anna"}], "duo": {"invites": [{"duo": 1, "name": "Anna"}]}})";
        // Moves the friends' own clock by 21 seconds, enough for the list to be asked for again
        // while the page stays open.
        game.online.friends.frame(21);
        game.go(0.3f);
        EXPECT_TRUE(game.stage.shows(each.words)) << each.words;
    }
}

TEST(FriendsPage, leads_to_a_name_who_has_none)
{
    for (Page const* page : {&FRIENDS_PAGE, &DUO_PAGE}) {
        SocialGame game;
        game.player.profile.edit().player_name = {};
        game.game().go.open(*page);
        game.go(0.3f);
        EXPECT_TRUE(game.stage.shows("Choisissez d'abord un nom de joueur."));
        game.tap("Choisir un nom");
        EXPECT_TRUE(game.stage.shows("Votre nom"));
    }
}

TEST(FriendsPage, never_shows_another_players_friends)
{
    SocialGame game;
    game.says["/api/friends"] = R"({"friends": [{"token": "1", "name": "Anna"}]})";
    game.game().go.open(FRIENDS_PAGE);
    game.go(0.3f);
    EXPECT_TRUE(game.stage.shows("Anna"));
    // No friends are prepared for the new player, so the old list must vanish because the identity
    // changed, not because another list replaced it.
    game.says.clear();
    game.player.profile.adopt_player_id({"0f8b6c1e-2d34-4a57-9c01-5e6f7a8b9c0d"}); // of a game from elsewhere
    game.online.friends.refresh();
    game.go(0.3f);
    EXPECT_FALSE(game.stage.shows("Anna"));
}

TEST(FriendSearch, fits_above_the_keyboard_of_a_phone_on_its_side)
{
    SocialGame game;
    // The keyboard covers the lower 42 % of the height, given as the inset at the bottom. That
    // leaves 720 * 0.58 = 417.6, and the last button has to end above it.
    game.stage.resize({1600, 720}, {0, 0, 0, 720 * 0.42f}, 1);
    search_friends(game.game());
    game.pass(0.5f);
    EXPECT_LT(game.stage.widget("Fermer").rect().bottom(), 720 * 0.58f);
}

TEST(Profile, shows_what_the_website_knows_and_skips_the_rest)
{
    SocialGame game;
    // Nearly each field holds something the game doesn't know or can't use: a spell, a hero, a
    // weapon type, a relic, a number for a talent. Each has to be left out by itself while the
    // name and the wave still appear.
    game.says["/api/players/2"] = R"({"token": "2", "name": "Anna", "healer_class": "druid", "healer_level": 21,
        "best_wave": 84, "best_wave_rank": null, "friend": "self", "stats": {"healing": 0, "favorite_spell": "nobody"},
        "build": {"spec": "nothing", "party": ["warrior", "nobody"], "weapons": [{"hero": "warrior", "type": "x"}],
        "relics": ["x"], "talents": [7]}})";
    // No answer is written for the first token. Opening that profile before the second shows that
    // a failed one doesn't stand in the way of the next.
    for (char const* token : {"1", "2"}) {
        show_profile(game.game(), {.token = {token}, .name = "Anna"});
        game.go(0.3f);
    }
    for (char const* there : {"Anna", "vague 84", "Surplus de soin", "sans arme"})
        EXPECT_TRUE(game.stage.shows(there)) << there;
    for (char const* not_there : {"Sort favori", "Ajouter en ami", "Reliques"})
        EXPECT_FALSE(game.stage.shows(not_there)) << not_there;
}

} // namespace
