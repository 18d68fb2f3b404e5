#include "player/game_state.h"

double Divine::party_boost(DivineId) const
{
    return {};
}

int Divine::divine_cost(DivineId) const
{
    return {};
}

int Divine::divine_max(DivineId) const
{
    return {};
}

bool Divine::is_divine_maxed(DivineId) const
{
    return {};
}

int Divine::eternal_ranks_missing() const
{
    return {};
}

std::string Divine::divine_desc(DivineId) const
{
    return {};
}

bool Divine::buy_divine(DivineId)
{
    return {};
}

int Divine::divine_refund() const
{
    return {};
}

int Divine::refund_divine()
{
    return {};
}
