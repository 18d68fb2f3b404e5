#include "net/socket.h"

#include "base/secure_random.h"

#include <array>

namespace {

constexpr std::int64_t CLOSING_MILLISECONDS = 5000; // for the other side's last word
constexpr std::size_t BYTES_A_TURN = 1 << 16;       // a flood then slows its sender, not our loop
constexpr int FRAMES_A_TURN = 20;

} // namespace

Socket::Socket(bool is_client, SocketLimits const& limits, DeviceClock const& clock)
    : clock_{clock}, is_client_{is_client}, limits_{limits}, reader_{!is_client, limits.most_message}
{}

void Socket::open(std::unique_ptr<ByteStream> stream, std::string_view already_read)
{
    stream_ = std::move(stream);
    reader_.feed(already_read);
    state_ = State::open;
}

void Socket::end(CloseCode code, std::string_view reason)
{
    if (close_code_ == CloseCode::none) {
        close_code_ = code;
        close_reason_ = reason;
    }
    state_ = State::closed;
    stream_.reset();
}

std::optional<SocketMessage> Socket::take()
{
    if (arrived_.empty())
        return {};
    SocketMessage message = std::move(arrived_.front());
    arrived_.pop_front();
    return message;
}

std::optional<std::uint32_t> Socket::mask() const
{
    if (!is_client_)
        return {};
    return static_cast<std::uint32_t>(secure_seed());
}

bool Socket::send(std::string_view text)
{
    return state_ == State::open && send_frame(socket_frame(FrameKind::text, text, mask()));
}

bool Socket::send_frame(std::string const& frame)
{
    if (state_ != State::open || unsent_.size() + frame.size() > limits_.most_unsent)
        return false;
    unsent_ += frame;
    return true;
}

void Socket::close(CloseCode code, std::string_view reason)
{
    if (state_ == State::connecting)
        return end(code, reason);
    if (state_ != State::open)
        return;
    close_code_ = code;
    close_reason_ = reason;
    unsent_ += close_frame(code, reason, mask());
    word_given_ = true;
    state_ = State::closing;
    closing_since_ = clock_.milliseconds();
}

void Socket::poll()
{
    if (!stream_)
        return;
    read();
    if (stream_)
        write();
    if (state_ == State::closing && clock_.milliseconds() - closing_since_ > CLOSING_MILLISECONDS)
        end();
}

void Socket::read()
{
    bool lost = false;
    std::array<char, 16384> bytes;
    for (std::size_t read = 0; read < BYTES_A_TURN && reader_.waiting() < limits_.most_message + bytes.size();) {
        long const count = stream_->read(bytes.data(), bytes.size());
        lost = count < 0;
        if (count <= 0)
            break;
        read += static_cast<std::size_t>(count);
        if (!word_given_ || close_code_ == CloseCode::normal) // after a fault only the end is waited for
            reader_.feed({bytes.data(), static_cast<std::size_t>(count)});
    }
    // What has arrived counts, also before the end of the stream: the closing word is in it.
    for (int frames = 0; frames < FRAMES_A_TURN || lost; ++frames) {
        auto event = reader_.next();
        if (!event || state_ == State::closed)
            break;
        handle(std::move(*event));
    }
    if (lost && state_ != State::closed)
        end();
}

void Socket::handle(FrameReader::Event event)
{
    using Kind = FrameReader::Event::Kind;
    if (event.kind == Kind::fault)
        return close(event.code);
    if (event.kind == Kind::close) {
        if (!word_given_) {
            close_code_ = event.code;
            close_reason_ = event.message.data;
            unsent_ += close_frame(event.code, {}, mask());
            word_given_ = true;
        }
        write();
        return end();
    }
    if (state_ != State::open)
        return;
    if (is_too_fast() || arrived_.size() >= limits_.most_messages)
        return close(CloseCode::refused, "too fast");
    if (event.kind == Kind::message)
        arrived_.push_back(std::move(event.message));
    if (event.kind == Kind::ping)
        send_frame(socket_frame(FrameKind::pong, event.message.data, mask()));
}

bool Socket::is_too_fast() // each frame counts, pings and pieces too
{
    std::int64_t const now = clock_.milliseconds();
    if (now - second_began_ >= 1000) {
        second_began_ = now;
        frames_this_second_ = 0;
    }
    return ++frames_this_second_ > limits_.most_frames_a_second && limits_.most_frames_a_second > 0;
}

void Socket::write()
{
    while (!unsent_.empty()) {
        long const count = stream_->write(unsent_.data(), unsent_.size());
        if (count < 0)
            return end();
        if (count == 0)
            return;
        unsent_.erase(0, static_cast<std::size_t>(count));
    }
}
