// How a phone's player comes to her reminders: the system asks once, the game itself after a report.
#include "screens/system_news.h"
#include "screens/toasts.h"
#include "tests/screens/social_game.h"

namespace {

// Plays the phone's side of the reminders and checks who asks for permission, and when. Phone
// keeps the system's question in a callback instead of answering it, so a test picks the answer
// and its moment, and an empty callback means that nothing was asked. The fixture plugs it into a
// game past the tutorial, and each test brings the player back to a report before looking at what
// is asked or offered.
struct Phone : NoticeBoard {
    bool permitted() const override { return allows; }
    void ask_permission(std::function<void(bool)> answer) override { asked = std::move(answer); }
    bool schedule(int, Reminder const&, double) override { return true; }
    void cancel(int) override {}
    void open_settings() override { settings_open = true; }
    bool allows = false;
    bool settings_open = false;
    std::function<void(bool)> asked;
};

struct RemindersTest : testing::Test {
    RemindersTest()
    {
        game.online.reminders.use(&phone);
        game.state.load(Json::parse(R"({"tutorial_step": -1, "best_wave_ever": 25})"));
    }
    void come_back() // to a report, which is read
    {
        // Two hours away are credited first; the event then announces them as settled, and the
        // report can be closed with its button.
        game.state.time_away.apply_offline_seconds(7200);
        game.state.events.time_away_settled(true);
        game.pass(0.3f);
        game.tap("Continuer");
        game.pass(20); // news of the fight come first
    }

    SocialGame game;
    SystemNews news{game.game()};
    Phone phone;
};

} // namespace

TEST_F(RemindersTest, the_system_asks_once_and_is_asked_again_by_the_player_alone)
{
    come_back();
    ASSERT_TRUE(phone.asked);
    // The exchange empties the callback before answering, so a later question can be told from
    // this one. Calling an empty one would throw, hence the assertion above.
    std::exchange(phone.asked, {})(false);
    EXPECT_TRUE(game.game().toasts.waits(
        Text{"Android a refusé les notifications : vous pourrez les autoriser plus tard dans les réglages."}));
    come_back();
    EXPECT_FALSE(phone.asked);
    EXPECT_FALSE(game.stage.shows("Oui, me prévenir"));

    // Enabling by hand does reach the system again, even though the second report did not.
    game.game().online->reminders.enable();
    std::exchange(phone.asked, {})(false);
    game.game().online->reminders.enable(); // the system asks no more
    game.pass(0.3f);
    game.tap("Oui");
    EXPECT_TRUE(phone.settings_open);
}

TEST_F(RemindersTest, are_offered_after_a_report_to_who_has_switched_them_off)
{
    phone.allows = true;
    // Permission is granted here, so only the game's own switch is off. Waiting alone brings no
    // offer; the report does.
    game.state.settings.set(Switch::notify_enabled, false);
    game.pass(3);
    EXPECT_FALSE(game.stage.shows("Oui, me prévenir"));
    come_back();
    game.tap("Oui, me prévenir");
    EXPECT_TRUE(game.online.reminders.enabled());
}
