// The browser's own WebSocket, which reads and writes the frames. It tells between two frames of the game what has
// come, and that only waits to be taken.
#include "net/socket.h"

#include <emscripten.h>

#include <cstdlib>

// clang-format off
EM_JS(int, begin_connection, (void const* owner, char const* address), {
    const connections = Module.connections = Module.connections || new Map();
    try {
        // Throws for an address that is malformed. One where nobody answers is told later, through
        // onclose.
        const socket = new WebSocket(UTF8ToString(address));
        // This way the bytes are at hand within onmessage. A Blob would give them only later.
        socket.binaryType = 'arraybuffer';
        // The handlers hold `owner` as a bare pointer, so forget_connection has to unset them
        // before the object goes. onmessage looks up HEAPU8 after the room is made, since making
        // it may grow the memory and replace that view.
        socket.onopen = () => _socket_opened(owner);
        socket.onmessage = ({ data }) => {
            const binary = typeof data !== 'string';
            const bytes = binary ? new Uint8Array(data) : new TextEncoder().encode(data);
            const room = _room_for_message(owner, bytes.length, binary);
            if (room)
                HEAPU8.set(bytes, room);
        };
        // stringToNewUTF8 allocates the reason, and socket_closed frees it.
        socket.onclose = ({ code, reason }) => _socket_closed(owner, code, stringToNewUTF8(reason));
        connections.set(owner, socket);
        return 1;
    } catch (error) {
        return 0; /* such an address is not allowed */
    }
})
EM_JS(int, send_to_connection, (void const* owner, char const* data, int size, int binary, double most_unsent), {
    const socket = Module.connections.get(owner);
    if (socket.readyState !== WebSocket.OPEN || socket.bufferedAmount + size > most_unsent)
        return 0;
    const bytes = HEAPU8.subarray(data, data + size);
    socket.send(binary ? bytes : new TextDecoder().decode(bytes));
    return 1;
})
EM_JS(void, close_connection, (void const* owner, int code, char const* reason), {
    Module.connections.get(owner).close(code, UTF8ToString(reason));
})
EM_JS(void, forget_connection, (void const* owner), {
    const socket = Module.connections.get(owner);
    if (!socket)
        return;
    Module.connections.delete(owner);
    socket.onopen = socket.onmessage = socket.onclose = null;
    socket.close();
})
// clang-format on

namespace {

// Passes calls on to the page's WebSocket, which is found by the address of this object. The
// callbacks get that address as a bare pointer and must cast it back to this very type.
class BrowserSocket : public Socket {
public:
    BrowserSocket(std::string const& address, SocketLimits const& limits) : Socket{limits}
    {
        if (!begin_connection(this, address.c_str()))
            end();
    }
    ~BrowserSocket() override { forget_connection(this); }

    using Socket::end;
    using Socket::open;
    // Queues the message at its full size and lends out its bytes, which onmessage fills before it
    // returns. Null tells the page to drop what has come.
    char* room_for(std::size_t size, bool binary)
    {
        if (size > limits_.most_message) {
            close(CloseCode::too_big);
            return nullptr;
        }
        SocketMessage* const message = keep({std::string(size, '\0'), binary});
        return message ? message->data.data() : nullptr;
    }

private:
    bool send_message(std::string_view data, bool binary) override
    {
        // The limit counts what the browser still holds: with 1048576 allowed and 1048000
        // buffered, 576 bytes go out and 577 are dropped.
        return send_to_connection(
            this, data.data(), static_cast<int>(data.size()), binary, static_cast<double>(limits_.most_unsent));
    }
    void say_goodbye(CloseCode code, std::string_view reason) override
    {
        // Of the protocol's own codes a page may say only the normal one. Those from 4000 on are free.
        int const number = static_cast<int>(code);
        // So 1009 goes out as 4009, while 1000 and 4001 stay as they are. The browser's close()
        // throws for 1001 to 2999.
        bool const allowed = code == CloseCode::normal || number >= 3000;
        close_connection(this, allowed ? number : number + 3000, std::string{reason}.c_str());
    }
    // The destructor does the same once more; by then the map has no entry, and nothing happens.
    void cut() override { forget_connection(this); }
};

} // namespace

// Called by the page.
extern "C" {

EMSCRIPTEN_KEEPALIVE void socket_opened(void* socket)
{
    static_cast<BrowserSocket*>(socket)->open();
}

EMSCRIPTEN_KEEPALIVE char* room_for_message(void* socket, int size, int binary)
{
    return static_cast<BrowserSocket*>(socket)->room_for(static_cast<std::size_t>(size), binary != 0);
}

EMSCRIPTEN_KEEPALIVE void socket_closed(void* socket, int code, char* reason)
{
    // Frees the page's copy on return, after `end` has read it.
    std::unique_ptr<char, void (*)(void*)> const its_reason{reason, std::free};
    bool const without_word = code == 1005 || code == 1006; // as browsers call an empty one and a lost connection
    static_cast<BrowserSocket*>(socket)->end(without_word ? CloseCode::none : static_cast<CloseCode>(code), reason);
}
}

std::unique_ptr<Socket> open_socket(std::string const& address, SocketLimits const& limits)
{
    return std::make_unique<BrowserSocket>(address, limits);
}
