/*
 * Lists the keys of the chat's tickets, wishes and messages, in one fields method per type for
 * both reading and writing. The tickets for the chat, for a guild's channel and for invitations
 * each carry a flag of their own and the time they end, so that one cannot pass for another once
 * its flag is checked. Joining answers and reports nest lists of lines, which bring their own
 * fields.
 */
#include "wire/chat_messages.h"

void ChatTicket::fields(Fields& f)
{
    f("chat", chat);
    f("player", player);
    f("name", name);
    f("class", class_id);
    f("exp", expires);
}

void GuildPass::fields(Fields& f)
{
    f("guild_chat", guild_chat);
    f("guild", guild);
    f("player", player);
    f("exp", expires);
}

void InviteTicket::fields(Fields& f)
{
    f("invite", invite);
    f("to", to);
    f("raid", raid);
    f("from", from);
    // This guild goes under "guild_name", while RaidInvite has the key "guild" for its own.
    f("guild_name", guild);
    f("level", level, at_least(1));
    f("duo", duo);
    f("exp", expires);
    f("nonce", nonce);
}

void ChatWish::fields(Fields& f)
{
    Identity::fields(f);
    // Only a local value: it is written as true, and whatever is read into it is dropped.
    bool renews = true; // this game does, before its ticket ends
    f("renews", renews);
}

void Say::fields(Fields& f)
{
    f("text", text);
    // An empty channel means everybody, so writing leaves it out.
    if (f.reading() || !channel.empty())
        f("channel", channel);
}

void LineReport::fields(Fields& f)
{
    f("channel", channel);
    f("player", player);
    f("at", at);
    f("text", text);
}

void ChatJoined::fields(Fields& f)
{
    f("history", history);
    f("online", online);
    f("you", you);
}

void GuildChatJoined::fields(Fields& f)
{
    f("history", history);
    f("online", online);
}

void InviteSent::fields(Fields& f)
{
    f("reached", reached);
    f("asked", asked);
}

void RaidInvite::fields(Fields& f)
{
    f("raid", raid);
    f("from", from);
    f("guild", guild);
    f("level", level, at_least(1));
}

void DuoInvite::fields(Fields& f)
{
    f("duo", duo);
    f("from", from);
}

void ChatReport::Line::fields(Fields& f)
{
    f("name", name);
    f("text", text);
    f("at", at);
}

void ChatReport::fields(Fields& f)
{
    f("channel", channel);
    f("text", text);
    f("at", at);
    f("author", author);
    f("author_name", author_name);
    f("reporter", reporter);
    f("reporter_name", reporter_name);
    f("context", context);
}
