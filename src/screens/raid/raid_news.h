// What players are told of the guild's raid from the horn or an invitation to its end, whatever page they look at,
// and what they are asked on the way in. What happens in a duo's room goes on to the duo.
#pragma once

#include "base/signal.h"
#include "screens/raid/end_scene.h"
#include "wire/chat_messages.h"
#include "words/text.h"

#include <string_view>
#include <vector>

class DuoNews;
class Invitations;
class RaidClient;
class SpellPick;
struct Game;
struct RaidReport;

Text why_not_enter(Game const& game, bool duo); // empty: the player can
bool may_enter(Game& game, bool duo);           // else she hears why not

class RaidNews {
public:
    RaidNews(Game& game, SpellPick& pick, Invitations& invitations, DuoNews& duo); // the game has a raid client

    void join(); // the guild's open raid
    void invited(RaidInvite const& call);
    void tell_called(int reached, int asked);
    Ending ending(bool well) const; // as the last picture of the fight showed everybody
    void fetch_figures() const;     // in time: browsers must have them when they appear

private:
    void look_for_invitation();
    void has_joined();
    void has_started();
    void has_finished(RaidReport const& report, int pearls);
    void heard_late(RaidReport const& report, int pearls);
    void has_ended(std::string_view why);
    void offer_return(Text of_raid); // a duo has words of its own
    void look_who_stands();

    Game& game_;
    RaidClient& raid_;
    SpellPick& pick_;
    Invitations& invitations_;
    DuoNews& duo_;
    std::optional<RaidInvite> call_; // not yet shown
    std::vector<LastStand> party_;   // of the newest picture
    std::vector<Connection> connections_;
};
