// What quests, the calendar, the season and the weekly boards give, and when.
#include "base/date.h"
#include "data/achievements.h"
#include "data/login.h"
#include "data/quests.h"
#include "data/seasons.h"
#include "data/trial.h"

#include <gtest/gtest.h>

#include <set>

using K = RewardKind;

TEST(Quests, everybody_finds_the_same_three)
{
    // These may never change: a player who updates the game in the middle of a day would lose the quests begun.
    using enum QuestId;
    // Arrays are compared place by place, so the order counts as well as the choice. A change to
    // the draw or to the quest lists may show up here first.
    EXPECT_EQ(draw_daily_quests("2026-10-05"), (std::array{loot, healing, crits}));
    EXPECT_EQ(draw_contracts(2962), (std::array{w_waves, w_interrupts, w_signatures}));

    std::set<QuestId> daily, weekly;
    // Beginning at 10 keeps the day at two digits. The days from 32 on are no real dates, so the
    // draw must work from the text without refusing it.
    for (int day = 10; day < 60; ++day) {
        auto const drawn = draw_daily_quests("2026-10-" + std::to_string(day));
        // A set drops duplicates; if it still has the full size, no quest was drawn twice on that
        // day.
        EXPECT_EQ(std::set(drawn.begin(), drawn.end()).size(), DAILY_COUNT);
        daily.insert(drawn.begin(), drawn.end());

        auto const contracts = draw_contracts(2950 + day);
        EXPECT_EQ(std::set(contracts.begin(), contracts.end()).size(), WEEKLY_CONTRACTS);
        weekly.insert(contracts.begin(), contracts.end());
    }
    EXPECT_EQ(daily.size(), daily_quests().size()); // all have their turn, and none of the other kind
    EXPECT_EQ(weekly.size(), weekly_contracts().size());
    // Equal sizes alone could hide a quest that took the place of another, so one of each kind is
    // asked for by name.
    EXPECT_TRUE(weekly.contains(QuestId::w_fusions) && !weekly.contains(QuestId::taps));
}

TEST(Login, every_fourth_cycle_ends_with_a_legendary_weapon)
{
    // Both arguments count from 0: day 6 closes a cycle, and cycle 3 is the fourth. Its weapon is
    // of rarity 3, those of cycles 2 and 4 of rarity 2.
    EXPECT_EQ(login_day_reward(0, 0), (Reward{K::gold, 5}));
    EXPECT_EQ(login_day_reward(3, 3), (Reward{K::shards, 1}));
    EXPECT_EQ(login_day_reward(6, 2), (Reward{K::weapon, 2}));
    EXPECT_EQ(login_day_reward(6, 3), (Reward{K::weapon, 3}));
    EXPECT_EQ(login_day_reward(6, 4), (Reward{K::weapon, 2}));
    // Day 9 lies past the closing day and is treated like it; cycle 7 is the eighth, again a
    // fourth one.
    EXPECT_EQ(login_day_reward(9, 7), (Reward{K::weapon, 3}));
}

TEST(Season, rewards_of_the_tiers)
{
    constexpr ClassId SKIN = ClassId::weaver;
    struct Case {
        int tier;
        bool premium;
        Reward reward;
    };
    // The premium samples fit a round of three, gold, pearls, shards: tier 29 pays what tier 2
    // does. Tier 30 would be shards by that count, but gives the skin.
    constexpr Case CASES[] = {
        {1, false, {K::gold, 4}},    {5, false, {K::shards, 1}},     {30, false, {K::shards, 1}},
        {1, true, {K::gold, 8}},     {2, true, {K::pearls, 20}},     {3, true, {K::shards, 1}},
        {29, true, {K::pearls, 20}}, {30, true, {K::skin, 1, SKIN}},
    };
    for (Case const& c : CASES)
        EXPECT_EQ(season_tier_reward(c.tier, c.premium, SKIN), c.reward) << c.tier << c.premium;
    // Without a class there is no skin to give, and 100 pearls take its place.
    EXPECT_EQ(season_tier_reward(30, true, ClassId::none), (Reward{K::pearls, 100}));
}

TEST(Season, skins_go_round)
{
    struct Case {
        char const* season;
        ClassId skin;
    };
    // The round is counted in months from 2026-10. 16 months later, in 2028-02, templar is back;
    // months before the start count backwards, so the remainder of a negative distance must be
    // brought into range. A text that is not wholly a year and a month falls back to templar:
    // reading only the front of "2026-11-01" would give chronomancer.
    constexpr Case CASES[] = {
        {"2026-10", ClassId::templar}, {"2026-11", ClassId::chronomancer}, {"2026-12", ClassId::weaver},
        {"2028-02", ClassId::templar}, {"2026-09", ClassId::hemomancer},   {"1999-01", ClassId::alchemist},
        {"", ClassId::templar},        {"2026", ClassId::templar},         {"2026-11-01", ClassId::templar},
        {"2026-1x", ClassId::templar},
    };
    for (Case const& c : CASES)
        EXPECT_EQ(season_skin_class(c.season), c.skin) << c.season;
}

TEST(Season, titles)
{
    // French shortens "de" to "d'" before a vowel, so avril and août differ from décembre.
    EXPECT_EQ(season_title(4), "Saison d'avril");
    EXPECT_EQ(season_title(8), "Saison d'août");
    EXPECT_EQ(season_title(12), "Saison de décembre");
}

TEST(Trial, places_on_the_board)
{
    struct Case {
        int rank, players, shards;
    };
    // The tenth is rounded up: of 35 players four places earn 2 shards, of 30 only three, so place
    // 4 drops to 1. The first three places keep their own sums even in a field of one or two.
    constexpr Case CASES[] = {
        {1, 1, 5},  {2, 2, 4},   {3, 1000, 3}, {4, 40, 2},   {5, 40, 1}, {4, 35, 2},
        {4, 30, 1}, {0, 100, 1}, {10, 100, 2}, {11, 100, 1}, {7, 70, 2}, {8, 70, 1},
    };
    for (Case const& c : CASES)
        EXPECT_EQ(trial_rank_reward(c.rank, c.players), c.shards) << c.rank << " of " << c.players;
}

TEST(Trial, enemies_grow_slower_than_the_waves)
{
    // The level trails by 9 at wave 20 and by 17 at wave 50, but only by 15 at wave 100.
    constexpr std::pair<int, int> LEVELS[] = {{1, 1}, {2, 1}, {3, 2}, {5, 3}, {10, 5}, {20, 11}, {50, 33}, {100, 85}};
    for (auto [wave, level] : LEVELS)
        EXPECT_EQ(trial_fight_level(wave), level) << wave;
}

TEST(Achievements, thirty_four_titles)
{
    int titles = 0;
    for (Achievement const& achievement : achievements()) {
        titles += achievement.title;
        // An achievement with neither a counter nor a computed figure would have nothing to
        // measure.
        EXPECT_TRUE(achievement.stat.counter != StatId::none || achievement.stat.computed != ComputedStat::none);
    }
    // Counted by hand: whoever adds or removes a title must change this number too.
    EXPECT_EQ(titles, 34);
}
