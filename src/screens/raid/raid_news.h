// The guild's raid from the horn or an invitation to its end: the way in, and what players are told, whatever page
// they look at. What happens in a duo's room goes on to the duo.
#pragma once

#include "base/signal.h"
#include "screens/raid/end_scene.h"
#include "words/text.h"

#include <string_view>
#include <vector>

class DuoNews;
class Invitations;
class SpellPick;
struct Game;
struct RaidEntrance;
struct RaidHealer;
struct RaidReport;
struct SignedTicket;

RaidHealer raid_healer(Game const& game);                // as the player chose her
bool call_players(Game& game, SignedTicket const& pass); // into a room. False: there is no way to them
Text why_not_now(Game const& game, Text in_side_run);    // why no invitation can be followed; empty: it can

class RaidNews {
public:
    RaidNews(Game& game, SpellPick& pick, Invitations& invitations, DuoNews& duo); // the game has a raid client

    void join(); // the guild's open raid
    void invited(std::string const& raid, std::string const& from, int level);
    void tell_called(int reached, int asked);
    Ending ending(bool well) const; // as the last picture of the fight showed everybody
    void fetch_figures() const;     // in time: browsers must have them when they appear

private:
    bool may_join(); // else she hears why not
    void enter(RaidEntrance const& way);
    void has_joined();
    void has_started();
    void has_finished(RaidReport const& report);
    void has_ended(std::string_view why);
    void offer_return(std::string const& words);
    void look_who_stands();

    Game& game_;
    SpellPick& pick_;
    Invitations& invitations_;
    DuoNews& duo_;
    std::vector<LastStand> party_; // of the newest picture
    std::vector<Connection> connections_;
};
