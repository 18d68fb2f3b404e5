/*
 * Tests the shaman: totems that heal or strike in a rhythm, their renewal, the trance, and how
 * stone and wind work beside other healers. Most tests put totems straight into her seat and let
 * time pass, and the table casts them for real. The last test sends her state from one fight to
 * another as JSON and checks that the receiver tells of a change only when there is one.
 */
#include "tests/combat/fingerprint.h"
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using S = SpellId;
using T = TalentId;
using P = SpecId;
using E = Element;

PlayerIs a_shaman(P path, IdList<T> talents)
{
    return {.healer_class = ClassId::shaman, .level = 21, .path = path, .talents = talents};
}

} // namespace

// Two wounded heroes, two enemies, a shaman whose heals are doubled by her level and whose blow is 100. Nobody raises
// her totems again.
TEST(Shaman, what_her_spells_give)
{
    struct Case {
        char const* name;
        P path;
        IdList<T> talents;
        S spell;
        // Time to pass after the cast. For totems it is longer than they stand, so the totals
        // cover a whole life. Rain stands 20 seconds and gives every two, but not at its very end:
        // 9 times 18 on two heroes makes 324.
        double seconds;
        double healed;
        // Fire strikes the first enemy. With both talents and the storm a strike is 195, and the
        // second enemy takes half of it, 97.5.
        double first; // what enemies lose
        double second;
    };
    // clang-format off
    Case const cases[] = {
        {"rain every two seconds",      {},       {},                                 S::rain_totem, 25, 2 * 18 * 9, 0, 0},
        {"a longer, stronger rain",     P::tide,  {T::rain_power},                    S::rain_totem, 35, 2 * 18 * 1.25 * 1.25 * 14, 0, 0},
        {"fire every second",           {},       {},                                 S::fire_totem, 20, 0, 14 * 100, 0},
        {"a storm feeds the fire",      P::storm, {T::fire_hot, T::fire_wide},        S::fire_totem, 20, 0, 14 * 195, 14 * 97.5},
        {"flames that mend, up to 25",  {},       {T::fire_hot, T::fire_mend},        S::fire_totem, 20, 14 * 25, 14 * 130, 0},
        {"a trance that heals",         {},       {T::trance_long, T::trance_heal},   S::trance,      0, 2 * 50, 0, 0},
        {"a trance that strikes",       {},       {T::trance_long, T::trance_storm},  S::trance,      0, 0, 300, 300},
        {"a great tide",                P::tide,  {},                                 S::trance,    1.5, 2 * 90, 0, 0},
        {"a chain of lightning",        P::storm, {},                                 S::trance,      1, 0, 500, 500},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        // Low enough that no heal is lost to a full health bar, which would spoil the exact sums.
        HeroIs const wounded{.hp = 100};
        TestFight fight{
            {.healers = {a_shaman(c.path, c.talents)}, .heroes = {wounded, wounded}, .enemies = {1e5, 1e5}}};
        fight.give_blow(0, 100);
        ASSERT_TRUE(fight->cast(c.spell));
        fight.pass(c.seconds);
        EXPECT_NEAR(fight.healed(c.spell), c.healed, 1e-6);
        EXPECT_NEAR(1e5 - fight->enemies[0].hp, c.first, 1e-6);
        EXPECT_NEAR(1e5 - fight->enemies[1].hp, c.second, 1e-6);
    }
}

TEST(Shaman, a_great_tide_leaves_a_rain)
{
    TestFight fight{{.healers = {a_shaman(P::tide, {})}}};
    ASSERT_TRUE(fight->cast(S::trance));
    fight.pass(1.5);
    // The rain stands although only the trance was cast.
    EXPECT_EQ(fight.healer(0).shaman.totems.left(E::rain), 29.5);
}

TEST(Shaman, a_totem_rises_again_while_she_can_pay)
{
    TestFight fight{{.healers = {{}, a_shaman({}, {})}, .heroes = {{.hp = 100}}}};
    Seat& seat = fight.healer(1);
    // With 0.5 of 1.5 seconds left it is one second into its two-second rhythm. The renewal after
    // half a second must keep that beat: nothing is healed yet, and the first 18 come half a
    // second later.
    seat.shaman.totems.add({E::rain, 0.5, 1.5});
    // Enough to pay for one renewal only. The renewal takes mana but leaves the spell's cooldown
    // at 0.
    seat.mana = 60;
    fight.pass(0.5);
    EXPECT_EQ(seat.shaman.totems.left(E::rain), 20);
    EXPECT_NEAR(seat.mana, 6.5, 1e-6); // what came back meanwhile
    EXPECT_EQ(seat.cooldowns.left(S::rain_totem), 0);
    EXPECT_EQ(fight.healed(S::rain_totem), 0);
    fight.pass(0.5); // in the rhythm of before
    EXPECT_EQ(fight.healed(S::rain_totem), 18);

    // Runs out again, now with too little mana left, so the totem is gone for good.
    seat.shaman.totems.find(E::rain)->left = 0.5;
    fight.pass(0.5);
    EXPECT_TRUE(seat.shaman.totems.empty());
}

TEST(Shaman, the_fourth_element_closes_the_circle)
{
    TestFight fight{{.healers = {a_shaman({}, {})}}};
    Totems& totems = fight.healer(0).shaman.totems;
    for (E element : {E::rain, E::stone, E::wind})
        totems.add({element, 20});
    ASSERT_TRUE(fight->cast(S::fire_totem));
    fight.pass(5);
    EXPECT_EQ(fight->player.stats[StatId::totem_circles], 1);

    // The same spell is refused to a rule and granted to a player. Raising fire that still stands
    // renews its time but closes no second circle.
    ASSERT_FALSE(fight->cast(S::fire_totem, -1, true)); // a rule lets it stand while it is fresh
    ASSERT_TRUE(fight->cast(S::fire_totem));
    fight.pass(1);
    EXPECT_EQ(totems.left(E::fire), 14.5);
    EXPECT_EQ(fight->player.stats[StatId::totem_circles], 1);
}

// After the bard's march and before the weaver's threads; of two shamans the stronger stone holds, at most 0.6.
TEST(Shaman, stone_among_its_neighbours)
{
    PlayerIs const bard{.healer_class = ClassId::bard, .level = 6};
    PlayerIs const weaver{.healer_class = ClassId::weaver, .level = 3};
    TestFight fight{{
        .healers = {a_shaman({}, {}), a_shaman(P::earth, {T::stone_thick}), bard, weaver},
        .heroes = {{}, {}},
    }};
    // Both shamans have a stone, and only the stronger one may count; if they multiplied, the
    // heroes would lose less than expected below.
    for (int seat : {0, 1})
        fight.healer(seat).shaman.totems.add({E::stone, 20});
    fight.healer(1).shaman.trance_time = 8;
    fight.healer(2).bard.melody = S::march;
    fight.healer(3).weaver.threads.add({.a = fight.hero(0), .b = fight.hero(1), .left = 20});
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true});
    // The march leaves 80 of 100, the stone 32, and the thread splits that into 19.2 for the hero
    // struck and 12.8 for the one tied to him.
    EXPECT_NEAR(fight.hero(0).hp, 1000 - 100 * 0.8 * 0.4 * 0.6, 1e-6);
    EXPECT_NEAR(fight.hero(1).hp, 1000 - 100 * 0.8 * 0.4 * 0.4, 1e-6);
}

TEST(Shaman, wind_carries_a_blow_to_whoever_stood_second)
{
    TestFight fight{{.healers = {a_shaman({}, {T::wind_strong, T::wind_edge})}, .enemies = {50, 1e5}}};
    fight.healer(0).shaman.totems.add({E::wind, 20});
    fight.hero(0).dps = 100;
    fight.pass(1);
    // The first enemy had 50 and is gone, so index 0 is now the one who stood second.
    ASSERT_EQ(fight->enemies.size(), 1);
    EXPECT_NEAR(fight->enemies[0].hp, 1e5 - 25, 1e-6);
}

TEST(Shaman, totems_travel)
{
    TestFight server{{.healers = {a_shaman({}, {})}}};
    TestFight client{{.healers = {a_shaman({}, {})}}};
    server.healer(0).shaman.totems.add({E::fire, 12.34});
    client.healer(0).shaman.totems.add({E::rain, 5});
    // class_fields leaves its object open, hence the added brace. Times travel with one decimal,
    // so 12.34 arrives as 12.3.
    std::string const sent = class_fields(server.healer(0)) + "}";
    EXPECT_EQ(sent, R"({"totems":{"fire":[12.3,12.3]},"trance":0})");

    int changes = 0;
    Connection const told = client->totems_changed.connect([&] { ++changes; });
    // Read twice: the first snapshot brings the fire and removes the rain it does not name, and
    // the second changes nothing and must not signal.
    for (int i = 0; i < 2; ++i) {
        Json const snapshot = Json::parse(sent);
        Fields fields = Fields::reader(snapshot);
        SeatLine line{*client, fields};
        rules_of(ClassId::shaman).line(client.healer(0), line);
    }
    EXPECT_EQ(client.healer(0).shaman.totems.left(E::fire), 12.3);
    EXPECT_EQ(client.healer(0).shaman.totems.left(E::rain), 0);
    EXPECT_EQ(changes, 1);
}
