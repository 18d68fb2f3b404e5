#include "player/game_state.h"

void DeckWeekLasting::fields(Fields&) {}

void DeckWeeks::settle(Fields const*) {}

void DeckWeeks::rd_refresh_week() {}

bool DeckWeeks::rd_active() const
{
    return {};
}

void DeckWeeks::rd_store(Json) {}

DeckScore DeckWeeks::rd_finish()
{
    return {};
}

std::vector<int> DeckWeeks::rd_rewards_ready() const
{
    return {};
}

int DeckWeeks::claim_deck_reward(int, int, int)
{
    return {};
}
