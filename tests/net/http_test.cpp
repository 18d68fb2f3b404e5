/*
 * Checks the HTTP client against a small server on the same machine, and the reading of HTTP
 * dates. Client and server share one thread: wait calls serve and poll in turn until a reply
 * comes, so neither side may block. The failures tried are silence, too long an answer, a closed
 * port and an address of another kind.
 */
#include "net/http.h"

#include "net/http_date.h"

#include <arpa/inet.h>
#include <array>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {

// A website with one answer, which remembers what it was asked.
struct Website {
    int listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    int port = 0;
    std::string answer;
    std::string asked;
    std::vector<int> guests;

    explicit Website(std::string text) : answer{std::move(text)}
    {
        sockaddr_in address{};
        socklen_t size = sizeof address;
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // The port is still 0, so the system picks a free one; getsockname then tells which.
        EXPECT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
        EXPECT_EQ(listen(listener, 4), 0);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
    }
    ~Website()
    {
        for (int guest : guests)
            close(guest);
        close(listener);
    }
    void serve()
    {
        // Takes at most one new guest per call, and doesn't wait for one.
        if (int const guest = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK); guest >= 0)
            guests.push_back(guest);
        std::array<char, 4096> bytes;
        for (int guest : guests) {
            ssize_t const count = recv(guest, bytes.data(), bytes.size(), MSG_DONTWAIT);
            // Nothing has come yet, or the guest has gone.
            if (count <= 0)
                continue;
            asked.append(bytes.data(), static_cast<std::size_t>(count));
            // An empty answer keeps the connection open and silent. MSG_NOSIGNAL matters when a
            // guest has hung up: without it, SIGPIPE would end the program.
            if (!answer.empty())
                (void)!::send(guest, answer.data(), answer.size(), MSG_NOSIGNAL);
        }
    }
    std::string address() const { return "http://127.0.0.1:" + std::to_string(port) + "/api/scores"; }
};

HttpReply wait(Http& http, Website* site = nullptr)
{
    // At least 3 seconds in all. Only the first reply of a poll is returned, so a test should wait
    // for one transfer at a time.
    for (int frame = 0; frame < 3000; ++frame) {
        if (site)
            site->serve();
        if (auto replies = http.poll(); !replies.empty())
            return replies.front();
        std::this_thread::sleep_for(std::chrono::milliseconds{1});
    }
    ADD_FAILURE() << "no reply came";
    return {};
}

TEST(Http, sends_its_headers_in_order_and_reads_the_reply)
{
    // "100 Continue" is only an interim answer; status and headers have to come from the 403 after
    // it.
    Website site{"HTTP/1.1 100 Continue\r\n\r\nHTTP/1.1 403 Forbidden\r\nDate: Thu\r\nContent-Length: 2\r\n\r\n{}"};
    auto const http = make_http();
    HttpTicket const ticket = http->start(
        {.method = HttpMethod::post,
         .address = site.address(),
         .headers = {{"X-Player-Id", "7"}, {"X-Signature", "ab"}},
         .body = R"({"score": 3})"});
    HttpReply const reply = wait(*http, &site);
    EXPECT_EQ(reply.ticket, ticket);
    EXPECT_EQ(reply.outcome, HttpOutcome::ok) << "the transfer went well";
    EXPECT_EQ(reply.status, 403) << "what the website thinks of it is another matter";
    // Sent as "Date": the case of a header's name doesn't matter.
    EXPECT_EQ(reply.header("date"), "Thu");
    EXPECT_EQ(reply.body, "{}");
    EXPECT_TRUE(site.asked.starts_with("POST /api/scores HTTP/1.1\r\n"));
    // A failed find gives npos, which is larger than any size. Searching for both lines at once
    // checks their order too.
    EXPECT_LT(site.asked.find("X-Player-Id: 7\r\nX-Signature: ab\r\n"), site.asked.size());
    EXPECT_TRUE(site.asked.ends_with("\r\n\r\n{\"score\": 3}"));
}

TEST(Http, tells_how_a_transfer_failed)
{
    auto const http = make_http();
    Website silent{""};
    // The connection is made, but no byte ever comes back.
    http->start({.address = silent.address(), .seconds = 0.1});
    EXPECT_EQ(wait(*http, &silent).outcome, HttpOutcome::timed_out);

    Website huge{"HTTP/1.1 200 OK\r\nContent-Length: 4000\r\n\r\n" + std::string(4000, 'x')};
    http->start({.address = huge.address(), .most_bytes = 1000});
    EXPECT_EQ(wait(*http, &huge).outcome, HttpOutcome::too_big);

    // The website is gone at the end of this statement, so its port was real but nobody listens
    // there now.
    std::string const nobody = std::make_unique<Website>("")->address();
    http->start({.address = nobody});
    EXPECT_EQ(wait(*http).outcome, HttpOutcome::no_connection);
    // Another kind of address is refused, and reported like a failed connection.
    http->start({.address = "file:///etc/passwd"});
    EXPECT_EQ(wait(*http).outcome, HttpOutcome::no_connection);

    HttpTicket const ticket = http->start({.address = silent.address()});
    // A cancelled transfer must not report anything, not even a failure.
    http->cancel(ticket);
    for (int frame = 0; frame < 50; ++frame)
        EXPECT_TRUE(http->poll().empty());
}

} // namespace

TEST(HttpDate, is_read_strictly)
{
    EXPECT_EQ(unix_from_http_date("Sun, 06 Nov 1994 08:49:37 GMT"), 784111777);
    // The first word isn't checked, a month may be written out in any case, and single digits will
    // do.
    EXPECT_EQ(unix_from_http_date("  x  6 NOVEMBER 1994  8:49:37"), 784111777);
    // Refused are missing or extra parts, a month as a number or of two letters, "6th", 31
    // November, hour 24 and a year too large.
    for (char const* wrong :
         {"", "Sun, 06 Nov 1994", "Sun, 06 11 1994 08:49:37 GMT", "Sun, 6th Nov 1994 08:49:37 GMT",
          "Sun, 06 Nov 1994 08:49 GMT", "Sun, 06 Nov 1994 08:49:37:00 GMT", "Sun, 31 Nov 1994 08:49:37 GMT",
          "Sun, 06 Nov 1994 24:49:37 GMT", "Sun, 06 No 1994 08:49:37 GMT", "Sun, 06 Nov 999999999999 08:49:37 GMT"})
        EXPECT_EQ(unix_from_http_date(wrong), -1) << wrong;
}
