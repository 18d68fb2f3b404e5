/*
 * Tests the choice of reminders as plain functions of a snapshot, a time and an offset from UTC,
 * then their life on a phone. Planning gathers what could be said, keeps the most important and
 * moves it out of the night. Reminders gives the result to a NoticeBoard when the player leaves
 * and takes it back when the player returns, provided that the system permits notices.
 */
#include "online/reminders.h"

#include "player/player.h"
#include "tests/base/test_folder.h"

#include <gtest/gtest.h>

#include <set>

namespace {

using K = ReminderKind;

constexpr int HOUR = 3600;

// Wednesday, 28 January 2026, 21:30 in Paris
constexpr double LATE_EVENING = 1769632200;

// Has reasons for several kinds of reminder at once, so that the plan has to choose among them.
NotifySnapshot player()
{
    return {
        .tutorial_done = true,
        .offline_gains = true,
        .offline_cap_seconds = 12 * HOUR,
        .best_wave_ever = 25,
        .season_claimable = 2,
        .login_day = 9,
        .dungeon_keys = 1,
        .trial_left = TrialLeft::paused,
        .trial_rule = "Horde",
        .guild_raid = 7};
}

Reminder at(K kind, double when)
{
    return {kind, when, {}, {}};
}

} // namespace

TEST(Reminders, come_by_day_once_and_the_most_important_first)
{
    std::vector<Reminder> const plan = plan_reminders(player(), LATE_EVENING, HOUR);
    ASSERT_EQ(plan.size(), 2u);
    EXPECT_EQ(plan[0].kind, K::guild_raid);
    EXPECT_EQ(plan[0].at - LATE_EVENING, 41400); // nine in the morning
    EXPECT_EQ(plan[1].kind, K::season_end);
    // From Wednesday 21:30 it is 2.5 hours to midnight, 24 for Thursday and 18 on Friday, 44.5 in
    // all.
    EXPECT_EQ(plan[1].at - LATE_EVENING, 44.5 * HOUR); // Friday at 18:00
    EXPECT_EQ(plan[1].body.find("Saison de janvier : 2 récompenses"), 0u);
    EXPECT_TRUE(plan_reminders({}, LATE_EVENING, HOUR).empty());
}

TEST(Reminders, never_come_at_night_too_soon_or_too_late)
{
    // The start of the same day, so hours above 24 fall on the days after: 33 is nine o'clock the
    // next morning.
    double const midnight = LATE_EVENING - 21.5 * HOUR;
    struct Case {
        double wanted; // hours after midnight
        double comes;  // below 0: not at all
    };
    // The night begins at 22 sharp, as 21.99 stays where it is, and whatever falls into it moves
    // to nine. It is 21.5 now, so 21.6 is only six minutes away and is left out, while 21.99, some
    // 29 minutes away, still comes. 94 is 72.5 hours ahead, which is too far.
    for (Case const& each :
         {Case{23.5, 33}, Case{22, 33}, Case{21.99, 21.99}, Case{30, 33}, Case{21.6, -1}, Case{94, -1}}) {
        std::vector<Reminder> const wanted{at(K::daily, midnight + each.wanted * HOUR)};
        std::vector<Reminder> const plan = pick_reminders(wanted, LATE_EVENING, HOUR);
        ASSERT_EQ(plan.size(), each.comes < 0 ? 0u : 1u) << each.wanted;
        for (Reminder const& reminder : plan)
            EXPECT_NEAR((reminder.at - midnight) / HOUR, each.comes, 0.01) << each.wanted;
    }
}

TEST(Reminders, ask_the_system_twice_at_most_and_leave_with_the_player)
{
    struct Phone : NoticeBoard {
        bool permitted() const override { return allows; }
        void ask_permission(std::function<void(bool)> answer) override { asked = std::move(answer); }
        // Returns false for an id that is already planned, as insert then adds nothing.
        bool schedule(int id, Reminder const&, double) override { return planned.insert(id).second; }
        void cancel(int id) override { planned.erase(id); }
        void open_settings() override {}
        bool allows = false;
        std::set<int> planned;
        std::function<void(bool)> asked;
    } phone;
    TestFolder folder;
    UserFiles files{folder.path()};
    ServerClock clock;
    Player here{files, clock, 1};
    here.new_game(1);
    here.state.load(Json::parse(R"({"best_wave_ever": 25, "tutorial_step": -1})"));
    Reminders reminders{here};
    EXPECT_FALSE(reminders.supported()); // as on a computer
    // No notice board has been given yet, and these calls must do no harm without one.
    reminders.enable();
    reminders.pause();

    reminders.use(&phone);
    int blocked = 0;
    Connection const hears = reminders.blocked.connect([&] { ++blocked; });
    EXPECT_TRUE(reminders.should_ask_at_launch());
    // Both questions of the system are refused. The enable() after them finds no question left,
    // and blocked has been signalled once in all, so that the game can point to the system's
    // settings.
    for (int i = 0; i < 2; ++i) {
        reminders.enable();
        phone.asked(false);
    }
    reminders.enable();
    EXPECT_EQ(blocked, 1);
    EXPECT_FALSE(reminders.should_offer()); // never after a refusal

    reminders.open_settings();
    // The player allows notices in the system's settings, outside the game. resume() has to notice
    // it on the way back.
    phone.allows = true;
    reminders.resume();
    EXPECT_TRUE(reminders.enabled());
    // Reminders are planned only for the time away: pause() puts them on the board and resume()
    // clears it.
    reminders.pause();
    EXPECT_FALSE(phone.planned.empty());
    reminders.resume();
    EXPECT_TRUE(phone.planned.empty());

    EXPECT_TRUE(reminders.send_samples());
    EXPECT_EQ(phone.planned.size(), 6u);
    reminders.disable();
    EXPECT_TRUE(phone.planned.empty());
}
