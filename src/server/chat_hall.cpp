/*
 * Runs the chat outside the rooms: signed tickets let a connection in, and visitors_ then says who
 * it is and which guild it hears. Messages enter through hear, which hands each to its handler or
 * returns false so that a room can have it. A player has to join the chat before she can join a
 * guild's channel, speak or report. Whoever hears a guild is worked out from visitors_ each time,
 * so changes there come before the counts that are told.
 */
#include "server/chat_hall.h"

#include "base/digests.h"
#include "base/log.h"
#include "base/utf8.h"

#include <fmt/format.h>

bool ChatHall::hear(Guest& guest, std::string_view type, Json const& message)
{
    // Its answer is passed on, as a report of a line from a raid has to reach the room instead.
    if (type == LineReport::TYPE)
        return report(guest, read_as<LineReport>(message));
    if (type == JoinChat::TYPE)
        enter(guest, read_as<JoinChat>(message));
    else if (type == Say::TYPE)
        say(guest, read_as<Say>(message));
    else if (type == JoinGuildChat::TYPE)
        enter_guild(guest, read_as<JoinGuildChat>(message));
    else if (type == "guild_leave" && has(guest))
        leave_guild(visitors_[&guest]);
    else if (type == SendInvite::TYPE)
        invite(guest, read_as<SendInvite>(message));
    else
        return false;
    return true;
}

// --- Coming and going ---

void ChatHall::enter(Guest& guest, JoinChat const& pass)
{
    ChatTicket const ticket = read_as<ChatTicket>(read_ticket(pass, house_.ticket_key));
    if (!ticket.chat || ticket.player.empty() || ticket.name.empty())
        return guest.send(Refused{{"bad_ticket"}});
    if (house_.is_past(ticket.expires))
        return guest.send(Refused{{"expired"}});

    auto const known = visitors_.find(&guest);
    // The same player on the same connection is merely renewing her ticket. She keeps her token
    // and guild, and gets a short answer without history or a new count for all.
    bool const stays = known != visitors_.end() && known->second.player == ticket.player;
    // Erases the old entry, so the index below starts from an empty visitor and nothing of another
    // player, such as her guild, is carried over.
    if (!stays)
        leave(guest); // whoever she was
    Visitor& visitor = visitors_[&guest];
    visitor.name = ticket.name;
    visitor.class_id = find_class(ticket.class_id) ? ticket.class_id : ClassId::priest;
    visitor.expires = ticket.expires;
    if (stays)
        return guest.send(ChatRenewed{});

    visitor.player = ticket.player;
    visitor.token = house_.token_of(ticket.player);
    // Leaves one entry per player. The iterator moves on before the erase, which in a map
    // invalidates only the erased element. Leaving the guild first lets its members hear the lower
    // count.
    for (auto each = visitors_.begin(); each != visitors_.end();) { // an older connection of hers leaves
        auto const other = each++;
        if (other->first == &guest || other->second.player != ticket.player)
            continue;
        leave_guild(other->second);
        visitors_.erase(other);
    }
    guest.send(
        ChatJoined{.history = world_.lines(), .online = static_cast<int>(visitors_.size()), .you = visitor.token});
    tell_count();
}

void ChatHall::leave(Guest& guest)
{
    auto const visitor = visitors_.find(&guest);
    if (visitor == visitors_.end())
        return;
    // Copied, since the erase destroys the visitor; the count after it must no longer include her.
    std::string const guild = visitor->second.guild;
    visitors_.erase(visitor);
    tell_count();
    if (!guild.empty())
        tell(Parcel{GuildOnline{{count(guild)}}}, guild);
}

void ChatHall::enter_guild(Guest& guest, JoinGuildChat const& pass)
{
    auto const found = visitors_.find(&guest);
    if (found == visitors_.end())
        return guest.send(GuildChatRefused{{"not_joined"}});
    Visitor& visitor = found->second;
    GuildPass const ticket = read_as<GuildPass>(read_ticket(pass, house_.ticket_key));
    // The pass must name the player who joined the chat on this connection, so a pass made out to
    // somebody else does not open the channel.
    if (!ticket.guild_chat || ticket.guild.empty() || ticket.player != visitor.player)
        return guest.send(GuildChatRefused{{"bad_ticket"}});
    if (house_.is_past(ticket.expires))
        return guest.send(GuildChatRefused{{"expired"}});

    // A pass that has run out no longer hears, so a late renewal counts as a new arrival and gets
    // the history again. A renewal in time just moves the expiry and is not answered.
    bool const stays = hears(visitor, ticket.guild);
    if (!stays)
        leave_guild(visitor);
    visitor.guild = ticket.guild;
    visitor.guild_expires = ticket.expires;
    if (stays)
        return;
    // Counted after the guild and expiry are set, so the newcomer is included.
    int const online = count(ticket.guild);
    guest.send(GuildChatJoined{.history = guilds_[ticket.guild].lines(), .online = online});
    tell(Parcel{GuildOnline{{online}}}, ticket.guild);
}

void ChatHall::leave_guild(Visitor& visitor)
{
    // Cleared before anybody is told, so she is neither counted nor sent the news of her own
    // leaving.
    std::string const guild = std::exchange(visitor.guild, {});
    if (!guild.empty())
        tell(Parcel{GuildOnline{{count(guild)}}}, guild);
}

bool ChatHall::hears(Visitor const& visitor, std::string const& guild) const
{
    // The expiry is checked at every use: somebody whose pass has run out gets no more guild lines
    // and is not counted, even while her entry still names the guild.
    return !visitor.guild.empty() && visitor.guild == guild && !house_.is_past(visitor.guild_expires);
}

int ChatHall::count(std::string const& guild) const
{
    return static_cast<int>(std::count_if(
        visitors_.begin(), visitors_.end(), [&](auto const& each) { return hears(each.second, guild); }));
}

void ChatHall::tell(Parcel parcel, std::string const& guild)
{
    for (auto const& [guest, visitor] : visitors_)
        if (guild.empty() || hears(visitor, guild))
            guest->send(parcel);
}

// --- Lines ---

void ChatHall::say(Guest& guest, Say const& wish)
{
    auto const found = visitors_.find(&guest);
    if (found == visitors_.end())
        return guest.send(ChatRefused{{"not_joined"}});
    Visitor& visitor = found->second;
    // The chat ticket's own expiry is checked here, when she speaks. The refusal goes out before
    // the socket closes, and after leave the reference to the visitor is dead.
    if (house_.is_past(visitor.expires)) {
        guest.send(ChatRefused{{"expired"}});
        leave(guest);
        return guest.socket->close(CloseCode::normal, "expired");
    }
    bool const to_guild = wish.channel == "guild";
    // Asking about her own guild covers both cases, no guild at all and a pass that has run out.
    if (to_guild && !hears(visitor, visitor.guild)) {
        leave_guild(visitor);
        return guest.send(ChatRefused{{"no_guild"}});
    }
    // These manners belong to the house and are used by fight rooms too, so a line said there also
    // delays the next one here.
    Manners::Heard const heard = house_.manners.hear(visitor.player, wish.text, house_.now());
    if (!heard.refused.empty())
        return guest.send(ChatRefused{{std::string{heard.refused}}});
    if (heard.text.empty())
        return;
    // Whole seconds, as Channel::quote floors the reported time before comparing.
    HeardLine const line{
        {visitor.token, visitor.name, visitor.class_id, heard.text, std::floor(house_.now()),
         to_guild ? "guild" : "all"}};
    (to_guild ? guilds_[visitor.guild] : world_).add(line, visitor.player);
    tell(Parcel{line}, to_guild ? visitor.guild : std::string{});
}

bool ChatHall::report(Guest& guest, LineReport const& wish)
{
    if (wish.channel == "raid")
        return false;
    auto const found = visitors_.find(&guest);
    bool ok = false;
    if (found != visitors_.end()) {
        Visitor const& visitor = found->second;
        bool const in_guild = wish.channel == "guild";
        // Null when she cannot hear the guild now: a line can be reported only from a channel that
        // is open to her.
        Channel const* const heard = !in_guild ? &world_
            : hears(visitor, visitor.guild)    ? &guilds_[visitor.guild]
                                               : nullptr;
        ok = heard && house_.report(*heard, wish, {visitor.player, visitor.name});
    }
    guest.send(Reported{ok});
    return true;
}

// --- Invitations ---

void ChatHall::invite(Guest& guest, SendInvite const& pass)
{
    Json const signed_text = read_ticket(pass, house_.ticket_key);
    InviteTicket const ticket = read_as<InviteTicket>(signed_text);
    // Looked up in the raw text as well, so that a list left out is refused, while an empty one
    // passes and simply reaches nobody.
    Json const* const to = signed_text.find("to");
    if (!ticket.invite || !to || !to->is(Json::Kind::list) || ticket.raid.empty())
        return guest.send(InviteRefused{{"bad_ticket"}});
    if (house_.is_past(ticket.expires))
        return guest.send(InviteRefused{{"expired"}});
    // Used signatures may be forgotten once expired, because the check above already turns such
    // tickets away. Without this sweep the map would keep growing.
    std::erase_if(used_invites_, [this](auto const& used) { return house_.is_past(used.second); });
    // Marks the ticket as used in the same step that tests it. Lower case makes one signature
    // written in two ways count as one.
    if (!used_invites_.try_emplace(lower_case(pass.sig), ticket.expires).second)
        return guest.send(InviteRefused{{"used"}});

    Parcel parcel = ticket.duo ? Parcel{DuoInvite{std::string{duo_number(ticket.raid)}, ticket.from}}
                               : Parcel{RaidInvite{ticket.raid, ticket.from, ticket.guild, ticket.level}};
    InviteSent sent{.asked = static_cast<int>(ticket.to.size())};
    for (auto const& [invited, visitor] : visitors_)
        if (std::find(ticket.to.begin(), ticket.to.end(), sha256(visitor.player.text)) != ticket.to.end() &&
            !sits_(ticket.raid, visitor.player)) {
            // Pace limits how often the call is sent, not the count. If one player calls another
            // at 100 s and, with a new ticket, at 103 s, the second call is held back, yet she
            // counts as reached.
            if (calls_.allows(ticket.from + '\n' + visitor.player.text, house_.now()))
                invited->send(parcel);
            ++sent.reached;
        }
    guest.send(sent);
    log_info(fmt::format("raid {}: {} invited {}, reached {}", ticket.raid, ticket.from, sent.asked, sent.reached));
}
