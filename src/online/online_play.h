// What one running game does with others: the ways into raids and duos and out of them, what they pay, and when the
// website hears of the player. It needs no screen: pages show it and ask. Whoever is paid has it before she is told.
#pragma once

#include "online/raid_client.h"
#include "online/whereabouts.h"

struct DuoEntrance;
struct Online;
struct RaidEntrance;

enum class Hindrance : std::uint8_t { none, with_others, side_run, no_name }; // to a raid or duo

class OnlinePlay {
public:
    OnlinePlay(Online& online, Combat& fight);
    OnlinePlay(OnlinePlay const&) = delete;

    void frame(double seconds); // before the fight's
    void player_returns();      // the program was paused
    void take_new_name();       // the player's: what waited for one goes out

    Whereabouts where() const;
    Hindrance hindrance() const;

    // The ways in. The website gives a ticket, and a late one leads nowhere once she has begun something else. For
    // the guild's raid, ask the guild.
    void invite(std::string token, std::string name); // a friend to a duo
    void join(int duo, std::string name);             // hers
    void go_back();                                   // to the last room: her healer still stands in its fight
    bool call(SignedTicket const& pass);              // others to a room. False: there is no way to them
    std::string const& mate() const { return mate_; }         // in the last duo
    bool mate_is_called() const { return mate_is_called_; } // her game shows it

    RaidClient raid_client;
    Signal<bool> came_late;                      // a ticket; true: for a duo
    Signal<RaidReport const&, int> raid_is_over; // and the pearls that it paid

private:
    void ask_for_news();
    bool may_still_enter(bool duo);
    void enter(std::string const& url, SignedTicket const& pass);
    void enter(DuoEntrance const& way);
    void pay(RaidReport const& report);

    Online& online_;
    std::string mate_;
    std::string asked_mate_;           // for whom the website is asked: in the room she is the mate
    std::optional<SignedTicket> call_; // for the friend, once the player is in the room
    bool mate_is_called_ = false;
    double until_guild_ = 0;           // is asked again; 0: it need not be
    double until_friends_ = 0;
    std::vector<Connection> connections_;
};
