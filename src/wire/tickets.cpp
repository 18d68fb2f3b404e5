/*
 * Turns tickets into signed text and back, by an HMAC-SHA256 whose key signer and reader share.
 * The signature covers the bytes of the text, so read_ticket checks it before it parses anything
 * and gives an empty Json where the check fails. Duos share the raids' names and differ by a
 * prefix.
 */
#include "wire/tickets.h"

#include "base/digests.h"
#include "base/utf8.h"

namespace {

constexpr std::size_t TOKEN_DIGITS = 16;
constexpr std::string_view DUO = "duo-";

} // namespace

void SignedTicket::fields(Fields& f)
{
    f("ticket", ticket);
    f("sig", sig);
}

void RaidTicket::fields(Fields& f)
{
    f("raid", raid);
    f("player", player);
    f("name", name);
    f("guild", guild);
    f("leader", leader);
    f("muted", muted);
    f("exp", expires);
    config.fields(f);
    // A true flag empties the raid that was read above, so a ticket for one of these opens no
    // room; hence the loop comes after the raid.
    for (std::string_view other : {"chat", "guild_chat", "invite"}) { // the website signs those, too
        bool is_other = false;
        if (f.reading())
            f(other, is_other);
        if (is_other)
            raid.clear();
    }
}

SignedTicket sign(std::string ticket, std::string_view raid_key)
{
    std::string signature = hmac_sha256(raid_key, ticket);
    return {std::move(ticket), std::move(signature)};
}

Json read_ticket(SignedTicket const& shown, std::string_view raid_key)
{
    if (shown.ticket.empty() || !same_digest(lower_case(shown.sig), hmac_sha256(raid_key, shown.ticket)))
        return {};
    Json ticket = Json::parse(shown.ticket);
    return ticket.is(Json::Kind::object) ? ticket : Json{};
}

SpeakerToken speaker_token(PlayerId const& player, std::string_view raid_key, std::string_view prefix)
{
    return {hmac_sha256(raid_key, std::string{prefix} + player.text).substr(0, TOKEN_DIGITS)};
}

std::string raid_of_duo(int number)
{
    return std::string{DUO} + std::to_string(number);
}

std::string_view duo_number(std::string_view raid)
{
    // "duo-17" gives "17"; another raid comes back whole.
    return raid.substr(raid.starts_with(DUO) ? DUO.size() : 0);
}
