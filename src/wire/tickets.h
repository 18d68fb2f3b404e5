// The website signs what a player may do; the raid server trusts the signature and asks nobody. The game hands a
// ticket on as it came, since another space or order would break the signature.
#pragma once

#include "wire/identity.h"
#include "wire/raid_config.h"

struct SignedTicket {
    std::string ticket; // a JSON object
    std::string sig;

    void fields(Fields& f);
};

// Lets a player into one room.
struct RaidTicket {
    std::string raid; // empty: it is for something else
    PlayerId player;
    std::string name{};
    std::string guild{};
    bool leader = false; // may start the fight
    bool muted = false;
    double expires = 0; // unix seconds
    RaidConfig config{};

    void fields(Fields& f);
};

SignedTicket sign(std::string ticket, std::string_view raid_key);
Json read_ticket(SignedTicket const& shown, std::string_view raid_key); // `nothing`: not signed by the website

inline constexpr std::string_view SPEAKER_PREFIX = "speaker:"; // unless both are told another
SpeakerToken speaker_token(
    PlayerId const& player, std::string_view raid_key, std::string_view prefix = SPEAKER_PREFIX);

// A duo fights in a raid's room. Its number is as the website counts it, and invitations name it.
std::string raid_of_duo(int number);
std::string_view duo_number(std::string_view raid);
