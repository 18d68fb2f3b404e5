// A problem is told from the tent, to a website that answers as the test wants.
#include "base/version.h"
#include "online/online.h"
#include "online/problem_report.h"
#include "screens/navigation.h"
#include "tests/net/fake_http.h"
#include "tests/screens/test_game.h"

#include <gtest/gtest.h>

TEST(ProblemSheet, keeps_what_was_written_until_it_has_been_sent)
{
    TestGame game;
    FakeHttp http;
    Requests requests{http};
    // FakeHttp keeps each request until the test answers it, so the test decides when the sheet
    // hears something and with which status.
    Website site{requests, game.clock, {.root = "https://site", .key = std::string(64, '7')}};
    Online online{site, game.player, game.files};
    game.game().online = &online;
    auto const answer = [&](int status) {
        http.answer({.status = status, .body = "{}"});
        requests.deliver();
        game.pass(0.3f);
    };

    game.game().go.open(SETTINGS_PAGE);
    game.pass(0.5f);
    game.tap("Signaler un bug");
    game.stage.type("Trop peu");
    game.tap("Envoyer");
    EXPECT_TRUE(http.sent.empty()) << "a few words are not enough";
    // The sheet was not sent, so the text goes on where it stopped: both pieces together must
    // arrive as one message.
    game.stage.find("problem")->focus();
    game.stage.type(" : le boss ne bouge plus.");
    game.tap("Envoyer");
    ASSERT_EQ(http.sent.size(), 1u);
    EXPECT_EQ(http.sent[0].request.address, "https://site/api/bug-reports");
    Json const sent = Json::parse(http.sent[0].request.body);
    EXPECT_EQ(sent.find("message")->text, "Trop peu : le boss ne bouge plus.");
    // The save travels as a text inside the report, so it has to be parsed a second time. The
    // player's secret may not appear anywhere in the body, neither in the save nor beside it.
    EXPECT_TRUE(Json::parse(sent.find("save")->text).is(Json::Kind::object));
    EXPECT_EQ(http.sent[0].request.body.find(game.player.profile->player_secret), std::string::npos);

    // After a refusal the sheet stays open with its text, and the same button sends it again. Only
    // the 200 closes it and empties the field for the next report.
    answer(429);
    EXPECT_TRUE(game.stage.root().find("Beaucoup de signalements en peu de temps : réessayez dans une heure."));
    game.tap("Envoyer");
    answer(200);
    EXPECT_FALSE(game.stage.root().find("Envoyer"));
    game.tap("Signaler un bug");
    EXPECT_TRUE(game.stage.root().find("Envoyer"));
    EXPECT_FALSE(game.stage.root().find("Trop peu : le boss ne bouge plus."));

    game.stage.type("Le combat se fige.");
    game.tap("Envoyer");
    game.tap("Annuler");
    game.pass(0.3f);
    game.tap("Signaler un bug");
    game.tap("Envoyer");
    // Answered requests are no longer in the list, so these two are the report that was closed
    // while it waited and its repetition. The text must have outlived "Annuler" for the second
    // touch to send anything.
    EXPECT_EQ(http.sent.size(), 2u) << "it can be sent again";
    answer(200);
    EXPECT_FALSE(game.stage.root().find("Envoyer")) << "the first one still got its answer";
}

TEST(ProblemSheet, names_a_privacy_policy_where_there_is_one)
{
    for (auto const& [root, has_one] : {std::pair{"https://site", true}, {"http://127.0.0.1:8080", false}}) {
        TestGame game;
        FakeHttp http;
        Requests requests{http};
        Website site{requests, game.clock, {.root = root, .key = std::string(64, '7')}};
        Online online{site, game.player, game.files};
        game.game().online = &online;
        game.game().go.open(SETTINGS_PAGE);
        game.pass(0.5f);
        game.tap("Signaler un bug");
        std::string const sent = fill(
            "Envoyé avec : version %s · %s · %s, et les dernières lignes du journal du jeu.",
            {game_version(), platform(), system_line()});
        EXPECT_EQ(game.stage.shows(sent + " Voir la politique de confidentialité sur site."), has_one);
        EXPECT_EQ(game.stage.shows(sent), !has_one);
    }
}
