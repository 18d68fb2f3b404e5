/*
 * Tests how the game learns the time from its website and how it signs what it sends there.
 * ClockProbe asks for any page and anchors the ServerClock to the Date line of the reply, and
 * Website puts that time into each signed request. A fake transport and a device clock set by hand
 * let the tests choose both the replies and the time that passes. The last tests cover which
 * addresses are accepted for the site and for sockets.
 */
#include "online/website.h"

#include "base/digests.h"
#include "online/clock_probe.h"
#include "tests/net/fake_http.h"

#include <cstdlib>
#include <gtest/gtest.h>

namespace {

std::string const KEY(64, '7');

// The clock refers to device and requests to http, so those two have to stand before them.
struct Site {
    FakeHttp http;
    Requests requests{http};
    DeviceClock device;
    ServerClock clock{device};

    Site() { device.set(5000); }
};

} // namespace

TEST(ServerClock, follows_the_website_and_not_the_device)
{
    Site site;
    EXPECT_EQ(site.clock.now(), 5000);
    site.clock.anchor(9000);
    // advance() lets time pass, while set() changes only the date that the device shows. An
    // anchored clock follows the first and ignores the second.
    site.device.advance(2.5);
    site.device.set(1); // somebody turned the device's clock back
    EXPECT_TRUE(site.clock.is_known());
    EXPECT_EQ(site.clock.now(), 9002.5);
    site.clock.forget();
    EXPECT_FALSE(site.clock.is_known());
    // The anchor of 9000 met a device at 5000, a difference of 4000. It outlives forget(): the
    // device now says 1, which gives 4001.
    EXPECT_EQ(site.clock.now(), 4001) << "the device was 4000 seconds late";
}

TEST(ClockProbe, sets_the_clock_from_any_answer_with_a_date)
{
    Site site;
    ClockProbe probe{site.clock, site.requests, "https://site", site.device};
    int answers = 0;
    Connection const listening = probe.answered.connect([&] { ++answers; });
    auto const answer = [&](HttpReply reply) {
        site.http.answer(std::move(reply));
        site.requests.deliver();
    };

    site.device.advance(0.25);
    probe.ask();
    // A question is still open, so this one sends nothing.
    probe.ask();
    ASSERT_EQ(site.http.sent.size(), 1u);
    HttpRequest const sent = site.http.sent[0].request;
    EXPECT_EQ(method_name(sent.method), "HEAD");
    // The number is the device's running time in milliseconds, 250 after the quarter of a second
    // above, which makes the address a new one for any cache.
    EXPECT_EQ(sent.address, "https://site/robots.txt?t=250");
    EXPECT_EQ(sent.headers, (HttpHeaders{{"Cache-Control", "no-cache"}}));
    EXPECT_EQ(sent.seconds, 8);
    answer({.outcome = HttpOutcome::timed_out});
    probe.ask();
    // A reply without a readable date does not set the clock, and neither did the timeout before
    // it. Each still ends its question, so the next ask() sends again.
    answer({.status = 200, .headers = {{"Date", "soon"}}});
    EXPECT_FALSE(site.clock.is_known());

    probe.ask();
    site.device.advance(3);
    // A 404 serves as well, since only its date counts. The date is 784111777 in seconds, and it
    // was written at some moment of the three seconds of the exchange, so the middle is taken.
    answer({.status = 404, .headers = {{"date", "Sun, 06 Nov 1994 08:49:37 GMT"}}});
    EXPECT_EQ(site.clock.now(), 784111777 + 1.5); // half of the exchange
    EXPECT_EQ(answers, 1);

    probe.ask();
    site.clock.forget(); // a browser hides its page, which hears the answer ten minutes later
    site.device.advance(600);
    // This reply took 600 seconds, so half of the exchange would be no useful guess. The probe
    // drops it and asks again by itself.
    answer({.status = 200, .headers = {{"Date", "Sun, 06 Nov 1994 08:49:40 GMT"}}});
    EXPECT_FALSE(site.clock.is_known());
    answer({.status = 200, .headers = {{"Date", "Sun, 06 Nov 1994 08:59:40 GMT"}}}); // it has asked again
    // The new date is ten minutes and three seconds after the first, 603 seconds, and no time
    // passed during this exchange, so nothing is added.
    EXPECT_EQ(site.clock.now(), 784111777 + 603);
}

TEST(ClockProbe, believes_the_device_where_there_is_no_website)
{
    Site site;
    ClockProbe probe{site.clock, site.requests, "", site.device};
    probe.ask();
    // Nothing was answered or delivered: ask() alone makes the clock known.
    EXPECT_TRUE(site.clock.is_known());
    EXPECT_EQ(site.clock.now(), 5000);
}

TEST(ClockProbe, believes_the_device_when_the_website_of_this_machine_has_ended)
{
    // Without a connection the device's time is accepted only if the site's address is this
    // machine. For any other site the clock stays unknown.
    for (auto const& [root, known] : {std::pair{"http://127.0.0.1:8080", true}, {"https://site", false}}) {
        Site site;
        ClockProbe probe{site.clock, site.requests, root, site.device};
        probe.ask();
        site.http.answer({.outcome = HttpOutcome::no_connection});
        site.requests.deliver();
        EXPECT_EQ(site.clock.is_known(), known) << root;
    }
}

TEST(Website, signs_what_it_sends)
{
    Site site;
    // The fraction shows that the timestamp is cut to whole seconds, not rounded up.
    site.clock.anchor(1700000000.9);
    Website website{site.requests, site.clock, {"https://site", KEY}};
    auto const ask = [&](SiteRequest request) {
        int called = 0;
        Connection const question = website.ask(std::move(request), [&](HttpReply const&) { ++called; });
        // Copied before the answer, because answering takes the request out of the list.
        HttpRequest sent = site.http.sent.at(0).request;
        site.http.answer({.status = 200});
        site.requests.deliver();
        EXPECT_EQ(called, 1);
        return sent;
    };

    HttpHeaders const anonymous = ask({.call = {HttpMethod::get, "/api/cloud"}, .query = "slot=1"}).headers;
    // The signature covers the method, the path with its query, the player, the time and the body,
    // a line for each. Without a player and a body those lines stay empty but are not left out.
    EXPECT_EQ(anonymous.at(4).value, hmac_sha256(KEY, "GET\n/api/cloud?slot=1\n\n1700000000\n"));
    EXPECT_EQ(anonymous.size(), 7u); // no secret yet

    website.sign_as({"me"}, std::string(64, 'a'));
    // The piece replaces the * of the path, with its space encoded.
    HttpRequest const sent = ask(
        {.call = {HttpMethod::erase, "/api/cloud/*"},
         .piece = "a b",
         .body = "{\"a\":1}",
         .more_headers = {{"X-Device-Id", "d"}},
         .seconds = 15});
    EXPECT_EQ(sent.address, "https://site/api/cloud/a%20b");
    EXPECT_EQ(sent.body, "{\"a\":1}");
    EXPECT_EQ(sent.seconds, 15);
    std::vector<std::string> names;
    for (HttpHeader const& line : sent.headers)
        names.push_back(line.name);
    // The order is checked too, because the tests find the signature by its index of 4. The secret
    // and the caller's own lines come after the fixed ones and so do not move it.
    EXPECT_EQ(
        names,
        (std::vector<std::string>{
            "Accept", "Content-Type", "X-Player-Id", "X-Timestamp", "X-Signature", "X-Game-Version",
            "X-Game-Platform", "X-Player-Secret", "X-Device-Id"}));
    // The path is signed in its encoded form, exactly as it is sent.
    EXPECT_EQ(sent.headers[4].value, hmac_sha256(KEY, "DELETE\n/api/cloud/a%20b\nme\n1700000000\n{\"a\":1}"));
}

TEST(Website, signs_the_whole_path)
{
    Site site;
    site.clock.anchor(5);
    Website const website{site.requests, site.clock, {"https://site:443/game", KEY}};
    // A folder in the site's address belongs to the signed path, but the host and the port do not.
    EXPECT_EQ(
        website.signed_headers({.call = {HttpMethod::get, "/api/cloud"}}).at(4).value,
        hmac_sha256(KEY, "GET\n/game/api/cloud\n\n5\n"));
}

TEST(Website, without_a_key_nothing_leaves_the_device)
{
    Site site;
    Website website{site.requests, site.clock, {"https://site", ""}};
    Connection const question = website.ask({.call = {HttpMethod::get, "/api/cloud"}}, [](HttpReply const&) {});
    EXPECT_EQ(site.http.sent.at(0).request.address, "");
}

TEST(Website, the_environment_may_name_another_one)
{
    struct Case {
        char const* value;
        char const* root;
    };
    constexpr Case CASES[] = {
        {"https://other.example/", "https://other.example"},
        {"http://localhost:8000", "http://localhost:8000"},
        {"http://game.test/", "http://game.test"},
        {"http://other.example", ""}, // the player's secret would travel in the clear
        {"http://localhost@other.example", ""},
        {"", ""},
    };
    for (Case const& c : CASES) {
        setenv("VORNELLE_SITE", c.value, 1);
        EXPECT_EQ(site_settings().root, c.root) << c.value;
    }
    // The environment belongs to the whole process, so a value left here would reach later tests.
    unsetenv("VORNELLE_SITE");
}

TEST(Website, sockets_are_encrypted_but_on_this_machine)
{
    Site site;
    Website const website{site.requests, site.clock, {"https://site", KEY}};
    Website const local{site.requests, site.clock, {"http://localhost:8000", KEY}};
    struct Case {
        char const* address;
        bool allowed;
        bool allowed_locally;
    };
    // An encrypted site allows unencrypted sockets to this machine and no further, while a site on
    // this machine allows them to other hosts too. The whole host is compared, so
    // localhost.evil.example does not pass for localhost. An address with a user before an @,
    // another scheme or no host is refused by both.
    constexpr Case CASES[] = {
        {"wss://chat.example/room", true, true},
        {"ws://localhost:9000/x", true, true},
        {"ws://127.0.0.1", true, true},
        {"ws://chat.example", false, true},
        {"ws://raid.test", false, true},
        {"ws://localhost:80@evil.example/", false, false},
        {"ws://localhost.evil.example/", false, true},
        {"http://localhost", false, false},
        {"ws://", false, false},
    };
    for (Case const& c : CASES) {
        EXPECT_EQ(website.socket_url_allowed(c.address), c.allowed) << c.address;
        EXPECT_EQ(local.socket_url_allowed(c.address), c.allowed_locally) << c.address;
    }
}
