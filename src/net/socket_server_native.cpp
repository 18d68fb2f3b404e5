/*
 * Accepts TCP connections without blocking, answers their WebSocket upgrade and hands the finished
 * ones to the caller. `poll` does it in order: `accept_all` wraps each new descriptor in a
 * FileStream and a Guest, `look_who_speaks` passes news from epoll to the streams, and then the
 * Guests in handshake are polled. A stream without news answers a read without a system call, even
 * after its Guest was handed over, so the server's `poll` must go on being called for those too.
 * The Guests share one counter, which `is_full` reads.
 */
#include "net/socket_server.h"

#include "base/device_clock.h"
#include "base/utf8.h"

#include <arpa/inet.h>
#include <array>
#include <cerrno>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/epoll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

namespace {

constexpr int KERNEL_BUFFER = 128 * 1024; // else the system keeps megabytes for each client that stops reading

// A phone that loses its network says nothing. Without these, its connection would be kept for ever.
constexpr int SILENT_SECONDS = 60; // then the system asks whether it is still there
constexpr int LOST_MILLISECONDS = 120'000;

// Registers its own address with epoll, so it must stay where it is. Being edge-triggered, epoll
// reports an arrival once, and `has_news_` remembers it until a read comes back empty.
class FileStream : public ByteStream {
public:
    FileStream(int file, int watch) : file_{file}
    {
        epoll_event wish{.events = EPOLLIN | EPOLLRDHUP | EPOLLET, .data = {.ptr = this}};
        epoll_ctl(watch, EPOLL_CTL_ADD, file, &wish); // until the file is closed
    }
    ~FileStream() override { ::close(file_); }
    FileStream(FileStream const&) = delete;

    void has_spoken() { has_news_ = true; }

    long read(char* bytes, std::size_t room) override
    {
        if (!has_news_)
            return 0;
        // After a partial read the flag stays up, because epoll would not report the rest again.
        // An end or an error leaves it up too, so the next read tells it once more.
        long const count = count_of(recv(file_, bytes, room, MSG_DONTWAIT), true);
        has_news_ = count != 0;
        return count;
    }
    long write(char const* bytes, std::size_t size) override
    {
        // MSG_NOSIGNAL makes writing to a closed connection an error; else SIGPIPE could end the
        // process.
        return count_of(::send(file_, bytes, size, MSG_DONTWAIT | MSG_NOSIGNAL), false);
    }

private:
    static long count_of(ssize_t result, bool reading)
    {
        if (result < 0)
            return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR ? 0 : -1;
        // recv gives 0 when the other side has finished, but a send that gives 0 has merely sent
        // nothing.
        return result == 0 && reading ? -1 : result;
    }

    int file_;
    bool has_news_ = true; // until all is read
};

// `name` must be in lower case, and `head` must keep the line break after its last header. The
// break before the name stops it from matching inside a longer name. The value is cut from the
// original, not the lowered copy, since the key is case-sensitive.
std::string header(std::string const& head, std::string_view name)
{
    std::string const wanted = "\r\n" + std::string{name} + ":";
    std::size_t const found = lower_case(head).find(wanted);
    if (found == std::string::npos)
        return {};
    std::size_t const from = found + wanted.size();
    return std::string{trimmed(std::string_view{head}.substr(from, head.find("\r\n", from) - from))};
}

void allow_many_files()
{
    rlimit limit{};
    if (getrlimit(RLIMIT_NOFILE, &limit) == 0) {
        limit.rlim_cur = limit.rlim_max;
        setrlimit(RLIMIT_NOFILE, &limit);
    }
}

} // namespace

// Counts itself from construction to destruction, whoever owns it. The counter is shared because a
// Guest may outlive the server.
class SocketServer::Guest : public FramedSocket {
public:
    Guest(std::unique_ptr<ByteStream> stream, Settings const& settings, std::shared_ptr<int> counted)
        : FramedSocket{false, settings.limits},
          ping_milliseconds_{settings.ping_milliseconds},
          counted_{std::move(counted)}
    {
        stream_ = std::move(stream);
        ++*counted_;
    }
    ~Guest() override { --*counted_; }

    void poll() override
    {
        if (state() == State::connecting)
            return shake_hands();
        if (std::int64_t const now = DEVICE_CLOCK.milliseconds(); now - pinged_at_ >= ping_milliseconds_) {
            pinged_at_ = now;
            send_frame(socket_frame(FrameKind::ping, {}));
        }
        FramedSocket::poll();
    }

private:
    void shake_hands()
    {
        std::array<char, 4096> bytes;
        long const count = stream_->read(bytes.data(), bytes.size());
        if (count > 0)
            request_.append(bytes.data(), static_cast<std::size_t>(count));
        std::size_t const end_of_head = request_.find("\r\n\r\n");
        if (end_of_head == std::string::npos) {
            if (count < 0 || is_late() || request_.size() > MOST_HANDSHAKE_BYTES)
                end();
            return;
        }
        // The 2 keeps the line break of the last header, on which `header` relies.
        std::string const head = request_.substr(0, end_of_head + 2);
        std::string const key = header(head, "sec-websocket-key");
        if (!head.starts_with("GET ") || lower_case(header(head, "upgrade")) != "websocket" || key.empty())
            return end();
        std::string const answer = "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                                   "Sec-WebSocket-Accept: " +
            accept_key(key) + "\r\n\r\n";
        if (stream_->write(answer.data(), answer.size()) != static_cast<long>(answer.size()))
            return end(); // a new connection has room for so little
        open(std::string_view{request_}.substr(end_of_head + 4));
    }

    std::string request_;
    std::int64_t const ping_milliseconds_;
    std::int64_t pinged_at_ = began_at();
    std::shared_ptr<int> counted_;
};

std::unique_ptr<SocketServer> SocketServer::listen(Settings const& settings)
{
    // Checked before the cast to 16 bits, which would turn 65536 into 0 and so into any free port.
    if (settings.port < 0 || settings.port > 0xFFFF) {
        errno = EINVAL;
        return nullptr;
    }
    allow_many_files();
    int const listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    int const yes = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(settings.port));
    address.sin_addr.s_addr = htonl(settings.local_only ? INADDR_LOOPBACK : INADDR_ANY);
    socklen_t size = sizeof address;
    if (listener >= 0 && bind(listener, reinterpret_cast<sockaddr*>(&address), size) == 0 &&
        ::listen(listener, SOMAXCONN) == 0 &&
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size) == 0)
        return std::unique_ptr<SocketServer>{new SocketServer{settings, listener, ntohs(address.sin_port)}};
    // `close` may change errno, and the caller is to learn why listening failed.
    int const why = errno;
    if (listener >= 0)
        close(listener);
    errno = why;
    return nullptr;
}

SocketServer::SocketServer(Settings const& settings, int listener, int port)
    : settings_{settings},
      listener_{listener},
      port_{port},
      watch_{epoll_create1(EPOLL_CLOEXEC)},
      open_sockets_{std::make_shared<int>(0)}
{}

SocketServer::~SocketServer()
{
    stop_accepting();
    close(watch_);
}

// May be called twice, as when the destructor follows an earlier call: the listener is -1 by then.
// `poll` still works afterwards, since accept4 fails at once on -1.
void SocketServer::stop_accepting()
{
    in_handshake_.clear();
    if (listener_ >= 0)
        close(std::exchange(listener_, -1));
}

void SocketServer::look_who_speaks()
{
    std::array<epoll_event, 64> events;
    int count = 0;
    // News of 150 sockets comes as 64, 64 and 22, and the short batch ends the loop. The pointers
    // stay valid meanwhile, since nothing in here destroys a stream.
    do {
        count = epoll_wait(watch_, events.data(), static_cast<int>(events.size()), 0);
        for (int i = 0; i < count; ++i)
            static_cast<FileStream*>(events[static_cast<std::size_t>(i)].data.ptr)->has_spoken();
    } while (count == static_cast<int>(events.size()));
}

void SocketServer::accept_all()
{
    while (true) {
        int const file = accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
        if (file < 0)
            return; // nobody waits, or no descriptor is left: the next turn tries again
        // Handshakes count as well. With 398 open and 2 in handshake out of 400, the older of
        // those two goes, and its destructor lowers the count to 399 before the newcomer is added.
        if (is_full()) {
            if (in_handshake_.empty()) {
                close(file);
                continue;
            }
            in_handshake_.erase(in_handshake_.begin()); // else a few hundred who say nothing would keep everybody out
        }
        // After 60 silent seconds the system sends a probe, then one every 30; after 120 without
        // an answer it ends the connection, and reading fails.
        auto const set = [file](int level, int option, int value) {
            setsockopt(file, level, option, &value, sizeof value);
        };
        set(IPPROTO_TCP, TCP_NODELAY, 1);
        set(SOL_SOCKET, SO_SNDBUF, KERNEL_BUFFER);
        set(SOL_SOCKET, SO_KEEPALIVE, 1);
        set(IPPROTO_TCP, TCP_KEEPIDLE, SILENT_SECONDS);
        set(IPPROTO_TCP, TCP_KEEPINTVL, SILENT_SECONDS / 2);
        set(IPPROTO_TCP, TCP_USER_TIMEOUT, LOST_MILLISECONDS);
        in_handshake_.push_back(
            std::make_unique<Guest>(std::make_unique<FileStream>(file, watch_), settings_, open_sockets_));
    }
}

std::vector<std::unique_ptr<FramedSocket>> SocketServer::poll()
{
    accept_all();
    look_who_speaks();
    std::vector<std::unique_ptr<FramedSocket>> arrived;
    // A Guest that is handed over or dropped leaves a null behind, which is erased after the loop
    // so that the iteration stays valid.
    for (std::unique_ptr<Guest>& guest : in_handshake_) {
        guest->poll();
        if (guest->state() == Socket::State::open)
            arrived.push_back(std::move(guest));
        else if (guest->state() == Socket::State::closed)
            guest.reset();
    }
    std::erase(in_handshake_, nullptr);
    return arrived;
}
