/*
 * Throws the alchemist's vials, mixes and elixir in small fights and compares heals, shields and
 * damage with numbers worked out beside them. Tests describe the players to a TestFight, write
 * straight into seats and units where they need a moment from the middle of a fight, then act
 * through throw_vial or hero_blow and let time go by with pass. What joins two throws is the
 * ingredient waiting on the healer's seat and the window that counts down beside it.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using I = Ingredient;
using R = RecipeId;
using S = SpellId;
using T = TalentId;
using P = SpecId;

PlayerIs alchemist_is(IdList<T> const& talents = {}, P path = P::none, int level = 16)
{
    return {.healer_class = ClassId::alchemist, .level = level, .path = path, .talents = talents};
}

// Without the time that some vials take.
bool throw_vial(TestFight& fight, S vial, int hero = -1)
{
    // Cooldowns and mana are set afresh for each throw, so the same vial can be thrown twice in a
    // row. A negative hero becomes a null target.
    fight.healer(0).cooldowns = {};
    fight.healer(0).mana = 1000;
    return land_spell(fight.healer(0), vial, hero < 0 ? nullptr : &fight.hero(hero), false);
}

// Leaves the seat as a thrown vial does, with an ingredient waiting for the full three seconds,
// but without the effects of a first throw mixing into the result.
void wait_with(TestFight& fight, Ingredient ingredient)
{
    fight.healer(0).alchemist.ingredient = ingredient;
    fight.healer(0).alchemist.window = 3;
}

// Reads only what the meter booked under recipes, so the heal of the vial itself, which lands in
// the same throw, stays out.
double brewed(TestFight& fight)
{
    return fight->wave_meter.healing[Source::recipe];
}

} // namespace

// His blow is 10, and his level makes heals and shields 1.75 times as strong.
TEST(Alchemist, two_vials_make_a_recipe)
{
    // The expected value is for a plain alchemist. For the guard elixir, half of the stone's
    // shield of 45 * 1.75 = 78.75, spread over 4, gives a power of about 9.84.
    struct Case {
        R recipe;
        I first;
        S second;
        double (*result)(TestFight&);
        double expected;
    };
    // clang-format off
    Case const cases[] = {
        {R::guard_elixir,  I::life,  S::vial_stone, [](TestFight& f) { return f.hero(1).hot.power; }, 45 * 1.75 * 0.5 / 4},
        {R::transmutation, I::acid,  S::vial_life,  brewed, 2 * 10 * 0.6},
        {R::tonic,         I::ember, S::vial_life,  [](TestFight& f) { return f.hero(1).boosts.tonic.ratio; }, 0.2},
        {R::corrosion,     I::stone, S::vial_acid,  [](TestFight& f) { return f->enemies[0].corrode.ratio; }, 0.2},
        {R::alloy,         I::ember, S::vial_stone, [](TestFight& f) { return f.hero(1).shield.alloy; }, 0.3},
        {R::explosion,     I::acid,  S::vial_ember, [](TestFight& f) { return 1e6 - f->enemies[1].hp; }, 20},
    };
    // clang-format on
    for (Case const& c : cases)
        for (double mult : {1.0, 2 * 1.4 * 1.5}) {
            SCOPED_TRACE(to_text(c.recipe));
            // The second round has both talents, the alembic path and a running elixir. Together
            // they multiply a recipe by 2 * 1.4 * 1.5 = 4.2, so corrosion rises from 0.2 to 0.84.
            PlayerIs const healer =
                mult > 1 ? alchemist_is({T::recipe_window, T::recipe_double}, P::alembic) : alchemist_is();
            HeroIs const wounded{.max_hp = 9000, .hp = 100};
            TestFight fight{{.healers = {healer}, .heroes = {wounded, wounded}, .enemies = {1e6, 1e6}}};
            std::vector<R> recipes;
            Connection const told =
                fight->recipe_brewed.connect([&](int, R recipe, int, bool) { recipes.push_back(recipe); });
            fight.give_blow(0, 10);
            fight.healer(0).alchemist.elixir_time = mult > 1 ? 8 : 0;
            wait_with(fight, c.first);
            // Has to be asked before the throw, which uses up the waiting ingredient.
            EXPECT_EQ(alchemist::recipe_for(fight.healer(0), ingredient_of(c.second)), c.recipe);
            ASSERT_TRUE(throw_vial(fight, c.second, 1));
            EXPECT_NEAR(c.result(fight), c.expected * mult, 1e-6);
            EXPECT_EQ(recipes, (std::vector{c.recipe}));
            EXPECT_EQ(fight.healer(0).alchemist.ingredient, I::none);
        }
}

TEST(Alchemist, a_vial_waits_three_seconds_for_another)
{
    TestFight fight{{.healers = {alchemist_is()}, .heroes = {{.hp = 100}}}};
    Alchemist& alchemist = fight.healer(0).alchemist;
    throw_vial(fight, S::vial_life);
    fight.pass(2);
    throw_vial(fight, S::vial_life); // the same again: it waits anew
    EXPECT_EQ(alchemist.window, 3);
    fight.pass(2.5);
    EXPECT_EQ(alchemist.ingredient, I::life);
    // This completes the three seconds since the second throw, and the window closes. The stone
    // finds nothing to mix with and begins a wait of its own; a hot on the hero would mean that a
    // guard elixir had been made.
    fight.pass(0.5);
    throw_vial(fight, S::vial_stone);
    EXPECT_EQ(alchemist.ingredient, I::stone);
    EXPECT_EQ(fight.hero(0).hot.time, 0);
}

TEST(Alchemist, charges_set_off_every_recipe)
{
    TestFight fight{{.healers = {alchemist_is({}, P::vials, 21)}, .heroes = {{.hp = 100}}}};
    std::vector<R> recipes;
    Connection const told =
        fight->recipe_brewed.connect([&](int, R recipe, int, bool) { recipes.push_back(recipe); });
    // A wound halves heals, so the hp tell the order of the elixir's effects: 50 * 2 / 2 = 50
    // leads to 150, while curing the wound first would lead to 200.
    fight.hero(0).ailments.wound_time = 100;
    ASSERT_TRUE(throw_vial(fight, S::elixir));
    EXPECT_NEAR(fight.hero(0).hp, 100 + 50 * 2 / 2, 1e-6); // the wound goes only afterwards
    EXPECT_EQ(fight.hero(0).ailments.wound_time, 0);

    // With charges in store, one vial makes its recipes with the three other ingredients, though
    // none of them is waiting.
    throw_vial(fight, S::vial_acid);
    EXPECT_EQ(recipes, (std::vector{R::transmutation, R::corrosion, R::explosion}));
    EXPECT_EQ(fight.healer(0).alchemist.mix_charges, 2);
    fight.healer(0).alchemist.opus_time = 5; // it needs no charge
    throw_vial(fight, S::vial_life);
    EXPECT_EQ(recipes.size(), 6u);
    EXPECT_EQ(fight.healer(0).alchemist.mix_charges, 2);
}

TEST(Alchemist, what_vials_do)
{
    HeroIs const wounded{.max_hp = 9000, .hp = 100};
    // The target gets 50 * 1.75 * 1.25 = 109.375 and one neighbour half of it. The third hero is
    // just as wounded, so his unchanged hp show that the splash reaches a single hero.
    TestFight life{
        {.healers = {alchemist_is({T::life_strong, T::life_splash})}, .heroes = {wounded, wounded, wounded}}};
    throw_vial(life, S::vial_life, 0);
    EXPECT_NEAR(life.hero(0).hp, 100 + 50 * 1.75 * 1.25, 1e-6);
    EXPECT_NEAR(life.hero(1).hp, 100 + 50 * 1.75 * 1.25 / 2, 1e-6);
    EXPECT_EQ(life.hero(2).hp, 100);

    TestFight linger{{.healers = {alchemist_is({T::life_strong, T::life_linger}, P::vials)}, .heroes = {wounded}}};
    throw_vial(linger, S::vial_life, 0);
    // Long enough for the lingering part to run out: 131.25 from the vial itself and 4 * 3 * 1.75
    // = 21 afterwards.
    linger.pass(5);
    EXPECT_NEAR(linger.healed(S::vial_life), 50 * 1.75 * 1.25 * 1.2 + 4 * 3 * 1.75, 1e-6);

    TestFight stone{{.healers = {alchemist_is({T::stone_strong, T::stone_wide})}, .heroes = {{}, {}}}};
    throw_vial(stone, S::vial_stone, 0);
    EXPECT_NEAR(stone.hero(0).shield.amount, 45 * 1.75 * 1.25, 1e-6);
    EXPECT_NEAR(stone.hero(1).shield.amount, 45 * 1.75 * 1.25 / 2, 1e-6);

    TestFight cure{{.healers = {alchemist_is({T::stone_strong, T::stone_cure})}}};
    cure.hero(0).ailments.poison_time = 5;
    throw_vial(cure, S::vial_stone, 0);
    EXPECT_EQ(cure.hero(0).ailments.poison_time, 0);

    TestFight acid{{.healers = {alchemist_is({T::acid_strong, T::acid_wide}, P::volatile_)}, .enemies = {1e6, 1e6}}};
    acid.give_blow(0, 10);
    throw_vial(acid, S::vial_acid);
    // Damage that the acid deals over time is in the sum by then: 42 for the first enemy and half
    // of that for the second.
    acid.pass(6);
    EXPECT_NEAR(1e6 - acid->enemies[0].hp, 2 * 10 * 1.5 * 1.4, 1e-6);
    EXPECT_NEAR(1e6 - acid->enemies[1].hp, 10 * 1.5 * 1.4, 1e-6);

    TestFight slow{{.healers = {alchemist_is({T::acid_strong, T::acid_slow})}}};
    throw_vial(slow, S::vial_acid);
    EXPECT_NEAR(slow->enemy_pace(slow->enemies[0]), 0.85, 1e-9);
}

TEST(Alchemist, corrosion_serves_everybody)
{
    TestFight fight{{.healers = {alchemist_is(), {}}}};
    fight->enemies[0].corrode.lay(0.2, 6);
    // The second healer did not lay the corrosion, yet his 100 becomes 120.
    fight.healer(1).hurt(fight->enemies[0], 100);
    EXPECT_NEAR(fight->enemies[0].max_hp - fight->enemies[0].hp, 120, 1e-6);
}

TEST(Alchemist, an_alloy_strikes_back_while_the_stone_holds)
{
    TestFight fight{{.healers = {alchemist_is()}}};
    // The sizes decide here. The vial's 78.75 beats 50 and replaces the shield together with its
    // alloy; the later 50 loses against 78.75 and leaves the shield and its new alloy alone. The
    // blow of 40 is then held entirely, and 40 * 0.3 = 12 goes back.
    fight.healer(0).shield(fight.hero(0), 50, source_of(S::vial_stone));
    fight.hero(0).shield.alloy = 0.3;
    throw_vial(fight, S::vial_stone, 0); // larger: the alloy is gone
    EXPECT_EQ(fight.hero(0).shield.alloy, 0);
    fight.hero(0).shield.alloy = 0.3;
    fight.healer(0).shield(fight.hero(0), 50, source_of(S::vial_stone)); // smaller: nothing changes
    fight->hurt(fight.hero(0), {.amount = 40, .announced = true});
    EXPECT_NEAR(fight->enemies[0].max_hp - fight->enemies[0].hp, 12, 1e-6);
}

// A blow that the ember has doubled is not doubled again by an enchanted blade.
TEST(Alchemist, embers_double_a_blow_once)
{
    PlayerIs const enchantress{
        .healer_class = ClassId::enchantress,
        .level = 16,
        .talents = {T::life_blade_strong, T::life_crit},
    };
    TestFight fight{{
        .healers = {alchemist_is({T::ember_strong, T::ember_crit}), enchantress},
        .heroes = {{.max_hp = 9000, .hp = 100}},
    }};
    fight.hero(0).dps = 100;
    ASSERT_TRUE(land_spell(fight.healer(1), S::blade_life, &fight.hero(0), false));
    throw_vial(fight, S::vial_ember, 0);
    EXPECT_NEAR(fight->hero_haste(fight.hero(0)), 0.35, 1e-9);
    for (double chance : {0.05, 0.5}) {
        // In the first round both rolls are low enough to double, and the blow of 100 must still
        // deal 200 and not 400. In the second round only the later roll is low, and it has to give
        // the 200 by itself.
        fight->random.script({chance, 0.05});
        double const before = fight->enemies[0].hp;
        hero_blow(*fight, fight.hero(0));
        EXPECT_NEAR(before - fight->enemies[0].hp, 200, 1e-6);
    }
}

TEST(Alchemist, tonic_and_ember_feed_whoever_strikes)
{
    TestFight fight{{.healers = {alchemist_is({T::ember_strong, T::ember_mend})}, .heroes = {{.hp = 100}}}};
    throw_vial(fight, S::vial_ember, 0);
    // A ratio of 0.2 on a blow of 100 gives 20 of the 30 healed; the other 10 come from the
    // ember's talent.
    fight.hero(0).boosts.tonic = {.time = 5, .ratio = 0.2};
    fight.hero(0).dps = 100;
    hero_blow(*fight, fight.hero(0));
    EXPECT_NEAR(fight.hero(0).hp, 100 + 30, 1e-6);
}

TEST(Alchemist, rules_let_life_and_stone_follow_each_other)
{
    TestFight fight{{.healers = {alchemist_is()}}};
    throw_vial(fight, S::vial_acid);
    // Replaces the acid that the throw left waiting. The window outlasts both half seconds, so the
    // life is still there to be completed once the rules are switched on.
    wait_with(fight, I::life);
    fight.pass(0.5);
    EXPECT_EQ(fight.healer(0).casting.spell, S::none); // no rule is active
    fight->player.gambits.set_gambits_enabled(true);
    fight.pass(0.5);
    EXPECT_EQ(fight.healer(0).casting.spell, S::vial_stone);
}

TEST(Alchemist, nitro_stuns_and_strikes)
{
    TestFight fight{{.healers = {alchemist_is({}, P::volatile_, 21)}, .enemies = {1e6, 1e6}}};
    fight.give_blow(0, 10);
    ASSERT_TRUE(throw_vial(fight, S::elixir));
    // Both checks look at the second enemy, to show that the elixir reaches beyond the first. It
    // deals four times the blow of 10.
    EXPECT_EQ(fight->enemy_pace(fight->enemies[1]), 0);
    EXPECT_NEAR(fight->enemies[1].hp, 1e6 - 40, 1e-6);
}
