// A website for tests: it notes what is asked and answers what the test says.
#pragma once

#include "net/http.h"

#include <algorithm>

class FakeHttp : public Http {
public:
    struct Sent {
        HttpTicket ticket;
        HttpRequest request;
    };
    std::vector<Sent> sent; // without an answer yet, the oldest first

    HttpTicket start(HttpRequest request) override
    {
        next_ = static_cast<HttpTicket>(static_cast<std::uint32_t>(next_) + 1);
        sent.push_back({next_, std::move(request)});
        return next_;
    }
    void cancel(HttpTicket ticket) override
    {
        std::erase_if(sent, [&](Sent const& its) { return its.ticket == ticket; });
    }
    std::vector<HttpReply> poll() override { return std::exchange(answers_, {}); }

    // To the oldest question. It arrives with the next poll.
    void answer(HttpReply reply)
    {
        reply.ticket = sent.at(0).ticket;
        sent.erase(sent.begin());
        answers_.push_back(std::move(reply));
    }

private:
    HttpTicket next_{};
    std::vector<HttpReply> answers_;
};
