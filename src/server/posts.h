// What the raid server tells the website. What must not get lost is tried again for a while; all else is told once.
#pragma once

#include "net/requests.h"
#include "wire/calls.h"

#include <deque>
#include <functional>
#include <map>

struct SitePost {
    std::string what; // for the log
    std::string path;
    std::string body;
    int tries = 1;
    bool is_news = false; // tells how something is now: an older post about it that was not sent yet is dropped
};

class Posts {
public:
    static constexpr int MOST_TRIES = 4;

    struct Settings {
        std::string site; // its root; empty: nobody wants to know
        std::string key;
        std::string label; // makes the key of the signatures
    };
    Posts(Http& http, Settings settings, std::function<double()> now);

    void add(SitePost post);
    void frame(double seconds);
    void hurry(); // what waits for its next try goes out at once: the program ends soon
    bool is_done() const { return waiting_.empty(); }

private:
    struct Waiting {
        SitePost post;
        bool taken = false;
        int failed = 0;
        double wait = 0;
        Connection sending{};

        bool is_over() const { return taken || failed == post.tries; }
    };
    void send(Waiting& waiting);
    void hear(Waiting& waiting, HttpReply const& reply);

    Requests requests_;
    Settings settings_;
    std::function<double()> now_;
    std::map<std::string, std::deque<Waiting>> waiting_; // by path: what comes later must not arrive earlier
};
