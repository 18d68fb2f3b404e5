// The website's door, and what holds for every answer.
#include "tests/site/test_site.h"

#include <ctime>

namespace {

// GoogleTest builds a new Door for each test, so each starts with a TestSite of its own and does
// not see the players of another test.
struct Door : testing::Test, TestSite {};

} // namespace

TEST_F(Door, opens_to_players_alone)
{
    // This first call carries the secret "a", and the site keeps it for the player. That is why
    // the same id with "b" gets 403 in the table below.
    EXPECT_EQ(ask({}, HttpMethod::get, "/api/guild?name=007&healer_level=3").status, 200);
    struct Case {
        char const* who;
        Asks asks;
        int status;
    };
    // Each row but the first changes a field or two of a good call, and ask() signs whatever the
    // row holds. So the signature for player "1" fits, and its 401 is for the id itself. The last
    // row fixes the order of the checks: a wrong key together with a wrong clock gives 401, so the
    // 503 about the clock goes to callers whose signature has passed.
    for (Case const& each : {
             Case{"the same player", {}, 200},
             Case{"somebody with her id", {.secret = "b"}, 403},
             Case{"nobody", {.player = "1"}, 401},
             Case{"another program", {.key = "?"}, 401},
             Case{"a game without a secret", {.secret = ""}, 403},
             Case{"a clock that runs ahead", {.late = 301}, 503},
             Case{"another program whose clock runs ahead", {.late = 301, .key = "?"}, 401},
         }) {
        HttpReply const reply = ask(each.asks, HttpMethod::get, "/api/guild");
        EXPECT_EQ(reply.status, each.status) << each.who;
        EXPECT_FALSE(header_in(reply.headers, "Date").empty()) << each.who;
        EXPECT_TRUE(Json::parse(reply.body).is(Json::Kind::object)) << each.who;
    }
    EXPECT_EQ(ask({.late = 301}, HttpMethod::get, "/api/cloud/saves").status, 401); // comes again with a better clock
    EXPECT_EQ(ask({}, HttpMethod::get, "/api/nothing").status, 404);
    EXPECT_EQ(post({}, "/api/raids/1/result", "{}").status, 401); // the raid server's way
    EXPECT_EQ(tell("/api/raids/1/result", "{}").status, 200);
    // A raid server whose clock is 301 seconds off gets 401, not the 503 that a player gets on
    // /api/guild.
    EXPECT_EQ(tell("/api/raids/1/result", "{}", -301).status, 401);
}

TEST_F(Door, may_have_words_of_its_own_for_the_raid_server)
{
    arrive({}, "Zoé");
    std::string const before = Asks{}.token();
    // The new Site is built on the same file before the assignment destroys the old one, so for a
    // moment both exist. The players table carries over, with tokens made without the prefix.
    site = std::make_unique<Site>(
        Database{file},
        SiteKeys{.game = "game", .raid = "raid", .raid_url = {}, .speaker_prefix = "she:", .call_label = "site"},
        [this] { return now; });
    // tell() signs without a label, which no longer fits once call_label is set.
    EXPECT_EQ(tell("/api/raids/1/result", "{}").status, 401);
    // Coming again under the same id replaces the stored token: the old one then leads to 404, and
    // the row holds the one made with "she:".
    arrive({}, "Zoé");
    EXPECT_EQ(ask(Asks::as(2), HttpMethod::get, "/api/players/" + before).status, 404);
    EXPECT_EQ(read("SELECT token FROM players"), speaker_token({Asks{}.player}, "raid", "she:").text);
}

TEST_F(Door, takes_no_body_that_could_harm)
{
    // A parser that went one call deeper for each bracket could run out of stack here. The row
    // that uses it expects a plain 422.
    std::string const deep(100'000, '[');
    struct Case {
        char const* what;
        std::string body;
        int status;
    };
    // The first body is one byte over two million and is refused for its size with 413. The others
    // are small enough to be read and fail on their content with 422. The two long specs show that
    // the limit lies between 15'000 and 16'000 letters.
    for (Case const& each : {
             Case{"more than 2 MB", std::string(2'000'001, ' '), 413},
             Case{"a list", "[]", 422},
             Case{"half of one", R"({"name":"Zoé","wa)", 422},
             Case{"a deep one", R"({"profile":)" + deep, 422},
             Case{"waves beyond counting", R"({"name":"Zoé","waves":1000000001})", 422},
             Case{"waves below none", R"({"name":"Zoé","waves":-1})", 422},
             Case{
                 "a life's story", R"({"name":"Zoé","profile":{"spec":")" + std::string(16'000, 'a') + R"("}})", 422},
             Case{"a short one", R"({"name":"Zoé","profile":{"spec":")" + std::string(15'000, 'a') + R"("}})", 200},
         })
        EXPECT_EQ(post({}, "/api/progress", each.body).status, each.status) << each.what;
}

TEST_F(Door, is_not_held_up_by_whoever_writes_much) // meanwhile nobody else is answered
{
    std::string days;
    // The numbers have 1'088'890 digits in all, and quotes and commas add 600'000, so the list
    // takes about 1.69 MB. It must stay below two million bytes, or a 413 would come before the
    // slow work that is to be measured. The 1'900'000 bytes in the other rows keep to the same
    // bound.
    for (int day = 0; day < 200'000; ++day)
        days += "\"" + std::to_string(day) + "\",";
    struct Case {
        char const* what;
        char const* path;
        std::string body;
    };
    for (Case const& each : {
             Case{"days", "/api/guild/claim", R"({"days":[)" + days + R"("0"]})"},
             Case{"spaces", "/api/chat/ticket", R"({"player_name":"Eve)" + std::string(1'900'000, ' ') + R"(b"})"},
             Case{"no letters", "/api/chat/ticket", R"({"player_name":")" + std::string(1'900'000, '\xFF') + R"("})"},
         }) {
        auto const began = std::clock(); // time of its own work: other programs may hold it up
        // Whether the site accepts or refuses the body does not matter here, as long as it does
        // not fail and is quick about it.
        EXPECT_NE(post({}, each.path, each.body).status, 500) << each.what;
        EXPECT_LT(std::clock() - began, 5 * CLOCKS_PER_SEC) << each.what;
    }
}

TEST_F(Door, knows_whom_it_has_refused)
{
    // Both calls end in 422, yet the secret "a" they came with stays bound to the player: the
    // third call, with "b", gets 403.
    EXPECT_EQ(post({}, "/api/progress", "[]").status, 422);
    EXPECT_EQ(post({}, "/api/guilds", R"({"name":"Les Veilleurs"})").status, 422);
    EXPECT_EQ(ask({.secret = "b"}, HttpMethod::get, "/api/guild").status, 403);
}

TEST_F(Door, lets_nobody_in_under_a_false_or_a_foul_name)
{
    struct Case {
        std::string name;
        std::string kept; // empty: refused
    };
    // Looking for forbidden words anywhere in a name would not pass: "Badminton" and "Padmini"
    // contain "admin", "Falstaff" contains "staff" and "Supporter" contains "support", and they
    // are kept. "TheAdmin", "theadmin" and "x_admin" must still be caught, as must digits and
    // foreign letters that look like the right ones.
    for (Case const& each : {
             Case{"Eve" + std::string(100'000, ' '), "Eve"},
             Case{"Eve  de \\u00a0", "Eve de"},
             Case{"Therapist", "Therapist"},
             Case{"Moderato", "Moderato"},
             Case{"Moderator", ""},
             Case{"M0dér4teur 7", ""},
             Case{"x_admin", ""},
             Case{"Admin1", ""},
             Case{"TheAdmin", ""},
             Case{"theadmin", ""},
             Case{"ModTeam2", ""},
             Case{"Support", ""},
             Case{"Staff Zoe", ""},
             Case{"Vornel1e", ""},
             Case{"VorneIIe", ""}, // with two capital i
             Case{"Falstaff", "Falstaff"},
             Case{"Badminton", "Badminton"},
             Case{"Padmini", "Padmini"},
             Case{"Supporter", "Supporter"},
             Case{"Modeste", "Modeste"},
             Case{"M\u043ederator", ""}, // the first o is a Russian one
             Case{"\u0420\u043e\u043c\u0430 Pro", "\u0420\u043e\u043c\u0430 Pro"},
             Case{"F u c k", ""},
             Case{"\\u3164\\u3164\\u3164", ""}, // letters that nobody sees
             Case{"Ev", ""},
             Case{"<b>Eve</b>", ""},
         }) {
        // The same player sends each name, so the table has one row and the query below needs no
        // condition.
        HttpReply const reply = post({}, "/api/progress", R"({"name":")" + each.name + R"("})");
        // For the message alone: it keeps a hundred thousand spaces out of the report.
        std::string const name = each.name.substr(0, 20);
        EXPECT_EQ(reply.status, each.kept.empty() ? 422 : 200) << name;
        if (each.kept.empty())
            EXPECT_EQ(reply.body, R"({"errors":{"name":["banned"]}})") << name;
        else
            EXPECT_EQ(read("SELECT name FROM players"), each.kept);
    }
}

// A phone loses its connection just when the answer comes, or the website starts anew.
TEST_F(Door, answers_a_call_that_pays_once_and_says_it_again)
{
    Asks zoe = Asks::as(1);
    Asks ali = Asks::as(2);
    arrive(zoe, "Zoé");
    arrive(ali, "Ali");
    befriend(zoe, ali);
    EXPECT_EQ(post(ali, "/api/friends/gifts/send").body, R"({"sent":1})");
    // The first call takes Ali's gift. The second has the same key and gets the same answer
    // although nothing is left to take. The third has a new key, is carried out, and finds 0. As
    // open() follows each call, the remembered answer has to come from the database and not from
    // the Site's memory.
    for (std::string const& once : {std::string(32, '1'), std::string(32, '1'), std::string(32, '2')}) {
        zoe.once = once;
        EXPECT_EQ(
            post(zoe, "/api/friends/gifts/claim").body, once[0] == '1' ? R"({"claimed":1})" : R"({"claimed":0})");
        open();
    }
    now += 60 * DAY_SECONDS; // a long holiday, in which others were paid
    // Her key is still that of the last claim, yet this gift is sent, as Ali's claim shows: a key
    // used on one path does not hold back a call to another.
    post(zoe, "/api/friends/gifts/send");
    // Zoé used this very key before. Ali still gets his own gift, so keys count for each player
    // apart.
    ali.once = std::string(32, '1');
    EXPECT_EQ(post(ali, "/api/friends/gifts/claim").body, R"({"claimed":1})");
    // Nobody has sent her anything new, so a claim carried out now would give 0, as the next key
    // does. The 1 is the answer of sixty days ago.
    zoe.once = std::string(32, '1');
    EXPECT_EQ(post(zoe, "/api/friends/gifts/claim").body, R"({"claimed":1})");
    zoe.once = std::string(32, '5');
    EXPECT_EQ(post(zoe, "/api/friends/gifts/claim").body, R"({"claimed":0})");
    EXPECT_EQ(read("SELECT count(*) FROM gifts"), "1"); // today's: nobody asks for older ones that were taken
    std::string const founding = R"({"player_name":"Zoé","name":"Les Veilleurs"})";
    zoe.once = std::string(32, '3');
    std::string const founded = post(zoe, "/api/guilds", founding).body;
    // Carried out a second time, this would give "already_member", as it does below under a new
    // key.
    EXPECT_EQ(post(zoe, "/api/guilds", founding).body, founded);
    zoe.once = std::string(32, '4');
    EXPECT_EQ(post(zoe, "/api/guilds", founding).body, R"({"reason":"already_member"})");
}
