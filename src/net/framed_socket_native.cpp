/*
 * Carries WebSocket frames over a byte stream that never blocks. Sending only adds to unsent_;
 * each poll reads, handles whole frames and then writes, so answers to what came in leave in the
 * same turn. Limits on bytes and frames keep one connection from holding up the loop. Once the
 * stream is gone, poll does nothing.
 */
#include "net/framed_socket.h"

#include "base/device_clock.h"
#include "base/secure_random.h"

#include <array>
#include <openssl/evp.h>
#include <openssl/sha.h>

namespace {

constexpr std::size_t BYTES_A_TURN = 1 << 16; // a flood then slows its sender, not our loop
constexpr int FRAMES_A_TURN = 20;

} // namespace

FramedSocket::FramedSocket(bool is_client, SocketLimits const& limits)
    : Socket{limits}, is_client_{is_client}, reader_{!is_client, limits.most_message}
{}

void FramedSocket::open(std::string_view already_read)
{
    // Bytes that came along with the handshake will not come from the stream again, so the reader
    // gets them before the socket opens.
    reader_.feed(already_read);
    Socket::open();
}

std::optional<std::uint32_t> FramedSocket::new_mask() const
{
    // The protocol has clients mask each frame with a fresh, unpredictable key, and servers send
    // theirs unmasked.
    if (!is_client_)
        return {};
    return static_cast<std::uint32_t>(secure_seed());
}

bool FramedSocket::send_message(std::string_view data, bool binary)
{
    return send_frame(socket_frame(binary ? FrameKind::binary : FrameKind::text, data, new_mask()));
}

bool FramedSocket::send_frame(std::string const& frame)
{
    // A frame is queued whole or not at all, so the stream never carries half of one. With a limit
    // of 100 and 60 waiting, 40 more bytes fit, 41 do not.
    if (state() != State::open || unsent_.size() + frame.size() > limits_.most_unsent)
        return false;
    unsent_ += frame;
    return true;
}

void FramedSocket::say_goodbye(CloseCode code, std::string_view reason)
{
    // Goes past the limit of send_frame, so that a full queue cannot keep the closing word out.
    unsent_ += close_frame(code, reason, new_mask());
}

void FramedSocket::poll()
{
    if (!stream_)
        return;
    read();
    // Reading may have ended the connection and dropped the stream.
    if (stream_)
        write();
    Socket::poll();
}

void FramedSocket::read()
{
    bool lost = false;
    std::array<char, 16384> bytes;
    for (std::size_t read = 0; read < BYTES_A_TURN && reader_.waiting() < limits_.most_message + bytes.size();) {
        long const count = stream_->read(bytes.data(), bytes.size());
        lost = count < 0;
        if (count <= 0)
            break;
        read += static_cast<std::size_t>(count);
        reader_.feed({bytes.data(), static_cast<std::size_t>(count)});
    }
    // What has arrived counts, also before the end of the stream: the closing word is in it.
    for (int frames = 0; frames < FRAMES_A_TURN || lost; ++frames) {
        // After 20 frames the rest wait in the reader for the next poll, which looks at them even
        // if no new bytes come. A lost stream has no later turn, so then all are handled now.
        auto event = reader_.next();
        if (!event || state() == State::closed)
            break;
        handle(std::move(*event));
    }
    if (lost && state() != State::closed)
        end();
}

void FramedSocket::handle(FrameReader::Event event)
{
    using Kind = FrameReader::Event::Kind;
    if (event.kind == Kind::fault)
        return close(event.code);
    if (event.kind == Kind::close) {
        // If we spoke first, this is the answer to our own closing word and gets none back.
        if (state() == State::open)
            say_goodbye(event.code, {});
        // Written at once, because after the end no poll would send it.
        write();
        return end(event.code, event.message.data);
    }
    if (is_too_fast()) {
        reader_.stop(); // a flood is read on, so that our last word arrives, but not looked at
        return close(CloseCode::refused, "too fast");
    }
    // Once we are closing, messages and pings are dropped; only the other side's closing word
    // still matters, and it was handled above.
    if (state() != State::open)
        return;
    if (event.kind == Kind::message)
        keep(std::move(event.message));
    if (event.kind == Kind::ping)
        send_frame(socket_frame(FrameKind::pong, event.message.data, new_mask()));
}

bool FramedSocket::is_too_fast() // each frame counts, pings and pieces too
{
    std::int64_t const now = DEVICE_CLOCK.milliseconds();
    // A new count starts with the first frame that comes a second or more after the last start.
    // With a limit of 50, the 51st frame within it is too many; a limit of 0 means none.
    if (now - second_began_ >= 1000) {
        second_began_ = now;
        frames_this_second_ = 0;
    }
    return ++frames_this_second_ > limits_.most_frames_a_second && limits_.most_frames_a_second > 0;
}

void FramedSocket::write()
{
    while (!unsent_.empty()) {
        long const count = stream_->write(unsent_.data(), unsent_.size());
        if (count < 0)
            return end();
        if (count == 0)
            return;
        // The stream may take only a part; the rest stays in front for the next turn.
        unsent_.erase(0, static_cast<std::size_t>(count));
    }
}

std::string base64(std::string_view bytes)
{
    // Each three bytes begun become four characters: 20 bytes give 28. EVP_EncodeBlock also writes
    // a closing zero, which falls on the string's own.
    std::string encoded((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(
        reinterpret_cast<unsigned char*>(encoded.data()), reinterpret_cast<unsigned char const*>(bytes.data()),
        static_cast<int>(bytes.size()));
    return encoded;
}

std::string accept_key(std::string_view client_key)
{
    // The key is used as the text that was sent, without decoding it first.
    std::string const text =
        std::string{client_key} + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11"; // as the protocol wants
    std::array<unsigned char, SHA_DIGEST_LENGTH> digest;
    SHA1(reinterpret_cast<unsigned char const*>(text.data()), text.size(), digest.data());
    return base64({reinterpret_cast<char const*>(digest.data()), digest.size()});
}
