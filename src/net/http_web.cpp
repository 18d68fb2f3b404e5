// The browser sends the requests. It answers between two frames and only fills a queue.
#include "net/http.h"

#include <emscripten.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

// clang-format off
EM_JS(void, begin_transfer, (
    unsigned ticket, char const* method, char const* address, char const* headers, char const* body, int size,
    double seconds, double most_bytes), {
    const transfers = Module.transfers = Module.transfers || new Map();
    const end = (outcome, status, lines, bytes) => {
        if (!transfers.delete(ticket))
            return; /* given up */
        const room = _malloc(bytes.length + 1);
        HEAPU8.set(bytes, room);
        _http_reply(ticket, outcome, status, stringToNewUTF8(lines), room, bytes.length);
    };
    const stop = new AbortController();
    transfers.set(ticket, stop);
    let outcome = 3; /* no connection, as the list in http.h counts */
    const late = setTimeout(() => { outcome = 1; stop.abort(); }, seconds * 1000);
    const lines_of = (reply) => Array.from(reply.headers, (line) => line.join('\n')).join('\n');
    const read = (reply, reader, pieces, length) => reader.read().then((next) => {
        if (next.done) {
            const all = new Uint8Array(length);
            let at = 0;
            for (const piece of pieces) {
                all.set(piece, at);
                at += piece.length;
            }
            return end(0, reply.status, lines_of(reply), all);
        }
        if (length + next.value.length > most_bytes) {
            // Set before the abort, since the next read() then fails and the catch below hands
            // this outcome to end(). 4 is too_big in HttpOutcome.
            outcome = 4;
            stop.abort();
        }
        pieces.push(next.value);
        return read(reply, reader, pieces, length + next.value.length);
    });
    const names = UTF8ToString(headers).split('\n');
    const lines = [];
    for (let i = 0; i + 1 < names.length; i += 2)
        lines.push([names[i], names[i + 1]]);
    fetch(UTF8ToString(address), {
        method: UTF8ToString(method), headers: lines, body: size ? HEAPU8.slice(body, body + size) : undefined,
        signal: stop.signal, redirect: 'manual', cache: 'no-store', credentials: 'omit'
    }).then((reply) => reply.body ? read(reply, reply.body.getReader(), [], 0)
                                  : end(0, reply.status, lines_of(reply), [])) /* as for HEAD */
        .catch(() => end(outcome, 0, "", [])).then(() => clearTimeout(late));
})
EM_JS(void, stop_transfer, (unsigned ticket), {
    const transfer = Module.transfers && Module.transfers.get(ticket);
    if (transfer) {
        // Forgotten first: the abort makes the fetch fail, and end() then finds no ticket and
        // stays silent.
        Module.transfers.delete(ticket);
        transfer.abort();
    }
})
// clang-format on

namespace {

// Outside the class, because http_reply() is called by the page and has no object to fill.
std::vector<HttpReply> finished;

// start() leaves the work to the page's fetch and keeps only the count of tickets. The reply comes
// back through http_reply() into finished, which poll() empties.
class WebHttp : public Http {
public:
    HttpTicket start(HttpRequest request) override
    {
        HttpTicket const ticket{++last_ticket_};
        // fetch would take an address without a scheme as a path on the page's own site. The
        // refusal waits in finished like any other reply, so the caller has the ticket before it.
        if (!request.address.starts_with("http")) {
            finished.push_back({.ticket = ticket, .outcome = HttpOutcome::no_connection});
            return ticket;
        }
        // Each name and value ends in a line break, so "A" with the value "1" becomes "A\n1\n".
        // begin_transfer splits this into three parts, the last one empty, and its loop takes only
        // whole pairs.
        std::string headers;
        for (HttpHeader const& header : request.headers)
            headers.append(header.name).append("\n").append(header.value).append("\n");
        // The strings need to live only during this call: begin_transfer copies them, the body
        // with slice(), before it returns.
        begin_transfer(
            last_ticket_, method_name(request.method).data(), request.address.c_str(), headers.c_str(),
            request.body.data(), static_cast<int>(request.body.size()), request.seconds,
            static_cast<double>(request.most_bytes));
        return ticket;
    }

    void cancel(HttpTicket ticket) override
    {
        std::erase_if(finished, [&](HttpReply const& reply) { return reply.ticket == ticket; });
        stop_transfer(static_cast<unsigned>(ticket));
    }

    std::vector<HttpReply> poll() override { return std::exchange(finished, {}); }

private:
    std::uint32_t last_ticket_ = 0;
};

HttpHeaders headers_in(std::string_view lines) // names and values take turns
{
    HttpHeaders headers;
    // In "a\n1" the name ends at 1, and the value starts at 2 and ends at 3. The page puts no
    // break after the last value, so a search that finds nothing is brought back to the text's
    // end.
    while (!lines.empty()) {
        std::size_t const name = std::min(lines.find('\n'), lines.size());
        std::size_t const value = std::min(name + 1, lines.size());
        std::size_t const end = std::min(lines.find('\n', value), lines.size());
        headers.push_back({std::string{lines.substr(0, name)}, std::string{lines.substr(value, end - value)}});
        lines.remove_prefix(std::min(end + 1, lines.size()));
    }
    return headers;
}

} // namespace

// Called by the page.
extern "C" EMSCRIPTEN_KEEPALIVE void http_reply(
    unsigned ticket, int outcome, int status, char* headers, char* body, int size)
{
    // The page allocated both buffers with malloc, one byte even for an empty body, and leaves it
    // to this call to free them.
    std::unique_ptr<char, void (*)(void*)> const its_headers{headers, std::free};
    std::unique_ptr<char, void (*)(void*)> const its_body{body, std::free};
    finished.push_back({
        .ticket = HttpTicket{ticket},
        .outcome = static_cast<HttpOutcome>(outcome),
        .status = status,
        .headers = headers_in(headers),
        .body = {body, static_cast<std::size_t>(size)},
    });
}

std::unique_ptr<Http> make_http()
{
    return std::make_unique<WebHttp>();
}
