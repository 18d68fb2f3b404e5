/*
 * Opens a WebSocket from a native program: libcurl connects and encrypts, and the code here speaks
 * the HTTP upgrade. Each `poll` takes one step without waiting: `connect` until libcurl reports a
 * result, then `shake_hands` until the head of the answer is complete, and after that
 * FramedSocket::poll. In between, `easy_` moves into a CurlStream, so whichever of `easy_` and
 * `stream_` is set tells the step, and whose destructor takes the handle out of the multi handle.
 */
#include "net/curl_easy.h"
#include "net/framed_socket.h"

#include "base/log.h"
#include "base/secure_random.h"
#include "base/utf8.h"

#include <array>

namespace {

// The connection that the library has made, with its encryption.
class CurlStream : public ByteStream {
public:
    CurlStream(CurlMulti multi, CurlEasy easy) : multi_{std::move(multi)}, easy_{std::move(easy)} {}
    ~CurlStream() override { curl_multi_remove_handle(multi_.get(), easy_.get()); }

    long read(char* bytes, std::size_t room) override
    {
        std::size_t count = 0;
        CURLcode const result = curl_easy_recv(easy_.get(), bytes, room, &count);
        if (result == CURLE_AGAIN)
            return 0;
        // For a stream, 0 means nothing yet and -1 means that it is over. Success with 0 bytes is
        // the other side's end, so it becomes -1.
        return result != CURLE_OK || count == 0 ? -1 : static_cast<long>(count);
    }
    long write(char const* bytes, std::size_t size) override
    {
        std::size_t count = 0;
        CURLcode const result = curl_easy_send(easy_.get(), bytes, size, &count);
        return result == CURLE_AGAIN ? 0 : result == CURLE_OK ? static_cast<long>(count) : -1;
    }

private:
    // A copy of its own, because the members of ClientSocket are destroyed before the base class
    // lets go of `stream_`. It stands before `easy_`, so it is released after it.
    CurlMulti multi_;
    CurlEasy easy_;
};

class ClientSocket : public FramedSocket {
public:
    ClientSocket(std::string const& address, SocketLimits const& limits)
        : FramedSocket{true, limits}, multi_{new_multi()}
    {
        bool const secure = address.starts_with("wss://");
        std::size_t const host = std::min(address.find("://"), address.size()) + 3;
        std::size_t const path = std::min(address.find('/', host), address.size());
        if (secure || address.starts_with("ws://")) {
            host_ = address.substr(host, path - host);
            path_ = path < address.size() ? address.substr(path) : "/";
            easy_ = new_curl((secure ? "https://" : "http://") + host_ + '/');
        }
        if (!easy_) {
            end();
            return;
        }
        // libcurl stops once the connection and its TLS are up, and leaves the bytes to
        // curl_easy_send and curl_easy_recv.
        curl_easy_setopt(easy_.get(), CURLOPT_CONNECT_ONLY, 1L);
        curl_easy_setopt(easy_.get(), CURLOPT_CONNECTTIMEOUT_MS, CONNECTING_MILLISECONDS);
        curl_multi_add_handle(multi_.get(), easy_.get());
    }
    ~ClientSocket() override
    {
        if (easy_)
            curl_multi_remove_handle(multi_.get(), easy_.get());
    }

    void poll() override
    {
        if (state() != State::connecting)
            return FramedSocket::poll();
        if (easy_)
            connect();
        if (stream_)
            shake_hands();
    }

private:
    void connect()
    {
        int running = 0;
        int left = 0;
        curl_multi_perform(multi_.get(), &running);
        CURLMsg const* const message = curl_multi_info_read(multi_.get(), &left);
        if (!message)
            return;
        if (message->data.result != CURLE_OK) {
            log_warning("No connection to " + host_ + ": " + curl_easy_strerror(message->data.result));
            return end();
        }
        stream_ = std::make_unique<CurlStream>(multi_, std::move(easy_));
        key_ = base64(secure_bytes(16));
        unsent_ = "GET " + path_ + " HTTP/1.1\r\nHost: " + host_ +
            "\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: " +
            key_ + "\r\n\r\n";
    }

    void shake_hands()
    {
        write();
        if (!stream_)
            return;
        std::array<char, 4096> bytes;
        long const count = stream_->read(bytes.data(), bytes.size());
        if (count > 0)
            answer_.append(bytes.data(), static_cast<std::size_t>(count));
        // Searched before the limits are checked, so a complete head counts even if the connection
        // ended right behind it. Whatever follows the blank line is frames already and goes to
        // `open`.
        std::size_t const head = answer_.find("\r\n\r\n");
        if (head != std::string::npos)
            return welcomed(answer_.substr(0, head + 2)) ? open(std::string_view{answer_}.substr(head + 4)) : end();
        if (count < 0 || is_late() || answer_.size() > MOST_HANDSHAKE_BYTES)
            end();
    }

    bool welcomed(std::string const& head) const
    {
        return head.starts_with("HTTP/1.1 101") &&
            lower_case(head).find("sec-websocket-accept: " + lower_case(accept_key(key_)) + "\r\n") !=
            std::string::npos;
    }

    CurlMulti multi_;
    CurlEasy easy_; // until it is connected
    std::string host_;
    std::string path_;
    std::string key_;
    std::string answer_;
};

} // namespace

std::unique_ptr<Socket> open_socket(std::string const& address, SocketLimits const& limits)
{
    return std::make_unique<ClientSocket>(address, limits);
}
