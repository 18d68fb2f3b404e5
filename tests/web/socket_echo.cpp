// Sends back what browsers say to it, and does what a few words ask for.
#include "net/socket_server.h"

#include <cstdio>
#include <thread>

namespace {

struct Guest {
    std::unique_ptr<FramedSocket> socket;
    bool unheard = false; // until somebody else comes
};

// One for the whole server: a guest who leaves overwrites what the one before left behind.
std::string last_word; // of who left last

void answer(Guest& guest, SocketMessage const& message)
{
    if (message.data == "show me out")
        guest.socket->close(CloseCode::refused, "La salle est fermée");
    else if (message.data == "do not listen")
        guest.unheard = true;
    else if (message.data == "who left?")
        guest.socket->send(last_word);
    else
        guest.socket->send(message.data, message.binary);
}

void serve(Guest& guest)
{
    // Returns before poll(), so nothing is read from this guest and its messages pile up on the
    // way. That is how the page gets a full network.
    if (guest.unheard)
        return;
    guest.socket->poll();
    while (auto const message = guest.socket->take())
        answer(guest, *message);
    // Looked at after the messages are answered, as an answer may itself have closed the socket.
    // The number and the reason are joined without a gap: code 4001 with "bye" gives "4001bye".
    if (guest.socket->state() == Socket::State::closed)
        last_word = std::to_string(static_cast<int>(guest.socket->close_code())) + guest.socket->close_reason();
}

} // namespace

int main()
{
    // Two places let the page find the server full. 1 << 26 is 67108864 bytes, enough to hold the
    // echo of 1000 blocks of 60000 that the page may send in one go.
    auto const server =
        SocketServer::listen({.most_sockets = 2, .local_only = true, .limits = {.most_unsent = 1 << 26}});
    if (!server)
        return 1;
    std::printf("ws://127.0.0.1:%d/\n", server->port());
    // The loop below has no end, so without this the address could stay in the buffer of a pipe
    // for good.
    std::fflush(stdout);
    std::vector<Guest> guests;
    while (true) {
        for (std::unique_ptr<FramedSocket>& socket : server->poll()) {
            for (Guest& guest : guests)
                guest.unheard = false;
            guests.push_back({std::move(socket)});
        }
        for (Guest& guest : guests)
            serve(guest);
        // After serve(), which has noted the last word of a closed guest by now; the erased guest
        // gives up its socket.
        std::erase_if(guests, [](Guest const& guest) { return guest.socket->state() == Socket::State::closed; });
        std::this_thread::sleep_for(std::chrono::milliseconds{1});
    }
}
