/*
 * Holds one channel's lines and counts the unread ones, replacing all at entry and dropping the
 * oldest as new ones come.
 */
#include "online/chat_log.h"

namespace {

constexpr std::size_t MOST_LINES = 100;

} // namespace

void ChatLog::begin(std::vector<ChatLine> history, SpeakerToken me, int count)
{
    lines_ = std::move(history);
    for (ChatLine& line : lines_)
        line.channel = channel_;
    me_ = std::move(me);
    people = count;
}

void ChatLog::add(ChatLine line)
{
    unread_ += !is_mine(line);
    ++heard_;
    line.channel = channel_;
    lines_.push_back(std::move(line));
    // While read_above is set, up to 200 lines stay; the first line added after that cuts them
    // back to 100.
    std::size_t const most = read_above ? 2 * MOST_LINES : MOST_LINES;
    if (lines_.size() > most)
        lines_.erase(lines_.begin(), lines_.end() - static_cast<std::ptrdiff_t>(most));
}

void ChatLog::clear()
{
    lines_.clear();
    unread_ = people = 0;
}
