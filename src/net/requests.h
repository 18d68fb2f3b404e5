// Brings each website's reply to whoever asked. A request lives as long as the connection that its asker keeps:
// when a page or a service goes, its requests end in silence.
#pragma once

#include "base/signal.h"
#include "net/http.h"

#include <functional>
#include <map>
#include <memory>

class Requests {
public:
    explicit Requests(Http& http) : http_{http} {}

    // `done` is called once, from `deliver` and never from within this call.
    using Done = std::function<void(HttpReply const& reply)>;
    [[nodiscard]] Connection send(HttpRequest request, Done done);

    void deliver(); // once a frame

private:
    Http& http_;
    std::map<HttpTicket, std::weak_ptr<Done>> waiting_;
};
