#include "player/game_state.h"

void Buffs::each_second() {}

double Buffs::guild_buff(GuildBuff) const
{
    return {};
}

void Buffs::set_guild_buffs(PerId<GuildBuff, TimedBonus> const&) {}
