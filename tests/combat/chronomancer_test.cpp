/*
 * Checks how the chronomancer turns back, delays and repeats what happens to heroes, and how he
 * slows enemies. His seat keeps a trail of recent health for each living unit, from which a rewind
 * takes the best moment within its reach, and the times during which echoes and loops run; debt,
 * hourglass and stasis lie on the heroes themselves. Tests fill these by hand, then cast, or step
 * time with pass or chronomancer::pass_time, the latter without the rest of the fight. The last
 * test carries the state from one fight to another as JSON.
 */
#include "tests/combat/fingerprint.h"
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using S = SpellId;
using T = TalentId;
using P = SpecId;

PlayerIs a_chronomancer(P path = {}, IdList<T> talents = {})
{
    return {.healer_class = ClassId::chronomancer, .level = 21, .path = path, .talents = talents};
}

// As if the hero had had that health for eight seconds, but for a better moment at their beginning.
void remember(TestFight& fight, int hero, double health, double first)
{
    // The better moment goes in first and so is the oldest. add returns false once the trail is
    // full, which ends the loop; the trail then covers its whole length, and its first sample lies
    // beyond the six seconds of a plain rewind.
    HealthTrail trail{.hero = fight.hero(hero)};
    trail.samples.add(first);
    while (trail.samples.add(health)) {
    }
    fight.healer(0).chronomancer.hp_trail.add(trail);
}

} // namespace

TEST(Chronomancer, brings_heroes_back_in_time)
{
    // For the first hero, six seconds back reach 800 and eight reach 900. The twin brings the
    // second hero from 400 half the way to 600, which is 500.
    struct Case {
        char const* name;
        P path;
        IdList<T> talents;
        S spell;
        double first;  // health afterwards: the first hero has 300, had 800, and long ago 900
        double second; // the second has 400, and had 600
    };
    // clang-format off
    Case const cases[] = {
        {"six seconds and a small heal", {},        {},                               S::rewind, 800 + 40, 400},
        {"eight seconds",                {},        {T::rewind_long},                 S::rewind, 900 + 40, 400},
        {"the second one half the way",  {},        {T::rewind_long, T::rewind_twin}, S::rewind, 900 + 40, 500},
        {"louder on the path of echoes", P::echoes, {},                               S::rewind, 800 + 46, 400},
        {"everybody, without a heal",    P::sands,  {},                               S::echo,   900, 600},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {a_chronomancer(c.path, c.talents)}, .heroes = {{.hp = 300}, {.hp = 400}}}};
        remember(fight, 0, 800, 900);
        remember(fight, 1, 600, 600);
        // Taken before the cast, because the preview shows what is still to come: the way from 300
        // to the expected health, heal included.
        double const shown = fight->heal_preview(c.spell)[fight.hero(0)].amount;
        // Matters to the ultimate alone, which has to clear the cooldowns of his other spells but
        // not its own.
        fight.healer(0).cooldowns.set(S::stasis, 10);
        ASSERT_TRUE(fight->cast(c.spell));
        if (c.spell == S::rewind) {
            EXPECT_NEAR(shown, c.first - 300, 1e-6);
        } else {
            // This spell takes time to cast. Cutting the rest short lets a tiny step finish it
            // before the fight can change the heroes much.
            fight->healers[0].casting.left = 0.1;
            fight->advance(0.05);
            fight->heroes[0].hp -= 0.5; // what came back by itself
            fight->heroes[1].hp -= 0.5;
            EXPECT_EQ(fight.healer(0).cooldowns.left(S::stasis), 0);
            EXPECT_GT(fight.healer(0).cooldowns.left(S::echo), 0);
        }
        EXPECT_NEAR(fight.hero(0).hp, c.first, 1e-6);
        EXPECT_NEAR(fight.hero(1).hp, c.second, 1e-6);
    }
}

TEST(Chronomancer, a_fall_or_a_new_wave_ends_the_trail)
{
    TestFight fight{{.healers = {a_chronomancer()}, .heroes = {{.hp = 500}, {.hp = 500}}}};
    fight.pass(1);
    // Two heroes and the chronomancer himself.
    EXPECT_EQ(fight.healer(0).chronomancer.hp_trail.size(), 3);
    fight->hurt(fight.hero(0), {.amount = 1000});
    fight->revive(fight.hero(0), 0.1);
    // The fall ended the trail, and the revival does not bring it back, so no rewind can reach the
    // health from before.
    EXPECT_EQ(fight.healer(0).chronomancer.hp_trail.size(), 2);
    fight->hurt(fight->enemies[0], 2e9, UnitId::healer);
    fight.pass(1.5);
    EXPECT_FALSE(fight->over()); // the next wave
    EXPECT_TRUE(fight.healer(0).chronomancer.hp_trail.empty());
}

// Two standing heroes and the chronomancer. The first hero has owed 50 from before, is struck for 400 under the
// hourglass, and healed for 250 meanwhile.
TEST(Chronomancer, an_hourglass_turns_a_blow_into_a_debt)
{
    struct Case {
        char const* name;
        P path;
        IdList<T> talents;
        double first; // owed in the end
        double second;
    };
    // clang-format off
    Case const cases[] = {
        {"what was not healed",         {},       {},                                         200, 0},
        {"a quarter is erased",         P::sands, {},                                         150, 0},
        {"with the talent nearly half", P::sands, {T::hourglass_long, T::hourglass_erase},    110, 0},
        {"shared by three",             {},       {T::hourglass_long, T::hourglass_share},    200.0 / 3, 200.0 / 3},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        // The plain case: 50 + 400 - 250 = 200. Erasing comes after that sum, so a quarter less is
        // 150, and with the talent 0.55 of 200 is 110.
        TestFight fight{{.healers = {a_chronomancer(c.path, c.talents)}, .heroes = {{.hp = 100}, {}}}};
        HeroUnit& hero = fight.hero(0);
        hero.ailments.debt = 50;
        hero.ailments.hourglass_time = 0.5;
        fight->hurt(hero, {.amount = 400, .announced = true});
        EXPECT_EQ(hero.hp, 100);
        double healed = 0;
        Connection const told = fight->hero_healed.connect([&](int, double by, bool, Seat&) { healed += by; });
        fight.healer(0).heal(hero, 250, source_of(S::heal));
        // The heal pays off what the hourglass holds. It is reported in full although the hp do
        // not move.
        EXPECT_EQ(healed, 250);
        EXPECT_EQ(hero.hp, 100);

        // Exactly the time that the hourglass has left. Its end settles the debt, and paying
        // begins with the next step.
        chronomancer::pass_time(*fight, hero, 0.5);
        EXPECT_NEAR(hero.ailments.debt, c.first, 1e-6);
        EXPECT_NEAR(fight.hero(1).ailments.debt, c.second, 1e-6);
        chronomancer::pass_time(*fight, hero, 1);
        // A tenth of the debt is taken in one second: 200 costs 20 hp.
        EXPECT_NEAR(hero.hp, 100 - c.first / 10, 1e-6);
    }
}

TEST(Chronomancer, a_debt_fells_nobody)
{
    TestFight fight{{.healers = {a_chronomancer()}, .heroes = {{.hp = 20}}}};
    fight.hero(0).ailments.debt = 1000;
    fight.hero(0).ailments.debt_pace = 100;
    // Ten seconds at 100 each use up the whole 1000. The hero had 20 hp to give, stops at 1, and
    // still owes nothing at the end.
    for (int second = 0; second < 10; ++second)
        chronomancer::pass_time(*fight, fight.hero(0), 1);
    EXPECT_EQ(fight.hero(0).hp, 1);
    EXPECT_EQ(fight.hero(0).ailments.debt, 0); // the rest is forgiven
}

// Damage that others lay on somebody under an hourglass is owed, too.
TEST(Chronomancer, an_hourglass_among_its_neighbours)
{
    PlayerIs const weaver{.healer_class = ClassId::weaver, .level = 3};
    TestFight fight{{.healers = {a_chronomancer(), weaver}, .heroes = {{}, {.hp = 10}}}};
    // The thread passes 0.4 of the blow on to the second hero. With 10 hp he would fall to those
    // 40, were they not turned into a debt as well.
    fight.healer(1).weaver.threads.add({.a = fight.hero(0), .b = fight.hero(1), .left = 20});
    fight.hero(0).shield.amount = 30;
    for (int hero : {0, 1})
        fight.hero(hero).ailments.hourglass_time = 5;
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true});
    // The shield comes before the hourglass: of the 60 that stay with the first hero it takes 30,
    // and only the rest is owed.
    EXPECT_NEAR(fight.hero(0).ailments.debt, 100 * 0.6 - 30, 1e-6);
    EXPECT_NEAR(fight.hero(1).ailments.debt, 100 * 0.4, 1e-6);
    EXPECT_EQ(fight.hero(1).hp, 10);
}

TEST(Chronomancer, nothing_reaches_a_hero_in_stasis)
{
    TestFight fight{{.healers = {a_chronomancer({}, {T::stasis_long, T::stasis_mend})}, .heroes = {{.hp = 100}, {}}}};
    std::vector<std::string> refusals;
    Connection const told =
        fight->cast_failed.connect([&](Line const& line, Seat&) { refusals.push_back(line.str()); });
    ASSERT_TRUE(fight->cast(S::stasis, 0));
    fight->hurt(fight.hero(0), {.amount = 1000, .announced = true});
    // Neither the deadly blow nor the heal changes the hp. Casting and tapping, by contrast, are
    // refused aloud, hence the two lines.
    fight.healer(0).heal(fight.hero(0), 100, source_of(S::heal));
    EXPECT_EQ(fight.hero(0).hp, 100);
    EXPECT_FALSE(fight->cast(S::heal, 0));
    EXPECT_FALSE(fight->tap_hero(0));
    EXPECT_EQ(refusals, (std::vector<std::string>{"Cet allié est en Stase.", "Cet allié est en Stase."}));
    // The hero in stasis has far less health but must not be picked, or heals that seek the
    // weakest would be lost on him.
    EXPECT_EQ(fight->lowest(), &fight.hero(1));

    fight.pass(3.5);
    EXPECT_EQ(fight.hero(0).hp, 100);
    // The stasis ends between 3.5 and 4 seconds, and only then does the talent's heal of 200
    // arrive.
    fight.pass(0.5);
    EXPECT_NEAR(fight.hero(0).hp, 100 + 200 + 2.5, 1e-6);
}

TEST(Chronomancer, enemies_find_nobody_when_all_are_in_stasis)
{
    TestFight fight{{.healers = {a_chronomancer()}}};
    fight->enemies[0].dps = 100;
    // Goes through the units of the fight, so the chronomancer's own is in stasis too and no
    // target is left.
    for (HeroUnit& hero : fight->heroes)
        hero.ailments.stasis_time = 3;
    fight->enemies[0].focus = 3;
    int blows = 0;
    Connection const told = fight->enemy_attacked.connect([&](int, int) { ++blows; });
    fight.pass(2.5);
    EXPECT_EQ(blows, 0);
    // Now the three seconds are over, and the same enemy strikes again.
    fight.pass(2);
    EXPECT_GT(blows, 0);
}

// The chronomancer heals the second of three wounded heroes for 100. What comes after it:
TEST(Chronomancer, heals_that_resound)
{
    struct Case {
        char const* name;
        P path;
        IdList<T> talents;
        double echo_time;
        double loop_time;
        double echoes;
    };
    // clang-format off
    Case const cases[] = {
        {"nothing by itself",           {},        {},                            0, 0, 0},
        {"two halves",                  {},        {},                            5, 0, 50 + 50},
        {"two stronger ones",           {},        {T::echo_long, T::echo_strong}, 5, 0, 70 + 70},
        {"the last one wide",           {},        {T::echo_long, T::echo_wide},  5, 0, 50 + 3 * 50},
        {"one on the path of echoes",   P::echoes, {},                            0, 0, 30},
        {"a loop on everybody else",    P::echoes, {},                            0, 5, 30 + 2 * 40},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        HeroIs const wounded{.hp = 100};
        TestFight fight{{.healers = {a_chronomancer(c.path, c.talents)}, .heroes = {wounded, wounded, wounded}}};
        // The two times are set on the seat without a cast, so the spells that start them add
        // nothing to the sum.
        fight.healer(0).chronomancer.echo_time = c.echo_time;
        fight.healer(0).chronomancer.loop_time = c.loop_time;
        // The amount is given as it is, without a factor for his level. Two echoes of a half give
        // 100; with a loop, the echo of 30 and 40 for each of two others give 110.
        fight.healer(0).heal(fight.hero(1), 100, source_of(S::heal));
        // The echoes come after the heal, so time has to pass before they are counted. The meter
        // is read for the echo alone, which leaves out the first 100.
        fight.pass(5);
        EXPECT_NEAR(fight.healed(S::echo), c.echoes, 1e-6);
    }
}

TEST(Chronomancer, a_frozen_enemy_stands_still_and_still_bleeds)
{
    TestFight fight{{.healers = {a_chronomancer(P::tempo)}, .enemies = {1e5, 1e5}}};
    fight->enemies[0].siphon = {.time = 10, .dps = 10};
    // A boss is only slowed where another enemy is frozen.
    fight->enemies[1].boss = true;
    ASSERT_TRUE(fight->cast(S::echo));
    fight.pass(4);
    EXPECT_EQ(fight->enemies[0].clock, 0);
    // Damage over time goes on under the frost: 4 seconds at 10.
    EXPECT_NEAR(fight->enemies[0].hp, 1e5 - 40, 1e-6);
    // 1.75 + 0.5 - 1.5 = 0.75.
    EXPECT_NEAR(
        fight->enemies[1].clock, 3.5 / 2 + 0.5 - 1.5, 1e-6); // half as fast but for the last step, and one blow
    // The frost is over, and the clock runs at full speed from where it stood.
    fight.pass(0.5);
    EXPECT_EQ(fight->enemies[0].clock, 0.5);
}

TEST(Chronomancer, haste_shortens_his_own_casts)
{
    TestFight fight{
        {.healers = {a_chronomancer(P::tempo, {T::haste_strong, T::haste_cool})}, .heroes = {{.hp = 100}}}};
    ASSERT_TRUE(fight->cast(S::haste));
    ASSERT_TRUE(fight->cast(S::heal));
    // 1.275 seconds when the cast begins. Haste does not cut this number; it makes the time run
    // 1.4 times as fast, so half a second takes off 0.7 and leaves 0.575.
    EXPECT_NEAR(fight.healer(0).casting.left, 1.5 * 0.85, 1e-6);
    fight.pass(0.5);
    EXPECT_NEAR(fight.healer(0).casting.left, 1.5 * 0.85 - 0.5 * 1.4, 1e-6);
    // The talent speeds up cooldowns in the same way, by 1.5: 20 - 0.75 = 19.25.
    EXPECT_NEAR(fight.healer(0).cooldowns.left(S::haste), 20 - 0.5 * 1.5, 1e-6);
}

TEST(Chronomancer, the_best_that_a_rewind_reaches_travels)
{
    TestFight server{{.healers = {a_chronomancer()}, .heroes = {{}, {}}}};
    TestFight client{{.healers = {a_chronomancer()}, .heroes = {{.hp = 100}, {}}}};
    remember(server, 0, 700, 950);
    server.healer(0).chronomancer.loop_time = 2;
    // class_fields leaves the object open, so the brace is added here. Of the trail only the best
    // value within reach travels: 700, not the older 950.
    std::string const sent = class_fields(server.healer(0)) + "}";
    EXPECT_EQ(sent, R"({"echo":0,"loop":2,"trail":{"0":700}})");

    Json const snapshot = Json::parse(sent);
    Fields fields = Fields::reader(snapshot);
    SeatLine line{*client, fields};
    // The client has recorded no trail of its own. That its preview shows 600 from 100 up to 700,
    // and 40 for the heal, can come only from the line it has read.
    rules_of(ClassId::chronomancer).line(client.healer(0), line);
    EXPECT_NEAR(client->heal_preview(S::rewind)[client.hero(0)].amount, 600 + 40, 1e-6);
}
