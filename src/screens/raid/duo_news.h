// The duo from an invitation to its end: the way in, the waiting room, and what both are told.
#pragma once

#include "base/signal.h"
#include "stage/stage.h"
#include "wire/tickets.h"

#include <set>

class Invitations;
class SpellPick;
struct DuoEntrance;
struct DuoPayment;
struct Game;
struct LastStand;
struct PlayerCame;
struct RaidReport;

class DuoNews {
public:
    DuoNews(Game& game, SpellPick& pick, Invitations& invitations);

    void challenge(std::string const& token, std::string const& name); // a friend
    void accept(int duo, std::string const& name);
    void go_back(); // to the room whose connection was lost
    void open_room() { talks_ = false; }
    void show(Box& screen);

    std::string const& mate() const { return mate_; }
    void invited(int duo, std::string const& from); // also from the chat: it calls again

    // Of its room
    void has_joined();
    void has_come(PlayerCame const& who);
    void was_not_ready(std::vector<std::string> const& missing);
    void has_started();
    void has_finished(RaidReport const& report, std::vector<LastStand> const& party);

private:
    bool may_enter();
    void enter(DuoEntrance const& way);
    void was_refused(std::string_view reason);
    void was_paid(DuoPayment const& paid);
    void call(int duo, std::string const& from);
    void look_for_invitations();
    void seats(Box& card);

    Game& game_;
    SpellPick& pick_;
    Invitations& invitations_;
    std::string mate_;
    std::string asked_mate_; // for whom the website is asked: in the room she is the mate
    std::optional<SignedTicket> call_; // for the friend, once she is in the room
    bool talks_ = false; // with the friend, in place of the room
    std::set<int> seen_; // invitations that were shown or accepted
    Timer rewards_;
    std::vector<Connection> connections_;
};
