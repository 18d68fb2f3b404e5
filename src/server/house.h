// What all rooms and the chat share.
#pragma once

#include "player/game_state.h"
#include "server/chat.h"
#include "server/guest.h"
#include "server/posts.h"

struct House {
    std::string ticket_key;
    std::string speaker_prefix;
    std::function<double()> now;
    double fight_speed;  // times as fast as usual, for trying out; how long a room may wait stays
    double longest_wait; // seconds from the opening of a room to its fight
    int most_fights;
    std::function<int()> attended_fights;
    Posts posts;
    Manners manners{};
    Pace reports{20};
    GameState nobody{RaidLoadout{}}; // the player of all fights: they count their gains and losses on her

    SpeakerToken token_of(PlayerId const& player) const { return speaker_token(player, ticket_key, speaker_prefix); }
    bool is_past(double time) const { return time < std::floor(now()); } // a ticket lasts to the end of its second

    struct Reporter {
        PlayerId const& player;
        std::string const& name;
    };
    bool report(Channel const& heard, LineReport const& wish, Reporter const& who); // false: there is nothing to tell
};
