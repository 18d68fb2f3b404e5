// The way into the chat, which the raid server carries, and what players report of it.
#pragma once

#include "site/visit.h"
#include "wire/tickets.h"

SignedTicket guild_chat_pass(Visit& visit, int guild);
std::string banned_as(Visit& visit); // "muted" or "banned" by the team; empty: she may speak
