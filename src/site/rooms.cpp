/*
 * Completes tickets and calls with what is decided here, over whatever the caller put into those
 * fields, and signs their JSON with the raid key.
 */
#include "site/rooms.h"

#include "base/digests.h"
#include "base/secure_random.h"
#include "site/chat.h"
#include "site/players.h"

#include <cmath>

namespace {

constexpr double TICKET_SECONDS = 300;
constexpr double CALL_SECONDS = 60;

} // namespace

SignedTicket let_into_room(Visit& visit, RaidTicket ticket)
{
    ticket.name = name_of(visit, ticket.player);
    ticket.muted = !banned_as(visit).empty();
    ticket.expires = std::floor(visit.now) + TICKET_SECONDS;
    return sign(json_of(ticket), visit.keys.raid);
}

SignedTicket call_into_room(Visit& visit, InviteTicket call)
{
    call.invite = true;
    call.expires = std::floor(visit.now) + CALL_SECONDS;
    // Eight random bytes as hex, so that calls alike in all else still differ.
    call.nonce = to_hex(secure_bytes(8));
    return sign(json_of(call), visit.keys.raid);
}
