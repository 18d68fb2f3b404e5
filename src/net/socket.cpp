/*
 * Keeps a connection's state, its queue of arrived messages and its closing, and leaves the bytes
 * to send_message(), say_goodbye() and cut(). On an open connection close() only starts the
 * farewell; end() finishes it. poll() calls end() when the other side takes too long, so it must
 * be called regularly.
 */
#include "net/socket.h"

#include "base/device_clock.h"
#include "base/utf8.h"

namespace {

constexpr std::int64_t CLOSING_MILLISECONDS = 5000; // for the other side's last word
// A control frame's 125 bytes, less two for the code.
constexpr std::size_t MOST_REASON_BYTES = 123;      // as the protocol wants

} // namespace

Socket::Socket(SocketLimits const& limits) : limits_{limits}, began_at_{DEVICE_CLOCK.milliseconds()} {}

std::optional<SocketMessage> Socket::take()
{
    if (arrived_.empty())
        return {};
    SocketMessage message = std::move(arrived_.front());
    arrived_.pop_front();
    return message;
}

SocketMessage* Socket::keep(SocketMessage message)
{
    // With a limit of 3, a fourth waiting message is not kept and closes the connection.
    if (arrived_.size() >= limits_.most_messages) {
        close(CloseCode::refused, "too fast");
        return nullptr;
    }
    message.came_at = DEVICE_CLOCK.milliseconds();
    return &arrived_.emplace_back(std::move(message));
}

bool Socket::send(std::string_view data, bool binary)
{
    return state_ == State::open && send_message(data, binary);
}

void Socket::close(CloseCode code, std::string_view reason)
{
    if (state_ == State::connecting)
        return end(code, reason);
    if (state_ != State::open)
        return;
    if (reason.size() > MOST_REASON_BYTES)
        reason = reason.substr(0, character_before(reason, MOST_REASON_BYTES + 1));
    close_code_ = code;
    close_reason_ = reason;
    state_ = State::closing;
    closing_since_ = DEVICE_CLOCK.milliseconds();
    say_goodbye(code, reason);
}

void Socket::end(CloseCode code, std::string_view reason)
{
    // The first code stays: after close() has stored one, neither the other side's answer nor a
    // timeout replaces it.
    if (close_code_ == CloseCode::none) {
        close_code_ = code;
        close_reason_ = reason;
    }
    state_ = State::closed;
    cut();
}

bool Socket::is_late() const
{
    auto const waited = [](std::int64_t since) { return DEVICE_CLOCK.milliseconds() - since; };
    return (state_ == State::connecting && waited(began_at_) > CONNECTING_MILLISECONDS) ||
        (state_ == State::closing && waited(closing_since_) > CLOSING_MILLISECONDS);
}

void Socket::poll()
{
    if (is_late())
        end();
}
