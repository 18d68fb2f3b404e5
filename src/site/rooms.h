// Tickets into the rooms of the raid server, and calls that bring others there.
#pragma once

#include "site/visit.h"
#include "wire/chat_messages.h"

// They are signed for a short while.
SignedTicket let_into_room(Visit& visit, RaidTicket ticket);
SignedTicket call_into_room(Visit& visit, InviteTicket call);
