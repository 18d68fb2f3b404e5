// The month's season: a track of tiers, free and premium, climbed with quests and achievements.
#pragma once

#include "data/seasons.h"
#include "player/topic.h"

struct SeasonRecord {
    std::string id; // the month, "2026-10"
    int points = 0;
    bool premium = false;
    std::vector<int> free; // claimed tiers of either track
    std::vector<int> paid;
    IdList<AchievementId> achievements; // that gave points this month
    std::string daily_date;             // of the quests counted in daily_count
    int daily_count = 0;

    void fields(Fields& f);
};

struct SeasonKept {
    static constexpr Life LIFE = Life::kept;
    SeasonRecord season;

    void fields(Fields& f) { f("season", season); }
};

class Season : public Topic<SeasonKept> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;
    void each_second() override { refresh_season(); }

    void refresh_season(); // begins the month's record
    static std::string current_season_id(ServerClock const& clock);
    static std::string season_label(ServerClock const& clock);
    ClassId season_skin_class() const; // whose skin the last tier gives

    bool season_premium() const;                 // the pass was bought this month
    void honour_pass(std::string const& season); // bought in another game of this player
    bool activate_season_premium(); // refused until the clock is known, so that a bought pass is never lost
    void add_season_points(int amount);
    void add_achievement_points(AchievementId id); // once a month for each
    void count_daily_point();                      // at most three a day

    int season_tier() const;
    Reward season_reward(int tier, bool premium) const;
    std::string season_reward_text(int tier, bool premium) const;
    bool season_claimed(int tier, bool premium) const;
    bool season_claimable(int tier, bool premium) const;
    bool has_claimable_season() const;
    std::string claim_season(int tier, bool premium); // what was given; empty: refused
};
