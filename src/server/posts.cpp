/*
 * Sends posts to the website from one queue for each path. A frame takes in replies, drops
 * finished or outdated posts from the front of the queues, and sends a front post once its wait is
 * over. No other post of that path is under way meanwhile, so a failed one holds up those behind
 * it until it is taken or its tries are used up. add() and hurry() send nothing themselves: both
 * need a frame() after them.
 */
#include "server/posts.h"

#include "base/log.h"

#include <fmt/format.h>

namespace {

constexpr double TIMEOUT_SECONDS = 15;
constexpr double WAITS[] = {10, 30, 60}; // before the second, third and fourth try

} // namespace

Posts::Posts(Http& http, Settings settings, std::function<double()> now)
    : requests_{http}, settings_{std::move(settings)}, now_{std::move(now)}
{}

void Posts::add(SitePost post)
{
    if (settings_.site.empty())
        return;
    waiting_[post.path].push_back({std::move(post)});
}

void Posts::frame(double seconds)
{
    requests_.deliver();
    for (auto& [path, posts] : waiting_) {
        // News falls away only if something newer waits behind it. While it is being sent it
        // stays, since the reply will be written into it.
        auto const is_old_news = [&posts = posts](Waiting const& first) {
            return first.post.is_news && !first.sending && posts.size() > 1;
        };
        while (!posts.empty() && (posts.front().is_over() || is_old_news(posts.front())))
            posts.pop_front();
        if (posts.empty() || posts.front().sending)
            continue;
        posts.front().wait -= seconds;
        if (posts.front().wait <= 0)
            send(posts.front());
    }
    // Empty queues have to go: hurry() takes the front of each queue without asking, and is_done()
    // waits for an empty map.
    std::erase_if(waiting_, [](auto const& each) { return each.second.empty(); });
}

void Posts::hurry()
{
    for (auto& [path, posts] : waiting_)
        posts.front().wait = 0;
}

void Posts::send(Waiting& waiting)
{
    std::string const address = settings_.site + waiting.post.path;
    std::string const& body = waiting.post.body;
    // The header and the signature must carry the same time, so it is read once.
    std::string const time = std::to_string(static_cast<long long>(now_()));
    // The reply handler keeps a reference to this entry. That works because neither push_back nor
    // pop_front on a deque moves the other entries, and map nodes stay where they are.
    waiting.sending = requests_.send(
        {.method = HttpMethod::post,
         .address = address,
         .headers =
             {{"Content-Type", "application/json"},
              {"X-Raid-Timestamp", time},
              {"X-Raid-Signature",
               raid_call_signature(path_of(address), time, body, settings_.key, settings_.label)}},
         .body = body,
         .seconds = TIMEOUT_SECONDS},
        [this, &waiting](HttpReply const& reply) { hear(waiting, reply); });
}

void Posts::hear(Waiting& waiting, HttpReply const& reply)
{
    // A set connection marks the post as under way; frame() would pass over this queue for good if
    // it stayed.
    waiting.sending.reset();
    std::string const& what = waiting.post.what;
    waiting.taken = reply.succeeded();
    if (waiting.taken)
        return log_info(what + ": sent to the site");
    if (reply.outcome == HttpOutcome::no_connection)
        log_warning(what + ": could not reach the site");
    else
        log_warning(fmt::format(
            "{}: the site did not take it ({}, HTTP {})", what, static_cast<int>(reply.outcome), reply.status));
    // The first failure waits 10 s, the second 30 and the third 60; later ones would stay at 60.
    // The count goes up here, before is_over() compares it with the tries.
    waiting.wait = WAITS[std::min<std::size_t>(static_cast<std::size_t>(waiting.failed++), std::size(WAITS) - 1)];
    if (waiting.is_over() && waiting.post.tries > 1)
        log_error(fmt::format("{}: given up after {} tries", what, waiting.failed));
}
