/*
 * Calls the website within start and keeps the reply until poll hands it over, so cancel can still
 * drop it. An address without a usable path gets no_connection and a ticket too.
 */
#include "net/direct_http.h"

#include <utility>

HttpTicket DirectHttp::start(HttpRequest request)
{
    request.address = path_of(request.address);
    HttpReply reply = request.address.empty() ? HttpReply{.outcome = HttpOutcome::no_connection} : website_(request);
    reply.ticket = HttpTicket{++asked_};
    return replies_.emplace_back(std::move(reply)).ticket;
}

void DirectHttp::cancel(HttpTicket ticket)
{
    std::erase_if(replies_, [&](HttpReply const& reply) { return reply.ticket == ticket; });
}

std::vector<HttpReply> DirectHttp::poll()
{
    return std::exchange(replies_, {});
}
