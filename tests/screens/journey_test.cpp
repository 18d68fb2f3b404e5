// One player, from the title to the first ascension, by touches alone; then hours away, and back.
#include "screens/dialogs.h"
#include "screens/lessons/tutor.h"
#include "screens/navigation.h"
#include "tests/screens/test_program.h"

namespace {

// A player who can only touch what is on the stage. The tap overloads here hide those of
// TestProgram: they answer false instead of failing the test when there is nothing to press, so
// tend() can try every button it knows.
class Journey : public TestProgram {
public:
    Journey() { step = 0.2f; } // hours pass

    // The program runs in small steps while the stage moves once for each 5 seconds, which keeps
    // hours of play quick. The time is rounded up to whole pictures: 60 seconds make 12 of them,
    // with some 25 frames each.
    void fight_on(double seconds) // nobody looks: a picture now and then will do
    {
        constexpr float PICTURE = 5;
        for (; seconds > 0; seconds -= PICTURE) {
            for (float passed = 0; passed < PICTURE; passed += step)
                program.frame(step);
            stage.step(PICTURE);
        }
    }
    // A missing, hidden or disabled widget gives false and costs no time. True means only that it
    // was touched; the 0.4 seconds let whatever it opens appear before the next search.
    bool tap(Widget* widget)
    {
        if (!widget || !widget->shown() || !widget->wishes().enabled)
            return false;
        stage.tap(widget->rect().middle());
        pass(0.4);
        return true;
    }
    bool tap(std::string_view words) { return tap(stage.root().find(words)); }
    bool tap_named(std::string_view name) { return tap(stage.find(name)); }

    // What a busy player does every minute.
    void tend()
    {
        // Three rounds, because closing one window may bring up another whose button stands
        // earlier in the list.
        for (int i = 0; i < 3; ++i) // lessons, gifts and questions
            for (char const* words :
                 {"Compris", "Terminer", "Passer la leçon", "Passer le tutoriel", "Récupérer", "Fermer"})
                tap(words);
        GameState const& state = player.state;
        // Every page is left through its close button, so that the next square of the arena can be
        // touched again. An icon that is not there yet skips its upgrade.
        if (tap_named("healer_square")) {
            for (char const* page : {"icon_spells", "icon_mana"})
                if (tap_named(page))
                    tap_named("bulk_upgrade");
            tap("× Fermer");
        }
        if (tap_named("team_square")) {
            tap_named("bulk_upgrade");
            tap("× Fermer");
        }
        // Learning walks through several pages, so it is tried only when there is a choice to
        // make.
        if (state.path.needs_specialization() || state.talents.can_learn_any_talent())
            learn();
    }

private:
    void learn()
    {
        GameState& state = player.state;
        tap_named("healer_square");
        tap_named("icon_spells");
        // The specialization comes before the talents, and the first path is the one taken. The
        // confirmation is pressed only if the path itself could be touched.
        if (state.path.needs_specialization() && tap(state.healer.healer_class_def().paths[0].name.str()))
            tap("Oui");
        // Each talent is asked about in its turn and not collected beforehand, since learning one
        // may change what can still be learnt.
        for (Talent const& talent : state.healer.healer_class_def().talents)
            if (state.talents.can_learn_talent(talent.id) && tap(talent.name.str()))
                tap("Oui");
        tap("× Fermer");
    }
};

} // namespace

TEST(Journey, from_the_title_to_the_first_ascension_and_back_after_hours_away)
{
    constexpr double HOUR = 3600;
    Journey journey;
    GameState const& state = journey.player.state;
    journey.clock.anchor(1.8e9);
    ASSERT_TRUE(journey.tap("Nouvelle partie"));
    // The loop counts only the minutes fought; the touches of tend() take time on top. Eight hours
    // are just the point where it gives up: the limit that matters is the play time checked below,
    // under five hours.
    for (double time = 0; time < 8 * HOUR && !state.ascension.can_ascend(); time += 60) {
        journey.fight_on(60);
        journey.tend();
    }
    ASSERT_TRUE(state.ascension.can_ascend()) << "wave " << state.waves->best_wave_run;
    EXPECT_LT(state.stats[StatId::play_time], 5 * HOUR);
    EXPECT_GT(state.talents->talents.size(), 3u);

    journey.tap_named("healer_square");
    journey.tap_named("icon_ascension");
    // The page is opened directly as well, so the rest does not depend on the icon, whose touch
    // may have found nothing.
    journey.program.game()->game().go.open(ASCENSION_PAGE);
    journey.pass(0.5);
    Widget* const button = journey.stage.root().find("ascend");
    ASSERT_TRUE(button);
    // The button may lie below the visible part of the page. It needs the half second to arrive
    // before its middle is touched.
    button->reveal();
    journey.pass(0.5);
    journey.tap(button);
    // The gain is read before the ascension is confirmed, because confirming it changes the state
    // it is worked out from.
    int const gain = state.ascension.shards_on_ascension();
    Widget* later = journey.stage.root().find("Pas maintenant");
    ASSERT_TRUE(later);
    // The confirming button is sought beside the refusing one, which keeps the search inside the
    // dialog. Its words carry the gain, so a wrong sum would not be found either.
    journey.tap(later->parent()->find(fill("Ascension · +%d éclat%s", {gain, plural(gain)})));
    EXPECT_EQ(state.ascension->ascensions, 1);
    EXPECT_EQ(state.purse->shards, gain);

    journey.pass(120);
    journey.program.open_title();
    journey.pass(1);
    // The clock jumps ahead while the title is open, so these six hours are lived by no frame and
    // must be counted when the game is continued.
    journey.clock.anchor(journey.clock.now() + 6 * HOUR);
    ASSERT_TRUE(journey.tap("Continuer"));
    journey.pass(2);
    EXPECT_TRUE(journey.stage.shows("Pendant votre absence"));
    EXPECT_TRUE(journey.program.game()->game().fight.paused) << "she reads";
    EXPECT_GT(state.waves->best_wave_run, 5);
}

namespace {

// Somebody who knows the game goes on with it, on a device whose clock the test sets.
struct Return : TestProgram {
    // The save must be on the device before the title offers to continue it. The tutorial is over
    // and the tutor is silenced, so no lesson covers the windows these tests wait for. The game's
    // clock is left unset.
    Return()
    {
        device.set(1.8e9);
        put("save.json", R"({"version": 2, "game_version": "1", "healer_level": 9, "tutorial_step": -1})");
        pass(0.5);
        tap("Continuer");
        program.game()->game().tutor.teaches = false;
    }
    // Tells the game what time the device has. Until a test calls this, the game does not know the
    // day.
    void learn_time() { clock.anchor(device.unix_seconds()); }
};

} // namespace

TEST(Journey, a_night_in_which_the_laptop_slept_is_told_in_the_morning)
{
    Return back;
    // The connection must be kept for as long as the answers are wanted. Declared after the game
    // it refers to, it is also gone before it.
    Connection const asks = back.player.clock_wanted.connect([&back] { back.learn_time(); });
    back.learn_time();
    back.pass(3);
    EXPECT_FALSE(back.stage.shows("Pendant votre absence"));
    // Only the device's clock moves on; no frame runs during these eight hours, as when a laptop
    // sleeps.
    back.device.advance(8 * 3600);
    // Waits up to 3 seconds in short steps and stops at the first sight of the window, so that the
    // touch which follows comes right as it opens.
    for (int i = 0; i < 60 && !back.stage.shows("Pendant votre absence"); ++i)
        back.pass(0.05);
    // A back key this early must not close the window. After 0.6 seconds the same key does.
    back.stage.back(); // she meant the fight
    back.pass(0.6);
    EXPECT_TRUE(back.stage.shows("Pendant votre absence"));
    back.stage.back();
    back.pass(0.5);
    EXPECT_FALSE(back.stage.shows("Pendant votre absence"));
}

TEST(Journey, the_gift_of_the_day_waits_for_the_clock_and_for_whoever_left_the_arena)
{
    Return back;
    back.pass(10);
    EXPECT_FALSE(back.stage.shows("Cadeau du jour")) << "nobody knows which day it is";
    // Now the day is known but the player is in the camp, so the gift still waits: it needs both
    // the clock and the arena.
    back.program.game()->game().go.open(CAMP_PAGE);
    back.learn_time();
    back.pass(10);
    EXPECT_FALSE(back.stage.shows("Cadeau du jour"));
    back.program.game()->game().go.open(FIGHT_PAGE);
    back.pass(10);
    EXPECT_TRUE(back.stage.shows("Cadeau du jour"));
    back.program.game()->game().go.open(CAMP_PAGE);
    back.pass(1);
    back.program.game()->game().go.open(FIGHT_PAGE);
    back.pass(1);
    EXPECT_TRUE(back.stage.shows("Cadeau du jour")) << "it was not answered yet";
    // A lesson goes before the gift. The gift steps aside while the lesson speaks and returns once
    // it is passed.
    back.program.game()->game().tutor.start("spell_info"); // she asked to read it again
    back.pass(1);
    EXPECT_FALSE(back.stage.shows("Cadeau du jour"));
    back.tap("Passer la leçon");
    back.pass(1);
    EXPECT_TRUE(back.stage.shows("Cadeau du jour"));
}

TEST(Journey, the_gift_of_the_day_stays_open_until_it_is_taken)
{
    // The first round takes the gift by its button. In the second it is claimed in the state
    // behind the open window, which must then close by itself.
    for (bool const elsewhere : {false, true}) {
        Return back;
        back.learn_time();
        for (int i = 0; i < 600 && !back.stage.shows("Cadeau du jour"); ++i) // it lets messages speak first
            back.pass(0.1);
        // This touch and the two after it come before she can have read anything, so none of them
        // may dismiss the gift.
        back.stage.tap("Plus tard");
        ASSERT_TRUE(back.stage.shows("Cadeau du jour")) << "it came under her finger";
        back.stage.back();
        back.tap("spell"); // she was about to
        Combat const& fight = back.program.game()->game().fight;
        EXPECT_TRUE(fight.paused);
        // After a minute without an answer the fight goes on, though the window stays.
        back.pass(65);
        EXPECT_TRUE(back.stage.shows("Cadeau du jour"));
        EXPECT_FALSE(fight.paused) << "she has turned away, perhaps for the whole day";
        // After the pause the time has to be confirmed anew, so the press that follows cannot be
        // granted yet.
        back.player.pause(); // she looks into another app
        back.player.resume();
        back.pass(0.5);
        back.tap("Récupérer");
        back.pass(0.5);
        EXPECT_TRUE(back.stage.shows("Cadeau du jour")) << "the website has not answered yet";
        back.learn_time();
        back.pass(0.5);
        if (elsewhere)
            back.player.state.login.claim_login();
        else
            back.tap("Récupérer");
        back.pass(0.5);
        EXPECT_FALSE(back.stage.shows("Cadeau du jour"));
        // Exactly one day is counted, however many presses there were: the one made before the
        // time was known must not pay a second time.
        EXPECT_EQ(back.player.state.login->login_calendar.total, 1);
    }
}
