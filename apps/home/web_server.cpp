#include "web_server.h"

#include "base/web_address.h"
#include "net/http_date.h"

namespace {

constexpr char const* HERE = "127.0.0.1";
constexpr std::size_t MOST_VISITS = 256;    // at once: each has a thread
constexpr std::size_t MOST_BYTES = 4 << 20; // of a request; the website wants less
constexpr int MOST_WAITING = 4096;          // connections

// What a browser lets the game's page do, as docs/hosting.md names it for other hosts.
constexpr char const* POLICY =
    "default-src 'self'; script-src 'self' 'wasm-unsafe-eval'; "
    "style-src 'self' 'unsafe-inline'; img-src 'self' data:; connect-src 'self' https: wss: ws:";

int listen(httplib::Server& library, int port)
{
    socket_t door = INVALID_SOCKET;
    library.set_socket_options([&door](socket_t socket) { // else two programs would share the port, and the visits
        int const yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        door = socket;
    });
    int const found =
        port > 0 && library.bind_to_port(HERE, port) ? port : std::max(0, library.bind_to_any_port(HERE));
    ::listen(door, MOST_WAITING); // the library lets five wait
    library.set_socket_options({});
    return found;
}

// A page of another website may reach this port under its own name, led here: to browsers it then is of this website.
// For bodies without a length and for many pieces of one file the library knows no limit; nobody here asks for them.
bool is_welcome(httplib::Request const& asked)
{
    std::string const host = asked.get_header_value("Host");
    return (host.empty() || is_for_trying_out("http://" + host)) && !asked.has_header("Transfer-Encoding") &&
        asked.ranges.size() < 2;
}

} // namespace

template <HttpMethod METHOD>
httplib::Server::Handler WebServer::hand_on()
{
    return [this](httplib::Request const& asked, httplib::Response& reply) {
        HttpRequest request{.method = METHOD, .address = asked.target, .body = asked.body};
        for (auto const& [name, value] : asked.headers)
            request.headers.push_back({name, value});
        std::unique_lock alone_with_it{one_by_one_};
        HttpReply const answer = site_(request);
        alone_with_it.unlock();
        reply.status = answer.status;
        reply.body = answer.body;
        for (HttpHeader const& header : answer.headers)
            reply.set_header(header.name, header.value);
    };
}

WebServer::WebServer(int port) : port_{listen(library_, port)} {}

void WebServer::open(DirectHttp::Website site, std::string const& pages, std::function<double()> now)
{
    site_ = std::move(site);
    constexpr char const* API = "/api/.*";
    library_.Get(API, hand_on<HttpMethod::get>());
    library_.Post(API, hand_on<HttpMethod::post>());
    library_.Put(API, hand_on<HttpMethod::put>());
    library_.Delete(API, hand_on<HttpMethod::erase>());
    library_.set_mount_point("/", pages);
    library_.set_file_extension_and_mimetype_mapping("wasm", "application/wasm");
    library_.set_default_headers({{"Content-Security-Policy", POLICY}});
    library_.set_tcp_nodelay(true);
    library_.set_payload_max_length(MOST_BYTES);
    // On one machine a new connection costs less than a thread that waits for the next request.
    library_.set_keep_alive_max_count(1);
    library_.new_task_queue = [] { return new httplib::ThreadPool(MOST_VISITS); };
    library_.set_pre_routing_handler([](httplib::Request const& asked, httplib::Response& reply) {
        if (is_welcome(asked))
            return httplib::Server::HandlerResponse::Unhandled;
        reply.status = 403;
        return httplib::Server::HandlerResponse::Handled;
    });
    library_.set_error_handler([](httplib::Request const&, httplib::Response& reply) { // also what it refuses itself
        if (reply.body.empty())
            reply.set_content("{}", "application/json");
    });
    library_.set_post_routing_handler([now](httplib::Request const&, httplib::Response& reply) {
        if (!reply.has_header("Date")) // games set their clocks by it
            reply.set_header("Date", http_date(now()));
    });
    visits_ = std::thread{[this] { library_.listen_after_bind(); }};
    while (!library_.is_running()) // until then it would not hear that it has to stop
        std::this_thread::yield();
}

void WebServer::close()
{
    library_.stop();
    visits_.join();
}
