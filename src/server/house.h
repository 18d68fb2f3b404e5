// What all rooms and the chat share.
#pragma once

#include "player/game_state.h"
#include "server/chat.h"
#include "server/guest.h"
#include "server/posts.h"

struct House {
    std::string key; // of the tickets
    std::string speaker_prefix;
    std::function<double()> now;
    double speed;        // of the fights, not of the waiting for them
    double longest_wait; // for a start, in seconds
    int most_fights;
    std::function<int()> fights; // going on now
    Posts posts;
    Manners manners{};
    Pace reports{20};
    GameState nobody{RaidLoadout{}}; // whose gains and losses the fights count

    std::string token_of(std::string const& player) const { return speaker_token(player, key, speaker_prefix); }
    bool is_past(double time) const { return time < std::floor(now()); } // a ticket lasts to the end of its second

    struct Reporter {
        std::string const& player;
        std::string const& name;
    };
    bool report(Channel const& heard, LineReport const& wish, Reporter const& who); // false: there is nothing to tell
};
