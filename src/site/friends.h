// What players see of each other: profiles, friendships with their requests, and the gifts of each day.
#pragma once

#include "site/visit.h"
#include "wire/friends.h"

Relation relation_to(Visit& visit, PlayerId const& player);

// Whoever has left the boards is known to her friends alone, and to those whom she asks.
bool sees(Visit& visit, PlayerId const& player);
