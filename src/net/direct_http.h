// Asks a website that lives in the same program: no socket, no waiting. Its replies come with the next poll, as from
// afar.
#pragma once

#include "net/http.h"

#include <functional>

class DirectHttp : public Http {
public:
    using Website = std::function<HttpReply(HttpRequest const& request)>; // gets the address without the host
    explicit DirectHttp(Website website) : website_{std::move(website)} {}

    HttpTicket start(HttpRequest request) override;
    void cancel(HttpTicket ticket) override;
    std::vector<HttpReply> poll() override;

private:
    Website website_;
    std::uint32_t asked_ = 0;
    std::vector<HttpReply> replies_;
};
