/*
 * Tests the WebSocket framing by itself, then whole connections over the loopback interface. The
 * frame tests feed bytes to a FrameReader and compare the events that come out. The socket tests
 * share one thread between the server, its guests and a client, so each side has to be polled in
 * turn, which Room::until does until a condition holds. RawClient goes round the client code and
 * writes its bytes by hand, for peers that keep silent, send too much or never read.
 */
#include "base/device_clock.h"
#include "net/socket_server.h"

#include <arpa/inet.h>
#include <functional>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {

using Event = FrameReader::Event;
using State = Socket::State;

// Feeds the bytes in pieces of step and takes out all finished events after each piece. A frame
// cut in two therefore has to be completed from what the reader kept of the earlier piece. The
// last piece may be shorter, as substr stops at the end.
std::vector<Event> read_all(std::string const& bytes, std::size_t step)
{
    FrameReader reader{true, 1000};
    std::vector<Event> events;
    for (std::size_t at = 0; at < bytes.size(); at += step) {
        reader.feed(std::string_view{bytes}.substr(at, step));
        while (auto event = reader.next())
            events.push_back(std::move(*event));
    }
    return events;
}

TEST(Frames, are_read_however_they_are_cut)
{
    // A length of 300 does not fit into the seven bits of a short header, whose largest plain
    // length is 125, so this frame has a longer header that can be cut as well.
    std::string long_text(300, 'x');
    // The four bytes of the first mask all differ, so a mask applied from the wrong position after
    // a cut would spoil the text.
    std::string const bytes = socket_frame(FrameKind::text, "soin", 0x12345678u) +
        socket_frame(FrameKind::ping, "p", 7u) + socket_frame(FrameKind::binary, long_text, 9u) +
        close_frame(CloseCode::normal, "fin", 1u);
    // Steps of one byte cut through every header, steps of three put the cuts at changing places,
    // and the last step brings all four frames at once.
    for (std::size_t step : {std::size_t{1}, std::size_t{3}, bytes.size()}) {
        std::vector<Event> const events = read_all(bytes, step);
        ASSERT_EQ(events.size(), 4u);
        EXPECT_EQ(events[0].message.data, "soin");
        EXPECT_EQ(events[1].kind, Event::Kind::ping);
        EXPECT_EQ(events[2].message.data, long_text);
        EXPECT_EQ(events[3].code, CloseCode::normal);
        EXPECT_EQ(events[3].message.data, "fin");
    }
}

TEST(Frames, faults_are_named_and_end_all)
{
    struct Case {
        char const* name;
        std::string bytes;
        CloseCode code;
    };
    // A header with an empty payload still carries its four bytes of mask. With them the frame is
    // complete, so the fault lies in the header and not in missing bytes.
    std::string const zero_mask(4, '\0');
    // The frame of 2^62 bytes passes its length of 10 to std::string, because its zero bytes would
    // otherwise end the text early. It only announces its size, so the reader must refuse it by
    // the header without waiting for the payload. In the text case, C3 opens a character of two
    // bytes, but 28 cannot continue it.
    for (Case const& each : {
             Case{"not masked", socket_frame(FrameKind::text, "x"), CloseCode::broken_protocol},
             Case{"reserved bit", "\xC1\x80" + zero_mask, CloseCode::broken_protocol},
             Case{"unknown kind", "\x83\x80" + zero_mask, CloseCode::broken_protocol},
             Case{"a long ping", "\x89\xFE", CloseCode::broken_protocol},
             Case{"a ping in pieces", "\x09\x80" + zero_mask, CloseCode::broken_protocol},
             Case{"more of nothing", "\x80\x80" + zero_mask, CloseCode::broken_protocol},
             Case{"2^62 bytes", std::string{"\x82\xFF\x40\0\0\0\0\0\0\0", 10} + zero_mask, CloseCode::too_big},
             Case{"no text", socket_frame(FrameKind::text, "\xC3\x28", 0u), CloseCode::not_text},
             Case{"a close of one byte", socket_frame(FrameKind::close, "x", 0u), CloseCode::broken_protocol},
             Case{"a close that nobody may send", close_frame(CloseCode{1005}, "", 0u), CloseCode::broken_protocol},
         }) {
        SCOPED_TRACE(each.name);
        // A good frame follows each fault. Only one event may come out, so the reader has to stay
        // silent after a fault, whatever else it is fed.
        std::vector<Event> const events = read_all(each.bytes + socket_frame(FrameKind::text, "later", 0u), 1000);
        ASSERT_EQ(events.size(), 1u);
        EXPECT_EQ(events[0].kind, Event::Kind::fault);
        EXPECT_EQ(events[0].code, each.code);
    }
}

// A server and whoever it serves, in one loop as on a real machine.
struct Room {
    std::unique_ptr<SocketServer> server;
    // Owns the guests that the server has handed over. They stay here after they close, so their
    // indexes hold until a test clears the list, and being declared after the server they are
    // destroyed before it.
    std::vector<std::unique_ptr<FramedSocket>> guests;

    explicit Room(SocketServer::Settings settings = {})
    {
        settings.local_only = true;
        server = SocketServer::listen(settings);
    }
    // Polls everybody for up to 3000 turns with a sleep of a millisecond after each, so it gives
    // up after three seconds or a little more. The condition is asked once a turn, after the
    // polling, and may itself act: some tests send or take a message in it, which is repeated
    // until it returns true.
    bool until(std::function<bool()> const& done, Socket* client = nullptr)
    {
        for (int turn = 0; turn < 3000; ++turn) {
            for (auto& guest : server->poll())
                guests.push_back(std::move(guest));
            for (auto& guest : guests)
                guest->poll();
            if (client)
                client->poll();
            if (done())
                return true;
            std::this_thread::sleep_for(std::chrono::milliseconds{1});
        }
        return false;
    }
    std::string address() const { return "ws://127.0.0.1:" + std::to_string(server->port()) + "/raid?ticket=1"; }
};

// Writes whatever it likes, and reads nothing.
struct RawClient {
    int file = socket(AF_INET, SOCK_STREAM, 0);

    explicit RawClient(int port)
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<std::uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // A blocking connect is possible although the server runs on this very thread: the system
        // completes the connection for a listening socket, and the server picks it up in a later
        // poll().
        EXPECT_EQ(connect(file, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    }
    ~RawClient() { close(file); }
    // MSG_DONTWAIT keeps a full buffer from blocking the thread that also has to run the server.
    // MSG_NOSIGNAL turns a write to a connection that has ended into a plain error, where SIGPIPE
    // would end the whole test program. The result is ignored, so the caller does not learn how
    // much was taken.
    void say(std::string_view bytes) const
    {
        (void)!::send(file, bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    }
    // Asks for the upgrade and returns at once. The server's reply stays in the socket until
    // somebody reads it from file.
    void shake_hands() const
    {
        say("GET / HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n");
    }
};

TEST(Sockets, speak_both_ways_and_part_politely)
{
    // The protocol fixes the answer to each key, and a client that gets a different one must drop
    // the connection.
    EXPECT_EQ(accept_key("dGhlIHNhbXBsZSBub25jZQ=="), "s3pPLMBiTxaQ9kYGzzhZRbK+xOo=");
    Room room;
    auto const client = open_socket(room.address());
    // Either side may be ready first, and guests[0] is used below, so both are awaited.
    ASSERT_TRUE(room.until([&] { return client->state() == State::open && !room.guests.empty(); }, client.get()));

    ASSERT_TRUE(client->send("Élodie"));
    std::optional<SocketMessage> heard;
    // Storing the result inside the condition keeps the message that ended the wait.
    ASSERT_TRUE(room.until([&] { return (heard = room.guests[0]->take()).has_value(); }, client.get()));
    EXPECT_EQ(heard->data, "Élodie");

    // Two bytes of length reach no further than 65535, so 100000 bytes need the longest form of
    // header. The frame is built without a mask, as a server's frames have to be.
    std::string const snapshot(100000, 's');
    ASSERT_TRUE(room.guests[0]->send_frame(socket_frame(FrameKind::binary, snapshot)));
    ASSERT_TRUE(room.until([&] { return (heard = client->take()).has_value(); }, client.get()));
    EXPECT_EQ(heard->data, snapshot);

    // The code and the reason travel to the client, which still knows them once it is closed.
    // After that its send() returns false.
    room.guests[0]->close(CloseCode::refused, "room full");
    ASSERT_TRUE(room.until([&] { return client->state() == State::closed; }, client.get()));
    EXPECT_EQ(client->close_code(), CloseCode::refused);
    EXPECT_EQ(client->close_reason(), "room full");
    EXPECT_FALSE(client->send("too late"));
}

TEST(Sockets, tell_of_a_message_when_it_came_however_late_it_is_taken)
{
    Room room;
    auto const client = open_socket(room.address());
    // send() fails as long as the client is not open, so this tries again each turn and stops at
    // the first success: one message goes out.
    ASSERT_TRUE(room.until([&] { return client->send("30 seconds left"); }, client.get()));
    ASSERT_TRUE(room.until([&] { return room.guests[0]->waiting() > 0; }, client.get()));
    // Read when the message is already waiting. If take() set the time instead of the arrival,
    // came_at would lie about 20 milliseconds after this and the comparison would fail.
    std::int64_t const latest = DEVICE_CLOCK.milliseconds();
    std::this_thread::sleep_for(std::chrono::milliseconds{20});
    EXPECT_LE(room.guests[0]->take()->came_at, latest);
}

TEST(Sockets, a_lost_server_ends_a_client_without_a_wait)
{
    auto room = std::make_unique<Room>();
    auto const client = open_socket(room->address());
    ASSERT_TRUE(room->until([&] { return client->state() == State::open && !room->guests.empty(); }, client.get()));
    // Destroys the server and the guests under an open client. The loop below does not sleep, so
    // the client has to see the end of the connection itself and cannot rely on a timeout.
    room.reset();
    for (int turn = 0; turn < 1000 && client->state() != State::closed; ++turn)
        client->poll();
    EXPECT_EQ(client->state(), State::closed);

    Room silent;
    std::string const nobody = silent.address();
    // The address was taken while the server still had its port; now nobody listens there and the
    // attempt has to fail by itself.
    silent.server.reset();
    auto const lonely = open_socket(nobody);
    for (int turn = 0; turn < 2000 && lonely->state() != State::closed; ++turn) {
        lonely->poll();
        std::this_thread::sleep_for(std::chrono::milliseconds{1});
    }
    EXPECT_EQ(lonely->state(), State::closed);
    // An address that is not for sockets still gives an object, closed from the start, and not a
    // null pointer.
    EXPECT_EQ(open_socket("file:///etc/passwd")->state(), State::closed);
}

TEST(Sockets, a_client_who_gives_up_before_the_welcome_is_gone)
{
    Room room;
    auto const client = open_socket(room.address());
    // The client is polled only until the server has a guest. The welcome may have reached its
    // socket by then, but it has not read it and is still connecting.
    ASSERT_TRUE(room.until([&] {
        if (room.guests.empty())
            client->poll();
        return !room.guests.empty();
    }));
    ASSERT_EQ(client->state(), State::connecting);
    client->close();
    // The client is not polled any more, so close() alone has to let the server know.
    EXPECT_TRUE(room.until([&] { return room.guests[0]->state() == State::closed; }));
}

// Browsers answer a goodbye, but leave the end to the server.
TEST(SocketServer, ends_as_soon_as_its_goodbye_is_answered)
{
    Room room;
    RawClient const browser{room.server->port()};
    browser.shake_hands();
    ASSERT_TRUE(room.until([&] { return !room.guests.empty(); }));
    room.guests[0]->close(CloseCode::refused, "room full");
    // The browser answers but keeps its connection open until the end of the test, so it is the
    // guest that has to finish.
    browser.say(close_frame(CloseCode::refused, "", 1u));
    EXPECT_TRUE(room.until([&] { return room.guests[0]->state() == State::closed; }));
    // The answer brought no reason of its own, and the guest keeps the one it gave.
    EXPECT_EQ(room.guests[0]->close_reason(), "room full");
}

TEST(SocketServer, survives_guests_who_mean_harm)
{
    Room room;
    RawClient const garbage{room.server->port()};
    garbage.say("\x16\x03\x01 no handshake\r\n\r\n");
    RawClient const endless{room.server->port()};
    endless.say("GET / HTTP/1.1\r\n" + std::string(9000, 'h'));

    RawClient const flood{room.server->port()};
    flood.shake_hands();
    // A size of 1 also shows that neither of the two before, one without a real request and one
    // whose header never ends, became a guest.
    ASSERT_TRUE(room.until([&] { return room.guests.size() == 1; }));
    // The pings are written in one go, before the room is polled again, so the guest finds a heap
    // of them. It has to close with refused instead of serving them on.
    for (int i = 0; i < 500; ++i)
        flood.say(socket_frame(FrameKind::ping, "?", 5u));
    EXPECT_TRUE(room.until([&] { return room.guests[0]->state() != State::open; }));
    EXPECT_EQ(room.guests[0]->close_code(), CloseCode::refused);

    RawClient const deaf{room.server->port()};
    deaf.shake_hands();
    ASSERT_TRUE(room.until([&] { return room.guests.size() == 2; }));
    // Sixty frames of 60000 bytes make 3.6 million bytes, more than is held for a guest who reads
    // nothing. send_frame() returns false for each frame that it drops, and the sender carries on.
    std::string const snapshot = socket_frame(FrameKind::binary, std::string(60000, 's'));
    int dropped = 0;
    for (int i = 0; i < 60; ++i) {
        dropped += room.guests[1]->send_frame(snapshot) ? 0 : 1;
        room.guests[1]->poll();
    }
    EXPECT_GT(dropped, 10) << "whole messages are dropped for who does not read";

    auto const client = open_socket(room.address()); // and everybody else is served as ever
    // The flooding and the deaf guest are still in the list, so the new client makes three.
    ASSERT_TRUE(room.until([&] { return client->state() == State::open && room.guests.size() == 3; }, client.get()));
}

TEST(SocketServer, has_no_more_guests_than_places)
{
    Room room{{.most_sockets = 1}};
    auto first = open_socket(room.address());
    ASSERT_TRUE(room.until([&] { return first->state() == State::open && room.guests.size() == 1; }, first.get()));
    auto second = open_socket(room.address());
    EXPECT_TRUE(room.until([&] { return second->state() == State::closed; }, second.get()));
    // A place belongs to the guest object, not to the client: destroying it here lets the third
    // in, although the first client still exists.
    room.guests.clear();
    auto third = open_socket(room.address());
    EXPECT_TRUE(room.until([&] { return third->state() == State::open; }, third.get()));
}

TEST(SocketServer, keeps_a_silent_guests_line_awake)
{
    Room room{{.ping_milliseconds = 1}};
    RawClient const hidden{room.server->port()}; // a page in the background
    hidden.shake_hands();
    std::string heard;
    EXPECT_TRUE(room.until([&] {
        char bytes[512];
        // Without waiting bytes recv returns -1, which max turns into 0, so nothing is appended
        // and the next turn tries again.
        long const count = recv(hidden.file, bytes, sizeof bytes, MSG_DONTWAIT);
        heard.append(bytes, static_cast<std::size_t>(std::max(0L, count)));
        // The reply to the handshake comes first in heard, so only the end is compared with a
        // ping.
        return heard.ends_with(socket_frame(FrameKind::ping, {}));
    }));
}

TEST(SocketServer, keeps_no_place_for_who_says_nothing)
{
    Room room{{.most_sockets = 1}};
    RawClient const silent{room.server->port()};
    // Lets the server meet the silent connection before the player comes. It has sent no
    // handshake, and the only place must go to the player before until() gives up.
    room.server->poll();
    auto player = open_socket(room.address());
    EXPECT_TRUE(room.until([&] { return player->state() == State::open; }, player.get()));
}

} // namespace
