#include "player/game_state.h"

void Build::fields(Fields&) {}

void BuildsGame::fields(Fields&) {}

std::span<Build const, BUILD_SLOTS> Builds::build_slots() const
{
    return data().builds[state_.healer->healer_class];
}

bool Builds::builds_available() const
{
    return {};
}

bool Builds::save_build(int)
{
    return {};
}

void Builds::rename_build(int, std::string const&) {}

BuildReport Builds::load_build(int)
{
    return {};
}

std::string Builds::build_summary(Build const&) const
{
    return {};
}
