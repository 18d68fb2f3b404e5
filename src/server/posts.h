// What the raid server tells the website. A result is tried again for a while; all else is told once.
#pragma once

#include "net/requests.h"

#include <functional>
#include <list>

class Posts {
public:
    struct Settings {
        std::string site; // its root; empty: nobody wants to know
        std::string key;
    };
    Posts(Http& http, Settings settings, std::function<double()> now);

    void post(std::string_view path, std::string body, int tries = 1);
    void frame(double seconds);

private:
    struct Post {
        std::string address;
        std::string body;
        int tries = 1; // that are left
        int failed = 0;
        double wait = 0;
        Connection sending{};
    };
    void send(Post& post);
    void hear(Post& post, HttpReply const& reply);

    Requests requests_;
    Settings settings_;
    std::function<double()> now_;
    std::list<Post> waiting_;
};
