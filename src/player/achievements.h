// Achievements with their rewards and titles, casts by spell, and what the player's profile shows.
#pragma once

#include "data/achievements.h"
#include "player/topic.h"

#include <utility>

struct FavoriteSpell {
    SpellId spell{}; // none: nothing was cast
    int casts = 0;
};

// How often each spell was cast, in the order of the first casts: it decides ties.
class CastCounts {
public:
    int operator[](SpellId id) const { return counts_[id]; }
    void add(SpellId id, int amount = 1);
    FavoriteSpell favorite() const;
    bool empty() const { return order_.empty(); }
    bool operator==(CastCounts const&) const = default;

    void fields(Fields& f);

private:
    IdList<SpellId> order_;
    PerId<SpellId, int> counts_;
};

struct AchievementsRun {
    static constexpr Life LIFE = Life::run;
    CastCounts run_spell_casts;

    void fields(Fields& f) { f("run_spell_casts", run_spell_casts); }
};

struct AchievementsGame {
    static constexpr Life LIFE = Life::game;
    IdList<AchievementId> achievements_claimed;
    AchievementId player_title{};
    CastCounts spell_casts;

    void fields(Fields& f)
    {
        f("achievements_claimed", achievements_claimed);
        f("player_title", player_title);
        f("spell_casts", spell_casts);
    }
};

struct AchievementReward { // both 0: refused
    int shards = 0;
    int pearls = 0;
};

class Achievements : public Topic<AchievementsRun, AchievementsGame> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;

    double achievement_value(Achievement const& achievement) const; // counter or computed value
    bool achievement_done(Achievement const& achievement) const;
    bool achievement_claimed(AchievementId id) const { return data().achievements_claimed.has(id); }
    bool has_claimable_achievement() const;
    AchievementReward claim_achievement(AchievementId id);

    bool title_unlocked(AchievementId id) const; // none is always free
    std::vector<AchievementId> titles_unlocked() const;
    bool set_player_title(AchievementId id);

    void note_cast(SpellId id);
    FavoriteSpell favorite_spell() const;
    double overheal_share() const; // of all healing

    void note_friends(int count);
    void note_gift_sent();
    int claim_friend_gifts(int count); // shards gained
    void note_raid_won(int fighters_alive);
};
