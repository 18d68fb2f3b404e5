/*
 * Plays the weekly challenge, the dungeon and the weekly deck run on a bare GameState and checks
 * what they cost, what they pay and what they leave of the main game. Waves and floors are not
 * fought but reported as cleared, so a result rests on the order of those calls. Time comes from
 * clocks moved by hand: anchoring a ServerClock gives it the website's time, and a tick afterwards
 * lets the state act on it. Weeks are plain numbers, and a reward is claimed under the week that
 * earned it.
 */
#include "base/date.h"
#include "tests/player/test_player.h"

#include <gtest/gtest.h>
#include <set>

namespace {

// Day 0 of the epoch was a Thursday, so day 7 * n - 3 is a Monday: n = 1 gives day 4. This is the
// first second of week 2974.
constexpr double MONDAY = (7 * 2974 - 3) * DAY_SECONDS; // 00:00 UTC

struct Playing {
    ServerClock clock;
    // Built from the clock, so the clock has to be declared first: members are initialised in the
    // order of their declaration.
    GameState state{clock, 7};

    explicit Playing(char const* record)
    {
        clock.anchor(MONDAY);
        state.load(Json::parse(record));
    }
    void at(double now)
    {
        clock.anchor(now);
        state.tick(1);
    }
};

TEST(Trial, pays_each_week_once_when_its_board_is_closed)
{
    Playing game{R"({"artifacts_unlocked": true, "shards": 3})"};
    Trial& trial = game.state.trial;
    ASSERT_TRUE(trial.start_challenge(ClassId::priest));
    game.state.waves.register_wave_cleared(1, 10, 10);
    game.state.waves.register_wave_cleared(2, 10, 10);
    // Eight days on it is the Tuesday of week 2975, but the attempt keeps its own week and only
    // reports that it is over.
    game.at(MONDAY + 8 * DAY_SECONDS);
    EXPECT_EQ(trial->challenge.week, 2974) << "the week never turns under an attempt";
    EXPECT_TRUE(trial.challenge_week_over());

    SideRunResult const result = trial.end_challenge();
    EXPECT_EQ(result.attempt, 2);
    EXPECT_GT(result.tally.sums[TallyKey::gold], 0);
    // The week could not turn while the attempt ran, so it takes a tick after end_challenge to
    // close 2974 and make its reward ready.
    game.state.tick(1);
    EXPECT_EQ(trial.trial_rewards_ready(), std::vector{2974});
    EXPECT_EQ(trial.claim_trial_reward(2974, 2, 50), 4);
    EXPECT_EQ(trial.claim_trial_reward(2974, 2, 50), 0);
    // 3 shards from the record and 4 from the first claim; the second claim of the same week added
    // nothing.
    EXPECT_EQ(game.state.purse->shards, 7);
    EXPECT_EQ(game.state.well->pearls, 50);
}

TEST(Trial, has_nothing_of_the_main_game)
{
    Playing game{R"({"divine": {"head_start": 3, "gold": 5}, "bestiary_kills": {"goblins": 100000}, "ascensions": 4,
        "relics_owned": ["staff_zeal"], "inventory": [{"uid": 4, "type": "axe", "rarity": 2}], "gold": 50})"};
    GameState& state = game.state;
    ASSERT_TRUE(state.trial.start_challenge(ClassId::bard));
    EXPECT_EQ(state.waves->wave, 1);
    EXPECT_TRUE(state.gear->inventory.empty());
    EXPECT_FALSE(state.relics.has_relic_owned(RelicId::staff_zeal));
    EXPECT_EQ(state.bestiary.bestiary_tier(FamilyId::goblins), 0);
    EXPECT_EQ(state.ascension.ascend(), 0);
    EXPECT_FALSE(state.dungeon.start_dungeon());
    EXPECT_FALSE(state.dungeon.grant_dungeon_ad_key()) << "it would be lost at the end";

    // The main game was set aside, not lost: axe, kills, ranks and gold come back, and she is a
    // priest again after an attempt as a bard.
    state.trial.end_challenge();
    EXPECT_EQ(state.gear->inventory.size(), 1u);
    EXPECT_EQ(state.bestiary.bestiary_tier(FamilyId::goblins), 3);
    EXPECT_EQ(state.divine.divine_rank(DivineId::gold), 5);
    EXPECT_EQ(state.purse->gold, 50);
    EXPECT_EQ(state.healer->healer_class, ClassId::priest);
}

TEST(TrialCards, are_dealt_without_repeats_and_raise_their_boon)
{
    Playing game{"{}"};
    GameState& state = game.state;
    ASSERT_TRUE(state.trial.start_challenge(ClassId::priest));
    int offers = 0;
    auto const heard = state.events.trial_offer_ready.connect([&] { ++offers; });
    for (int wave = 1; wave <= 100; ++wave) {
        state.waves.register_wave_cleared(wave, 1, 1);
        // A copy, because taking a card empties the offer in the state and offer[1] is still
        // needed after that.
        std::vector<BoonId> const offer = state.trial_cards->trial_offer;
        if (offer.empty())
            continue;
        EXPECT_EQ(std::set<BoonId>(offer.begin(), offer.end()).size(), 3u);
        EXPECT_TRUE(state.trial_cards.take_trial_card(offer[0]));
        EXPECT_FALSE(state.trial_cards.take_trial_card(offer[1]));
    }
    // One offer for every five waves makes 20 in 100, each answered before the next one came.
    EXPECT_EQ(offers, 20);

    for (BoonId id : all_ids<BoonId>())
        if (TrialCard const* const card = find_trial_card(id)) {
            EXPECT_DOUBLE_EQ(state.well.boon(id), trial_card_value(*card, state.trial_cards.trial_copies(id)));
        }
    state.trial.end_challenge();
    EXPECT_EQ(state.well.boon(BoonId::power), 0);
}

TEST(Dungeon, charges_its_key_with_the_first_floor_and_pays_five)
{
    Playing game{R"({"best_wave_run": 60, "wave": 58, "hold_wave": false})"};
    GameState& state = game.state;
    Dungeon& dungeon = state.dungeon;
    ASSERT_TRUE(dungeon.start_dungeon());
    EXPECT_EQ(state.waves.fight_wave(), 1);
    EXPECT_EQ(dungeon.dungeon_floor_level(1), 50);
    EXPECT_EQ(dungeon.dungeon_keys_left(), 3);
    EXPECT_FALSE(state.waves.travel_to_wave(5));

    // Floor 1 is the one being fought, so a report of floor 2 pays nothing and does not move the
    // dungeon on.
    EXPECT_FALSE(dungeon.clear_dungeon_floor(2).pearls || dungeon.clear_dungeon_floor(2).gold > 0);
    for (int floor = 1; floor <= 5; ++floor) {
        FloorReward const reward = dungeon.clear_dungeon_floor(floor);
        EXPECT_EQ(reward.finished, floor == 5);
        EXPECT_EQ(reward.shards, floor == 5 ? 1 : 0);
        EXPECT_FALSE(Dungeon::dungeon_reward_text(reward).empty());
    }
    EXPECT_FALSE(dungeon.dungeon_active());
    // Floor 1 took one of the three keys and the four floors after it took none. The fifth ended
    // the dungeon by itself, which puts the fight back at wave 58.
    EXPECT_EQ(dungeon.dungeon_keys_left(), 2);
    EXPECT_EQ(state.waves.fight_wave(), 58);

    game.clock.forget(); // the device may say any day now
    ASSERT_TRUE(dungeon.start_dungeon());
    for (int floor = 1; floor <= 5; ++floor)
        EXPECT_EQ(dungeon.clear_dungeon_floor(floor).shards, 0) << "the day's shard was paid";
    EXPECT_EQ(dungeon.dungeon_keys_left(), 1);
    game.clock.anchor(MONDAY);

    ASSERT_TRUE(dungeon.start_dungeon());
    SideRunResult const left = dungeon.end_dungeon();
    EXPECT_FALSE(left.key_spent);
    // No floor was cleared, so the key stays: 1 before and 1 after. The next day fills them up to
    // 3 again.
    EXPECT_EQ(dungeon.dungeon_keys_left(), 1);
    game.at(MONDAY + DAY_SECONDS);
    EXPECT_EQ(dungeon.dungeon_keys_left(), 3);
}

TEST(SideRuns, that_begin_without_a_connection_are_of_the_week_that_the_website_names)
{
    // With 30 days added the device stands 37 days after MONDAY, in week 2979, while the website
    // will name 2975.
    for (double const device_is_ahead : {0.0, 30 * DAY_SECONDS}) { // a wrong date loses nothing either
        DeviceClock device;
        device.set(MONDAY + 6 * DAY_SECONDS);
        ServerClock clock{device};
        GameState state{clock, 7};
        state.load(
            Json::parse(R"({"artifacts_unlocked": true, "challenge": {"week": "W2974", "best": 20, "format": 9}})"));
        device.set(MONDAY + 7 * DAY_SECONDS + device_is_ahead);
        ASSERT_TRUE(state.trial.start_challenge(ClassId::priest));
        ChallengeRule const rule = state.trial.challenge_rule_id();
        EXPECT_EQ(rule, challenge_rule_of_week(current_week_number(clock)).id);
        state.waves.register_wave_cleared(3, 0, 0);
        state.deck_week.rd_start(ClassId::priest);

        clock.anchor(MONDAY + 7 * DAY_SECONDS);
        state.tick(1);
        EXPECT_FALSE(state.trial.challenge_week_over());
        EXPECT_EQ(state.trial.challenge_rule_id(), rule);
        state.trial.end_challenge();
        state.tick(1);
        EXPECT_EQ(state.trial->challenge.week, 2975);
        // The saved best of 20 belongs to week 2974 and waits as its reward; 2975 begins without a
        // record, so the 3 of this attempt is its best.
        EXPECT_EQ(state.trial->challenge.best, 3);
        EXPECT_EQ(state.trial.trial_rewards_ready(), std::vector{2974});
        EXPECT_TRUE(state.deck_week.rd_active());
        EXPECT_EQ(state.deck_week->rd_run.week, 2975);
    }
}

TEST(Trial, waits_without_a_connection_until_the_website_tells_whether_its_week_is_over)
{
    for (bool const is_over : {false, true}) {
        DeviceClock device;
        device.set(MONDAY);
        ServerClock clock{device};
        GameState state{clock, 7};
        state.load(Json::parse(R"({"wave": 9})"));
        ASSERT_TRUE(state.trial.start_challenge(ClassId::priest));
        ASSERT_TRUE(state.trial.pause_challenge());
        device.set(MONDAY + 7 * DAY_SECONDS);
        EXPECT_FALSE(state.trial.resume_challenge());
        EXPECT_TRUE(state.trial.trial_waits());

        clock.anchor(is_over ? MONDAY + 7 * DAY_SECONDS : MONDAY);
        // Resuming must answer the opposite of is_over. Either way the attempt waits no longer: it
        // runs again, or it is gone with its week.
        EXPECT_NE(state.trial.resume_challenge(), is_over);
        EXPECT_FALSE(state.trial.trial_waits());
    }
}

TEST(DeckWeeks, count_an_open_run_when_the_week_ends)
{
    Playing game{R"({"artifacts_unlocked": true})"};
    DeckWeeks& weeks = game.state.deck_week;
    weeks.rd_start(ClassId::dragon);
    EXPECT_EQ(weeks->rd_run.healer_class, ClassId::priest) << "she is no dragon yet";
    weeks.rd_move([](DeckRun& run) {
        run.floor = 3;
        run.node = 0;
        run.phase = DeckPhase::map;
        return true;
    });

    GameState other{game.clock, 7};
    other.load(Json::parse(game.state.record()));
    EXPECT_EQ(other.deck_week->rd_run.floor, 3);

    game.at(MONDAY + 7 * DAY_SECONDS);
    EXPECT_FALSE(weeks.rd_active()) << "last week's run counts there and is gone";
    EXPECT_EQ(weeks.rd_rewards_ready(), std::vector{2974});
    EXPECT_EQ(weeks.claim_deck_reward(2974, 1, 9), 60);
    EXPECT_EQ(weeks.claim_deck_reward(2974, 1, 9), 0);
}

} // namespace
