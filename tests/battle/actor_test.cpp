/*
 * Checks where the arena places heroes and enemies on screens of several shapes, and which poses
 * an actor agrees to play. The arena tests build a fight, a stage and an arena together, change
 * the fight, announce it with enemies_changed and let time pass before they look again. The actor
 * tests need no stage: they set a sheet and drive play, tick and rest_as by hand.
 */
#include "battle/arena.h"
#include "look/inks.h"
#include "tests/combat/test_fight.h"
#include "tests/stage/test_stage.h"

namespace {

// The members are built in the order they stand, as the sprites need the stage's pictures and the
// arena needs fight and sprites. The arena refers to its neighbours, so this stays where it was
// made.
struct Drawn {
    explicit Drawn(FightIs const& is, Size size = {720, 1280}) : fight{is}, stage{{}, size, &night()}
    {
        stage.show(
            [this](Box& screen) { screen.put(arena).height(std::min(500.0f, screen.rect().height)).show(-1); });
        stage.pass(0.2f);
    }

    TestFight fight;
    TestStage stage;
    Sprites sprites{stage.pictures()};
    Arena arena{*fight, sprites};
};

// The frames matter only for their length: a pose is over after a tick of 0.6 s.
Sheet sheet_with_all() // four frames in half a second
{
    Sheet sheet;
    for (Strip& strip : sheet.strips)
        strip.frames = 4;
    return sheet;
}

} // namespace

TEST(Arena, who_lives_keeps_his_place_and_nobody_takes_that_of_the_dying)
{
    for (Size const screen : {Size{720, 1280}, Size{1000, 500}, Size{1500, 700}}) {
        Drawn drawn{{.enemies = {100, 1e9, 1e9}}, screen};
        Point const second = drawn.arena.enemy(1)->feet;
        Point const third = drawn.arena.enemy(2)->feet;
        Slot const fallen = drawn.arena.enemy(0)->slot;
        // 200 is more than the 100 he has, so he falls; the other two have far too much to be in
        // danger.
        drawn.fight->hurt(drawn.fight->enemies[0], 200, UnitId::healer);
        EnemyUnit const like = drawn.fight->enemies[0];
        add_enemy(*drawn.fight, like);
        drawn.fight->enemies_changed();
        // The numbers move up when he falls, so the former second is now enemy 0 and must still
        // stand where he stood.
        EXPECT_EQ(drawn.arena.enemy(0)->feet.x, second.x);
        EXPECT_EQ(drawn.arena.enemy(1)->feet.y, third.y);
        // The newcomer may not take the place while the fallen one is still fading there.
        EXPECT_NE(drawn.arena.enemy(2)->slot, fallen);
        drawn.stage.pass(1);
        add_enemy(*drawn.fight, like);
        drawn.fight->enemies_changed();
        EXPECT_EQ(drawn.arena.enemy(3)->slot, fallen); // he has faded away
    }
}

TEST(Arena, everybody_stands_on_the_floor_on_his_own_side_and_the_healer_in_front)
{
    Drawn drawn{
        {.heroes = {{.row = PartyRow::front}, {.row = PartyRow::front}, {}, {}}, .enemies = {1, 1, 1, 1, 1, 1}}};
    EXPECT_TRUE(drawn.arena.misplaced_units().empty());
    Actor const& healer = *drawn.arena.own_healer();
    for (Actor const& actor : drawn.arena.actors()) {
        // On 720 the heroes reach to 446 at most and the enemies begin at 396: the sides may
        // overlap in the middle.
        EXPECT_TRUE(actor.is_hero ? actor.feet.x <= 720 * 0.62f : actor.feet.x >= 720 * 0.55f) << actor.feet.x;
        // A greater y is lower on the screen and so nearer to the viewer.
        EXPECT_TRUE(!actor.is_hero || actor.hero->row == PartyRow::front || actor.feet.y <= healer.feet.y);
    }
    EXPECT_EQ(drawn.arena.hero_at(healer.middle()), healer.hero->index);
    EXPECT_EQ(drawn.arena.hero_at({700, 20}), -1);
}

TEST(Arena, a_boss_has_room_on_a_phone_however_many_stand_in_front)
{
    constexpr HeroIs FRONT{.row = PartyRow::front};
    Drawn const drawn{{.heroes = {FRONT, FRONT, FRONT, FRONT}}};
    for (Actor const& actor : drawn.arena.actors())
        EXPECT_TRUE(!actor.is_hero || actor.feet.x < 350) << actor.feet.x;
}

TEST(Arena, in_a_low_one_heroes_stand_before_no_others_name)
{
    Drawn drawn{{.heroes = {{}, {}, {}, {}}}, {720, 240}};
    for (Actor const& near : drawn.arena.actors())
        for (Actor const& far : drawn.arena.actors()) {
            // The plate's area is relative to the feet, so they are added before it is compared
            // with a body.
            Rect name = far.plate.area(drawn.stage.fonts());
            name.x += far.feet.x;
            name.y += far.feet.y;
            EXPECT_FALSE(near.is_hero && near.feet.y > far.feet.y && overlap(near.body(), name)) << far.feet.x;
        }
}

TEST(Actor, blows_interrupt_nothing_and_show_seldom)
{
    Sheet const sheet = sheet_with_all();
    Actor actor;
    actor.sheet = &sheet;
    actor.play(Pose::attack);
    actor.play(Pose::hurt);
    EXPECT_EQ(actor.pose, Pose::attack);
    actor.tick(0.6f);
    EXPECT_EQ(actor.pose, Pose::idle);
    actor.play(Pose::hurt); // the one before did not count
    EXPECT_EQ(actor.pose, Pose::hurt);
    // This ends the pose shown, but 0.6 s is too soon for another blow to show. After 0.4 s more,
    // one second since the last one shown, it does.
    actor.tick(0.6f);
    actor.play(Pose::hurt);
    EXPECT_EQ(actor.pose, Pose::idle);
    actor.tick(0.4f);
    actor.play(Pose::hurt);
    EXPECT_EQ(actor.pose, Pose::hurt);
}

TEST(Actor, the_fallen_lie_and_specters_stand_but_play_nothing)
{
    Sheet const sheet = sheet_with_all();
    Actor actor;
    actor.sheet = &sheet;
    // With false the actor holds this pose and plays nothing, whatever time passes, until he is
    // put to rest with true.
    actor.rest_as(Pose::dead, false);
    actor.tick(5);
    actor.play(Pose::victory);
    EXPECT_EQ(actor.pose, Pose::dead);
    actor.rest_as(Pose::idle, false);
    actor.play(Pose::attack);
    EXPECT_EQ(actor.pose, Pose::idle);
    actor.rest_as(Pose::idle, true);
    actor.play(Pose::attack);
    EXPECT_EQ(actor.pose, Pose::attack);
}
