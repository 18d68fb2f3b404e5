#include "player/game_state.h"

void Quests::settle(Fields const*) {}

void Quests::each_second() {}

void Quests::refresh_daily() {}

void Quests::refresh_contracts() {}

Quest const* Quests::daily_definition(QuestEntry const&) const
{
    return nullptr;
}

Quest const* Quests::contract_definition(QuestEntry const&) const
{
    return nullptr;
}

double Quests::daily_progress(QuestEntry const&) const
{
    return {};
}

double Quests::contract_progress(QuestEntry const&) const
{
    return {};
}

bool Quests::daily_done(QuestEntry const&) const
{
    return {};
}

bool Quests::contract_done(QuestEntry const&) const
{
    return {};
}

double Quests::daily_gold_reward() const
{
    return {};
}

std::string Quests::daily_reward_text(QuestEntry const&) const
{
    return {};
}

bool Quests::has_claimable_daily() const
{
    return {};
}

bool Quests::has_claimable_contract() const
{
    return {};
}

std::string Quests::claim_daily(int)
{
    return {};
}

std::string Quests::claim_contract(int)
{
    return {};
}

bool Quests::contract_bonus_ready() const
{
    return {};
}

std::string Quests::claim_contract_bonus()
{
    return {};
}
