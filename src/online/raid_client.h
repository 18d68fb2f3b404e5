// This game's part in a raid or duo: the way in, the waiting room, and the fight of the server shown in the player's
// own. It lives beside that fight. However a raid ends, the own fight begins again.
#pragma once

#include "combat/combat.h"
#include "net/socket.h"
#include "online/chat_log.h"
#include "player/game_state.h"
#include "wire/chat_messages.h"

class Website;

class RaidClient {
public:
    RaidClient(Combat& fight, Website const& site);

    enum class State { away, connecting, waiting, fighting };

    void join(std::string const& url, SignedTicket pass, RaidHealer healer);
    void start() { send(text_of("start", Nothing{})); } // only leaders may
    void ready() { send(text_of("ready", Nothing{})); }
    void pick(std::vector<SpellId> spells) { send(text_of(PickSpells{std::move(spells)})); }
    bool say(std::string text) { return send(text_of(SayInRoom{std::move(text)})); } // false: nobody hears it
    bool call(SignedTicket const& pass) // brings others here; `called` answers. False: she is in no room
    {
        bool const is_inside = state_ == State::waiting || state_ == State::fighting;
        if (is_inside)
            send(text_of("invite", pass));
        return is_inside;
    }
    bool report(ChatLine const& line) // `reported` answers. False: the raid has ended
    {
        return send(text_of(LineReport{line.channel, line.player, line.at, line.text}));
    }
    void leave();
    void frame(double seconds);

    // To show
    State state() const { return state_; }
    bool is_leader() const { return my_seat() ? my_seat()->leader : ticket_.leader; }
    bool is_duo() const { return ticket_.config.duo; }
    Lobby const& lobby() const { return lobby_; }
    LobbySeat const* my_seat() const;                        // null: not in the waiting room
    double server_full() const { return full_; }             // seconds until one may ask again
    SpeakerToken const& me() const { return me_; }           // the result names her so, too
    std::string const& room() const { return ticket_.raid; } // stays when she has left
    RaidConfig const& config() const { return ticket_.config; }
    std::vector<ChatLine> const& chat() const { return talk.lines(); }
    ChatLog talk{"raid"};

    // To tell. When it has ended, nothing of the raid is left here by then.
    Signal<> joined;
    Signal<std::string_view> refused; // tells why a line was
    Signal<bool> reported;
    Signal<PlayerCame const&> player_came; // or left: another one
    Signal<ReadyFailed const&> ready_failed;
    Signal<> started;
    Signal<> moved; // a new picture of the fight: whoever draws it should do so now
    Signal<FightFinished const&> finished;
    Signal<std::string_view> ended;    // before its end: a reason of the server, "left", "offline" or "lost"
    Signal<std::string const&> failed; // the server could not do it, in French words; in a fight, that tells it
    Signal<int, int> called;           // reached, of how many; nobody of none: the call was refused

private:
    bool send(std::string const& text); // false: there is no connection
    void hear(SocketMessage const& message);
    void hear(std::string_view type, Json const& message);
    void enter(RoomJoined const& room);
    void fight_on(std::vector<SpellId> const& spells);
    void bring(std::vector<SpellId> const& spells);
    void play_as(ClassId id);
    void go_home();
    void end(std::string_view why);

    Combat& fight_;
    Website const& site_;
    State state_ = State::away;
    std::unique_ptr<Socket> socket_;
    JoinRoom wish_;
    bool has_sent_ticket_ = false;
    RaidTicket ticket_;
    std::unique_ptr<GameState> healer_; // as she fights in raids
    SpeakerToken me_;
    Lobby lobby_;
    double connecting_ = 0;
    double silence_ = 0;
    double since_ping_ = 0;
    double full_ = 0;
};
