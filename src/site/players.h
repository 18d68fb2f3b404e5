// Who plays. Every subject asks here who somebody is.
#pragma once

#include "site/visit.h"
#include "wire/identity.h"

inline constexpr int ONLINE_SECONDS = 360; // a running game is never silent for longer
inline bool is_online(Visit const& visit, double seen_at)
{
    return visit.now - seen_at < ONLINE_SECONDS;
}

// Keeps what came with the request. False: she has no good name, and may do little without one.
bool introduce(Visit& visit, Identity const& identity);
bool introduce(Visit& visit); // reads the request's own fields

std::string name_of(Visit& visit, PlayerId const& player);
