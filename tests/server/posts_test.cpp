/*
 * Checks how posts to the website are signed, repeated and replaced, with a fake connection and a
 * clock that stands still. A test adds a post, lets a frame send it, reads what is on its way and
 * answers it with a status. Waiting time passes through the seconds given to frame, so no test
 * really waits.
 */
#include "server/posts.h"

#include "tests/net/fake_http.h"
#include "wire/tickets.h"

#include <gtest/gtest.h>

namespace {

struct Office {
    FakeHttp http;
    Posts posts{http, {"https://vornelle.test/game", "raid", "website"}, [] { return 1798761600.0; }};

    // The frame of no length lets the posts take the answer, and send at once what is already due.
    void answer(int status)
    {
        http.answer({.status = status});
        posts.frame(0);
    }
    std::string asked() { return http.sent.empty() ? "" : http.sent.back().request.body; }
};

TEST(Posts, are_signed_for_their_whole_path)
{
    Office office;
    office.posts.add({.what = "result", .path = "/api/raids/17/result", .body = "{}"});
    office.posts.frame(0);
    HttpRequest const& request = office.http.sent.at(0).request;
    EXPECT_EQ(request.address, "https://vornelle.test/game/api/raids/17/result");
    // The signature covers the path with the "/game" of the site's address, the time and the body.
    EXPECT_EQ(
        header_in(request.headers, "X-Raid-Signature"),
        raid_call_signature("/game/api/raids/17/result", "1798761600", "{}", "raid"));
}

TEST(Posts, bring_a_result_in_four_tries)
{
    Office office;
    office.posts.add({.what = "result", .path = "/result", .body = "won", .tries = 4});
    // Each wait counts from the refusal before it: nothing goes out half a second early, and the
    // post goes out on time. The first round steps back by 0.5 to test a wait of 0 in the same
    // way.
    for (double const wait : {0.0, 10.0, 30.0, 60.0}) {
        office.posts.frame(wait - 0.5);
        EXPECT_EQ(office.asked(), "") << wait;
        office.posts.frame(0.5);
        ASSERT_EQ(office.asked(), "won") << wait;
        office.answer(502);
    }
    office.posts.frame(1000);
    EXPECT_TRUE(office.posts.is_done());
}

TEST(Posts, wait_no_longer_when_the_program_ends)
{
    Office office;
    office.posts.add({.what = "result", .path = "/result", .body = "won", .tries = 4});
    office.posts.frame(0);
    office.answer(502);
    EXPECT_EQ(office.asked(), "");
    office.posts.hurry();
    office.posts.frame(0);
    EXPECT_EQ(office.asked(), "won");
}

// The website would believe what comes last.
TEST(Posts, of_what_changes_arrive_in_order_and_only_the_newest)
{
    Office office;
    // "zoe" is on its way when the others are added, so it stays as it is. "zoe, ali" still waits
    // and gives way to "ali".
    for (char const* who : {"zoe", "zoe, ali", "ali"}) {
        office.posts.add({.what = "presence", .path = "/presence", .body = who, .is_news = true});
        office.posts.frame(0);
    }
    EXPECT_EQ(office.asked(), "zoe");
    office.answer(200);
    EXPECT_EQ(office.asked(), "ali");
    office.answer(200);
    office.posts.frame(0);
    EXPECT_TRUE(office.posts.is_done());

    office.posts.add({.what = "presence", .path = "/presence", .body = "closed", .tries = 4, .is_news = true});
    office.posts.frame(0);
    // Refused with tries left, "closed" would go out again later, but the newer post takes its
    // place without that wait.
    office.answer(502);
    office.posts.add({.what = "presence", .path = "/presence", .body = "zoe", .is_news = true});
    office.posts.frame(0);
    EXPECT_EQ(office.asked(), "zoe") << "nobody tries again what has changed meanwhile";
    office.answer(200);
    office.posts.frame(0);
    EXPECT_TRUE(office.posts.is_done());
}

} // namespace
