// One request that has passed the website's door, and what its answer is made with. Each subject names its routes and
// its tables; site.cpp lists the subjects.
#pragma once

#include "base/date.h"
#include "base/fields.h"
#include "net/http.h"
#include "site/database.h"
#include "wire/calls.h"
#include "wire/tickets.h"

#include <map>

struct SiteKeys {
    std::string game;                           // signs what games ask
    std::string raid;                           // signs tickets, and what the raid server tells
    std::string raid_url;                       // the raid server's address; empty: there is none
    std::string speaker_prefix{SPEAKER_PREFIX}; // the raid server must have the same two
    std::string call_label{CALL_LABEL};
};

struct SiteReply {
    int status = 200;
    std::string body = "{}";
};

struct Visit {
    Database& data;
    SiteKeys const& keys;
    double now;           // unix seconds
    double sent_at = 0;   // by the asker's clock
    PlayerId player{};    // who asks
    std::string secret{}; // digest of her secret
    std::string code{};   // names the account that is asked about
    std::string device{};
    Json body{};
    std::map<std::string, std::string> query{};
    std::vector<std::string> pieces{}; // what the path has for each star of the route

    std::int64_t seconds() const { return static_cast<std::int64_t>(now); }
    std::string today() const { return day_text(now); }
    int day() const { return static_cast<int>(now / DAY_SECONDS); } // days since 1970
};

struct Route {
    SiteCall const& call;
    SiteReply (*answer)(Visit&); // its transaction is undone unless it succeeds
};

struct Subject {
    char const* tables;
    std::span<Route const> routes;
    std::span<NewColumn const> new_columns = {}; // older versions lack them
};
extern Subject const PLAYERS, GUILDS, GUILD_DAYS, GUILD_GOALS, GUILD_TREASURY, GUILD_RAIDS, CHAT, FRIENDS, DUOS,
    BOARDS, LEAVERS, SAVES, LETTERS, REPORTS;

template <Record T>
SiteReply tell(T const& record)
{
    return {.body = json_of(record)};
}

// The game takes it as a final no.
SiteReply refuse(std::string_view reason = {});
