// The chat with everybody and with the guild. It finds its way by itself: it asks the website for a ticket, renews it
// before it ends, and tries again every minute. A player is in it once: where another device of hers has come in,
// this one waits until she is back. What is said in a raid comes by the raid's own connection.
#pragma once

#include "net/socket.h"
#include "online/ask.h"
#include "online/chat_log.h"
#include "wire/chat_messages.h"

class GameState;
class Guild;
class Profile;

class Chat {
public:
    Chat(Website& site, Guild& guild, GameState const& state, Profile const& profile);

    void connect();       // does nothing while there is a connection or a question
    void take_new_name(); // others see it from the next line on
    void close();
    void frame(double seconds);

    // False: nobody would hear it. The player's own line comes back like all others.
    bool say(std::string text);
    bool say_to_guild(std::string text);
    bool report(ChatLine const& line); // `reported` answers
    bool invite(SignedTicket pass);    // `invite_sent` or `invite_refused` answers
    void retry_guild();

    // To show
    ChatLog world{"all"};
    ChatLog guild{"guild"};
    bool joined() const { return joined_; }
    bool connecting() const { return !joined_ && (socket_ || question_); }
    std::string const& trouble() const { return trouble_; } // why there is no way in; empty: none, or no network
    bool is_elsewhere() const { return elsewhere_; }        // the player chats on another device
    bool in_guild() const { return guild_room_ == GuildRoom::inside; }
    bool guild_down() const { return guild_room_ == GuildRoom::down; }

    // To tell
    Signal<std::string_view> refused; // tells why a line was
    Signal<bool> reported;
    Signal<RaidInvite const&> raid_invited;
    Signal<DuoInvite const&> duo_invited;
    Signal<InviteSent const&> invite_sent;
    Signal<std::string_view> invite_refused;

private:
    enum class GuildRoom : std::uint8_t { outside, waiting, inside, down };

    void ask_ticket();
    void take(ChatEntrance way);
    void open();
    void drop();
    void forget_way();
    void keep_ticket(double seconds);
    void follow_guild();
    void knock_at_guild();
    void wait_for_guild(double seconds);

    template <Message T>
    void send(T const& message)
    {
        if (socket_)
            socket_->send(text_of(message));
    }
    void hear(std::string_view type, Json const& message);

    Website& site_;
    Guild& own_guild_;
    GameState const& state_;
    Profile const& profile_;

    std::unique_ptr<Socket> socket_;
    Connection question_; // asks for a ticket
    ChatEntrance way_;    // when its ticket is empty, another one is needed
    double expires_ = 0;
    ClassId class_{}; // as the ticket says
    bool has_sent_ticket_ = false;
    bool joined_ = false;
    bool elsewhere_ = false;
    SpeakerToken me_;
    std::string trouble_;
    SignedTicket guild_pass_;
    GuildRoom guild_room_{};

    double until_try_ = 2; // seconds, as all of these
    double until_renewal_ = 0;
    double connecting_ = 0;
    double since_ping_ = 0;
    double since_heard_ = 0;
    double since_forgotten_ = 1e9;
    double guild_waits_ = 0;
};
