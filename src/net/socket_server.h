// Takes WebSocket connections on a port, for one loop that serves hundreds of them. Whoever connects becomes a Socket
// as soon as the handshake is done; half a handshake is cut.
#pragma once

#include "net/framed_socket.h"

#include <vector>

class SocketServer {
public:
    struct Settings {
        int port = 0; // 0: any free one
        std::size_t most_sockets = 400;
        bool local_only = false; // behind a proxy on the same machine, or in a test
        SocketLimits limits{.most_frames_a_second = 60};
        std::int64_t ping_milliseconds = 25'000; // else proxies cut games behind another tab, which say nothing
    };

    static std::unique_ptr<SocketServer> listen(Settings const& settings); // null: `errno` tells why
    ~SocketServer();
    SocketServer(SocketServer const&) = delete;

    int port() const { return port_; }
    bool is_full() const { return *open_sockets_ >= static_cast<int>(settings_.most_sockets); }
    // Who has just arrived; their owner polls them from now on. It also learns here who of them all has said
    // something, so the others cost nothing.
    std::vector<std::unique_ptr<FramedSocket>> poll();
    void stop_accepting();

private:
    class Guest; // before and after its handshake

    SocketServer(Settings const& settings, int listener, int port);
    void accept_all();
    void look_who_speaks();

    Settings settings_;
    int listener_;
    int port_;
    int watch_; // tells which sockets have news
    std::vector<std::unique_ptr<Guest>> in_handshake_;
    std::shared_ptr<int> open_sockets_;
};
