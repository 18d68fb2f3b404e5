/*
 * Tests the druid's blooms, rain, roots, bark and harvests by their totals after a set time.
 * Blooms are the shared state: stacks, power and time sit on the hero, and both the rain and the
 * harvest give more for them. Tests usually lay blooms by hand, start one spell, let time pass,
 * and compare healing by source, damage, or the fields left on the hero. Others check how bark
 * ranks among other effects, whom the roots take, and what a preview promises.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using S = SpellId;
using T = TalentId;
using P = SpecId;

// Overwrites the three fields and does not add to them. It goes around casting, so a test can
// start from any count and from blooms that no druid in the fight has laid.
void lay_blooms(HeroUnit& hero, int stacks, double power, double seconds)
{
    hero.boosts.bloom_stacks = stacks;
    hero.boosts.bloom_power = power;
    hero.boosts.bloom_time = seconds;
}

} // namespace

// Two wounded heroes, two enemies, a druid whose heals are doubled by her level and whose blow is 100. The first hero
// already carries two blooms of 10, but for the spell that lays one.
TEST(Druid, what_her_spells_give)
{
    struct Case {
        char const* name;
        P path;
        IdList<T> talents;
        S spell;
        // Time that passes after the cast has begun. The factors in a row split it up: the old
        // forest's 0.5 and 1.5 make its 2 s.
        double seconds;
        // Healing is counted by source, which need not be the spell cast: the old forest casts a
        // burst and is measured by what its blooms heal.
        S source;
        // Summed over the party. The harvest gives 2 blooms * 10 * 19.5 s * 1.5 = 585, the 19.5
        // being the 20 s laid less the half second that has run.
        double healed;
        double dealt; // to the first enemy
    };
    // clang-format off
    Case const cases[] = {
        {"ten seconds of a bloom",        {},         {},                                     S::bloom,   12,  S::bloom,    9 * 10, 0},
        {"four seconds more, and pollen", {},         {T::bloom_long, T::bloom_pollen},       S::bloom,   16,  S::bloom,    9 * 14 + 2 * 4.5, 0},
        {"blooms that wound",             P::bramble, {},                                     S::bloom,   12,  S::bloom,    90, 90 * 0.6},
        {"rain, more on whoever blooms",  P::grove,   {},                                     S::shower,   8,  S::shower,   11 * 1.25 * 4.5 * 2.5, 0},
        {"a storm in the rain",           {},         {T::shower_power, T::shower_storm},     S::shower,   8,  S::shower,   11 * 1.3 * 4.5 * 2.5, 5 * 200},
        {"roots that feed",               {},         {T::entangle_long, T::entangle_drain},  S::entangle, 6,  S::entangle, 2 * 6 * 4, 0},
        {"roots that sting",              {},         {T::entangle_long, T::entangle_thorns}, S::entangle, 6,  S::entangle, 0, 4 * 100},
        {"a harvest",                     {},         {T::burst_fertile, T::burst_wild},      S::burst,    1,  S::burst,    2 * 10 * 19.5 * 1.5, 1.5 * 2 * 100},
        {"an old forest",                 P::grove,   {},                                     S::burst,    2,  S::bloom,    0.5 * (4 * 15 + 3 * 15) + 1.5 * 2 * 10, 0},
        {"a wall of brambles",            P::bramble, {},                                     S::burst,    1.5, S::burst,   2 * 80, 8000 + 0.6 * (0.5 * (3 * 10 + 2 * 9) + 1 * 2 * 10)},
        {"the heart of an oak",           P::root,    {},                                     S::burst,    1.5, S::burst,   2 * 70, 0},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        PlayerIs const druid{.healer_class = ClassId::druid, .level = 21, .path = c.path, .talents = c.talents};
        HeroIs const wounded{.max_hp = 9000, .hp = 100};
        // Much health is missing and the enemies are large, so no row is cut short by a full hero
        // or a dead enemy, not even the brambles' 8026.4 damage.
        TestFight fight{{.healers = {druid}, .heroes = {wounded, wounded}, .enemies = {1e5, 1e5}}};
        fight.give_blow(0, 100);
        // A bloom row starts bare, so that its total holds nothing but the bloom being cast.
        if (c.spell != S::bloom)
            lay_blooms(fight.hero(0), 2, 10, 20);
        ASSERT_TRUE(fight->cast(c.spell));
        fight.pass(c.seconds);
        EXPECT_NEAR(fight.healed(c.source), c.healed, 1e-6);
        EXPECT_NEAR(1e5 - fight->enemies[0].hp, c.dealt, 1e-6);
    }
}

TEST(Druid, stacks_stop_at_the_cap_of_whoever_lays_the_next)
{
    PlayerIs const plain{.healer_class = ClassId::druid, .level = 21};
    PlayerIs const grove{.healer_class = ClassId::druid, .level = 21, .path = P::grove};
    TestFight fight{{.healers = {plain, grove}, .heroes = {{.max_hp = 9000, .hp = 100}}}};
    lay_blooms(fight.hero(0), 3, 20, 4);
    // The last argument picks the second healer, whose grove path allows a fourth stack on top of
    // the three.
    ASSERT_TRUE(fight->cast(S::bloom, 0, false, 1));
    fight.pass(1);
    EXPECT_EQ(fight.hero(0).boosts.bloom_stacks, 4);
    EXPECT_EQ(fight.hero(0).boosts.bloom_power, 20); // the stronger one
    // The 4 s laid before would be nearly gone. What shows is the new bloom's 10 s less the half
    // second it has run.
    EXPECT_EQ(fight.hero(0).boosts.bloom_time, 9.5); // and the longer time

    ASSERT_TRUE(fight->cast(S::bloom, 0));
    fight.pass(1);
    // The plain druid's cap is three, and her bloom brings the four stacks down to it. The peak in
    // the statistics keeps the four.
    EXPECT_EQ(fight.hero(0).boosts.bloom_stacks, 3);
    EXPECT_EQ(fight->player.stats[StatId::blooms_peak], 4);
}

// After the bard's march and before the mark. The thorns return what came before the bark.
TEST(Druid, bark_among_its_neighbours)
{
    IdList<T> const thorns{T::bark_thick, T::bark_thorns};
    PlayerIs const druid{.healer_class = ClassId::druid, .level = 8, .talents = thorns};
    TestFight fight{{.healers = {druid, {.healer_class = ClassId::bard, .level = 6}}, .enemies = {1e5}}};
    fight.healer(1).bard.melody = S::march;
    fight.hero(0).boosts.bark = {6, 0.4};
    fight.hero(0).ailments.mark_time = 5;
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true});
    // March, bark and mark multiply: 100 * 0.8 * 0.6 * 2 = 96, which leaves 904.
    EXPECT_NEAR(fight.hero(0).hp, 1000 - 100 * 0.8 * 0.6 * 2, 1e-6);
    // Thorns reckon with the 80 that the march lets through, before bark and mark: 80 * 0.2 = 16.
    EXPECT_NEAR(fight->enemies[0].hp, 1e5 - 100 * 0.8 * 0.2, 1e-6);

    fight->hurt(fight.hero(0), {.amount = 100}); // poison does not feel the thorns
    EXPECT_NEAR(fight->enemies[0].hp, 1e5 - 100 * 0.8 * 0.2, 1e-6);
}

TEST(Druid, a_hero_in_danger_harvests_its_blooms)
{
    PlayerIs const druid{.healer_class = ClassId::druid, .level = 5, .talents = {T::bloom_long, T::bloom_seed}};
    // The druid sits second, so her talent has to be found beyond the first seat.
    TestFight fight{{.healers = {{}, druid}}};
    lay_blooms(fight.hero(0), 2, 10, 5);
    fight->hurt(fight.hero(0), {.amount = 640});
    // 360 of 1000 is not yet danger, and the blooms stay. The next hit leaves 340 and sets them
    // off.
    EXPECT_EQ(fight.hero(0).hp, 360);
    fight->hurt(fight.hero(0), {.amount = 20});
    // No time has passed, so the full 5 s are harvested: 2 * 10 * 5 = 100, giving 440.
    EXPECT_NEAR(fight.hero(0).hp, 340 + 2 * 10 * 5, 1e-6);
    EXPECT_EQ(fight.hero(0).boosts.bloom_stacks, 0);
}

TEST(Druid, roots_take_the_most_dangerous_who_is_still_free)
{
    PlayerIs const druid{.healer_class = ClassId::druid, .level = 12, .path = P::root};
    TestFight fight{{.healers = {druid}, .enemies = {1e5, 1e5, 1e5}}};
    for (int i = 0; i < 3; ++i)
        fight->enemies[i].dps = 1 + i;
    fight->enemies[1].boss = true;
    fight->enemies[2].root.time = 1;
    std::vector<std::pair<int, bool>> held;
    Connection const told = fight->enemy_held.connect([&](int enemy, bool fast) { held.emplace_back(enemy, fast); });
    ASSERT_TRUE(fight->cast(S::entangle));
    // The order counts too: the boss is taken before the weaker enemy. The flag is false for the
    // boss, whom roots merely slow to half pace, and true for the other, who stops.
    EXPECT_EQ(held, (std::vector<std::pair<int, bool>>{{1, false}, {0, true}}));
    EXPECT_EQ(fight->enemy_pace(fight->enemies[0]), 0);
    EXPECT_EQ(fight->enemy_pace(fight->enemies[1]), 0.5);
}

TEST(Druid, the_preview_of_a_bloom_leaves_out_what_is_there)
{
    TestFight fight{{.healers = {{.healer_class = ClassId::druid, .level = 21}}, .heroes = {{.hp = 100}}}};
    lay_blooms(fight.hero(0), 1, 20, 8);
    HealPreview preview = fight->heal_preview(S::bloom);
    // With the new one there would be two stacks at the stronger power for 10 s, 400 in all. The
    // 160 still due from the old bloom is taken off, which leaves 240.
    EXPECT_NEAR(preview[fight.hero(0)].amount, 20 * 2 * 10 - 20 * 8, 1e-6);
    EXPECT_EQ(preview[fight.hero(0)].seconds, 10);
    EXPECT_EQ(fight->heal_preview(S::bark)[fight.hero(0)].bark, 0.3);
}

TEST(Druid, dew_fills_the_pool_before_the_rain_is_paid)
{
    IdList<T> const dew{T::shower_power, T::shower_dew};
    TestFight fight{{.healers = {{.healer_class = ClassId::druid, .level = 6, .talents = dew}}, .heroes = {{}, {}}}};
    lay_blooms(fight.hero(0), 3, 1, 10);
    lay_blooms(fight.hero(1), 1, 1, 10);
    // Read before the cast, so the expectation does not depend on the size of the pool.
    double const full = fight.healer(0).mana;
    ASSERT_TRUE(fight->cast(S::shower));
    fight.pass(1.5);
    // 12.75 regained, 55 paid and 8 from the dew: she ends 34.25 below where she began.
    EXPECT_NEAR(fight.healer(0).mana, full + 1.5 * 8.5 - 55 + 2 * 4, 1e-6); // regained while casting
}
