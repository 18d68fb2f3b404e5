// What HTTP and WebSocket connections set alike, and why.
#pragma once

#include <curl/curl.h>
#include <memory>
#include <string>

struct EndTransfer {
    void operator()(CURL* easy) const { curl_easy_cleanup(easy); }
};
using CurlEasy = std::unique_ptr<CURL, EndTransfer>;
using CurlMulti = std::shared_ptr<CURLM>; // outlives what it has carried

inline CurlMulti new_multi()
{
    return {curl_multi_init(), curl_multi_cleanup};
}

inline CurlEasy new_curl(std::string const& address)
{
    static bool const ready = curl_global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
    CurlEasy easy{ready ? curl_easy_init() : nullptr};
    if (!easy)
        return easy;
    CURL* const c = easy.get();
    curl_easy_setopt(c, CURLOPT_URL, address.c_str());
    curl_easy_setopt(c, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(c, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(c, CURLOPT_QUICK_EXIT, 1L); // else a cancel waits for the look-up of the name
    curl_easy_setopt(c, CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
    curl_easy_setopt(c, CURLOPT_CAINFO, nullptr); // the folder is read by name; the bundle as a whole, each time
    curl_easy_setopt(c, CURLOPT_CAPATH, "/etc/ssl/certs");
    return easy;
}
