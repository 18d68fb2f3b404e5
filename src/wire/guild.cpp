#include "wire/guild.h"

void GuildLine::fields(Fields& f)
{
    f("id", id);
    f("name", name);
    f("leader", leader);
    f("members", members);
}

void GuildMember::fields(Fields& f)
{
    f("member_id", id);
    f("name", name);
    f("role", role);
    f("healer_class", class_id);
    f("healer_level", level);
    f("me", me);
    f("online", online);
}

void GuildRaid::fields(Fields& f)
{
    f("id", id);
    f("level", level, at_least(1));
    f("started", started);
    f("present", present);
    f("result", result);
}

void GuildState::fields(Fields& f)
{
    f("guild", guild);
    f("members", members);
    f("fighters", fighters);
    f("raid", raid);
    f("guilds", guilds);
}

GuildMember const* GuildState::me() const
{
    auto const found =
        std::find_if(members.begin(), members.end(), [](GuildMember const& member) { return member.me; });
    return found == members.end() ? nullptr : &*found;
}

void GuildWish::fields(Fields& f)
{
    Identity::fields(f);
    f("name", new_guild);
    f("guild", guild);
}

void RaidEntrance::fields(Fields& f)
{
    f("url", url);
    pass.fields(f);
}
