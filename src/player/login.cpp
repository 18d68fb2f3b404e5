#include "player/game_state.h"

void LoginCalendar::fields(Fields&) {}

bool Login::login_claimable() const
{
    return {};
}

Reward Login::login_reward(int) const
{
    return {};
}

std::string Login::login_reward_text(int) const
{
    return {};
}

std::string Login::login_tile_text(int) const
{
    return {};
}

LoginGift Login::claim_login()
{
    return {};
}

void Login::mark_login_prompted() {}
