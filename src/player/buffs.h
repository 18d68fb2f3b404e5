// The guild's bonuses, as the website last told them. Each ends at a time of the website.
#pragma once

#include "player/topic.h"

struct TimedBonus {
    double value = 0;
    double until = 0;

    bool operator==(TimedBonus const&) const = default;
};

struct BuffsKept {
    static constexpr Life LIFE = Life::kept;
    PerId<GuildBuff, TimedBonus> guild_buffs;
};

class Buffs : public Topic<BuffsKept> {
public:
    using Topic::Topic;
    void each_second() override; // ends what is over

    double guild_buff(GuildBuff buff) const; // 0 in side runs and for a raid healer
    void set_guild_buffs(PerId<GuildBuff, TimedBonus> const& buffs);
};
