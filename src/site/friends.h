// What players see of each other: profiles, friendships with their requests, and the gifts of each day.
#pragma once

#include "site/visit.h"
#include "wire/friends.h"

Relation relation_to(Visit& visit, std::string const& player);
