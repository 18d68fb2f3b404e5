// Guilds: who is in which, and what members see of theirs.
#pragma once

#include "site/visit.h"
#include "wire/guild.h"

struct Membership {
    int id = 0;
    int guild = 0;
    GuildRole role{};
    std::string joined_on{}; // a day

    bool leads() const { return ::leads(role); }
};
std::optional<Membership> membership(Visit& visit); // nothing: in no guild

GuildRules const& guild_rules();
int count_members(Visit& visit, int guild, std::string const& but_of_day = {}); // leaves out who joined on that day
SiteReply guild_state(Visit& visit);
