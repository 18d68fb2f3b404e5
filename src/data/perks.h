// What makes the companions differ as they grow: perks, chosen for free at two levels, and synergies, which wake when
// enough members of the party share an origin or a role.
#pragma once

#include "data/table.h"

// One of the two offers of a tier.
struct HeroPerk {
    HeroId hero{};
    int tier = 0; // 0 or 1
    PerkId id{};
    Text name{};
    PerkKey key{}; // what it adds to
    double value = 0;
    Text desc{};
};

inline constexpr int PERK_LEVELS[] = {10, 25}; // hero levels at which the tiers open

HeroPerk const* find_perk(HeroId hero, PerkId id);            // null: not hers
std::span<HeroPerk const> perk_offers(HeroId hero, int tier); // two; none for the healer

struct SynergyDef {
    struct Tier {
        int members = 0;
        double value = 0; // alone, not on top of the tier before
    };

    Synergy id{};
    Text name{};
    bool is_origin = false; // wakes for the whole party, a role only for those who have it
    PerkKey stat{};
    std::array<Tier, 2> tiers{};
    Text desc{}; // with the value as a percentage
};

std::span<SynergyDef const> synergies(); // as every list shows them
SynergyDef const* find_synergy(Synergy id);
Synergy healer_origin(ClassId healer_class);
double synergy_value(Synergy id, int members); // 0: asleep
int synergy_next(Synergy id, int members);     // members that the next tier needs; 0: there is none
