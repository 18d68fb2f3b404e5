// What makes heroes differ: traits, the perks chosen for them, and what companions of one kind share.
#pragma once

#include "data/perks.h"
#include "player/topic.h"

struct PerksRun {
    static constexpr Life LIFE = Life::run;
    PerId<HeroId, std::array<PerkId, std::size(PERK_LEVELS)>> hero_perks; // none: not chosen

    void fields(Fields& f) { f("hero_perks", hero_perks); }
};

struct ActiveSynergy {
    Synergy type{};
    int members = 0;
    double value = 0;
};

class Perks : public Topic<PerksRun> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;

    HeroTrait hero_trait(HeroId hero) const;
    std::string hero_trait_text(HeroId hero) const;
    PerkId hero_perk(HeroId hero, int tier) const { return data().hero_perks[hero][static_cast<std::size_t>(tier)]; }
    bool choose_perk(HeroId hero, int tier, PerkId perk); // free, at any time

    double perk_mod(HeroId hero, PerkKey key) const;    // perks and synergies together
    double synergy_mod(HeroId hero, PerkKey key) const; // only what the party shares; 0 for a raid healer
    PerId<Synergy, int> synergy_counts() const;         // the healer counts for her class's origin
    std::vector<Synergy> synergies_woken_by(HeroId benched) const;
    std::vector<ActiveSynergy> active_synergies() const;

    int pending_perk_count(HeroId hero) const; // tiers that are open and not chosen
    bool has_pending_perk() const;

private:
    PerId<HeroId, PerId<PerkKey, Remembered<double>>> mods_;
};
