#include "foundations/website.h"
#include "site/site.h"
#include "tests/base/test_folder.h"
#include "wire/board.h"
#include "wire/tickets.h"

#include <gtest/gtest.h>

namespace {

constexpr double NOW = 1798761600;

struct Asks { // as a game does
    std::string player = "00000000-0000-4000-8000-000000000001";
    std::string secret = "a";
    double at = NOW;
    std::string key = "game";
};

HttpReply ask(Site& site, Asks const& who, HttpMethod method, std::string path, std::string body = {})
{
    std::string const time = std::to_string(static_cast<long long>(who.at));
    return site.answer(
        {.method = method,
         .address = path,
         .headers =
             {{"X-Player-Id", who.player},
              {"X-Timestamp", time},
              {"X-Player-Secret", who.secret},
              {"X-Signature", call_signature(method_name(method), path, who.player, time, body, who.key)}},
         .body = body});
}

Site test_site()
{
    return {":memory:", {.game = "game", .raid = "raid", .raid_url = ""}, [] { return NOW; }};
}

TEST(Site, opens_its_door_to_players_alone)
{
    Site site = test_site();
    EXPECT_EQ(ask(site, {}, HttpMethod::get, "/api/guild?name=007&healer_level=3").status, 200);
    struct Case {
        char const* who;
        Asks asks;
        int status;
    };
    for (Case const& each : {
             Case{"the same player", {}, 200},
             Case{"somebody with her id", {.secret = "b"}, 403},
             Case{"nobody", {.player = "1"}, 401},
             Case{"another program", {.key = "?"}, 401},
             Case{"a game without a secret", {.secret = ""}, 403},
             Case{"a clock that runs ahead", {.at = NOW + 301}, 503},
         })
        EXPECT_EQ(ask(site, each.asks, HttpMethod::get, "/api/guild").status, each.status) << each.who;
    EXPECT_EQ(ask(site, {}, HttpMethod::get, "/api/nothing").status, 404);
    EXPECT_EQ(ask(site, {}, HttpMethod::post, "/api/raids/1/result", "{}").status, 401); // the raid server's way
}

TEST(Site, knows_whom_it_has_refused)
{
    Site site = test_site();
    EXPECT_EQ(ask(site, {}, HttpMethod::post, "/api/progress", "[]").status, 422);
    EXPECT_EQ(ask(site, {}, HttpMethod::post, "/api/guilds", R"({"name":"Les Veilleurs"})").status, 422);
    EXPECT_EQ(ask(site, {.secret = "b"}, HttpMethod::get, "/api/guild").status, 403);
}

TEST(Site, never_writes_into_tables_of_another_version)
{
    TestFolder folder;
    std::string const file = folder.path() + "/site.db";
    Database{file}.make("CREATE TABLE guilds (id INTEGER)");
    EXPECT_THROW(Site(file, {}, [] { return NOW; }), std::exception);
}

TEST(Site, ranks_players_by_how_far_they_are)
{
    Site site = test_site();
    struct Case {
        char const* name;
        int ascensions;
        int waves;
    };
    int number = 0;
    for (Case const& each : {Case{"Zoé", 1, 20}, Case{"Ali", 0, 500}, Case{"Noor", 1, 90}, Case{"Zoé", 2, 1}}) {
        Progress progress{
            .name = each.name, .class_id = ClassId::druid, .ascensions = each.ascensions, .waves = each.waves};
        std::string const player = "00000000-0000-4000-8000-00000000000" + std::to_string(number++ % 3);
        EXPECT_EQ(ask(site, {.player = player}, HttpMethod::post, "/api/progress", json_of(progress)).status, 200);
    }
    HttpReply const reply =
        ask(site, {.player = "00000000-0000-4000-8000-000000000001"}, HttpMethod::get, "/api/progress");
    Ranking const board = read_as<Board>(Json::parse(reply.body)).ranking(ProgressTab::general);
    ASSERT_EQ(board.top.size(), 3u); // her newest entry counts
    EXPECT_EQ(board.top[0].name, "Zoé");
    EXPECT_EQ(board.top[1].name, "Noor");
    ASSERT_TRUE(board.me);
    EXPECT_EQ(board.me->rank, 3);
    EXPECT_EQ(reply.body.find("00000000-"), std::string::npos); // ids stay here
}

} // namespace
