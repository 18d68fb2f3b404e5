// A guild's raids, from the horn to the result.
#pragma once

#include "site/visit.h"
#include "wire/guild.h"

std::optional<GuildRaid> last_raid(Visit& visit, int guild); // nothing: the horn never sounded
