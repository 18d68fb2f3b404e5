// The week's goal: waves that all members clear together.
#pragma once

#include "site/visit.h"
#include "wire/guild.h"

GuildObjective objective_of(Visit& visit, int guild); // this week's

// What a player reached in earlier weeks and never fetched comes with the pot of that Sunday.
std::vector<std::string> goals_left_over(Visit& visit);       // the Sundays
int pay_goal(Visit& visit, int week, std::string const& day); // shards; nothing unless the day is its Sunday
