/*
 * Clears guild bonuses whose time has come and swaps in a new set when one is told. Either way, a
 * change is announced only if something differs.
 */
#include "player/game_state.h"

void Buffs::each_second()
{
    double const now = state_.clock.now();
    // A cleared bonus has value 0 and so does not end again each second. One with until 100 is
    // over at 100.
    auto const is_over = [&](TimedBonus const& bonus) { return bonus.value != 0 && bonus.until <= now; };
    auto const& buffs = data().guild_buffs.values;
    if (std::none_of(buffs.begin(), buffs.end(), is_over))
        return;
    for (TimedBonus& bonus : edit().guild_buffs.values)
        if (is_over(bonus))
            bonus = {};
    state_.announcer.tell(Change::upgrades);
}

double Buffs::guild_buff(GuildBuff buff) const
{
    return state_.detached || state_.waves.side_run_active() ? 0 : data().guild_buffs[buff].value;
}

void Buffs::set_guild_buffs(PerId<GuildBuff, TimedBonus> const& buffs)
{
    if (data().guild_buffs == buffs)
        return;
    edit().guild_buffs = buffs;
    state_.announcer.tell(Change::upgrades);
}
