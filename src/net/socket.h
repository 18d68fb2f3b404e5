// One WebSocket connection, of a client or of the server's side. It never blocks: whoever owns it calls `poll` once a
// frame, takes the messages that have come, and may close it at any time.
#pragma once

#include "base/device_clock.h"
#include "net/frames.h"

#include <deque>
#include <memory>

struct SocketLimits {
    std::size_t most_message = 1 << 18; // bytes that the other side may send in one message
    std::size_t most_unsent = 1 << 20;  // bytes that wait for a slow reader; then whole messages are dropped
    std::size_t most_messages = 4096;   // that wait to be taken
    int most_frames_a_second = 0;       // then it is closed as too fast; 0: as many as it likes
};

// Where the bytes go. Both calls return at once: how many were taken, 0 for later, -1 for a lost connection.
class ByteStream {
public:
    virtual ~ByteStream() = default;
    virtual long read(char* bytes, std::size_t room) = 0;
    virtual long write(char const* bytes, std::size_t size) = 0;
};

class Socket {
public:
    enum class State { connecting, open, closing, closed };

    Socket(bool is_client, SocketLimits const& limits, DeviceClock const& clock = DEVICE_CLOCK);
    virtual ~Socket() = default;
    Socket(Socket const&) = delete;

    State state() const { return state_; }
    std::optional<SocketMessage> take();
    bool send(std::string_view text);          // false: dropped as a whole
    bool send_frame(std::string const& frame); // one that was finished before; by a server only
    void close(CloseCode code = CloseCode::normal, std::string_view reason = {});

    CloseCode close_code() const { return close_code_; } // how it ended; none: without a word
    std::string const& close_reason() const { return close_reason_; }

    virtual void poll();

protected:
    void open(std::unique_ptr<ByteStream> stream, std::string_view already_read); // the handshake is done
    void end(CloseCode code = CloseCode::none, std::string_view reason = {});     // without a closing word

    DeviceClock const& clock_;

private:
    std::optional<std::uint32_t> mask() const; // of what a client sends
    void read();
    void write();
    void handle(FrameReader::Event event);
    bool is_too_fast();

    bool is_client_;
    SocketLimits limits_;
    FrameReader reader_;
    std::unique_ptr<ByteStream> stream_;
    State state_ = State::connecting;
    std::deque<SocketMessage> arrived_;
    std::string unsent_;
    CloseCode close_code_{};
    std::string close_reason_;
    bool word_given_ = false; // our close frame is on its way
    std::int64_t closing_since_ = 0;
    std::int64_t second_began_ = 0;
    int frames_this_second_ = 0;
};

// Connects to ws:// or wss://, where the certificate is checked.
std::unique_ptr<Socket> open_socket(std::string const& address, SocketLimits const& limits = {});

// What a server answers to the key of a client's handshake.
std::string accept_key(std::string_view client_key);
