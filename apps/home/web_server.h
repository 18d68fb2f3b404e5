// Where browsers and games reach the website of this machine. Nobody else does.
#pragma once

#include "net/direct_http.h"

#include <httplib.h>
#include <mutex>
#include <thread>

class WebServer {
public:
    explicit WebServer(int port); // takes another one if that is taken. Who comes waits until it opens.

    int port() const { return port_; } // 0: nobody can come
    std::string address() const { return "http://127.0.0.1:" + std::to_string(port_); }

    // The site is asked by many threads, but never by two at once.
    void open(DirectHttp::Website site, std::string const& pages, std::function<double()> now);
    void close(); // returns once all visits have ended

private:
    template <HttpMethod METHOD>
    httplib::Server::Handler hand_on();

    httplib::Server library_;
    int port_;
    DirectHttp::Website site_;
    std::mutex one_by_one_;
    std::thread visits_;
};
