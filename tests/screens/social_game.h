// A game whose website says what a test has written down
#pragma once

#include "net/direct_http.h"
#include "online/online.h"
#include "online/online_play.h"
#include "screens/friends/social_news.h"
#include "screens/navigation.h"
#include "tests/screens/test_game.h"

struct SocialGame : TestGame {
    // The news are built from the game, so online and play must be set in it before.
    SocialGame()
    {
        game().online = &online;
        game().play = &play;
        news.emplace(game());
        player.profile.edit().player_name = "Zoé";
    }
    // The first delivery answers what was already waiting, the second what was asked during these
    // seconds. The last 0.3 seconds let the screen show it.
    void go(float seconds)
    {
        requests.deliver();
        pass(seconds);
        requests.deliver();
        pass(0.3f);
    }

    // A path that is not written here answers 404, so a test sees at once which answers it depends
    // on.
    std::map<std::string, std::string> says; // by path
    // Method, a space and the address, in the order of asking.
    std::vector<std::string> asked;
    DirectHttp http{[this](HttpRequest const& request) {
        asked.push_back(std::string{method_name(request.method)} + " " + request.address);
        auto const known = says.find(request.address);
        return known == says.end() ? HttpReply{.status = 404, .body = "{}"}
                                   : HttpReply{.status = 200, .body = known->second};
    }};
    Requests requests{http};
    Website site{requests, clock, {"http://vornelle.test", "game"}};
    Online online{site, player, files};
    OnlinePlay play{online, fight};
    std::optional<SocialNews> news;
};
