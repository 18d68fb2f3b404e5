// What both players of a duo are asked and told from an invitation to its end, and its waiting room.
#pragma once

#include "base/signal.h"

#include <set>
#include <string>
#include <vector>

class Box;
class Invitations;
class SpellPick;
struct DuoPayment;
struct Game;
struct LastStand;
struct PlayerCame;
struct RaidReport;
struct ReadyFailed;
struct SpeakerToken;

class DuoNews {
public:
    DuoNews(Game& game, SpellPick& pick, Invitations& invitations);

    void challenge(SpeakerToken const& token, std::string const& name); // a friend
    void accept(int duo, std::string const& name);
    void open_room() { talks_ = false; }
    void show(Box& screen);

    void invited(int duo); // by the chat, perhaps again

    // Of its room
    void has_joined();
    void has_come(PlayerCame const& who);
    void was_not_ready(ReadyFailed const& failed);
    void has_started();
    void has_finished(RaidReport const& report, std::vector<LastStand> const& party);

private:
    void was_refused(std::string_view reason);
    void was_paid(DuoPayment const& paid);
    bool waits_for(std::string const& name, int duo) const; // alone, and in an older room than this one
    void call(int duo, std::string const& from);
    void look_for_invitations();
    void seats(Box& card);

    Game& game_;
    SpellPick& pick_;
    Invitations& invitations_;
    bool talks_ = false;   // with the friend, in place of the room
    std::set<int> called_; // by the chat, and not yet shown
    std::set<int> seen_;   // invitations that were shown or accepted
    std::vector<Connection> connections_;
};
