// One WebSocket connection, of a client or of the server's side. It never blocks: whoever owns it calls `poll` once a
// frame, takes the messages that have come, and may close it at any time.
#pragma once

#include "net/frames.h"

#include <deque>
#include <memory>

struct SocketLimits {
    std::size_t most_message = 1 << 18; // bytes that the other side may send in one message
    std::size_t most_unsent = 1 << 20;  // bytes that wait for a slow reader; then whole messages are dropped
    std::size_t most_messages = 4096;   // waiting to be taken; with one more the connection is closed
    int most_frames_a_second = 0;       // then it is closed as too fast; 0, and in browsers: as many as it likes
};

class Socket {
public:
    enum class State { connecting, open, closing, closed };

    virtual ~Socket() = default;
    Socket(Socket const&) = delete;

    State state() const { return state_; }
    std::int64_t began_at() const { return began_at_; } // by the device's clock, before its handshake
    std::optional<SocketMessage> take();
    std::size_t waiting() const { return arrived_.size(); } // to be taken
    bool send(std::string_view data, bool binary = false);  // false: dropped as a whole
    void close(CloseCode code = CloseCode::normal, std::string_view reason = {});

    CloseCode close_code() const { return close_code_; } // how it ended; none: without a word
    std::string const& close_reason() const { return close_reason_; }

    virtual void poll();

protected:
    static constexpr long CONNECTING_MILLISECONDS = 15000;

    explicit Socket(SocketLimits const& limits);
    void open() { state_ = State::open; }
    SocketMessage* keep(SocketMessage message); // until it is taken; null: too many wait, so the connection is closed
    void end(CloseCode code = CloseCode::none, std::string_view reason = {}); // without a closing word
    bool is_late() const; // its handshake or its last word takes too long

    SocketLimits const limits_;

private:
    virtual bool send_message(std::string_view data, bool binary) = 0;
    virtual void say_goodbye(CloseCode code, std::string_view reason) = 0;
    virtual void cut() = 0; // nothing comes or goes any more

    State state_ = State::connecting;
    std::int64_t const began_at_;
    std::int64_t closing_since_ = 0;
    std::deque<SocketMessage> arrived_;
    CloseCode close_code_{};
    std::string close_reason_;
};

// Connects to ws:// or wss://, where the certificate is checked.
std::unique_ptr<Socket> open_socket(std::string const& address, SocketLimits const& limits = {});
