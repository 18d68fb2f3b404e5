// Guilds: who is in which, and what members see of theirs.
#pragma once

#include "site/visit.h"
#include "wire/guild.h"

struct Membership {
    int guild = 0;
    std::string role;

    bool leads() const { return role == "leader" || role == "vice"; }
};
std::optional<Membership> membership(Visit& visit); // nothing: in no guild

std::vector<RaidFighter> fighters_of(Visit& visit, int guild);
SiteReply guild_state(Visit& visit);
