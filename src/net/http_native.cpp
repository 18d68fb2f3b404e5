/*
 * Sends requests through libcurl's multi interface: all transfers share one handle and move on
 * inside poll(). start() builds a Transfer, which the callbacks fill through a raw pointer while
 * it stays at one address in transfers_; finish() moves its reply to finished_, and poll() hands
 * that queue over. A request that cannot start goes straight to finished_, so its caller hears of
 * it the same way. Nothing here locks, so calls must not overlap.
 */
#include "net/curl_easy.h"
#include "net/http.h"

#include <algorithm>
#include <map>
#include <utility>

namespace {

// libcurl keeps pointers into this while it works: to the struct itself, the bytes of sent_body
// and the header list. So it must stay where it is once prepare() has run, until its handle has
// left multi_.
struct Transfer {
    HttpReply reply;
    std::string sent_body;
    std::size_t most_bytes = 0;
    bool too_big = false;
    CurlEasy easy;
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> headers{nullptr, curl_slist_free_all};
};

std::size_t take_header(char* bytes, std::size_t, std::size_t size, void* user)
{
    HttpHeaders& headers = static_cast<Transfer*>(user)->reply.headers;
    std::string_view line{bytes, size};
    // The blank line that ends the headers becomes empty here, since npos + 1 is 0, and without a
    // colon it is not kept.
    line = line.substr(0, line.find_last_not_of("\r\n") + 1);
    if (line.starts_with("HTTP/")) // an interim reply came before
        headers.clear();
    if (std::size_t const colon = line.find(':'); colon != std::string_view::npos) {
        std::size_t const value = std::min(line.find_first_not_of(" \t", colon + 1), line.size());
        headers.push_back({std::string{line.substr(0, colon)}, std::string{line.substr(value)}});
    }
    return size;
}

std::size_t take_body(char* bytes, std::size_t, std::size_t size, void* user)
{
    Transfer& transfer = *static_cast<Transfer*>(user);
    // Tested before the bytes are kept, so the body never grows past most_bytes; one of exactly
    // that size still passes. Returning less than size makes libcurl fail the transfer, and the
    // flag tells outcome_of() why.
    transfer.too_big = transfer.reply.body.size() + size > transfer.most_bytes;
    if (transfer.too_big)
        return 0; // ends the transfer
    transfer.reply.body.append(bytes, size);
    return size;
}

HttpOutcome outcome_of(CURLcode result, bool too_big)
{
    // Asked first, because a body cut off by take_body() ends in a write error, which would
    // otherwise count as no connection.
    if (too_big)
        return HttpOutcome::too_big;
    switch (result) {
    case CURLE_OK: return HttpOutcome::ok;
    case CURLE_OPERATION_TIMEDOUT: return HttpOutcome::timed_out;
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CERTPROBLEM:
    case CURLE_SSL_ISSUER_ERROR: return HttpOutcome::bad_certificate;
    default: return HttpOutcome::no_connection;
    }
}

class CurlHttp : public Http {
public:
    ~CurlHttp() override
    {
        // libcurl wants each easy handle out of the multi handle before it is freed. The members
        // then go in reverse order, transfers_ before multi_.
        for (auto& [ticket, transfer] : transfers_)
            curl_multi_remove_handle(multi_.get(), transfer->easy.get());
    }

    HttpTicket start(HttpRequest request) override
    {
        HttpTicket const ticket{++last_ticket_};
        auto transfer = std::make_unique<Transfer>();
        transfer->reply.ticket = ticket;
        transfer->sent_body = std::move(request.body);
        transfer->most_bytes = request.most_bytes;
        transfer->easy = new_curl(request.address);
        if (transfer->easy)
            prepare(*transfer, request);
        if (!transfer->easy || curl_multi_add_handle(multi_.get(), transfer->easy.get()) != CURLM_OK) {
            transfer->reply.outcome = HttpOutcome::no_connection;
            finished_.push_back(std::move(transfer->reply));
            return ticket;
        }
        transfers_.emplace(ticket, std::move(transfer));
        return ticket;
    }

    void cancel(HttpTicket ticket) override
    {
        std::erase_if(finished_, [&](HttpReply const& reply) { return reply.ticket == ticket; });
        auto const found = transfers_.find(ticket);
        if (found == transfers_.end())
            return;
        curl_multi_remove_handle(multi_.get(), found->second->easy.get());
        transfers_.erase(found);
    }

    std::vector<HttpReply> poll() override
    {
        // One step a frame would stretch a first request over many frames: go on while something moves.
        int running = 0;
        for (int step = 0; step < MOST_STEPS; ++step) {
            int moved = 0;
            curl_multi_perform(multi_.get(), &running);
            if (running == 0 || curl_multi_poll(multi_.get(), nullptr, 0, 1, &moved) != CURLM_OK || moved == 0)
                break;
        }
        int left = 0;
        // finish() gets the handle and the result by value, because the message is no longer valid
        // once the handle has left multi_.
        while (CURLMsg const* const message = curl_multi_info_read(multi_.get(), &left))
            if (message->msg == CURLMSG_DONE)
                finish(message->easy_handle, message->data.result);
        return std::exchange(finished_, {});
    }

private:
    static constexpr int MOST_STEPS = 3;

    static void prepare(Transfer& transfer, HttpRequest const& request)
    {
        CURL* const c = transfer.easy.get();
        bool const has_body = request.method == HttpMethod::post || request.method == HttpMethod::put;
        curl_slist* list = nullptr;
        for (HttpHeader const& header : request.headers)
            list = curl_slist_append(list, (header.name + ": " + header.value).c_str());
        list = curl_slist_append(list, "Expect:"); // the library's own wait for a word that nobody gives
        transfer.headers.reset(list);

        curl_easy_setopt(c, CURLOPT_HTTPHEADER, list);
        curl_easy_setopt(c, CURLOPT_TIMEOUT_MS, static_cast<long>(request.seconds * 1000));
        curl_easy_setopt(c, CURLOPT_HEADERFUNCTION, take_header);
        curl_easy_setopt(c, CURLOPT_HEADERDATA, &transfer);
        curl_easy_setopt(c, CURLOPT_WRITEFUNCTION, take_body);
        curl_easy_setopt(c, CURLOPT_WRITEDATA, &transfer);
        curl_easy_setopt(c, CURLOPT_PRIVATE, &transfer);
        // CUSTOMREQUEST only changes the word that is sent. With HEAD that way, libcurl would wait
        // for a body that never comes.
        if (request.method == HttpMethod::head)
            curl_easy_setopt(c, CURLOPT_NOBODY, 1L);
        else
            curl_easy_setopt(c, CURLOPT_CUSTOMREQUEST, std::string{method_name(request.method)}.c_str());
        // A POST or PUT without a body comes here too, so that it is sent with a length of 0. The
        // size is given because the bytes may contain zeros.
        if (has_body || !transfer.sent_body.empty()) {
            curl_easy_setopt(c, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.sent_body.size()));
            curl_easy_setopt(c, CURLOPT_POSTFIELDS, transfer.sent_body.data());
        }
    }

    void finish(CURL* easy, CURLcode result)
    {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(easy, CURLINFO_PRIVATE, &transfer);
        HttpReply reply = std::move(transfer->reply);
        reply.outcome = outcome_of(result, transfer->too_big);
        long status = 0;
        if (reply.outcome == HttpOutcome::ok)
            curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        reply.status = static_cast<int>(status);
        // Part of a body could be taken for the whole. Headers that have come stay.
        if (reply.outcome != HttpOutcome::ok)
            reply.body.clear();
        // The handle must leave multi_ before erase() frees it with its Transfer; the reply was
        // moved out above.
        curl_multi_remove_handle(multi_.get(), easy);
        transfers_.erase(reply.ticket);
        finished_.push_back(std::move(reply));
    }

    CurlMulti multi_ = new_multi();
    std::map<HttpTicket, std::unique_ptr<Transfer>> transfers_;
    std::vector<HttpReply> finished_;
    std::uint32_t last_ticket_ = 0;
};

} // namespace

std::unique_ptr<Http> make_http()
{
    return std::make_unique<CurlHttp>();
}
