// Daily quests and weekly contracts: three each, the same for everybody, counted on the lifetime statistics.
#pragma once

#include "data/quests.h"
#include "player/topic.h"

struct QuestEntry {
    QuestId id{};
    double baseline = 0; // its counter when it was drawn
    bool claimed = false;

    void fields(Fields& f)
    {
        f("id", id);
        f("baseline", baseline, at_least(0));
        f("claimed", claimed);
    }
};

struct DailyQuests {
    std::string date; // empty: none drawn yet
    std::vector<QuestEntry> quests;

    void fields(Fields& f)
    {
        f("date", date);
        f("quests", quests);
    }
};

struct WeeklyContracts {
    int week = -1; // none yet
    std::vector<QuestEntry> list;
    bool bonus = false; // taken

    void fields(Fields& f)
    {
        f("week", week, at_least(-1));
        f("list", list);
        f("bonus", bonus);
    }
};

struct QuestsGame {
    static constexpr Life LIFE = Life::lasting; // as the statistics that they are counted on
    DailyQuests daily;
    WeeklyContracts contracts;

    void fields(Fields& f)
    {
        f("daily", daily);
        f("contracts", contracts);
    }
};

class Quests : public Topic<QuestsGame> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;
    void each_second() override;

    void refresh_daily();
    void refresh_contracts();

    double progress(QuestEntry const& entry) const; // growth of its counter since the draw, up to the goal
    bool done(QuestEntry const& entry) const;
    std::string daily_reward_text(QuestEntry const& entry) const;
    bool has_claimable_daily() const;
    bool has_claimable_contract() const; // or the bonus is ready

    std::string claim_daily(int index); // what was given; empty: refused
    std::string claim_contract(int index);
    bool contract_bonus_ready() const; // all three are claimed
    std::string claim_contract_bonus();

private:
    std::string pay_contract(int shards);
};
