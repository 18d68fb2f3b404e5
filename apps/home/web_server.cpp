#include "web_server.h"

#include "base/web_address.h"
#include "net/http_date.h"

#include <filesystem>
#include <linux/sockios.h>
#include <netinet/in.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <utility>

namespace {

constexpr char const* HERE = "127.0.0.1";
constexpr std::size_t MOST_VISITS = 256; // at once: each has a thread
constexpr std::chrono::seconds LONGEST_REQUEST{5};
constexpr std::size_t MOST_BYTES = 4 << 20; // of a request; the website wants less
constexpr int MOST_WAITING = 4096;          // connections

// What a browser lets the game's page do, as README.md names it for other hosts.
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

bool is_visit(int file, int port) // a connection that came by this port
{
    sockaddr_in address{};
    auto* const out = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof address;
    return getsockname(file, out, &size) == 0 && address.sin_family == AF_INET && ntohs(address.sin_port) == port &&
        getpeername(file, out, &(size = sizeof address)) == 0;
}

bool reads_slowly(int file) // what is sent to her
{
    int unread = 0;
    return ioctl(file, SIOCOUTQ, &unread) == 0 && unread > 0;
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
}

// The library has a limit for each pause of a visitor, but none for her whole request: a few hundred who send a
// letter now and then would keep all its threads. It does not show its connections either; the system does.
void WebServer::end_long_requests()
{
    Clock::time_point const now = Clock::now();
    if (now - looked_at_ < std::chrono::seconds{1})
        return;
    looked_at_ = now;
    auto const before = std::exchange(began_, {});
    std::error_code ignored;
    for (auto const& entry : std::filesystem::directory_iterator{"/proc/self/fd", ignored}) {
        int const file = std::atoi(entry.path().filename().c_str());
        struct stat about {};
        if (!is_visit(file, port_) || fstat(file, &about) != 0)
            continue;
        auto const known = before.find(about.st_ino);
        Clock::time_point const began = known == before.end() ? now : known->second;
        began_.emplace(about.st_ino, began);
        if (now - began > LONGEST_REQUEST && !reads_slowly(file))
            shutdown(file, SHUT_RDWR);
    }
}

void WebServer::close()
{
    library_.stop();
    visits_.join();
}
