#include "player/game_state.h"

void SeasonRecord::fields(Fields&) {}

void Season::settle(Fields const*) {}

void Season::refresh_season() {}

std::string Season::current_season_id(ServerClock const&)
{
    return {};
}

std::string Season::season_label(ServerClock const&)
{
    return {};
}

ClassId Season::season_skin_class() const
{
    return {};
}

bool Season::season_premium() const
{
    return {};
}

bool Season::activate_season_premium()
{
    return {};
}

void Season::add_season_points(int) {}

void Season::add_achievement_points(AchievementId) {}

void Season::count_daily_point() {}

int Season::season_tier() const
{
    return {};
}

Reward Season::season_reward(int, bool) const
{
    return {};
}

std::string Season::season_reward_text(int, bool) const
{
    return {};
}

bool Season::season_claimed(int, bool) const
{
    return {};
}

bool Season::season_claimable(int, bool) const
{
    return {};
}

bool Season::has_claimable_season() const
{
    return {};
}

std::string Season::claim_season(int, bool)
{
    return {};
}
