#include "server/posts.h"

#include "base/log.h"
#include "wire/tickets.h"

namespace {

constexpr double TIMEOUT_SECONDS = 15;
constexpr double WAITS[] = {10, 30, 60}; // before the second, third and fourth try

} // namespace

Posts::Posts(Http& http, Settings settings, std::function<double()> now)
    : requests_{http}, settings_{std::move(settings)}, now_{std::move(now)}
{}

void Posts::post(std::string_view path, std::string body, int tries)
{
    if (!settings_.site.empty())
        waiting_.push_back({.address = settings_.site + std::string{path}, .body = std::move(body), .tries = tries});
}

void Posts::frame(double seconds)
{
    requests_.deliver();
    std::erase_if(waiting_, [](Post const& post) { return post.tries == 0; });
    for (Post& post : waiting_) {
        post.wait -= seconds;
        if (!post.sending && post.wait <= 0)
            send(post);
    }
}

void Posts::send(Post& post)
{
    std::string const time = std::to_string(static_cast<long long>(now_()));
    post.sending = requests_.send(
        {.method = HttpMethod::post,
         .address = post.address,
         .headers =
             {{"Content-Type", "application/json"},
              {"X-Raid-Timestamp", time},
              {"X-Raid-Signature", raid_call_signature(path_of(post.address), time, post.body, settings_.key)}},
         .body = post.body,
         .seconds = TIMEOUT_SECONDS},
        [this, &post](HttpReply const& reply) { hear(post, reply); });
}

void Posts::hear(Post& post, HttpReply const& reply)
{
    Connection const ends = std::exchange(post.sending, {}); // with this call
    post.tries = reply.succeeded() ? 0 : post.tries - 1;
    if (reply.succeeded())
        return;
    log_warning(
        "The website did not take " + path_of(post.address) + ": " + std::to_string(reply.status) +
        (post.tries > 0 ? ", one more try follows" : ", given up"));
    post.wait = WAITS[std::min<std::size_t>(static_cast<std::size_t>(post.failed++), std::size(WAITS) - 1)];
}
