// A guild as its members see it: the website writes it, the game keeps and shows it.
#pragma once

#include "wire/identity.h"
#include "wire/raid_result.h"
#include "wire/tickets.h"

struct GuildLine { // of one's own guild, and of those that one may join
    int id = 0;
    std::string name;
    std::string leader;
    int members = 0;

    void fields(Fields& f);
};

struct GuildMember {
    int id = 0;
    std::string name;
    std::string role; // "leader", "vice", "officer" or "member"
    ClassId class_id{};
    int level = 1;
    bool me = false;
    bool online = false;

    void fields(Fields& f);
};

struct GuildRaid {
    int id = 0;
    int level = 1;
    bool started = false;
    std::vector<std::string> present{}; // names
    std::optional<RaidReport> result{};

    void fields(Fields& f);
};

struct GuildState {
    std::optional<GuildLine> guild;
    std::vector<GuildMember> members;
    std::vector<RaidFighter> fighters;
    std::optional<GuildRaid> raid;
    std::vector<GuildLine> guilds; // to join, while she is in none

    void fields(Fields& f);
    GuildMember const* me() const; // null: in no guild
};

// What one asks for with one's name.
struct GuildWish : Identity {
    std::string new_guild{}; // its name
    int guild = 0;           // to join

    void fields(Fields& f);
};

// The way into a raid.
struct RaidEntrance {
    std::string url; // of its server
    SignedTicket pass;

    void fields(Fields& f);
};
