// A Socket that reads and writes its frames itself: the server's side, and clients outside browsers.
#pragma once

#include "net/socket.h"

// Where the bytes go. Both calls return at once: how many were taken, 0 for later, -1 for a lost connection.
class ByteStream {
public:
    virtual ~ByteStream() = default;
    virtual long read(char* bytes, std::size_t room) = 0;
    virtual long write(char const* bytes, std::size_t size) = 0;
};

class FramedSocket : public Socket {
public:
    FramedSocket(bool is_client, SocketLimits const& limits);

    bool send_frame(std::string const& frame); // made by `socket_frame`, without a mask: for servers only
    void poll() override;

protected:
    static constexpr std::size_t MOST_HANDSHAKE_BYTES = 8192;

    void open(std::string_view already_read); // what came behind the handshake
    void write();

    std::unique_ptr<ByteStream> stream_; // null once the connection has ended
    std::string unsent_;

private:
    bool send_message(std::string_view data, bool binary) override;
    void say_goodbye(CloseCode code, std::string_view reason) override;
    void cut() override { stream_.reset(); }

    std::optional<std::uint32_t> new_mask() const; // nothing for a server, which uses none
    void read();
    void handle(FrameReader::Event event);
    bool is_too_fast();

    bool is_client_;
    FrameReader reader_;
    std::int64_t second_began_ = 0;
    int frames_this_second_ = 0;
};

std::string base64(std::string_view bytes);

// What a server answers to the key of a client's handshake.
std::string accept_key(std::string_view client_key);
