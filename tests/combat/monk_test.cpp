/*
 * Checks the monk's spells, his chi and his guard in small fights whose figures can be worked out
 * by hand. A TestFight is built from healers, heroes and enemies, give_blow() sets what a blow of
 * his is worth, and hero_blow() strikes at once, without waiting for his rhythm. Healing is read
 * by the spell it is booked under, damage from the health an enemy has lost. Chi is kept in the
 * seat's mana field, so the tests set and read it there.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using S = SpellId;
using T = TalentId;
using P = SpecId;

// An empty path or list stands for a monk who has chosen none.
PlayerIs a_monk(P path, IdList<T> talents)
{
    return {.healer_class = ClassId::monk, .level = 21, .path = path, .talents = talents};
}

} // namespace

// Two wounded heroes, two enemies, a monk whose heals are doubled by his level and whose blow is 100. After the spell
// he strikes `blows` times.
TEST(Monk, what_his_spells_give)
{
    // One row of the table. For "a fist of fire" the palm heals 30 with the single blow, and the
    // enemy loses 100 from the blow plus 30 from the palm, 130 in all. The crane's palm heals 30 *
    // 1.25 = 37.5, and with palm_double one blow gives two of them.
    struct Case {
        char const* name;
        P path;
        IdList<T> talents;
        S spell;
        int blows;
        S source;
        double healed;
        // Not always a matter of blows: with wave_shock the wave alone takes 100, without one
        // being struck.
        double dealt; // to the first enemy
    };
    // clang-format off
    Case const cases[] = {
        {"a palm at each blow",       {},        {},                                        S::life_palm,  2, S::life_palm,  2 * 30, 200},
        {"two palms of fire",         P::crane,  {T::palm_long, T::palm_double},            S::life_palm,  1, S::life_palm,  2 * 37.5, 100},
        {"a fist of fire",            {},        {T::palm_long, T::palm_fire},              S::life_palm,  1, S::life_palm,  30, 130},
        {"a wave falls off",          {},        {},                                        S::chi_wave,   0, S::chi_wave,   70 * 1.75, 0},
        {"and breaks on enemies",     {},        {T::wave_long, T::wave_shock},             S::chi_wave,   0, S::chi_wave,   70 * 1.75, 100},
        {"a quarter of his health",   {},        {},                                        S::transfer,   0, S::transfer,   250 * 1.5 * 2, 0},
        {"a measured gift",           {},        {T::transfer_cheap, T::transfer_might},    S::transfer,   0, S::transfer,   150 * 1.5 * 2, 0},
        {"the flight of the crane",   P::crane,  {},                                        S::meditation, 0, S::meditation, 2 * 45 * 2 * 1.25, 0},
        {"a hundred fists",           P::tiger,  {},                                        S::meditation, 2, S::meditation, 2 * 24, 200},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        // Low enough for the largest gift, 250 * 1.5 * 2 = 750, to be counted in full.
        HeroIs const wounded{.hp = 100};
        TestFight fight{
            {.healers = {a_monk(c.path, c.talents)}, .heroes = {wounded, wounded}, .enemies = {1e5, 1e5}}};
        fight.give_blow(0, 100);
        // Cast before the blows, since a palm does its work through the blows that follow it.
        ASSERT_TRUE(fight->cast(c.spell));
        for (int i = 0; i < c.blows; ++i)
            hero_blow(*fight, *fight.healer(0).unit);
        EXPECT_NEAR(fight.healed(c.source), c.healed, 1e-6);
        EXPECT_NEAR(1e5 - fight->enemies[0].hp, c.dealt, 1e-6);
    }
}

TEST(Monk, blows_fill_his_chi_and_nothing_else_does)
{
    TestFight fight{{.healers = {a_monk({}, {})}, .heroes = {{.hp = 100}}}};
    fight.give_blow(0, 100);
    // Emptied first, so the 0 found after five seconds shows that time alone brings no chi.
    fight.healer(0).mana = 0;
    std::vector<std::string> refusals;
    Connection const told =
        fight->cast_failed.connect([&](Line const& line, Seat&) { refusals.push_back(line.str()); });
    fight.pass(5);
    EXPECT_EQ(fight.healer(0).mana, 0);
    EXPECT_FALSE(fight->cast(S::heal));
    EXPECT_EQ(refusals, std::vector<std::string>{"Pas assez de chi."});

    hero_blow(*fight, *fight.healer(0).unit);
    // One blow makes 6 + 0.3 * 20 = 12, which is enough for the transfer cast next.
    EXPECT_NEAR(fight.healer(0).mana, 6 + 0.3 * 20, 1e-6);
    EXPECT_TRUE(fight->cast(S::transfer));
    // His blow fed chi alone and left elan where it was.
    EXPECT_EQ(fight.healer(0).elan, 0);
}

TEST(Monk, meditation_brings_health_and_chi_back)
{
    TestFight fight{{.healers = {a_monk({}, {T::meditation_clear, T::meditation_wake})}}};
    Seat& seat = fight.healer(0);
    seat.unit->hp = 100;
    seat.unit->dps = 100;
    seat.unit->ailments.curse_time = 5;
    seat.mana = 0;
    ASSERT_TRUE(fight->cast(S::meditation));
    EXPECT_EQ(seat.unit->ailments.curse_time, 0);
    fight.pass(3.5);
    // Chi comes back evenly and would be full after four seconds; at 3.5 he has seven eighths of
    // it.
    EXPECT_NEAR(seat.mana, seat.loadout->healer.max_mana() * 3.5 / 4, 1e-6);
    // He does not strike while he meditates, so the four blows counted at the end all fall in the
    // last 1.5 seconds.
    EXPECT_EQ(fight->player.stats[StatId::monk_blows], 0);
    fight.pass(2); // awake after four seconds, he strikes twice as fast
    EXPECT_NEAR(fight.healed(S::meditation), 400, 1e-6);
    EXPECT_EQ(fight->player.stats[StatId::monk_blows], 4);
}

// Before the bard's march, which the monk feels himself. Who strikes the ally is struck and slowed.
TEST(Monk, a_guard_takes_the_blow_through_a_chain_of_his_own)
{
    PlayerIs const bard{.healer_class = ClassId::bard, .level = 6};
    TestFight fight{{.healers = {a_monk({}, {T::guard_iron, T::guard_counter}), bard}, .enemies = {1e5, 1e5}}};
    fight.give_blow(0, 100);
    fight.healer(1).bard.melody = S::march;
    ASSERT_TRUE(fight->cast(S::tiger_guard, 0));
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true, .blow = true, .striker = fight->enemies[1]});
    EXPECT_EQ(fight.hero(0).hp, 1000);
    // The ally loses nothing and the monk takes the blow in his place: 100 * 0.5 * 0.8 = 40. The
    // 0.5 is his guard with guard_iron, the 0.8 the bard's march, which counts once, on the one
    // who is really hurt.
    EXPECT_NEAR(fight.healer(0).unit->hp, 1000 - 100 * 0.5 * 0.8, 1e-6);
    EXPECT_NEAR(fight->enemies[0].hp, 1e5 - 100, 1e-6);

    fight->hurt(fight.hero(0), {.amount = 100}); // no guard against poison
    EXPECT_NEAR(fight.hero(0).hp, 1000 - 100 * 0.8, 1e-6);
}

TEST(Monk, two_who_guard_each_other_do_not_hand_it_back)
{
    TestFight fight{{.healers = {a_monk({}, {}), a_monk({}, {})}}};
    HeroUnit& first = *fight.healer(0).unit;
    HeroUnit& second = *fight.healer(1).unit;
    ASSERT_TRUE(fight->cast(S::tiger_guard, second.index, false, 0));
    ASSERT_TRUE(fight->cast(S::tiger_guard, first.index, false, 1));
    // The second monk guards the first and takes 70, the share without guard_iron. His own guard
    // is the first monk, and passing the blow on again would send it round in a circle.
    fight->hurt(first, {.amount = 100, .announced = true});
    EXPECT_EQ(first.hp, 1000);
    EXPECT_NEAR(second.hp, 1000 - 70, 1e-6);
}

TEST(Monk, what_he_cannot_give)
{
    TestFight fight{{.healers = {a_monk(P::turtle, {})}, .heroes = {{.hp = 100}}}};
    // Too little health to give a part of it away.
    fight.healer(0).unit->hp = 1;
    // Read before the refused transfer, so the exact difference of 60 further down also shows that
    // a refusal costs nothing.
    double const chi = fight.healer(0).mana;
    EXPECT_FALSE(fight->cast(S::transfer));
    ASSERT_TRUE(fight->cast(S::meditation)); // a shell
    EXPECT_EQ(fight.healer(0).mana, chi - 60);
    fight->hurt(fight.hero(0), {.amount = 100});
    // A hit of 100 would have felled him; behind the shell it takes 40.
    EXPECT_NEAR(fight.hero(0).hp, 100 - 40, 1e-6);
}
