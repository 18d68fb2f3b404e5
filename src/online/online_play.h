// What one running game does with others: the ways into raids and duos and out of them, what they pay, and when the
// website hears of the player. It needs no screen: pages show it and ask. Whoever is paid has it before she is told.
#pragma once

#include "online/raid_client.h"
#include "online/whereabouts.h"

struct DuoEntrance;
struct Online;
struct RaidEntrance;

enum class Hindrance : std::uint8_t { none, with_others, side_run, no_name }; // keeps her from raids and duos

class OnlinePlay {
public:
    OnlinePlay(Online& online, Combat& fight);
    OnlinePlay(OnlinePlay const&) = delete;

    void frame(double seconds); // before the fight's
    void player_returns();      // the program was paused
    void take_new_name();       // what waited for the player's name goes out

    // She is on her way to others, or the website tells soon what she is called and whether a fight goes on with her.
    bool awaits_news() const;

    Whereabouts where() const;
    Hindrance hindrance() const;

    // The ways in. The website gives a ticket, and a late one leads nowhere once she has begun something else. For
    // the guild's raid, ask the guild.
    void invite(SpeakerToken token, std::string name);
    void join(int duo, std::string name); // `name` is the friend's
    void go_back();                       // the player's healer still stands in the last fight
    int last_duo() const;                 // 0: the player was in a raid since, or nowhere
    bool stands_in_raid() const;          // the guild's, which fights on while she is elsewhere
    bool raid_is_full() const;            // of others, as far as her guild has told
    bool call(SignedTicket const& pass);  // brings others into a room. False: there is no way to them
    std::string const& mate() const { return mate_; }
    bool mate_is_called() const { return mate_is_called_; } // the invitation shows in her game

    RaidClient raid_client;
    Signal<> fight_goes_on;                          // the end of the program took her out of it
    Signal<bool> ticket_came_late;                   // true: a duo's
    Signal<RaidReport const&, int> raid_is_over;     // the number: pearls that it paid
    Signal<RaidReport const&, int> result_came_late; // told by her guild: she missed the end, or nobody knew the day

private:
    void ask_for_news();
    void ask_for_name();
    void look_for_fight(bool duo);
    bool may_still_enter(bool duo);
    void enter(std::string const& url, SignedTicket const& pass);
    void enter(DuoEntrance const& way);
    void note_room();
    void look_for_result();
    void take_result(int raid, RaidReport const& report, double finished_at);
    void pay(FightFinished const& end);
    int claim_reward(std::string const& raid, RaidReport const& report, double finished_at); // pearls

    Online& online_;
    std::string mate_;
    std::string asked_mate_;           // in the room she becomes the mate
    std::optional<SignedTicket> call_; // goes to the friend once the player is in the room
    bool mate_is_called_ = false;
    bool looks_back_; // no news yet of the last room
    Connection name_question_;
    double until_guild_ = 0; // seconds until it is asked for again; 0: it need not be
    double until_friends_ = 0;
    std::vector<Connection> connections_;
};
