/*
 * Follows a phone from its first registration with the website to its removal. Nothing is sent
 * until the project is complete and the player has a name. After that refresh() may be called as
 * often as one likes: it sends the token once, and once the player has switched notifications off,
 * it withdraws the token once and deletes it on the phone.
 */
#include "online/push_messages.h"

#include "net/direct_http.h"
#include "player/player.h"
#include "tests/base/test_folder.h"

#include <gtest/gtest.h>

TEST(PushMessages, reach_a_phone_only_while_its_player_wants_them)
{
    struct Phone : PushSystem {
        bool start(PushProject const&, std::string const& channel) override { return channel == "Guilde"; }
        // Answers before it returns, so a single delivery after refresh() is enough to finish the
        // exchange.
        void ask_token(std::function<void(std::string, std::string_view)> answer) override { answer("phone", ""); }
        void delete_token() override { ++deleted; }
        int deleted = 0;
    } phone;
    TestFolder folder;
    UserFiles files{folder.path()};
    ServerClock clock;
    Player player{files, clock, 1};
    player.new_game(1);
    std::vector<std::string> asked;
    DirectHttp http{[&](HttpRequest const& request) {
        asked.push_back(std::string{method_name(request.method)} + " " + request.body);
        return HttpReply{.status = 200, .body = "{}"};
    }};
    Requests requests{http};
    Website site{requests, clock, {"http://vornelle.test", "game"}};
    PushMessages messages{site, player};
    auto const refresh = [&] {
        messages.refresh();
        requests.deliver();
    };

    messages.use(&phone, {.api_key = "a", .app_id = "b", .project_id = "c"}); // whose messages?
    player.profile.edit().player_name = "Zoé";
    refresh();
    // Now the project is complete but the name is missing; either gap alone has to keep the
    // website from being asked.
    messages.use(&phone, {"a", "b", "c", "d"});
    player.profile.edit().player_name.clear();
    refresh();
    EXPECT_TRUE(asked.empty());

    player.profile.edit().player_name = "Zoé";
    refresh();
    refresh(); // it is known
    EXPECT_EQ(asked, std::vector<std::string>{R"(PUT {"token":"phone","locale":"fr"})"});
    player.state.settings.set(Switch::notify_enabled, false);
    refresh();
    refresh();
    EXPECT_EQ(asked.back(), R"(DELETE {"token":"phone"})");
    EXPECT_EQ(asked.size(), 2u);
    EXPECT_EQ(phone.deleted, 1);
}
