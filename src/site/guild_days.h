// What a guild does each day: its members check in, each trains a fighter, and the day's pot is paid after midnight.
#pragma once

#include "site/visit.h"
#include "wire/guild.h"

void hire_fighters(Visit& visit, int guild); // the first four, where there are none
std::vector<GuildFighter> fighters_of(Visit& visit, int guild);

GuildDay day_of(Visit& visit, int guild);
void note_full_day(Visit& visit, int guild); // to be called whenever enough may have checked in
std::vector<GuildMe::Reward> rewards_of(Visit& visit);
