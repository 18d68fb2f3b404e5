// A guild's raids, from the horn to the result and what it pays.
#pragma once

#include "site/visit.h"
#include "wire/guild.h"

void show_raids(Visit& visit, int guild, GuildState& state); // fills in all that it tells of them
