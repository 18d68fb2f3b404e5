#include "server/chat.h"

#include "base/utf8.h"

namespace {

constexpr double SECONDS_BETWEEN = 2;
constexpr std::size_t MOST_REMEMBERED = 2000;

} // namespace

void Channel::add(ChatLine line, std::string author)
{
    spoken_.push_back({std::move(line), std::move(author)});
    if (spoken_.size() > kept_)
        spoken_.pop_front();
}

std::vector<ChatLine> Channel::lines() const
{
    std::vector<ChatLine> all;
    for (Spoken const& spoken : spoken_)
        all.push_back(spoken.line);
    return all;
}

Manners::Heard Manners::hear(std::string const& player, std::string_view text, double now)
{
    Heard heard{.text = clean_chat_text(text)};
    if (heard.text.empty())
        return heard;
    if (count_characters(heard.text) > CHAT_MOST_LETTERS)
        return {.text = {}, .refused = "too_long"};
    auto const last = last_spoken_.find(player);
    if (last != last_spoken_.end() && std::fabs(now - last->second) < SECONDS_BETWEEN) // the clock may be set back
        return {.text = {}, .refused = "too_fast"};
    last_spoken_[player] = now;
    if (last_spoken_.size() > MOST_REMEMBERED)
        std::erase_if(
            last_spoken_, [&](auto const& spoken) { return std::fabs(now - spoken.second) >= SECONDS_BETWEEN; });
    return heard;
}
