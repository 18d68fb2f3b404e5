/*
 * Writes WebSocket frames and cuts a stream of bytes back into them. feed() gathers bytes in
 * waiting_; next() lets read_head() judge the frame in front, removes it once it is whole and has
 * take() turn it into an Event. Pieces of a message grow in begun_ across calls until the last one
 * comes. Call next() until it gives nothing, since one feed() can bring several frames. A fault
 * stops the reader for good: later bytes are dropped.
 */
#include "net/frames.h"

#include "base/utf8.h"

namespace {

using Event = FrameReader::Event;

constexpr std::size_t MOST_CONTROL_BYTES = 125;

void append_number(std::string& out, std::uint64_t number, int bytes) // the largest part first
{
    while (bytes-- > 0)
        out += static_cast<char>(number >> (8 * bytes) & 0xFF);
}

std::uint64_t number_at(std::string_view text, std::size_t at, std::size_t bytes)
{
    std::uint64_t number = 0;
    // Without the cast a byte above 127 could be negative, and its sign would fill all the higher
    // bits.
    for (char byte : text.substr(at, bytes))
        number = number << 8 | static_cast<unsigned char>(byte);
    return number;
}

void apply_mask(std::string& data, std::uint32_t mask)
{
    // The mask's bytes are used in the order append_number() writes them, over and over from the
    // first byte of data. Masking twice gives the data back, so writing and reading share this.
    for (std::size_t i = 0; i < data.size(); ++i)
        data[i] = static_cast<char>(data[i] ^ static_cast<char>(mask >> (24 - 8 * (i % 4)) & 0xFF));
}

bool is_control(FrameKind kind)
{
    return kind >= FrameKind::close;
}

bool is_known(FrameKind kind)
{
    return kind <= FrameKind::binary || (kind >= FrameKind::close && kind <= FrameKind::pong);
}

bool may_be_sent(std::uint64_t code) // others only tell the program itself how a connection ended
{
    return (code >= 1000 && code <= 1003) || (code >= 1007 && code <= 1014) || (code >= 3000 && code < 5000);
}

} // namespace

std::string socket_frame(FrameKind kind, std::string_view data, std::optional<std::uint32_t> mask)
{
    std::string frame;
    frame += static_cast<char>(0x80 | static_cast<int>(kind));
    int const masked = mask ? 0x80 : 0;
    // Short lengths fit into the second byte; 126 and 127 there announce two or eight bytes of
    // length. 200 bytes of data give 126, 0, 200.
    if (data.size() < 126) {
        frame += static_cast<char>(masked | static_cast<int>(data.size()));
    } else if (data.size() < 65536) {
        frame += static_cast<char>(masked | 126);
        append_number(frame, data.size(), 2);
    } else {
        frame += static_cast<char>(masked | 127);
        append_number(frame, data.size(), 8);
    }
    std::string body{data};
    if (mask) {
        append_number(frame, *mask, 4);
        apply_mask(body, *mask);
    }
    return frame + body;
}

std::string close_frame(CloseCode code, std::string_view reason, std::optional<std::uint32_t> mask)
{
    std::string data;
    // A reason can only follow a code, so without a code it is dropped and the frame carries no
    // data.
    if (code != CloseCode::none) {
        append_number(data, static_cast<std::uint64_t>(code), 2);
        data += reason;
    }
    return socket_frame(FrameKind::close, data, mask);
}

void FrameReader::feed(std::string_view bytes)
{
    if (!stopped_)
        waiting_ += bytes;
}

void FrameReader::stop()
{
    stopped_ = true;
    waiting_.clear();
    begun_.reset();
}

std::optional<Event> FrameReader::next()
{
    if (stopped_)
        return {};
    Head head;
    if (auto const wrong = read_head(head))
        return fault(wrong->code);
    // own_size stays 0 until the whole head is there. Nothing has been removed yet, so the next
    // call reads the head afresh.
    if (head.own_size == 0 || waiting_.size() < head.own_size + head.length)
        return {};
    std::string data = waiting_.substr(head.own_size, static_cast<std::size_t>(head.length));
    waiting_.erase(0, head.own_size + static_cast<std::size_t>(head.length));
    if (from_client_)
        apply_mask(data, head.mask);
    return take(head, std::move(data));
}

// What is wrong shows in the first bytes, so nothing is kept for a frame that claims to be huge.
std::optional<Event> FrameReader::read_head(Head& head) const
{
    Event broken{.kind = Event::Kind::fault, .message = {}, .code = CloseCode::broken_protocol};
    if (waiting_.size() < 2)
        return {};
    auto const first = static_cast<unsigned char>(waiting_[0]);
    auto const second = static_cast<unsigned char>(waiting_[1]);
    head.kind = static_cast<FrameKind>(first & 0x0F);
    head.last = (first & 0x80) != 0;
    bool const masked = (second & 0x80) != 0;
    bool const reserved = (first & 0x70) != 0;
    std::size_t const short_length = second & 0x7F;
    // A continuation needs a begun message, and a new text or binary frame must not come inside
    // one; control frames may come between pieces.
    bool const misplaced = head.kind == FrameKind::more ? !begun_ : !is_control(head.kind) && begun_;
    if (reserved || masked != from_client_ || !is_known(head.kind) || misplaced ||
        (is_control(head.kind) && (!head.last || short_length > MOST_CONTROL_BYTES)))
        return broken;

    std::size_t const length_bytes = short_length == 127 ? 8 : short_length == 126 ? 2 : 0;
    std::size_t const size = 2 + length_bytes + (masked ? 4 : 0);
    if (waiting_.size() < size)
        return {};
    head.length = length_bytes > 0 ? number_at(waiting_, 2, length_bytes) : short_length;
    // Pieces share one limit: with 1000 bytes allowed and 700 begun, a piece of 301 is refused.
    // begun_ passed the same test piece by piece, so the subtraction cannot go below zero.
    if (head.length > most_bytes_ - (begun_ ? begun_->data.size() : 0)) {
        broken.code = CloseCode::too_big;
        return broken;
    }
    head.mask = masked ? static_cast<std::uint32_t>(number_at(waiting_, 2 + length_bytes, 4)) : 0;
    head.own_size = size;
    return {};
}

Event FrameReader::take(Head const& head, std::string data)
{
    switch (head.kind) {
    case FrameKind::ping: return {.kind = Event::Kind::ping, .message = {std::move(data)}};
    case FrameKind::pong: return {.kind = Event::Kind::pong};
    case FrameKind::close: {
        if (data.empty())
            return {.kind = Event::Kind::close};
        std::uint64_t const code = number_at(data, 0, 2);
        if (data.size() < 2 || !may_be_sent(code))
            return fault(CloseCode::broken_protocol);
        if (!is_utf8(std::string_view{data}.substr(2)))
            return fault(CloseCode::not_text);
        return {.kind = Event::Kind::close, .message = {data.substr(2)}, .code = static_cast<CloseCode>(code)};
    }
    case FrameKind::more: begun_->data += data; break;
    default: begun_ = SocketMessage{std::move(data), head.kind == FrameKind::binary};
    }
    // Control frames have returned above, so a ping between two pieces leaves begun_ alone.
    if (!head.last)
        return {.kind = Event::Kind::piece};
    SocketMessage message = std::move(*begun_);
    begun_.reset();
    // Tested only on the whole message, because a frame may end in the middle of a character.
    if (!message.binary && !is_utf8(message.data)) // passed on, it would end every browser's connection
        return fault(CloseCode::not_text);
    return {.kind = Event::Kind::message, .message = std::move(message)};
}

Event FrameReader::fault(CloseCode code)
{
    stop();
    return {.kind = Event::Kind::fault, .message = {}, .code = code};
}
