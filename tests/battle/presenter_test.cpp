/*
 * Checks how the Presenter turns signals of a fight into numbers, lights and banners. SeenFight
 * joins the fight, stage, arena, banner and party frames; a test fires a signal by calling it,
 * lets the stage run, and reads the floaters or the words on the screen. Numbers can be read at
 * once, while banners are read after some time has passed. Fight and stage have separate clocks,
 * so a test that needs both advances both.
 */
#include "battle/presenter.h"

#include "battle/looks.h"
#include "look/inks.h"
#include "tests/combat/test_fight.h"
#include "tests/combat/test_raid.h"
#include "tests/stage/test_stage.h"

namespace {

// The presenter comes after everything it is given. The lambda reads watched at each picture, so a
// test can open or leave the arena by changing it.
struct SeenFight {
    explicit SeenFight(bool from_the_start = true) : watched{from_the_start}
    {
        stage.show([this](Box& screen) {
            if (watched)
                screen.put(arena).height(500).show(-1);
            banner.show(screen, arena.rect());
        });
        stage.pass(0.2f);
    }

    TestFight fight{{.heroes = {{}, {}}}};
    TestStage stage{{}, {720, 1280}, &night()};
    Sprites sprites{stage.pictures()};
    Arena arena{*fight, sprites};
    Banner banner{stage};
    PartyFrames frames{*fight, sprites};
    Presenter const presenter{*fight, stage, arena, banner, frames};
    bool watched;
};

} // namespace

TEST(Presenter, quick_blows_make_one_number)
{
    SeenFight seen;
    // Strikes enemy and hero alike and compares both numbers, so they must add up in step; the
    // hero's only has a minus in front.
    auto const number_after = [&seen](float seconds) {
        seen.stage.pass(seconds);
        seen.fight->enemy_damaged(0, 100);
        seen.fight->hero_damaged(0, 100);
        std::string const number{seen.arena.floaters.number_on(*seen.arena.enemy(0))};
        EXPECT_EQ("-" + number, seen.arena.floaters.number_on(*seen.arena.hero(0)));
        return number;
    };
    EXPECT_EQ(number_after(0), "100");
    EXPECT_EQ(number_after(0.2f), "200");
    EXPECT_EQ(number_after(0.15f), "300");
    // By now 0.55 seconds have gone since the first blow, though only 0.2 since the last, so a new
    // number begins.
    EXPECT_EQ(number_after(0.2f), "100"); // the time runs from the first blow
}

TEST(Presenter, a_heal_can_be_read_before_the_next_scratch)
{
    SeenFight seen;
    seen.fight->hero_healed(0, 80, false, seen.fight.healer(0));
    // The heal holds its place for two scratches of 1 each. They are not lost: the third shows -3
    // for all so far, and the fourth -4.
    for (char const* const number : {"+80", "+80", "-3", "-4"}) {
        seen.stage.pass(0.2f);
        seen.fight->hero_damaged(0, 1);
        EXPECT_EQ(seen.arena.floaters.number_on(*seen.arena.hero(0)), number);
    }
}

TEST(Presenter, a_critical_heal_calls_out_as_the_language_does)
{
    SeenFight seen;
    speak(LanguageId::es, {{"+%s !", "¡+%s!"}});
    seen.fight->hero_healed(0, 105, true, seen.fight.healer(0));
    EXPECT_EQ(seen.arena.floaters.number_on(*seen.arena.hero(0)), "¡+105!");
    // The language is shared by the whole program, so it has to be set back for the tests that
    // follow.
    speak(LanguageId::fr);
}

TEST(Presenter, a_scratch_shows_no_number)
{
    SeenFight seen;
    std::string_view const blow = seen.arena.floaters.number_on(*seen.arena.enemy(0));
    seen.fight->enemy_damaged(0, 0.6);
    EXPECT_EQ(seen.arena.floaters.number_on(*seen.arena.enemy(0)), blow);
    // Two blows of 0.6 add up to 1.2, which is shown as 1; the first was kept although it showed
    // nothing.
    seen.fight->enemy_damaged(0, 0.6);
    EXPECT_EQ(seen.arena.floaters.number_on(*seen.arena.enemy(0)), "1");
}

TEST(Presenter, a_fight_that_nobody_watches_leaves_nothing_behind)
{
    SeenFight seen;
    seen.watched = false;
    seen.stage.pass(0.2f);
    int waves = 0;
    Connection const counted = seen.fight->wave_cleared.connect([&waves](int, double, double) { ++waves; });
    // 400 seconds of fight with the arena off the screen. The heroes are refilled before each step
    // so that they go on clearing waves; what the presenter adds meanwhile must not pile up.
    for (int step = 0; step < 4000; ++step) {
        for (HeroUnit& hero : seen.fight->heroes)
            hero.dps = hero.hp = hero.max_hp = 1e9;
        seen.fight->advance(0.1);
        seen.stage.step(0.1f);
    }
    EXPECT_GT(waves, 20);
    EXPECT_LT(seen.arena.effects.all().size(), 10u);
    EXPECT_LT(seen.arena.actors().size(), 20u);
}

TEST(Presenter, a_fight_can_begin_before_its_first_picture)
{
    SeenFight seen{false};
    seen.fight->hero_died(0);
    // Nothing has been drawn yet, so the message must wait until the arena and banner are shown.
    seen.fight->wave_cleared(1, 1, 1); // the cat has skipped it
    seen.watched = true;
    seen.stage.pass(0.3f);
    EXPECT_TRUE(seen.stage.shows("Vague 1 terminée"));
}

TEST(Presenter, a_retreat_names_the_wave_that_follows)
{
    for (bool const rests : {true, false}) { // a lost challenge leads straight back
        SeenFight seen;
        Waves& waves = seen.fight->player.waves;
        waves.reach(12);
        waves.stand_at(12);
        // Moves the party back while the signal is being handled, and is connected after the
        // presenter. The banner must still name 11, where the party goes, and not 12, where it
        // fell. Without a rest it must not appear.
        Connection const led_back = seen.fight->party_wiped.connect([&waves] { waves.travel_to_wave(11); });
        seen.fight->state = rests ? Combat::State::RESTING : Combat::State::FIGHTING;
        seen.fight->party_wiped();
        seen.stage.pass(0.3f);
        EXPECT_EQ(seen.stage.shows("Repos, puis retour à la vague 11"), rests);
    }
}

TEST(Presenter, a_level_of_a_challenge_tells_of_the_rule_that_it_opens)
{
    SeenFight seen;
    GameState& player = seen.fight->player;
    player.shop.grant_starter_pack(); // whose rules stay in the main game
    ASSERT_TRUE(player.trial.start_challenge(ClassId::priest));
    player.events.level_up(30);
    seen.stage.pass(0.3f);
    EXPECT_TRUE(seen.stage.shows("Nouvelle règle de gambit"));
}

TEST(Presenter, a_totem_that_acts_is_seen)
{
    SeenFight seen;
    seen.fight.healer(0).shaman.totems.add({.element = Element::rain, .left = 20});
    seen.stage.pass(0.2f);
    seen.fight->totem_pulsed(0, Element::rain);
    auto const& all = seen.arena.effects.all();
    EXPECT_TRUE(std::any_of(all.begin(), all.end(), [](Effect const& light) { return light.look == looks::ring; }));
}

TEST(Presenter, nobody_helps_the_boss_of_a_raid)
{
    SeenFight seen;
    seen.fight->boss_phase_started(0);
    seen.stage.pass(0.2f);
    EXPECT_TRUE(seen.stage.shows(fill("%s appelle des renforts", {enemy_name(seen.fight->enemies[0].name())})));
    // The same signal means something else in a raid: no reinforcements are announced, and the
    // boss rages instead.
    seen.fight->begin_mirror("player1", a_raid(), {});
    seen.fight->boss_phase_started(0);
    seen.stage.pass(0.5f);
    EXPECT_TRUE(seen.stage.shows(" entre en rage !"));
}
