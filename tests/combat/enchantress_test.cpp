/*
 * Tests the blades an enchantress lays on fighters and what they give when the bearer strikes. A
 * blade is an entry in the healer's own list, and the timers beside it (empower, arsenal, forge,
 * bastion) change what it yields. Most tests add the entry directly, set the bearer's dps and call
 * hero_blow, then read health and shields. The others cover which fighter a cast chooses, how the
 * marks on heroes are drawn from the lists of all healers, and the order of effects beside a
 * weaver or an alchemist.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using T = TalentId;

PlayerIs smith(int level, SpecId path = {}, IdList<TalentId> talents = {})
{
    return {.healer_class = ClassId::enchantress, .level = level, .path = path, .talents = talents};
}

// Writes into the first healer's list without a cast, so mana, cooldowns and the choice of a
// bearer play no part. A blade from a second healer has to be added by hand. The same seconds fill
// both time values of the entry.
void give_blade(TestFight& fight, int hero, Blade blade, double seconds = 20)
{
    fight.healer(0).enchantress.enchants.add({fight.hero(hero), blade, seconds, seconds});
}

} // namespace

// A fighter of 1000 health strikes for 400: his blades count at most 150 of it.
TEST(Enchantress, a_blow_feeds_its_blade)
{
    struct Case {
        char const* name;
        PlayerIs player;
        Blade blade;
        // Entries left out are zero, which means not running: {6, 0, 8} is empower and forge
        // without arsenal.
        double seconds[4]; // empower, arsenal, forge, bastion
        // Added to his 500 health. Empower doubles the share and forge doubles it again: 150 * 0.3
        // = 45 becomes 90, then 180.
        double healed;     // on the bearer ...
        // The capped row shows the limit: a doubled guard would be 150 * 0.6 = 90, but no more
        // than 60 is given.
        double shield;
        // The other fighter has 400 health against the bearer's 500, so the echo of 150 * 0.25 =
        // 37.5 goes to him.
        double echoed; // ... and on the most wounded other
    };
    // clang-format off
    Case const cases[] = {
        // name                      player                                         blade         running        healed          shield        echoed
        {"life",                     smith(1),                                Blade::life,  {},            150 * 0.3,      0,            0},
        {"life, strong",             smith(3, {}, {T::life_blade_strong}),    Blade::life,  {},            150 * 0.35,     0,            0},
        {"life, empowered",          smith(1),                                Blade::life,  {6},           150 * 0.6,      0,            0},
        {"life, forged too",         smith(1),                                Blade::life,  {6, 0, 8},     150 * 1.2,      0,            0},
        {"life with runes",          smith(10, SpecId::runes),                Blade::life,  {},            150 * 0.36,     0,            0},
        {"guard",                    smith(1),                                Blade::guard, {},            0,              150 * 0.3,    0},
        {"guard of the path",        smith(10, SpecId::ward),                 Blade::guard, {},            0,              150 * 0.45 * 1.3, 0},
        {"guard at its cap",         smith(1),                                Blade::guard, {6},           0,              60,           0},
        {"echo",                     smith(1),                                Blade::echo,  {},            0,              0,            150 * 0.25},
        {"an arsenal",               smith(1),                                Blade::echo,  {0, 10},       150 * 0.3,      150 * 0.3,    150 * 0.25},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {c.player}, .heroes = {{.hp = 500}, {.hp = 400}}}};
        // Well above the 150 that counts, so each row also proves the limit.
        fight.hero(0).dps = 400;
        give_blade(fight, 0, c.blade);
        Enchantress& held = fight.healer(0).enchantress;
        held.empower_time = c.seconds[0];
        held.arsenal_time = c.seconds[1];
        held.forge_time = c.seconds[2];
        hero_blow(*fight, fight.hero(0));
        EXPECT_NEAR(fight.hero(0).hp, 500 + c.healed, 1e-6);
        EXPECT_NEAR(fight.hero(0).shield.amount, c.shield, 1e-6);
        EXPECT_NEAR(fight.hero(1).hp, 400 + c.echoed, 1e-6);
    }
}

TEST(Enchantress, healing_in_excess_becomes_a_shield)
{
    PlayerIs const her = smith(5, {}, {T::life_blade_strong, T::life_over});
    TestFight fight{{.healers = {her}, .heroes = {{.hp = 990}}}};
    fight.hero(0).dps = 100;
    give_blade(fight, 0, Blade::life);
    hero_blow(*fight, fight.hero(0));
    // The blade heals 100 * 0.35 = 35. Ten of it fill him up to 1000, and the other 25 turn into a
    // shield.
    EXPECT_NEAR(fight.hero(0).shield.amount, 35 - 10, 1e-6);

    fight.hero(0).ailments.wound_time = 5; // what a wound swallows was no excess
    hero_blow(*fight, fight.hero(0));
    // He is at full health now, so all that gets past the wound is excess: half of 35, or 17.5, on
    // top of the 25.
    EXPECT_NEAR(fight.hero(0).shield.amount, 25 + 17.5, 1e-6);
}

TEST(Enchantress, a_guard_is_shared_with_the_next_who_stand)
{
    PlayerIs const her = smith(7, {}, {T::guard_strong, T::guard_share});
    TestFight fight{{.healers = {her}, .heroes = {{}, {}, {}, {}}}};
    // A fallen neighbour must be skipped: the shares go to heroes 0 and 3 instead.
    fight.hero(1).alive = false;
    fight.hero(2).dps = 100;
    give_blade(fight, 2, Blade::guard);
    hero_blow(*fight, fight.hero(2));
    // The bearer keeps his whole 100 * 0.45 = 45, and the two others get half as much each in
    // addition to it.
    EXPECT_NEAR(fight.hero(2).shield.amount, 45, 1e-6);
    EXPECT_NEAR(fight.hero(0).shield.amount, 22.5, 1e-6);
    EXPECT_NEAR(fight.hero(3).shield.amount, 22.5, 1e-6);
}

TEST(Enchantress, every_fifth_echo_cures_poison)
{
    PlayerIs const her = smith(9, {}, {T::echo_blade_strong, T::echo_blade_pure});
    // At 100 health the second hero stays the most wounded through all five small echoes, so each
    // of them reaches him.
    TestFight fight{{.healers = {her}, .heroes = {{}, {.hp = 100}}}};
    fight.hero(0).dps = 10;
    // No time passes in this test, so the poison can end by the cure alone.
    fight.hero(1).ailments.poison_time = 60;
    give_blade(fight, 0, Blade::echo);
    for (int blow = 1; blow <= 5; ++blow) {
        // Checked before each blow, which proves that four echoes are not yet enough.
        EXPECT_GT(fight.hero(1).ailments.poison_time, 0);
        hero_blow(*fight, fight.hero(0));
    }
    EXPECT_EQ(fight.hero(1).ailments.poison_time, 0);
}

TEST(Enchantress, a_blade_finds_its_bearer)
{
    TestFight fight{{.healers = {smith(8)}, .heroes = {{}, {.row = PartyRow::front}, {}}}};
    for (int hero : {0, 1, 2})
        fight.hero(hero).dps = 30 - 10.0 * std::abs(hero - 2); // 10, 20, 30
    Seat& seat = fight.healer(0);
    // Cooldowns and mana are renewed before each cast, so a refusal can only be about the bearer.
    // The second that passes lets the blade be laid before anyone looks for it.
    auto const cast = [&](SpellId spell, int target = -1, bool automatic = false) {
        seat.cooldowns = {};
        seat.mana = 200;
        bool const begun = fight->cast(spell, target, automatic);
        fight.pass(1);
        return begun;
    };
    // A hero without an entry answers none, so the checks below need no test for null.
    auto const bears = [&](int hero) {
        Enchantment const* const enchant = enchantress::enchant_of(seat, fight.hero(hero));
        return enchant ? enchant->blade : Blade::none;
    };

    // The guard goes to the fighter in front, although the rule named hero 0 and hero 2 strikes
    // harder.
    EXPECT_TRUE(cast(SpellId::blade_guard, 0, true)); // a rule's target counts for nothing
    EXPECT_EQ(bears(1), Blade::guard);
    // Without a target the life blade takes the best fighter, with 30 dps. Cast again, it passes
    // over those who already bear one and ends at hero 0, the weakest.
    EXPECT_TRUE(cast(SpellId::blade_life));
    EXPECT_EQ(bears(2), Blade::life);
    EXPECT_TRUE(cast(SpellId::blade_life));
    EXPECT_EQ(bears(0), Blade::life);
    EXPECT_FALSE(cast(SpellId::blade_life, -1, true)); // nobody needs one ...
    EXPECT_TRUE(cast(SpellId::blade_echo));            // ... but a player may change the best fighter's
    EXPECT_EQ(bears(2), Blade::echo);
    // Three fighters fill the places 0 to 2, so place 3 is the enchantress herself.
    EXPECT_FALSE(cast(SpellId::blade_life, 3)); // healers bear none
}

TEST(Enchantress, the_bastion_keeps_shields_whole)
{
    PlayerIs const her = smith(21, SpecId::ward, {T::guard_strong, T::guard_spikes});
    TestFight fight{{.healers = {her}, .heroes = {{}}}};
    give_blade(fight, 0, Blade::guard);
    fight.healer(0).shield(fight.hero(0), 200, source_of(SpellId::blade_guard));
    fight.healer(0).enchantress.bastion_time = 8;
    EnemyRef const striker = fight->enemies[0];
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true, .blow = true, .striker = striker});
    // The bastion cuts the blow to 75. The shield absorbs it and still stands at 200, where it
    // would otherwise be down to 125.
    EXPECT_NEAR(fight.hero(0).shield.amount, 200, 1e-6);
    // The spikes reckon with the 75 left after the bastion: 75 * 0.2 = 15.
    EXPECT_NEAR(striker->hp, 1e9 - 75 * 0.2, 1e-6);
    // What the shield took counts as her healing, even though it cost the shield nothing.
    EXPECT_NEAR(fight->player.stats[StatId::enchant_healing], 75, 1e-6);
}

// The marks show an arsenal before any single blade, then the one that lasts longest.
TEST(Enchantress, marks_show_the_strongest_claim)
{
    TestFight fight{{.healers = {smith(16), smith(16)}, .heroes = {{}, {}}}};
    give_blade(fight, 0, Blade::life, 20);
    fight.healer(1).enchantress.enchants.add({fight.hero(0), Blade::echo, 25, 25});
    // The marks on the heroes are worked out from the healers' state when this is called, so it
    // has to run again after the arsenal is set.
    enchantress::mark_blades(*fight);
    // Two healers claim the same hero, and the echo's 25 s outlast the 20 s of the life blade.
    EXPECT_EQ(fight.hero(0).enchant, IdSet<Blade>{Blade::echo});
    EXPECT_TRUE(fight.hero(1).enchant.empty());

    fight.healer(0).enchantress.arsenal_time = 5;
    enchantress::mark_blades(*fight);
    // An arsenal marks each fighter with all three blades, also the one who bore none, and leaves
    // the healers bare.
    for (HeroUnit const& hero : fight->heroes)
        EXPECT_EQ(hero.enchant.size(), hero.is_healer() ? 0 : 3);
    // The arsenal's own 5 s are shown, although the echo beneath would last 25.
    EXPECT_EQ(fight.hero(0).enchant_time, 5);
}

// A thread carries its share before the bastion cuts what is left.
TEST(Enchantress, beside_a_weaver)
{
    PlayerIs const weaver{.healer_class = ClassId::weaver, .level = 12};
    TestFight fight{{.healers = {smith(20, SpecId::ward), weaver}, .heroes = {{}, {}}}};
    give_blade(fight, 0, Blade::life);
    fight.healer(0).enchantress.bastion_time = 8;
    fight.healer(1).weaver.threads.add({.a = fight.hero(0), .b = fight.hero(1), .left = 20});
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true});
    // The thread takes 40 of the 100, and the bastion cuts the remaining 60 to 45.
    EXPECT_NEAR(fight.hero(0).hp, 1000 - 60 * 0.75, 1e-6);
    // This is the line that proves the order. With the bastion first, hero 0 would lose the same
    // 45, but hero 1 would lose 30 instead of 40.
    EXPECT_NEAR(fight.hero(1).hp, 1000 - 40, 1e-6);
}

// One critical blow is enough: a glowing ember leaves the blade nothing to double.
TEST(Enchantress, beside_an_alchemist)
{
    PlayerIs const alchemist{
        .healer_class = ClassId::alchemist, .level = 12, .talents = {T::ember_strong, T::ember_crit}};
    PlayerIs const her = smith(5, {}, {T::life_blade_strong, T::life_crit});
    for (double const ember : {0.0, 8.0}) {
        TestFight fight{{.healers = {her, alchemist}}};
        fight.hero(0).dps = 10;
        fight.hero(0).boosts.ember = {ember, 0};
        give_blade(fight, 0, Blade::life);
        // Both numbers are low, so that the ember and the blade could each turn critical in the
        // second run.
        fight->random.script({0.05, 0.05});
        hero_blow(*fight, fight.hero(0));
        // One doubling of 10 in both runs, by the blade without an ember and by the ember with
        // one. Two doublings would make 40.
        EXPECT_NEAR(1e9 - fight->enemies[0].hp, 20, 1e-6);
    }
}
