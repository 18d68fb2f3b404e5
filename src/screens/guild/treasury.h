// What raids bring the guild, and what its leaders buy with it.
#pragma once

#include "stage/box.h"

struct Game;
struct GuildRules;

void running_buffs(Box& page, Game& game); // nothing when none runs
std::string treasury_rule(GuildRules const& rules);
