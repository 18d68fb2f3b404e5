// A raid server alone, and visitors who say to it whatever they like. The website only listens.
#pragma once

#include "net/direct_http.h"
#include "net/packed.h"
#include "server/raid_server.h"

#include <gtest/gtest.h>

// One connection and a record of what came through it. Nothing is read until listen is called,
// which Evening::pass does after every frame.
struct Visitor {
    std::unique_ptr<Socket> socket;
    std::vector<std::string> heard{}; // the types of all messages, with a reason if there is one
    std::map<std::string, Json> last{};
    bool heard_packed = false; // the last one

    void listen()
    {
        socket->poll();
        while (auto const message = socket->take()) {
            heard_packed = message->binary;
            // Packed messages come as binary and may unpack to 1 MiB (1 << 20 bytes) at most.
            Json const json = Json::parse(message->binary ? unpacked(message->data, 1 << 20).value() : message->data);
            std::string type;
            std::string reason;
            Fields fields = Fields::reader(json);
            fields("t", type);
            fields("reason", reason);
            last[type] = json;
            // These two go into last alone, so that tests can compare heard as a whole list.
            if (type != "state" && type != "player")
                heard.push_back(reason.empty() ? type : type + " " + reason);
        }
    }
    template <Message T>
    T got() const // the last one of its type
    {
        auto const found = last.find(std::string{T::TYPE});
        // If none has come, a T with its default values is returned. So a false or empty field can
        // also mean that nothing was heard.
        return found == last.end() ? T{} : read_as<T>(found->second);
    }
};

// Clock, told and http are declared before the server and so outlive it, as it reads the clock
// through settings.now. Several members hold the Evening's own address, so it must stay where it
// was made.
struct Evening {
    static constexpr double NOW = 1798761600;
    static constexpr double FRAME = 1.0 / 30;

    DeviceClock clock;
    std::vector<HttpRequest> told; // to the website
    DirectHttp http{[this](HttpRequest const& request) {
        told.push_back(request);
        return HttpReply{.status = 200};
    }};
    std::unique_ptr<RaidServer> server;
    // A deque, because tests keep references to earlier visitors while new ones are added at its
    // end.
    std::deque<Visitor> visitors;

    // A test sets limits and speed; key, site and clock are overwritten here. The key has to match
    // the one in wish, or every ticket is refused.
    explicit Evening(RaidServerSettings settings = {})
    {
        clock.set(NOW);
        settings.sockets.local_only = true;
        settings.key = "raid";
        settings.site = "http://vornelle.test";
        settings.now = [this] { return clock.unix_seconds(); };
        server = RaidServer::open(settings, http);
    }

    void pass(double seconds)
    {
        // The small remainder absorbs rounding: without it 2 * FRAME or 0.1 seconds (three frames)
        // could run one frame too many.
        for (double left = seconds; left > 1e-9; left -= FRAME) {
            clock.advance(FRAME);
            server->frame(FRAME);
            for (Visitor& visitor : visitors)
                visitor.listen();
        }
    }

    Visitor& come()
    {
        Visitor& visitor =
            visitors.emplace_back(Visitor{open_socket("ws://127.0.0.1:" + std::to_string(server->port()))});
        // The server runs in this thread, so the connection opens only while frames pass. After
        // 100 of them the test gives up.
        for (int i = 0; i < 100 && visitor.socket->state() == Socket::State::connecting; ++i)
            pass(FRAME);
        EXPECT_EQ(visitor.socket->state(), Socket::State::open);
        return visitor;
    }
    void say(Visitor& visitor, std::string const& text)
    {
        visitor.socket->send(text);
        // Hands the text over before the server's next frame, and the two frames leave time for
        // its answer.
        visitor.socket->poll();
        pass(2 * FRAME);
    }

    static RaidTicket ticket(std::string const& player, std::string const& raid = "17")
    {
        return {.raid = raid, .player = player, .name = player, .leader = player == "zoe", .expires = NOW + 300};
    }
    static std::string wish(RaidTicket const& ticket, int protocol = 3)
    {
        return text_of(JoinRoom{.pass = sign(json_of(ticket), "raid"), .healer = RaidHealer{}, .protocol = protocol});
    }
    // Does not check that the visitor was let in, so tests of refusals use it too.
    Visitor& join(RaidTicket const& ticket)
    {
        Visitor& visitor = come();
        say(visitor, wish(ticket));
        return visitor;
    }
};
