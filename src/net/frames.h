// WebSocket messages as bytes, without any socket: whoever reads feeds what has arrived, cut at any place. Small
// enough to be our own: a library would stand still under a flood of pings.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct SocketMessage {
    std::string data;
    bool binary = false;
    std::int64_t came_at = 0; // by the device's clock, in milliseconds. A browser's hidden page reads it much later
};

// Why a connection ends, as the wire writes it.
enum class CloseCode : std::uint16_t {
    none = 0,
    normal = 1000,
    going_away = 1001,
    broken_protocol = 1002,
    not_text = 1007,
    refused = 1008, // too fast, or not allowed
    too_big = 1009,
};

enum class FrameKind : std::uint8_t { more = 0, text = 1, binary = 2, close = 8, ping = 9, pong = 10 };

// A finished frame can be sent to many.
std::string socket_frame(FrameKind kind, std::string_view data, std::optional<std::uint32_t> mask = {});
// The reason has 123 bytes at most.
std::string close_frame(CloseCode code, std::string_view reason, std::optional<std::uint32_t> mask = {});

class FrameReader {
public:
    // Clients mask what they send, servers never do.
    FrameReader(bool from_client, std::size_t most_bytes) : from_client_{from_client}, most_bytes_{most_bytes} {}

    struct Event {
        enum class Kind { piece, message, ping, pong, close, fault } kind{}; // piece: more of a message will come
        SocketMessage message{}; // of a ping, what the pong must say; of a close, the reason
        CloseCode code{};        // of a close or a fault
    };

    void feed(std::string_view bytes);
    std::optional<Event> next(); // one frame; nothing until more has arrived
    void stop();                 // as after a fault: nothing more comes, and nothing is kept
    std::size_t waiting() const { return waiting_.size(); }

private:
    struct Head {
        FrameKind kind{};
        bool last = false;
        std::size_t own_size = 0; // 0: not all of it has arrived
        std::uint64_t length = 0;
        std::uint32_t mask = 0;
    };

    std::optional<Event> read_head(Head& head) const; // returns what is wrong with it
    Event take(Head const& head, std::string data);
    Event fault(CloseCode code);

    bool from_client_;
    bool stopped_ = false;
    std::size_t most_bytes_;
    std::string waiting_;
    std::optional<SocketMessage> begun_; // a message that comes in several frames
};
