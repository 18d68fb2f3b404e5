/*
 * Drives Requests over a fake transport that holds each question until the test answers it. An
 * answer only waits at first: the asker's function runs in deliver(). The Connection that send()
 * returns keeps the question alive, so dropping it withdraws the question, even after its reply
 * has arrived. The other tests look up header lines and encode text for an address.
 */
#include "net/requests.h"

#include "tests/net/fake_http.h"

#include <gtest/gtest.h>

TEST(Requests, each_reply_finds_its_asker)
{
    FakeHttp http;
    Requests requests{http};
    std::vector<std::string> heard;
    auto const hear = [&](HttpReply const& reply) { heard.push_back(reply.body); };

    Connection second;
    Connection later;
    Connection const first = requests.send({.address = "https://a/1"}, [&](HttpReply const& reply) {
        heard.push_back(reply.body);
        second.reset(); // its reply has come too, but nobody wants it any more
        later = requests.send({.address = "https://a/3"}, hear);
    });
    second = requests.send({.address = "https://a/2"}, hear);
    http.answer({.status = 200, .body = "one"});
    http.answer({.status = 200, .body = "two"});
    EXPECT_TRUE(heard.empty());

    requests.deliver();
    requests.deliver();
    EXPECT_EQ(heard, (std::vector<std::string>{"one"}));
    // What is left is the third question, sent from inside the first reply's function.
    ASSERT_EQ(http.sent.size(), 1u);

    later.reset();
    requests.deliver();
    EXPECT_TRUE(http.sent.empty()); // cancelled
}

TEST(HttpReply, finds_header_lines_in_any_case)
{
    HttpReply const reply{.headers = {{"date", "today"}, {"Date", "later"}, {"X-Empty", ""}}};
    // The first of several matching lines wins, and a name that is absent gives an empty text.
    EXPECT_EQ(reply.header("Date"), "today");
    EXPECT_EQ(reply.header("Age"), "");
}

TEST(UriEncoded, leaves_nothing_that_would_break_an_address)
{
    // The é becomes the two bytes it has in UTF-8, C3 and A9.
    EXPECT_EQ(uri_encoded("Léo & Nyx/2?a=1#~."), "L%C3%A9o%20%26%20Nyx%2F2%3Fa%3D1%23~.");
}
