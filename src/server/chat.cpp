/*
 * Keeps the recent lines of a channel with their authors, and decides whether a new line may be
 * said. Manners cleans a text, checks its length and then asks Pace; Channel stores what passed
 * and can later find a reported line again, with the lines before it as context.
 */
#include "server/chat.h"

#include "base/utf8.h"

namespace {

constexpr std::size_t MOST_REMEMBERED = 2000;
constexpr std::ptrdiff_t QUOTED_BEFORE = 10; // lines that come with a reported one

} // namespace

void Channel::add(ChatLine line, PlayerId author)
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

std::optional<ChatReport> Channel::quote(LineReport const& wish) const
{
    // Searches from the newest, so of two equal lines in one second the later is quoted. The
    // wished time is floored because lines are stored with whole seconds: 100.7 finds 100.
    auto const found = std::find_if(spoken_.rbegin(), spoken_.rend(), [&](Spoken const& spoken) {
        ChatLine const& line = spoken.line;
        return line.player == wish.player && line.at == std::floor(wish.at) && line.text == wish.text;
    });
    if (found == spoken_.rend())
        return {};
    // The base of a reverse iterator points one past its element, hence the step back.
    auto const reported = found.base() - 1;
    ChatReport report{
        .channel = reported->line.channel,
        .text = reported->line.text,
        .at = reported->line.at,
        .author = reported->author,
        .author_name = reported->line.name};
    // Fewer lines than QUOTED_BEFORE come along near the start: the fourth line kept brings 3. The
    // reported line itself is not part of its context.
    for (auto each = reported - std::min(QUOTED_BEFORE, reported - spoken_.begin()); each != reported; ++each)
        report.context.push_back({each->line.name, each->line.text, each->line.at});
    return report;
}

bool Pace::allows(std::string const& who, double now)
{
    // With the distance taken both ways, a clock set far back frees everybody instead of blocking
    // them until it catches up.
    auto const is_fresh = [&](double then) { return std::fabs(now - then) < seconds_; }; // the clock may be set back
    auto const last = last_allowed_.find(who);
    if (last != last_allowed_.end() && is_fresh(last->second))
        return false;
    last_allowed_[who] = now;
    // Old entries are swept out only above this size. Fresh ones stay even then, as dropping them
    // would cut a wait short.
    if (last_allowed_.size() > MOST_REMEMBERED)
        std::erase_if(last_allowed_, [&](auto const& each) { return !is_fresh(each.second); });
    return true;
}

Manners::Heard Manners::hear(PlayerId const& player, std::string_view text, double now)
{
    Heard heard{.text = clean_chat_text(text)};
    if (heard.text.empty())
        return heard;
    // Empty and overlong texts return before the pace is asked, so they do not start a new wait.
    if (count_characters(heard.text) > CHAT_MOST_LETTERS)
        return {.text = {}, .refused = "too_long"};
    if (!pace_.allows(player.text, now))
        return {.text = {}, .refused = "too_fast"};
    return heard;
}
