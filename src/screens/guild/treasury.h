// What raids bring the guild, and what its leaders buy with it.
#pragma once

#include "data/ids.h"
#include "stage/box.h"

struct Game;
struct GuildRules;

struct GuildBuffRow {
    GuildBuff id{};
    Text name{};
    Text effect{};
    Text gain{}; // behind "+5 %"
    Art icon{};
};
std::span<GuildBuffRow const> guild_buffs();
void running_buffs(Box& page, Game& game); // nothing when none runs
std::string treasury_rule(GuildRules const& rules);
