// Players touch everything, also twice within one picture, while pages change and dialogs close. Nothing may break.
#include "screens/navigation.h"
#include "tests/screens/test_game.h"
#include "tests/screens/test_program.h"

namespace {

// Plays seeded random input against the real screens, where reaching the end unharmed is most of
// the test. Fingers turns random draws into stage events, and the caller decides after each one
// whether time passes, so several events may meet the same picture. The page tests share one walk
// through the pages, in the normal game and in special fights; the last two tests keep returning
// to the card run or swapping title and game.
constexpr Size PHONE{720, 1280};
constexpr Size COMPUTER{1920, 1080};
constexpr std::string_view RICH = R"({"healer_level": 45, "gold": 1e15, "shards": 3000, "ascensions": 4,
    "wave": 70, "best_wave_run": 70, "best_wave_ever": 90, "tutorial_step": -1})";

class Fingers {
public:
    Fingers(Stage& stage, std::uint64_t seed) : stage_{stage}, whim_{seed} {}

    // One thing that a player may do. Between two of them, often no picture is drawn.
    void act()
    {
        Point const at = whim_.chance(0.8) ? button() : anywhere();
        // Cases 0 to 6 send one kind of event each, so a press may never be released and a release
        // may come without a press. The other five of the twelve draws are whole taps.
        switch (whim_.pick(12)) {
        case 0: stage_.press(at); break;
        case 1: stage_.move(at); break;
        case 2: stage_.release(at); break;
        case 3: stage_.right_press(at); break;
        case 4: stage_.wheel(at, static_cast<float>(whim_.between(-3, 3))); break;
        case 5: stage_.hover(at); break;
        case 6: type(); break;
        default:
            // A double tap hits the same point with no time passed between, so the second tap
            // meets whatever the first has just closed or changed.
            for (int times = whim_.chance(0.3) ? 2 : 1; times > 0; --times) {
                stage_.press(at);
                stage_.release(at);
            }
        }
    }
    bool waits() { return whim_.chance(0.6); }
    float moment() { return static_cast<float>(whim_.between(0.02, 0.7)); }

private:
    Point anywhere()
    {
        return {
            static_cast<float>(whim_.between(0, stage_.screen().width)),
            static_cast<float>(whim_.between(0, stage_.screen().height))};
    }
    Point button()
    {
        Point at = anywhere();
        // At most 13 points are drawn. The last one is returned even if nothing there can be
        // pressed, so a page without buttons cannot hang the loop.
        for (int tries = 0; tries < 12 && !can_be_pressed(at); ++tries)
            at = anywhere();
        return at;
    }
    bool can_be_pressed(Point at) const
    {
        Widget const* widget = stage_.canvas().widget_at(at);
        // The topmost widget may be only a part of a button, so the search climbs to its parents.
        // One and the same widget must be both pressable and enabled; running out of parents gives
        // false.
        while (widget && !(widget->wishes().press && widget->wishes().enabled))
            widget = widget->parent();
        return widget;
    }
    void type()
    {
        constexpr Key KEYS[] = {Key::escape, Key::back, Key::enter, Key::erase, Key::digit_1};
        stage_.type("é");
        for (int times = whim_.pick(3); times > 0; --times)
            stage_.type(KEYS[whim_.pick(static_cast<int>(std::size(KEYS)))]);
    }

    Stage& stage_;
    Random whim_;
};

// Some touches on each page, and as many in the fight.
void touch_all_pages(TestGame& game, int touches)
{
    Fingers fingers{game.stage, 7};
    Size const size = game.stage.window();
    for (Page const* page : ALL_PAGES) {
        SCOPED_TRACE(page->name.french());
        for (Page const* next : {page, &FIGHT_PAGE}) {
            game.game().go.open(*next);
            game.pass(0.3f);
            for (int i = 0; i < touches; ++i) {
                fingers.act();
                if (fingers.waits())
                    game.pass(fingers.moment());
            }
            // On the phone 720x1280 becomes 1280x720. The size saved at the start is put back
            // afterwards, so the next page opens upright.
            game.stage.resize({size.height, size.width}, {0, 0, 0, 300}, 1); // turned, with a keyboard
            game.pass(0.2f);
            game.stage.resize(size, {}, 1);
        }
    }
    EXPECT_GT(game.stage.quads(), 100u);
}

} // namespace

TEST(RandomTouches, break_nothing_on_a_phone)
{
    TestGame game{PHONE, RICH};
    touch_all_pages(game, 40);
}

TEST(RandomTouches, break_nothing_on_a_computer)
{
    TestGame game{COMPUTER, RICH};
    touch_all_pages(game, 40);
}

TEST(RandomTouches, break_nothing_in_the_weekly_challenge)
{
    TestGame game{PHONE, RICH};
    // The challenge must be running before the fight starts. If it is refused, the test stops here
    // instead of touching an ordinary fight.
    ASSERT_TRUE(game.state.trial.start_challenge(ClassId::bard));
    game.fight.start();
    touch_all_pages(game, 20);
}

TEST(RandomTouches, break_nothing_in_the_dungeon)
{
    TestGame game{COMPUTER, RICH};
    game.state.dungeon.start_dungeon();
    game.fight.start();
    touch_all_pages(game, 20);
}

TEST(RandomTouches, break_nothing_in_the_card_run)
{
    TestGame game{PHONE, RICH};
    Fingers fingers{game.stage, 5};
    for (int i = 0; i < 1500; ++i) {
        // Random touches can leave the deck or end the run, so every 50 acts, 30 times in all, the
        // page is reopened and a run started if none is active.
        if (i % 50 == 0) {
            game.game().go.open(DECK_PAGE);
            if (!game.state.deck_week.rd_active())
                game.state.deck_week.rd_start(ClassId::priest);
            game.pass(0.3f);
            if (game.can_touch("Reprendre le run"))
                game.tap("Reprendre le run");
        }
        fingers.act();
        if (fingers.waits())
            game.pass(fingers.moment());
    }
}

TEST(RandomTouches, break_nothing_between_the_title_and_the_game)
{
    TestProgram test;
    Fingers fingers{test.stage, 3};
    for (int i = 0; i < 2000; ++i) {
        // The first swap comes after 99 acts, then one every 100. No time is passed before the
        // next act.
        if (i % 100 == 99)
            test.program.game() ? test.program.open_title() : test.program.open_game();
        fingers.act();
        if (fingers.waits())
            test.pass(fingers.moment());
    }
    EXPECT_GT(test.stage.quads(), 10u);
    // The language is set outside the test program and would outlast it, while other tests look
    // for French labels.
    speak(LanguageId::fr); // they may have chosen another language
}
