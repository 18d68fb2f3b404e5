/*
 * Plays whole gestures on a fight screen and checks which spell is cast on whom: by press, drag,
 * hold or key. Fingers and keys go through the stage and the view, the fight reports each cast
 * through a signal, and the tests compare the list noted from it. A cast in progress is cancelled
 * before the next gesture. The last test lays out the party's cards alone, at several widths.
 */
#include "battle/fight_view.h"
#include "look/inks.h"
#include "tests/combat/test_fight.h"
#include "tests/stage/test_stage.h"

namespace {

constexpr Size PHONE{720, 1280};

// A fight with everything around it. It notes each spell with the hero it is meant for, -1 where the fight picks him.
struct PlayedFight {
    // The stage draws through the view, which is built after it; time passes once here so that
    // buttons and cards have their places before a test asks for them.
    explicit PlayedFight(Size size = PHONE) : stage{{}, size, &night()}
    {
        stage.show([this](Box& screen) {
            view.show(screen.column(), room_for(stage.screen()));
            view.show_over(screen);
        });
        stage.pass(0.3f);
    }

    TestFight fight{{.healers = {{.level = 20}}, .heroes = {{.hp = 900}, {.hp = 500}, {}}}};
    TestStage stage;
    Sprites sprites{stage.pictures()};
    FightView view{*fight, sprites, stage};

    std::vector<std::pair<SpellId, int>> casts;
    std::vector<std::string> told;
    // Declared after the two lists they fill, so the connections are cut before the lists go.
    std::vector<Connection> const connections{
        fight->cast_started.connect([this](SpellId id, int hero, double, Seat&) { casts.emplace_back(id, hero); }),
        fight->message.connect([this](Line const& line) { told.push_back(line.str()); })};

    // Finds the hero by his name on the screen, so the name must be shown.
    Point hero(int place) { return stage.at(std::string{hero_def(fight.hero(place).hero).name.str()}); }
};

using Casts = std::vector<std::pair<SpellId, int>>;

} // namespace

TEST(Casting, a_press_lets_the_fight_pick_and_a_carried_spell_reaches_its_hero)
{
    PlayedFight played;
    played.stage.tap("Soin majeur");
    EXPECT_EQ(played.casts, (Casts{{SpellId::heal, -1}}));

    played.fight->cancel_cast();
    played.stage.pass(0.2f);
    Point const from = played.stage.at("Soin majeur");
    // A drag takes the way to go, not its end, hence the difference.
    played.stage.drag(from, played.hero(0) - from);
    EXPECT_EQ(played.casts.back(), std::pair(SpellId::heal, 0));

    played.fight->cancel_cast();
    played.stage.pass(0.2f);
    played.casts.clear();
    played.told.clear();
    played.stage.drag(from, {0, 60}); // onto another spell
    EXPECT_TRUE(played.casts.empty());
    // The player is told that the aim was dropped, and no cast begins.
    EXPECT_EQ(played.told, std::vector<std::string>{"Ciblage annulé."});
}

TEST(Casting, a_spell_for_everybody_is_cast_wherever_the_finger_lifts)
{
    PlayedFight played;
    // The finger lifts away from the button, with no hero chosen: -1 again.
    played.stage.drag(played.stage.at("Vague de lumière"), {100, -300});
    EXPECT_EQ(played.casts, (Casts{{SpellId::wave, -1}}));
}

TEST(Casting, a_spell_that_is_held_explains_itself_instead)
{
    PlayedFight played;
    std::vector<SpellId> explained;
    played.view.explain = [&](Box& card, SpellId id) {
        card.text("Voici", PLAIN_TEXT);
        explained.push_back(id);
    };
    Point const spell = played.stage.at("Soin majeur");
    played.stage.press(spell);
    // Long enough to count as a hold, so lifting the finger afterwards casts nothing.
    played.stage.pass(0.7f);
    played.stage.release(spell);
    EXPECT_TRUE(played.casts.empty());
    ASSERT_FALSE(explained.empty());
    EXPECT_EQ(explained.back(), SpellId::heal);
    played.stage.back();
    played.stage.pass(0.4f);
    EXPECT_FALSE(played.stage.shows("Voici"));
}

TEST(Casting, a_key_casts_on_the_hero_under_the_mouse)
{
    PlayedFight played;
    // A setting that outlives this test, so it is put back at the end.
    speak_of_clicks(true);
    played.stage.hover(played.hero(2));
    EXPECT_TRUE(played.view.press_key(Key::digit_1));
    EXPECT_EQ(played.casts, (Casts{{SpellId::heal, 2}}));
    // A key the view has no use for is refused, so that the caller can tell.
    EXPECT_FALSE(played.view.press_key(Key::enter));
    played.fight->cancel_cast();
    // With no mouse over a hero the same key leaves the choice to the fight.
    played.stage.mouse_leaves();
    EXPECT_TRUE(played.view.press_key(Key::digit_1));
    EXPECT_EQ(played.casts.back(), std::pair(SpellId::heal, -1));
    speak_of_clicks(false);
}

TEST(Casting, cards_tell_what_the_aimed_spell_would_give)
{
    PlayedFight played;
    // Only 30 are missing, so the card promises +30 and not the spell's full strength.
    played.fight.hero(1).hp = 970; // of 1000
    Point const from = played.stage.at("Soin majeur");
    played.stage.press(from);
    // A first short move up makes the press a drag before it goes on to the hero.
    played.stage.move(from + Point{0, -40});
    played.stage.move(played.hero(1));
    played.stage.pass(0.15f);
    EXPECT_TRUE(played.stage.shows("+30"));
    // A lost finger is not a lifted one: the aim ends without a cast.
    played.stage.lose_finger();
    played.stage.pass(0.15f);
    EXPECT_FALSE(played.stage.shows("+30"));
    EXPECT_TRUE(played.casts.empty());
}

TEST(Casting, a_spell_whose_button_goes_under_the_finger_is_aimed_at_nobody_any_more)
{
    PlayedFight played;
    Point const from = played.stage.at("Soin majeur");
    played.stage.press(from);
    played.stage.move(from + Point{0, -40});
    played.stage.move(played.hero(1));
    played.stage.pass(0.15f);
    played.stage.resize({1920, 1080}, {}, 1); // spells stand elsewhere there
    played.stage.pass(0.3f);
    played.stage.release(played.hero(1));
    EXPECT_TRUE(played.view.press_key(Key::digit_1));
    // One cast in all: the release gave none, and the key finds no hero left over from the broken
    // aim.
    EXPECT_EQ(played.casts, (Casts{{SpellId::heal, -1}}));
}

TEST(PartyFrames, six_heroes_share_two_rows_where_one_is_too_narrow)
{
    struct Case {
        int healers;
        float width;
        int columns;
    };
    // The healers count as heroes: two and four make six, in two rows of three at 720 and in one
    // row at 760. On the wide screen the cards stand one below the other, so the first row has
    // one.
    for (Case const& one : {Case{1, 720, 5}, Case{2, 720, 3}, Case{2, 760, 6}, Case{1, 1900, 1}}) {
        SCOPED_TRACE(one.width);
        TestFight fight{
            {.healers = std::vector<PlayerIs>(static_cast<std::size_t>(one.healers)), .heroes = {{}, {}, {}, {}}}};
        TestStage stage{{}, {one.width, 1000}, &night()};
        Sprites sprites{stage.pictures()};
        PartyFrames frames{*fight, sprites};
        // No hero is ever under the finger here; only the layout matters.
        Casting casting{*fight, stage, [](Point) { return -1; }};
        stage.show([&](Box& screen) { frames.show(screen.column(), room_for(stage.screen()), casting); });
        stage.pass(0.2f);
        // Counts the cards at the same height as the first, which is the number of columns.
        int in_first_row = 0;
        for (int hero = 0; hero < fight->heroes.size(); ++hero)
            in_first_row += frames.card_of(hero).y == frames.card_of(0).y;
        EXPECT_EQ(in_first_row, one.columns);
    }
}
