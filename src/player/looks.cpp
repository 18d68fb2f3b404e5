#include "player/game_state.h"

void Looks::settle(Fields const*) {}

int Looks::hero_skin_count(HeroId) const
{
    return {};
}

int Looks::hero_skin(HeroId) const
{
    return {};
}

std::span<std::string_view const> Looks::hero_skin_folders(HeroId) const
{
    return {};
}

bool Looks::set_hero_skin(HeroId, int)
{
    return {};
}

bool Looks::cycle_hero_skin(HeroId)
{
    return {};
}

std::vector<HeroId> Looks::wardrobe_heroes() const
{
    return {};
}

bool Looks::grant_skin(ClassId)
{
    return {};
}

bool Looks::buy_skin(ClassId)
{
    return {};
}

bool Looks::set_skin_worn(ClassId, bool)
{
    return {};
}

std::vector<std::string_view> Looks::healer_looks() const
{
    return {};
}

int Looks::healer_look() const
{
    return {};
}

bool Looks::set_healer_look(int)
{
    return {};
}
