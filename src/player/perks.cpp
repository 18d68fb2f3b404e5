#include "player/game_state.h"

void Perks::settle(Fields const*) {}

HeroTrait Perks::hero_trait(HeroId) const
{
    return {};
}

std::string Perks::hero_trait_text(HeroId) const
{
    return {};
}

bool Perks::choose_perk(HeroId, int, PerkId)
{
    return {};
}

double Perks::perk_mod(HeroId, PerkKey) const
{
    return {};
}

double Perks::synergy_mod(HeroId, PerkKey) const
{
    return {};
}

PerId<Synergy, int> Perks::synergy_counts() const
{
    return {};
}

std::vector<Synergy> Perks::synergies_woken_by(HeroId) const
{
    return {};
}

std::vector<ActiveSynergy> Perks::active_synergies() const
{
    return {};
}

int Perks::pending_perk_count(HeroId) const
{
    return {};
}

bool Perks::has_pending_perk() const
{
    return {};
}
