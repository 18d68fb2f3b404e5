/*
 * Keeps a weak pointer to each listener, so a request whose Connection has gone is found expired
 * and cancelled at the next deliver().
 */
#include "net/requests.h"

#include <utility>

Connection Requests::send(HttpRequest request, Done done)
{
    auto const kept = std::make_shared<Done>(std::move(done));
    waiting_[http_.start(std::move(request))] = kept;
    return kept;
}

void Requests::deliver()
{
    std::erase_if(waiting_, [&](auto const& asked) {
        bool const given_up = asked.second.expired();
        if (given_up)
            http_.cancel(asked.first);
        return given_up;
    });

    // Taken out before the call, so that a listener may send() again.
    for (HttpReply const& reply : http_.poll())
        if (auto const asked = waiting_.extract(reply.ticket))
            if (auto const done = asked.mapped().lock()) // one reply's listener may have ended another's request
                (*done)(reply);
}
