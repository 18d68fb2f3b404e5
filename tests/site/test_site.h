// The website alone, asked as games and the raid server ask it.
#pragma once

#include "site/site.h"
#include "tests/base/test_folder.h"
#include "tests/site/plans.h"
#include "wire/calls.h"
#include "wire/tickets.h"

#include <gtest/gtest.h>

// The defaults make a call that passes as player 1, so a test names just the fields in which its
// caller differs.
struct Asks { // as a game does
    std::string player = "00000000-0000-4000-8000-000000000001";
    std::string secret = "a";
    std::string code = {}; // of her saves
    std::string device = std::string(32, 'a');
    std::string once = {}; // the same in each call that pays for the same thing
    double late = 0;       // seconds that her clock runs ahead
    std::string key = "game";

    // Good for one digit: eleven zeros stand before it, and a number from 10 on would make the id
    // too long.
    static Asks as(int number) { return {.player = "00000000-0000-4000-8000-00000000000" + std::to_string(number)}; }
    // Uses the same "raid" key that open() gives to the site. With other keys in SiteKeys the
    // token would not match the stored one.
    std::string token() const { return speaker_token({player}, "raid").text; }
};

struct TestSite {
    // The site reads this through a function at each use, so a test moves time by changing it.
    double now = 1798761600; // 1 January 2027, a Friday in W2974
    // The order of these members counts: file needs folder, and site comes last, so it is
    // destroyed before the folder is.
    TestFolder folder;
    std::string file = folder.path() + "/site.db";
    std::unique_ptr<Site> site;

    TestSite() { open(); }

    void open() // also anew
    {
        // Drops the old Site first, so that it has let go of the file when the next one opens it.
        // The file stays, and with it what players have done.
        site.reset();
        Plans{};
        site = std::make_unique<Site>(
            Database{file}, SiteKeys{.game = "game", .raid = "raid", .raid_url = "ws://127.0.0.1:1"},
            [this] { return now; });
    }
    HttpReply ask(Asks const& who, HttpMethod method, std::string const& path, std::string const& body = {})
    {
        // Whole seconds, and the same text goes into the header and the signature. A `late` above
        // zero puts the caller's clock ahead of the site's.
        std::string const time = std::to_string(static_cast<long long>(now + who.late));
        return site->answer(
            {.method = method,
             .address = path,
             .headers =
                 {{"X-Player-Id", who.player},
                  {"X-Timestamp", time},
                  {"X-Player-Secret", who.secret},
                  {"X-Signature", call_signature(method_name(method), path, {who.player}, time, body, who.key)},
                  {"Authorization", "Bearer " + who.code},
                  {"X-Device-Id", who.device},
                  {"Idempotency-Key", who.once}},
             .body = body});
    }
    HttpReply post(Asks const& who, std::string const& path, std::string const& body = {})
    {
        return ask(who, HttpMethod::post, path, body);
    }
    template <class Answer>
    Answer look(Asks const& who, std::string const& path)
    {
        // A wrong status is reported but does not stop the test, so the body is parsed in that
        // case too.
        HttpReply const reply = ask(who, HttpMethod::get, path);
        EXPECT_EQ(reply.status, 200) << path;
        return read_as<Answer>(Json::parse(reply.body));
    }
    // Signs with the "raid" key and sends no player headers, so the site can tell this caller from
    // a game.
    HttpReply tell(std::string const& path, std::string const& body, double late = 0) // as the raid server does
    {
        std::string const time = std::to_string(static_cast<long long>(now + late));
        return site->answer(
            {.method = HttpMethod::post,
             .address = path,
             .headers =
                 {{"X-Raid-Timestamp", time}, {"X-Raid-Signature", raid_call_signature(path, time, body, "raid")}},
             .body = body});
    }
    // Puts the name into the JSON unescaped, so it must hold no quotes or backslashes. The number
    // of waves serves as the best wave too.
    void arrive(Asks const& who, std::string const& name, int waves = 1)
    {
        std::string const many = std::to_string(waves);
        std::string const body = R"({"name":")" + name + R"(","healer_class":"priest","waves":)" + many +
            R"(,"best_wave":)" + many + R"(,"ascensions":0})";
        EXPECT_EQ(post(who, "/api/progress", body).status, 200) << name;
    }
    // Each asks for the other, by token. The answers are not checked, so a refusal shows up later,
    // in what the test expects of the two friends.
    void befriend(Asks const& one, Asks const& other)
    {
        post(one, "/api/friends", R"({"token":")" + other.token() + "\"}");
        post(other, "/api/friends", R"({"token":")" + one.token() + "\"}");
    }
    // The team works on the tables themselves.
    void write(std::string const& order) { SQLite::Database{file, SQLite::OPEN_READWRITE}.exec(order); }
    // Gives the first column of the first row, through a connection of its own that can only read.
    // A question without any row throws.
    std::string read(std::string const& question) { return SQLite::Database{file}.execAndGet(question).getString(); }
};
