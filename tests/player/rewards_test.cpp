/*
 * Checks everything that pays a player over time: quests, the login calendar, the well, the shop's
 * starter pack, the season and achievements. Most tests set a ServerClock to a known moment, load
 * a record and move the clock on, with a tick so that the state notices a new day, week or month.
 * A clock that has been told to forget stands for a game that knows only the device's time.
 * Rewards are claimed twice where they must be paid only once.
 */
#include "base/date.h"
#include "data/achievements.h"
#include "data/pearls.h"
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

namespace {

// Day 0 of Unix time was a Thursday, so day -3 was a Monday, and so is every 7 * n - 3. Here that
// is day 20815, 2026-12-28. The 2974 is also the number that wish_week holds for this week.
constexpr double MONDAY = (7 * 2974 - 3) * DAY_SECONDS; // 00:00 UTC

// A game with its own clock. The clock is declared first because the state is built on it, and it
// is anchored before the record is loaded, so loading already knows the time.
struct Playing {
    ServerClock clock;
    GameState state{clock, 7};

    explicit Playing(char const* record = "{}", double now = MONDAY)
    {
        clock.anchor(now);
        state.load(Json::parse(record));
    }
    // The tick is needed: setting the clock alone does not draw new quests or turn the season.
    void at(double now)
    {
        clock.anchor(now);
        state.tick(1);
    }
};

TEST(Quests, are_paid_once_and_turn_with_the_websites_day)
{
    Playing game{R"({"best_wave_run": 30})"};
    GameState& state = game.state;
    ASSERT_EQ(state.quests->daily.quests.size(), 3u);
    EXPECT_TRUE(state.quests.claim_daily(0).empty()) << "nothing was done";

    QuestEntry const quest = state.quests->daily.quests[0];
    // Whichever quest was drawn, raising its own counter by its goal completes it.
    state.stats.add(find_quest(quest.id)->stat, find_quest(quest.id)->goal);
    EXPECT_FALSE(state.quests.claim_daily(0).empty());
    EXPECT_TRUE(state.quests.claim_daily(0).empty());
    // An index past the last quest gives an empty reward, just like a quest already claimed.
    EXPECT_TRUE(state.quests.claim_daily(7).empty());
    EXPECT_EQ(state.season->season.points, 1);

    std::string const drawn = state.record();
    game.clock.forget(); // a device clock that runs ahead changes nothing
    state.tick(1);
    EXPECT_EQ(state.quests->daily.quests[0].claimed, true);
    game.at(MONDAY + DAY_SECONDS);
    EXPECT_FALSE(state.quests->daily.quests[0].claimed);
    EXPECT_EQ(state.quests->daily.date, "2026-12-29");
}

TEST(Quests, count_what_a_challenge_does_after_midnight)
{
    Playing game;
    GameState& state = game.state;
    ASSERT_TRUE(state.trial.start_challenge(ClassId::priest));
    game.at(MONDAY + DAY_SECONDS);
    QuestEntry const drawn = state.quests->daily.quests[0];
    state.stats.add(find_quest(drawn.id)->stat, find_quest(drawn.id)->goal);
    // The quest was drawn and fulfilled inside the challenge, so its progress has to survive the
    // return to the main game.
    state.trial.end_challenge();
    state.tick(1);
    EXPECT_FALSE(state.quests.claim_daily(0).empty());
}

TEST(Quests, one_that_is_gone_makes_room_and_leaves_the_others)
{
    Playing game;
    GameState& state = game.state;
    QuestEntry const kept = state.quests->daily.quests[0];
    state.stats.add(find_quest(kept.id)->stat, find_quest(kept.id)->goal);
    ASSERT_FALSE(state.quests.claim_daily(0).empty());

    std::string record = state.record();
    std::string const gone{to_text(state.quests->daily.quests[1].id)};
    // Swaps the quoted id, hence two characters more than its length, for one that no quest has.
    // Loading must draw a new quest for that place and leave the claimed one as it was.
    record.replace(record.find('"' + gone + '"'), gone.size() + 2, "\"of_last_year\"");
    state.load(Json::parse(record));
    ASSERT_EQ(state.quests->daily.quests.size(), 3u);
    EXPECT_EQ(state.quests->daily.quests[0].id, kept.id);
    EXPECT_TRUE(state.quests->daily.quests[0].claimed);
}

TEST(Login, gives_one_gift_a_day_and_misses_none)
{
    // Days count from 0, so day 6 is the seventh gift, and cycle 3 is the fourth week. The last
    // claim was eight days before MONDAY, yet the calendar goes on where it stood.
    Playing game{R"({"login_calendar": {"day": 6, "cycle": 3, "last": "2026-12-20", "total": 27}})"};
    Login& login = game.state.login;
    LoginGift const gift = login.claim_login();
    EXPECT_EQ(gift.item.rarity, 3) << "the fourth week ends with a legendary weapon";
    EXPECT_EQ(game.state.gear->inventory.size(), 1u);
    EXPECT_EQ(login->login_calendar.day, 0);
    EXPECT_EQ(login->login_calendar.cycle, 4);
    EXPECT_TRUE(login.claim_login().text.empty());

    game.at(MONDAY + 3 * DAY_SECONDS);
    EXPECT_TRUE(login.login_claimable());
    game.clock.forget();
    EXPECT_FALSE(login.login_claimable()) << "only the website's day counts";
}

TEST(Well, a_legendary_artifact_comes_at_the_fiftieth_wish)
{
    Playing game{
        R"({"artifacts_unlocked": true, "pearls": 70, "wishes_since_legendary": 49, "artifacts": {"loot": 5}})"};
    Well& well = game.state.well;
    // The price rises with each wish of the week, and 30 + 40 uses up the 70 pearls exactly.
    EXPECT_EQ(well.wishes_affordable(), 2); // 30, then 40
    WishResult const wish = well.make_wish();
    // With 49 wishes since the last legendary one, this is the fiftieth and is sure to be of the
    // highest tier; the count then starts again at 0.
    EXPECT_EQ(wish.tier, 2);
    EXPECT_TRUE(wish.is_new);
    EXPECT_EQ(wish.cost, 30);
    EXPECT_EQ(well.wish_cost(), 40);
    EXPECT_EQ(well->wishes_since_legendary, 0);
    EXPECT_DOUBLE_EQ(well.artifact_value(BoonId::loot), 0.35);

    game.state.random.script({0.0, 0.0}); // the first rare one, which has all its stars
    EXPECT_EQ(well.make_wish().refund, 5);
    // 70 - 30 - 40 + 5 leaves 5 pearls.
    EXPECT_FALSE(well.can_wish());
    game.at(MONDAY + 7 * DAY_SECONDS);
    // A new week takes the price back to its start.
    EXPECT_EQ(well.wish_cost(), 30);

    GameState again{game.clock};
    again.load(Json::parse(game.state.record()));
    EXPECT_EQ(again.well.artifact_stars(wish.id), 0);
}

TEST(Well, keeps_pearls_until_it_opens)
{
    Playing game{R"({"shards": 100})"};
    // While the well is closed, the call reports 0 pearls but still keeps the 12. Opening it adds
    // 300: 12 + 300 = 312.
    EXPECT_EQ(game.state.well.add_pearls(12), 0);
    EXPECT_TRUE(game.state.well.unlock_artifacts());
    EXPECT_EQ(game.state.well->pearls, 312);
    EXPECT_FALSE(game.state.well.unlock_artifacts());
}

TEST(Well, pays_the_first_raid_that_was_won_on_each_day)
{
    // The day is that of the win: a minute before and a minute after midnight are two days and
    // both pay, while an hour after midnight is the second win of its day.
    Playing game{R"({"artifacts_unlocked": true})"};
    for (auto const& [won_at, pearls] : {std::pair{MONDAY - 60, 10}, {MONDAY + 60, 10}, {MONDAY + 3600, 0}})
        EXPECT_EQ(game.state.well.claim_raid_pearls(won_at), pearls) << won_at - MONDAY;
}

TEST(Well, wishes_are_dear_for_their_own_week_only)
{
    // Week 3000 is 26 weeks after the one that MONDAY lies in. The seven wishes count against that
    // week alone, so in a known other week the price is the base one.
    constexpr char const* AHEAD = R"({"artifacts_unlocked": true, "wish_week": 3000, "wishes_this_week": 7})";
    Playing game{AHEAD}; // made while the device's clock was half a year ahead
    EXPECT_EQ(game.state.well.wish_cost(), WISH_COST);
    game.clock.forget();
    EXPECT_GT(game.state.well.wish_cost(), WISH_COST) << "a device's clock makes nothing cheaper";

    // This is the current week, so the huge count does apply. A price that overflowed to something
    // small or negative would let five pearls buy a wish.
    Playing broken{R"({"artifacts_unlocked": true, "wish_week": 2974, "wishes_this_week": 1e300, "pearls": 5})"};
    EXPECT_FALSE(broken.state.well.can_wish());
}

TEST(Shop, the_first_known_time_corrects_when_a_game_began)
{
    for (double const wrong_by : {-400 * DAY_SECONDS, 400 * DAY_SECONDS}) {
        DeviceClock device;
        device.set(MONDAY + wrong_by);
        ServerClock clock{device};
        GameState state{clock};
        state.shop.stamp_start();
        GameState later{clock};
        // Loaded from a record, so the game must still know after a restart that its start was
        // stamped with an unconfirmed time.
        later.load(Json::parse(state.record()));
        clock.anchor(MONDAY);
        later.tick(1);
        // Off by 400 days either way, the start moves to the first known time. The pack is then
        // open two days later and closed after four.
        EXPECT_EQ(later.shop->started_at, MONDAY);
        clock.anchor(MONDAY + 2 * DAY_SECONDS);
        later.tick(1);
        EXPECT_TRUE(later.shop.starter_pack_open());
        // No tick here: whether the pack is open follows from the clock at the moment of asking.
        clock.anchor(MONDAY + 4 * DAY_SECONDS);
        EXPECT_FALSE(later.shop.starter_pack_open());
    }
}

TEST(Season, turns_with_the_month_and_keeps_its_pass)
{
    Playing game{R"({"season": {"id": "2026-12", "points": 90, "free": [1, 1, 99, "x"], "premium": true}})"};
    Season& season = game.state.season;
    // The list is tidied on loading: the repeated 1, the 99 that is no tier and the text are
    // dropped.
    EXPECT_EQ(season->season.free, std::vector{1});
    EXPECT_EQ(season.season_tier(), 30);
    EXPECT_EQ(game.state.settings.max_speed(), 3);
    EXPECT_TRUE(season.claim_season(1, false).empty());
    EXPECT_FALSE(season.claim_season(30, true).empty());
    EXPECT_TRUE(game.state.looks.skin_owned(season.season_skin_class()));

    // A week after December 28 is January 4. The pass was bought for the old season and ends with
    // it.
    game.at(MONDAY + 7 * DAY_SECONDS);
    EXPECT_EQ(season->season.id, "2027-01");
    EXPECT_FALSE(season.season_premium());
}

TEST(Achievements, pay_once_and_open_their_titles)
{
    Playing game;
    GameState& state = game.state;
    // Several achievements may share a counter, so each goal is raised to in turn. Those without a
    // counter can't be fulfilled this way.
    for (Achievement const& achievement : achievements())
        if (achievement.stat.counter != StatId::none)
            state.stats.raise(achievement.stat.counter, achievement.goal);

    int shards = 0;
    for (Achievement const& achievement : achievements()) {
        SCOPED_TRACE(to_text(achievement.id));
        AchievementReward const paid = state.achievements.claim_achievement(achievement.id);
        // An achievement with a counter must pay something. One without may pay nothing, but if it
        // pays, shards have to be part of it.
        EXPECT_EQ(paid.shards + paid.pearls > 0, achievement.stat.counter != StatId::none || paid.shards > 0);
        shards += paid.shards;
        EXPECT_EQ(state.achievements.claim_achievement(achievement.id).shards, 0);
    }
    EXPECT_EQ(state.purse->shards, shards);
    EXPECT_TRUE(state.achievements.set_player_title(state.achievements.titles_unlocked().front()));
    EXPECT_FALSE(state.achievements.set_player_title(AchievementId::ascend_10));
}

} // namespace
