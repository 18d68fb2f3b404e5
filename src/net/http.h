// Requests to websites, without ever blocking: start one, ask for finished replies once a frame. Game code runs from
// there alone. Which library does the work is chosen by the build: one source file each for the system and for
// browsers, and a fake for tests.
#pragma once

#include "base/web_address.h"

#include <cstdint>
#include <memory>
#include <vector>

struct HttpHeader {
    std::string name;
    std::string value;

    bool operator==(HttpHeader const&) const = default;
};
using HttpHeaders = std::vector<HttpHeader>; // they travel in this order

std::string_view header_in(HttpHeaders const& headers, std::string_view name); // in capitals or not; else empty

struct HttpRequest {
    HttpMethod method = HttpMethod::get;
    std::string address; // https://..., with its query
    HttpHeaders headers{};
    std::string body{};
    double seconds = 20;              // then it has timed out
    std::size_t most_bytes = 4 << 20; // of the reply's body
};

// How the transfer went. What the website thinks of the request is the status.
enum class HttpOutcome { ok, timed_out, no_connection, bad_certificate, too_big };

enum class HttpTicket : std::uint32_t {};

struct HttpReply {
    HttpTicket ticket{};
    HttpOutcome outcome = HttpOutcome::ok;
    int status = 0; // 0 unless the outcome is ok
    HttpHeaders headers{};
    std::string body{};

    bool succeeded() const { return status >= 200 && status < 300; }
    std::string_view header(std::string_view name) const { return header_in(headers, name); }
};

class Http {
public:
    virtual ~Http() = default;

    // Never refuses: what cannot be sent comes back as a reply without a connection.
    virtual HttpTicket start(HttpRequest request) = 0;
    virtual void cancel(HttpTicket ticket) = 0; // silent: no reply will come
    virtual std::vector<HttpReply> poll() = 0;  // what has finished since the last call
};

std::unique_ptr<Http> make_http();
