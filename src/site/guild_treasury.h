// What a guild buys with its blazons: bonuses for a day, and upgrades that stay.
#pragma once

#include "site/visit.h"
#include "wire/guild.h"

GuildTreasury treasury_of(Visit& visit, int guild);
int places_of(Visit& visit, int guild); // returns how many members it may have
