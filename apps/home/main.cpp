// All that players share, on one machine: the website, the game for browsers and the raid server. Nobody else reaches
// it. It says its address first. Where one of these programs serves the same folder already, this one says that one's
// address and ends.
#include "options.h"

#include "base/arguments.h"
#include "base/digests.h"
#include "base/files.h"
#include "base/lock_file.h"
#include "base/log.h"
#include "base/secure_random.h"
#include "foundations/user_files.h"
#include "net/direct_http.h"
#include "net/http_date.h"
#include "online/website.h"
#include "server/loop.h"
#include "site/site.h"
#include "wire/calls.h"

#include <chrono>
#include <filesystem>
#include <httplib.h>
#include <mutex>
#include <sqlite3.h>
#include <sys/stat.h>
#include <thread>

namespace {

constexpr char const* HERE = "127.0.0.1";
constexpr std::size_t MOST_VISITS = 256;    // at once: each has a thread, for some seconds also who says nothing
constexpr std::size_t MOST_BYTES = 4 << 20; // of a request; the website wants less
constexpr int MOST_WAITING = 4096;          // connections

// What a browser lets the game's page do, as README.md names it for other hosts.
constexpr char const* POLICY =
    "default-src 'self'; script-src 'self' 'wasm-unsafe-eval'; "
    "style-src 'self' 'unsafe-inline'; img-src 'self' data:; connect-src 'self' https: wss: ws:";

std::string address_of_the_other(std::string const& file) // which may still be starting
{
    std::string address = read_file(file);
    for (int tries = 0; address.empty() && tries < 200; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds{10});
        address = read_file(file);
    }
    return address;
}

void say(std::string const& address)
{
    std::puts(address.c_str());
    std::fflush(stdout);
}

// It must outlast the program: players are known to each other by what is made with it.
std::string raid_key(std::string const& file)
{
    std::string key = from_environment("RAID_KEY", read_file(file));
    if (key.empty() && !store_file(file, key = to_hex(secure_bytes(32))))
        log_error("Cannot write " + file);
    return key;
}

// Beside those that were set aside before: the first one may hold the most. Tells its new name.
std::string set_aside(std::string const& file)
{
    std::string aside = file + ".old";
    for (int i = 2; file_exists(aside); ++i)
        aside = file + ".old" + std::to_string(i);
    std::error_code ignored;
    for (char const* part : {"", "-wal", "-shm"})
        std::filesystem::rename(file + part, aside + part, ignored);
    return aside;
}

// A damaged database is set aside, and what still reads comes along. Any other trouble may pass, and what players
// have must still be there then.
std::unique_ptr<Site> open_site(std::string const& file, SiteKeys const& keys, std::function<double()> const& now)
{
    try {
        return std::make_unique<Site>(file, keys, now);
    } catch (SQLite::Exception const& trouble) {
        if (trouble.getErrorCode() != SQLITE_CORRUPT && trouble.getErrorCode() != SQLITE_NOTADB)
            throw;
        log_warning(file + " is set aside: " + trouble.what());
    }
    std::string const aside = set_aside(file);
    auto site = std::make_unique<Site>(file, keys, now);
    site->bring_back(aside);
    return site;
}

template <HttpMethod METHOD>
httplib::Server::Handler hand_to(DirectHttp::Website const& site)
{
    return [&site](httplib::Request const& asked, httplib::Response& reply) {
        HttpRequest request{.method = METHOD, .address = asked.target, .body = asked.body};
        for (auto const& [name, value] : asked.headers)
            request.headers.push_back({name, value});
        HttpReply const answer = site(request);
        reply.status = answer.status;
        reply.body = answer.body;
        for (HttpHeader const& header : answer.headers)
            reply.set_header(header.name, header.value);
    };
}

// A page of another website may reach this port under its own name, led here: to browsers it then is of this website.
// For bodies without a length and for many pieces of one file the library knows no limit; nobody here asks for them.
bool is_welcome(httplib::Request const& asked)
{
    std::string const host = asked.get_header_value("Host");
    return (host.empty() || is_for_trying_out("http://" + host)) && !asked.has_header("Transfer-Encoding") &&
        asked.ranges.size() < 2;
}

int listen(httplib::Server& web, int port) // where it is; another port if that one is taken; 0: nowhere
{
    socket_t door = INVALID_SOCKET;
    web.set_socket_options([&door](socket_t socket) { // else two programs would share the port, and the visits
        int const yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        door = socket;
    });
    int const found = port > 0 && web.bind_to_port(HERE, port) ? port : std::max(0, web.bind_to_any_port(HERE));
    ::listen(door, MOST_WAITING); // the library lets five wait
    web.set_socket_options({});
    return found;
}

void serve(
    httplib::Server& web, DirectHttp::Website const& site, std::string const& pages,
    std::function<double()> const& now)
{
    constexpr char const* API = "/api/.*";
    web.Get(API, hand_to<HttpMethod::get>(site));
    web.Post(API, hand_to<HttpMethod::post>(site));
    web.Put(API, hand_to<HttpMethod::put>(site));
    web.Delete(API, hand_to<HttpMethod::erase>(site));
    web.set_mount_point("/", pages);
    web.set_file_extension_and_mimetype_mapping("wasm", "application/wasm");
    web.set_default_headers({{"Content-Security-Policy", POLICY}});
    web.set_tcp_nodelay(true);
    web.set_payload_max_length(MOST_BYTES);
    web.set_keep_alive_max_count(
        1); // on one machine a new connection costs less than a thread that waits for the next
    web.new_task_queue = [] { return new httplib::ThreadPool(MOST_VISITS); };
    web.set_pre_routing_handler([](httplib::Request const& asked, httplib::Response& reply) {
        if (is_welcome(asked))
            return httplib::Server::HandlerResponse::Unhandled;
        reply.status = 403;
        return httplib::Server::HandlerResponse::Handled;
    });
    web.set_error_handler([](httplib::Request const&, httplib::Response& reply) { // also what the library refuses
        if (reply.body.empty())
            reply.set_content("{}", "application/json");
    });
    web.set_post_routing_handler([now](httplib::Request const&, httplib::Response& reply) {
        if (!reply.has_header("Date")) // games set their clocks by it
            reply.set_header("Date", http_date(now()));
    });
}

} // namespace

int main(int count, char** words)
{
    Options const options = read_options({words, static_cast<std::size_t>(count)});
    umask(S_IRWXG | S_IRWXO); // who reads the codes of saved games has the games
    UserFiles const files{options.data};
    std::string const address_file = files.path("address");
    std::optional<LockFile> visitors;
    if (!options.visitors.empty())
        visitors.emplace(options.visitors);
    LockFile const alone{files.path("lock")}; // given back first: whoever waits for the other one finds it free
    if (!alone.opened()) {
        log_error("Cannot write in " + options.data);
        return 1;
    }
    if (!alone.take()) {
        say(address_of_the_other(address_file));
        return 0;
    }
    erase_file(address_file);

    double const ahead = options.now > 0 ? static_cast<double>(options.now) - DEVICE_CLOCK.unix_seconds() : 0;
    auto const unix_now = [ahead] { return DEVICE_CLOCK.unix_seconds() + ahead; };
    std::unique_ptr<Site> site;
    std::mutex one_by_one; // requests come on many threads
    DirectHttp::Website const ask_site = [&](HttpRequest const& request) {
        std::lock_guard const alone_with_it{one_by_one};
        return site->answer(request);
    };
    std::string const game_key = site_settings().key; // with which the games of this build sign
    SiteKeys keys{
        .game = game_key.empty() ? std::string{HOME_KEY} : game_key,
        .raid = raid_key(files.path("raid.key")),
        .raid_url = {},
        .speaker_prefix = from_environment("RAID_SPEAKER_PREFIX", std::string{SPEAKER_PREFIX}),
        .call_label = from_environment("RAID_CALL_LABEL", std::string{CALL_LABEL})};
    httplib::Server web;
    int const port = listen(web, options.port);
    std::string const here = std::string{HERE} + ":";
    std::string const address = "http://" + here + std::to_string(port);
    std::unique_ptr<Http> const to_site = make_http(); // as others do: the raids never wait for a busy website
    auto const raids = RaidServer::open(
        {.sockets = {.port = options.raid_port, .local_only = true},
         .key = keys.raid,
         .site = address,
         .speaker_prefix = keys.speaker_prefix,
         .call_label = keys.call_label,
         .speed = static_cast<double>(options.speed),
         .now = unix_now},
        *to_site);
    if (!raids || port == 0)
        return 1;
    keys.raid_url = from_environment("RAID_URL", "ws://" + here + std::to_string(raids->port()));
    std::string const database = files.path("site.db");
    try {
        site = open_site(database, keys, unix_now);
    } catch (std::exception const& trouble) {
        log_error("Cannot open " + database + ": " + trouble.what());
        return 1;
    }
    serve(web, ask_site, options.pages, unix_now);
    std::thread visits{[&web] { web.listen_after_bind(); }};
    store_file(address_file, address + "/");
    say(address + "/");
    dup2(STDERR_FILENO, STDOUT_FILENO); // whoever reads the address reads nothing more: all else goes to the log

    Loop loop{*raids};
    while (loop.turn() && !(visitors && visitors->take()))
        continue;
    erase_file(address_file);
    loop.close();
    web.stop();
    visits.join();
}
