// The raid server: one loop, no threads, no waiting. Guests come, are seated in rooms by their tickets, and fight.
#pragma once

#include "net/socket_server.h"
#include "server/chat_hall.h"
#include "server/fight_room.h"

struct RaidServerSettings {
    SocketServer::Settings sockets{};
    std::string key{};  // signs the tickets; the website knows it, too
    std::string site{}; // root of the website; empty: it is told nothing
    std::string speaker_prefix{SPEAKER_PREFIX};
    std::string call_label{CALL_LABEL};
    double speed = 1; // for trying out: fights, ready checks and what follows them pass so many times as fast
    double longest_wait = 900; // seconds that a room may wait for its start
    int most_fights = 24;
    std::function<double()> now = [] { return DEVICE_CLOCK.unix_seconds(); };
};

class RaidServer {
public:
    static std::unique_ptr<RaidServer> open(RaidServerSettings settings, Http& http); // null: the log tells why not

    int port() const { return sockets_->port(); }
    void frame(double seconds);

    // Before the program ends, everybody is sent away, so that the website does not take them for waiting here. That
    // needs some frames more.
    void close();
    bool has_closed() const { return guests_.empty() && house_.posts.is_done(); }

    struct Load {
        int guests = 0;
        int rooms = 0;
        int fights = 0;
    };
    Load load() const;

private:
    RaidServer(RaidServerSettings settings, Http& http, std::unique_ptr<SocketServer> sockets);

    std::size_t listen_to(Guest& guest);                               // returns how many bytes she has said
    bool has_no_ticket(Guest& guest, std::int64_t milliseconds) const; // though she came so many milliseconds ago
    void hear(Guest& guest, Json const& message);
    void join(Guest& guest, JoinRoom const& wish);
    std::string_view fault_of(RaidTicket const& ticket, JoinRoom const& wish) const; // empty: there is none
    std::string_view lack_of_room(RaidTicket const& ticket) const;                   // empty: there is room
    void leave(Guest& guest);
    void close_rooms();
    int attended_fights() const;

    std::unique_ptr<SocketServer> sockets_;
    House house_;
    ChatHall hall_;
    std::vector<std::unique_ptr<Guest>> guests_;
    std::size_t next_to_hear_ = 0;           // among the guests
    std::map<std::string, FightRoom> rooms_; // by raid; destroyed before the guests whom they know
    std::map<std::string, double> finished_; // raids, and until when they are remembered
};
