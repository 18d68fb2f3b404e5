// The game's sockets in a browser, against socket_echo. What goes wrong is an error of the page.
#include "net/socket.h"

#include <emscripten.h>

#include <functional>

// clang-format off
EM_JS(void, complain, (char const* what), { console.error('Not so: ' + UTF8ToString(what)); })
EM_JS(void, finish, (), { Module.finished = true; })
// clang-format on

namespace {

using State = Socket::State;

// Set once from the first argument, before the tests connect.
std::string server;

void expect(bool holds, char const* what)
{
    if (!holds)
        complain(what);
}

// As the game does: a look at each frame.
void wait(std::unique_ptr<Socket> const& socket, char const* what, std::function<bool()> const& holds)
{
    // 3000 turns of 10 milliseconds give up after about half a minute. A test then complains and
    // goes on, so one failure does not hide the others.
    for (int turn = 0; turn < 3000; ++turn) {
        socket->poll();
        if (holds())
            return;
        // Gives the browser its turn. Its socket events could not arrive while this program keeps
        // running.
        emscripten_sleep(10);
    }
    expect(false, what);
}

// The server may have no place yet, until it notices who has left.
std::unique_ptr<Socket> connect(SocketLimits const& limits = {})
{
    auto socket = open_socket(server, limits);
    wait(socket, "a connection", [&] {
        // A refused socket is replaced within the condition. wait() holds a reference to this very
        // pointer, so its next poll() is for the new socket.
        if (socket->state() == State::closed)
            socket = open_socket(server, limits);
        return socket->state() == State::open;
    });
    return socket;
}

SocketMessage next_message(std::unique_ptr<Socket> const& socket)
{
    std::optional<SocketMessage> message;
    // take() is asked before the state, so a message that came before the end is still handed out.
    // A closed socket without one, or a wait in vain, gives "nothing", which no test expects as an
    // answer.
    wait(socket, "an answer", [&] { return (message = socket->take()) || socket->state() == State::closed; });
    return message.value_or(SocketMessage{"nothing"});
}

// The end must have come by itself or by close(); this only waits for it, then compares code and
// reason and makes sure that send() refuses from now on.
void expect_end(std::unique_ptr<Socket> const& socket, CloseCode code, std::string_view reason, char const* what)
{
    wait(socket, "an end", [&] { return socket->state() == State::closed; });
    expect(socket->close_code() == code && socket->close_reason() == reason, what);
    expect(!socket->send("too late"), "nothing is sent after the end");
}

void speak_both_ways()
{
    auto const socket = connect();
    // The length is given because the text begins with a zero byte and would otherwise be empty:
    // three bytes, a space and four letters make 8. 0xFF and 0x80 are no UTF-8, so it has to go as
    // binary.
    std::string const bytes{"\0\xFF\x80 soin", 8};
    expect(socket->send("Élodie") && socket->send(bytes, true) && socket->send(""), "a healthy connection takes all");
    SocketMessage const text = next_message(socket);
    expect(text.data == "Élodie" && !text.binary, "a text comes back");
    SocketMessage const binary = next_message(socket);
    expect(binary.data == bytes && binary.binary, "bytes come back");
    expect(next_message(socket).data.empty(), "an empty text comes back");
}

void part_with_a_word()
{
    auto const guest = connect();
    guest->send("a last answer");
    guest->send("show me out");
    expect_end(guest, CloseCode::refused, "La salle est fermée", "the server's last word");
    // Read after the end on purpose: closing must not throw away what has already arrived.
    expect(next_message(guest).data == "a last answer", "what came before the end can still be taken");

    auto const leaver = connect();
    // A close frame leaves 123 bytes for the reason. 122 dots and the two bytes of "é" are 124,
    // and as half a letter would be no UTF-8, the whole letter goes and 122 dots remain.
    leaver->close(CloseCode::going_away, std::string(122, '.') + "é"); // one byte too long
    expect_end(leaver, CloseCode::going_away, std::string(122, '.'), "its own last word");
    // Another guest has to ask, as the leaver can hear nothing any more. The answer shows that the
    // shortened reason also reached the other side.
    auto const witness = connect();
    witness->send("who left?");
    expect(next_message(witness).data == "4001" + std::string(122, '.'), "the server hears the last word");
}

void refuse_what_is_too_large()
{
    // The limit is the browser's own. 1000 bytes come back, while the echo of 1001 is one too many
    // and ends the connection on arrival.
    auto const picky = connect({.most_message = 1000});
    picky->send(std::string(1000, 'x'));
    expect(next_message(picky).data.size() == 1000, "as large as allowed");
    picky->send(std::string(1001, 'x'));
    expect_end(picky, CloseCode::too_big, "", "too large for the browser");

    auto const talker = connect();
    talker->send(std::string(300000, 'x'));
    expect_end(talker, CloseCode::too_big, "", "too large for the server");
}

// The server has two places.
void find_no_connection()
{
    auto const first = connect();
    auto second = connect();
    // Opened without connect(), which would try again and again until a place is free, and so hide
    // the refusal.
    auto const third = open_socket(server);
    expect_end(third, CloseCode::none, "", "no place is left");
    second.reset(); // which frees its place
    second = connect();

    // Must be closed at once, without a poll() or a wait.
    expect(open_socket("file:///etc/passwd")->state() == State::closed, "no address of a socket");
}

void send_through_a_slow_network()
{
    auto const socket = connect();
    std::string const block(60000, 'x');
    socket->send("do not listen");
    int sent = 0;
    // One block goes out with each look until send() says no; a refused block is not counted. The
    // bound of 1000 ends the loop if nothing is ever refused, and the check below then complains.
    wait(socket, "a full network", [&] { return !socket->send(block) || ++sent > 1000; });
    expect(sent > 20 && sent < 1000, "much is sent, then messages are dropped");

    // A newcomer makes the server listen to its other guests again. It finds room since the tests
    // before gave up their sockets.
    auto const other = connect(); // now the server listens again
    // As many echoes as blocks were accepted, each of full length. The first wrong one ends the
    // test, or each missing block would wait out its own half minute.
    for (int i = 0; i < sent; ++i)
        if (next_message(socket).data != block)
            return expect(false, "what was not dropped comes whole");
    expect(socket->send("at last") && next_message(socket).data == "at last", "later messages pass again");
}

} // namespace

int main(int, char** arguments)
{
    server = arguments[1];
    speak_both_ways();
    part_with_a_word();
    refuse_what_is_too_large();
    find_no_connection();
    send_through_a_slow_network();
    // Said last and also after complaints: it tells that the run is over, not that it went well.
    finish();
}
