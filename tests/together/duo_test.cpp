/*
 * Lets two friends invite, join, fight, get paid and keep a streak, against a website that answers
 * in the same process. A call on a player sends a request and its answer arrives while pass lets
 * time run, so a pass or refresh stands between an action and the check of what the website made
 * of it. Where the fight itself does not matter, a signed result is handed to the website in its
 * place. The last test needs no website and checks the arithmetic of the streak alone.
 */
#include "base/date.h"
#include "site/duos.h"
#include "tests/together/world.h"

namespace {

using State = RaidClient::State;
using Heard = std::vector<std::string>;

constexpr int THURSDAY = 20818; // 31 December 2026

// Two friends
struct DuoNight : World {
    Gamer& zoe = add("Zoé");
    Gamer& ali = add("Ali", ClassId::druid);

    // Leaves two friends whom the website knows. Ali's request comes second and so is the yes to
    // Zoé's; nobody has to call accept.
    DuoNight()
    {
        for (Gamer* gamer : {&zoe, &ali}) {
            gamer->fight.start();
            gamer->duo.invite({"nobody yet"}); // tells the website who plays
        }
        pass(0.2);
        zoe.friends.ask_friend({.token = token(ali)});
        pass(0.1);
        ali.friends.ask_friend({.token = token(zoe)});
        pass(0.1);
        // What they heard while becoming friends is dropped, so a test can compare the whole list.
        zoe.heard.clear();
        ali.heard.clear();
        refresh();
    }
    static SpeakerToken token(Gamer const& gamer) { return speaker_token(gamer.profile->player_id, "raid"); }
    // Refreshing the friends brings the duo state too: tests read invites, the streak and the best
    // partner after it.
    void refresh()
    {
        zoe.friends.refresh();
        ali.friends.refresh();
        pass(0.2);
    }
    void meet() // in the waiting room
    {
        zoe.duo.invite(token(ali));
        pass(0.5);
        // The invite reaches Ali with this refresh; at(0) throws if her list is still empty.
        ali.friends.refresh();
        pass(0.1);
        ali.duo.join(ali.duo.state()->invites.at(0).duo);
        pass(0.5);
    }
    void begin()
    {
        meet();
        zoe.raid.start();
        pass(0.2);
        ali.raid.ready();
        pass(0.5);
    }
    // Goes straight to the website and checks that it accepts the report. The players see the
    // outcome after their next refresh.
    void tell(int duo, double seconds) // how a run ended, as the raid server does
    {
        std::string const path = "/api/duos/" + std::to_string(duo) + "/result";
        // The signature covers path, time and body, so time and body are made once and the same
        // strings are signed and sent.
        std::string const time = std::to_string(static_cast<long long>(clock.unix_seconds()));
        RaidReport const result{.held = true, .duo = true, .seconds = seconds, .stage = 5};
        std::string const body =
            json_of(RaidResultPost{.raid = raid_of_duo(duo), .result = result, .finished_at = clock.unix_seconds()});
        EXPECT_EQ(
            site.answer({.method = HttpMethod::post,
                         .address = path,
                         .headers =
                             {{"X-Raid-Timestamp", time},
                              {"X-Raid-Signature", raid_call_signature(path, time, body, "raid")}},
                         .body = body})
                .status,
            200);
    }
    // Zoé opens a room that Ali never enters; the reported seconds stand in for the fight. The
    // room must be known before tell, since value() throws without one.
    void play(double seconds) // without the fight
    {
        zoe.duo.invite(token(ali));
        pass(0.3);
        zoe.friends.refresh();
        pass(0.1);
        tell(zoe.duo.state()->hosting.value().duo, seconds);
        zoe.raid.leave();
        refresh();
        pass(0.3); // what is due is claimed
    }
};

TEST(Duo, two_friends_fight_and_may_come_back)
{
    DuoNight night;
    Gamer& zoe = night.zoe;
    Gamer& ali = night.ali;
    night.begin();
    ASSERT_EQ(ali.raid.state(), State::fighting);
    EXPECT_TRUE(ali.fight.duo_active());
    EXPECT_EQ(ali.fight.healers[0].allowed_spells.size(), 5u);
    EXPECT_EQ(zoe.heard, (Heard{"Ali", "started"}));

    ali.raid.leave();
    night.pass(1);
    ali.profile.edit().raid_class = ClassId::bard; // her seat keeps the druid
    // The invite still stands while the fight runs, which is how she finds the way back to her
    // seat.
    ali.friends.refresh();
    night.pass(0.1);
    ali.duo.join(ali.duo.state()->invites.at(0).duo);
    night.pass(0.5);
    ASSERT_EQ(ali.raid.state(), State::fighting);
    EXPECT_EQ(ali.fight.healers[0].loadout->healer->healer_class, ClassId::druid);

    // From here time alone carries the fight to its end. The result must have reached the website
    // before the refresh below can show it.
    while (zoe.raid.state() != State::away)
        night.pass(1);
    night.pass(0.5);
    night.refresh();
    ASSERT_TRUE(zoe.duo.state()->best);
    EXPECT_EQ(zoe.duo.state()->best->name, "Ali");
    EXPECT_TRUE(ali.duo.state()->invites.empty());
    EXPECT_FALSE(zoe.duo.state()->hosting);
    zoe.duo.look_at_board(true);
    night.pass(0.1);
    ASSERT_TRUE(zoe.duo.board());
    // The board names the host first, then her guest.
    EXPECT_EQ(zoe.duo.board()->top.at(0).names, (Heard{"Zoé", "Ali"}));
}

// Ali calls first and Zoé second. The later room stays and the older one is given up, so Ali holds
// one invite and hosts nothing.
TEST(Duo, of_two_who_call_each_other_has_one_room)
{
    DuoNight night;
    night.ali.duo.invite(DuoNight::token(night.zoe));
    night.pass(0.3);
    night.zoe.duo.invite(DuoNight::token(night.ali));
    night.pass(0.3);
    night.refresh();
    EXPECT_TRUE(night.zoe.duo.state()->invites.empty());
    EXPECT_FALSE(night.ali.duo.state()->hosting);
    ASSERT_EQ(night.ali.duo.state()->invites.size(), 1u);
    // Ending the room that stayed must not bring back the invite to the older one.
    night.tell(night.ali.duo.state()->invites[0].duo, 60);
    night.refresh();
    EXPECT_TRUE(night.zoe.duo.state()->invites.empty()) << "the older room is over, too";
}

TEST(Duo, has_the_rule_of_the_new_day_soon_after_midnight)
{
    DuoNight night;
    night.clock.advance(DAY_SECONDS - 20);
    night.refresh();
    DuoRuleId const before = night.zoe.duo.state()->rule;
    // No refresh is called after this: 30 seconds are more than the 20 held back above, and within
    // them the game must get the new rule by itself.
    night.pass(30);
    EXPECT_NE(night.zoe.duo.state()->rule, before);
}

TEST(Duo, a_late_answer_takes_nobody_out_of_her_dungeon)
{
    DuoNight night;
    night.zoe.state.waves.reach(200);
    night.zoe.duo.invite(DuoNight::token(night.ali));
    // The dungeon starts while the invite is still on its way, so its answer finds her somewhere
    // else and must leave her there.
    ASSERT_TRUE(night.zoe.state.dungeon.start_dungeon());
    night.pass(0.5);
    EXPECT_EQ(night.zoe.play.where(), Whereabouts::dungeon);
}

TEST(Duo, pays_once_a_day_with_each_friend)
{
    DuoNight night;
    Gamer& zoe = night.zoe;
    zoe.state.purse.grant_shards(100);
    ASSERT_TRUE(zoe.state.well.unlock_artifacts());
    int const before = zoe.state.well->pearls;
    // One second short of 120, and nothing is paid.
    night.play(119);
    EXPECT_EQ(zoe.state.well->pearls, before);
    night.play(120);
    // The second paying run of the same day with the same friend adds nothing: 5 pearls in all,
    // not 10.
    night.play(500);
    EXPECT_EQ(zoe.state.well->pearls, before + 5);
    EXPECT_EQ(zoe.friends.list().friends.at(0).bond->points, 2);
    ASSERT_TRUE(night.ali.duo.state()->due); // her well is closed: the pearls wait
    night.ali.state.purse.grant_shards(100);
    ASSERT_TRUE(night.ali.state.well.unlock_artifacts());
    int const gift = night.ali.state.well->pearls;
    night.pass(0.5);
    EXPECT_EQ(night.ali.state.well->pearls, gift + 5);
}

// The price must be taken from the game that bought the day, once, even if the answer is lost, the
// pearls are gone and another game is open.
TEST(Duo, a_missed_day_costs_its_buyer_once_whatever_the_connection_does)
{
    DuoNight night;
    Gamer& zoe = night.zoe;
    zoe.state.purse.grant_shards(100);
    ASSERT_TRUE(zoe.state.well.unlock_artifacts());
    night.play(120);
    zoe.player.save_game();
    int const before = zoe.state.well->pearls;
    night.clock.advance(4 * DAY_SECONDS); // from Friday to Tuesday: one of the three days was not forgiven
    night.refresh();
    ASSERT_TRUE(zoe.duo.state()->streak.at_risk);
    int const price = zoe.duo.state()->streak.price;

    // The website refuses with an error, so no day is bought and no pearl is taken.
    night.site_says = 502;
    EXPECT_TRUE(zoe.duo.buy_day());
    night.pass(0.3);
    EXPECT_EQ(zoe.heard.back(), "no day");
    night.site_says = 0;
    night.refresh();
    EXPECT_TRUE(zoe.duo.state()->streak.at_risk);
    EXPECT_EQ(zoe.state.well->pearls, before);

    // This time the answer is lost, and whether the day was bought is open until a later refresh.
    night.mute = "/api/duo/streak/buy";
    EXPECT_TRUE(zoe.duo.buy_day());
    // Spending all she had succeeds, so the price has not been taken yet; game 1 is left with 0
    // pearls.
    EXPECT_TRUE(zoe.state.well.spend_pearls(before)); // on something else
    night.pass(0.3);
    night.mute = "?";
    zoe.player.new_game(2); // before she hears of it
    night.refresh();
    EXPECT_EQ(zoe.heard.back(), "a day");
    // The new game did not buy the day and pays nothing for it.
    EXPECT_EQ(zoe.state.well->pearls, 0);
    // Game 1 goes from 0 to minus the price, a debt. Loading it a second time must not charge
    // again, which would give twice that.
    for (int start = 0; start < 2; ++start) {
        ASSERT_TRUE(zoe.player.load_game(1));
        night.refresh();
        EXPECT_EQ(zoe.state.well->pearls, -price);
    }
    night.play(120);
    // Friday and Tuesday were played and make 2; the days between keep the streak alive but do not
    // count.
    EXPECT_EQ(zoe.duo.state()->streak.days, 2);
}

TEST(Duo, a_streak_forgives_one_day_a_week)
{
    struct Case {
        int today;
        int to_buy;
        int standing;
        int played;
    };
    // Three days played up to Thursday. On Saturday one day is missed and forgiven, and playing
    // makes 4. On Sunday two are missed and one must be bought, or playing starts again at 1. On
    // Monday two would be needed and the streak is lost. After 400 days to_buy still says 2, so 2
    // means two or more.
    constexpr Case CASES[] = {{THURSDAY, 0, 3, 3},     {THURSDAY + 1, 0, 3, 4}, {THURSDAY + 2, 0, 3, 4},
                              {THURSDAY + 3, 1, 3, 1}, {THURSDAY + 4, 2, 0, 1}, {THURSDAY + 400, 2, 0, 1}};
    for (Case const& each : CASES) {
        StreakOfDays streak{.days = 3, .last_day = THURSDAY};
        EXPECT_EQ(streak.to_buy(each.today), each.to_buy) << each.today;
        EXPECT_EQ(streak.standing(each.today), each.standing) << each.today;
        streak.play(each.today);
        EXPECT_EQ(streak.days, each.played) << each.today;
    }
}

} // namespace
