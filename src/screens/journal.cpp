#include "screens/journal.h"

namespace {

constexpr std::size_t MOST_LINES = 40;

} // namespace

void Journal::log_line(Words words, Words tag)
{
    lines_.push_back({wave, std::move(tag), std::move(words)});
    if (lines_.size() > MOST_LINES)
        lines_.pop_front();
}
