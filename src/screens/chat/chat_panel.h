// The chat over the fight: the last lines in the arena's corner, and a window to read and write. The window leaves
// the party, the spells and the enemies' casts free. It lives with the running game, whose raid has a channel, too.
#pragma once

#include "base/signal.h"
#include "stage/stage.h"

class Chat;
class ChatLog;
struct ChatLine;
struct Game;

enum class ChatChannel : std::uint8_t { world, guild, raid, count };

class ChatPanel {
public:
    explicit ChatPanel(Game& game); // the game has its online half

    void show(Box& arena); // while the fight is in front
    void open();
    void open_on_room(); // of a raid or duo
    void close();
    void fold(bool folded);

    // For what shows
    Chat& chat() const;
    ChatLog& log(ChatChannel channel) const;
    bool has(ChatChannel channel) const;
    bool is_mine(ChatLine const& line) const;
    int unread() const;
    Words name(ChatChannel channel) const;
    Words status(ChatChannel channel) const;

    void choose(ChatChannel channel);
    bool send(std::string text); // false: not now, for a reason that is told
    void send_draft();
    void retry_guild();
    void ask_report(ChatLine line);

    struct View { // of the window
        bool open = false;
        ChatChannel channel{};
        std::string draft{};
        bool picks_emote = false;
        int seen = 0;      // lines, when the end of the list last showed
        bool sent = false; // just now: the list goes to its end
    };
    View view;

private:
    void tell_left(); // the raid or duo
    void tell_refusal(std::string_view why, bool of_room);
    void tell_reported(bool ok);
    void mark_read();

    Game& game_;
    std::string written_; // what was sent last: it comes back if the chat refuses it
    std::vector<Connection> connections_;
};
