/*
 * Tests the templar, who bears part of the blows meant for the hero she is sworn to and earns
 * faith by it, as she does when her shields absorb. Faith then pays for the rampart, whose effect
 * depends on her path. The tests set her health, faith, oath or timers directly where a cast is
 * not the point, then strike a hero and compare who lost what. Expected values are written as
 * products, so that each factor in the order of reductions can be seen. Heals and shields grow
 * with her level, by 1.75 at 16 and by 2 at 21.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using T = TalentId;

PlayerIs her(IdList<T> const& talents = {}, SpecId path = SpecId::none, int level = 16)
{
    return {.healer_class = ClassId::templar, .level = level, .path = path, .talents = talents};
}

} // namespace

// A blow of 200 on the hero to whom she is sworn.
TEST(Templar, the_oath_takes_its_share)
{
    struct Case {
        char const* name;
        PlayerIs healer;
        double hp; // hers, of 1000
        double left;
        // The oath moves 30% of the 200, which is 60, so the ally loses 140. The strong talent
        // makes it 40%, and the vow 45%, which replaces the talent's share and does not add to it.
        double ally; // of 800
        // A tenth of what she herself loses: 60 gives 6. With iron she bears 64 of her 80 and gets
        // 6.4, while the ally is still spared the full 80.
        double faith;
        // The oath ends when the blow leaves her below 250 of 1000. From 300 she falls to 240 and
        // it breaks; from 500 it holds. With 41 she can give only 40, so the ally bears 160.
        bool holds;
    };
    // clang-format off
    Case const cases[] = {
        // name                                  healer                                 hp   left  ally            faith holds
        {"three blows in ten are hers",          her(),                             500, 440,  800 - 140,      6,    true},
        {"a point of her health stays",          her(),                              41,   1,  800 - 160,      4,    false},
        {"below a quarter it breaks",            her(),                             300, 240,  800 - 140,      6,    false},
        {"the ally is spared what iron stops",   her({T::oath_strong, T::oath_iron}), 500, 436, 800 - 120,     6.4,  true},
        {"what she bears mends the ally",        her({T::oath_strong, T::oath_mend}), 500, 420, 800 + 16 - 120, 8,   true},
        {"a vow counts more than the talent",    her({T::oath_strong}, SpecId::vow), 500, 410, 800 - 110,      9,    true},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {c.healer}, .heroes = {{.hp = 800}}}};
        HeroUnit& herself = *fight.healer(0).unit;
        herself.hp = c.hp;
        ASSERT_TRUE(fight->cast(SpellId::oath, 0));
        fight->hurt(fight.hero(0), {.amount = 200, .announced = true});
        EXPECT_NEAR(herself.hp, c.left, 1e-6);
        EXPECT_NEAR(fight.hero(0).hp, c.ally, 1e-6);
        EXPECT_NEAR(fight.healer(0).templar.faith, c.faith, 1e-6);
        EXPECT_EQ(static_cast<bool>(fight.healer(0).templar.oath_target), c.holds);
    }
}

TEST(Templar, nobody_is_sworn_to_herself)
{
    TestFight fight{{.healers = {her()}}};
    // Heroes come first in the order of places, so with one hero place 1 is her own. The oath goes
    // to the other one instead of being refused.
    ASSERT_TRUE(fight->cast(SpellId::oath, 1)); // her own place
    EXPECT_EQ(fight.healer(0).templar.oath_target.get(), &fight.hero(0));
    ASSERT_EQ(templar::oath_links(*fight).size(), 1u);

    fight->hurt(fight.hero(0), {.amount = 5000});
    // The death of the sworn hero ends the oath, and with her alone standing there is nobody to
    // take it up again.
    EXPECT_FALSE(fight.healer(0).templar.oath_target);
    fight.pass(3);
    EXPECT_FALSE(fight->cast(SpellId::oath)); // nobody else stands
}

TEST(Templar, shields_that_absorb_give_faith)
{
    struct Case {
        char const* name;
        PlayerIs healer;
        Source shield;
        // The shield of 80 absorbs the whole 50. A hundredth of the average health of 1000 is 10,
        // which makes 5 faith. The fervent talent multiplies by 1.5 and the bastion by a further
        // 1.25, but the aegis stays at 5.
        double faith;
    };
    constexpr Source FAITH_SHIELD = source_of(SpellId::faith_shield);
    Case const cases[] = {
        {"a hundredth of the average health", her(), FAITH_SHIELD, 5},
        {"fervent faith", her({T::faith_strong, T::faith_fervent}), FAITH_SHIELD, 7.5},
        {"fervent faith of the bastion", her({T::faith_strong, T::faith_fervent}, SpecId::bastion), FAITH_SHIELD,
         9.375},
        {"the aegis", her({T::faith_strong, T::faith_fervent}), source_of(SpellId::rampart), 5},
        {"a priest's shield", her(), source_of(SpellId::shield), 0},
    };
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {c.healer}, .heroes = {{}, {}}}};
        fight.healer(0).shield(fight.hero(0), 80, c.shield);
        // Neither announced nor a blow, so absorbed damage gives faith whatever its kind.
        fight->hurt(fight.hero(0), {.amount = 50}); // poison counts, too
        EXPECT_NEAR(fight.healer(0).templar.faith, c.faith, 1e-6);
    }
}

TEST(Templar, a_broken_shield_passes_on_to_the_neighbours)
{
    TestFight fight{{.healers = {her({T::faith_strong, T::faith_echo})}, .heroes = {{}, {}, {}}}};
    // Put on the middle hero, who has a neighbour on both sides. The shield of 20 breaks under 50.
    fight.healer(0).shield(fight.hero(1), 20, source_of(SpellId::faith_shield));
    fight->hurt(fight.hero(1), {.amount = 50, .announced = true});
    // Half of a full faith shield, about 60.2, and not half of the 20 that broke.
    double const half = 55 * 1.75 * 1.25 / 2;
    EXPECT_NEAR(fight.hero(0).shield.amount, half, 1e-6);
    EXPECT_NEAR(fight.hero(2).shield.amount, half, 1e-6);
    EXPECT_EQ(fight.hero(1).shield.amount, 0);
}

// Holy ground, the rampart and a bard's march each take their share of what the one before has left, and the striker
// pays for both talents.
TEST(Templar, ground_and_rampart_weaken_blows)
{
    PlayerIs const spiked = her({T::consec_long, T::consec_burn, T::rampart_long, T::rampart_spikes});
    TestFight fight{{.healers = {spiked, her(), {.healer_class = ClassId::bard, .level = 6}}}};
    fight.healer(0).unit->dps = 10;
    // Both templars have ground and rampart, yet each kind weakens the blow once. Only the first
    // has the talents and the dps that make the striker pay.
    for (int seat : {0, 1}) {
        fight.healer(seat).templar.rampart_time = 5;
        fight.healer(seat).party_hot = {.time = 5, .source = source_of(SpellId::consecration)};
    }
    fight.healer(2).bard.melody = SpellId::march;

    EnemyUnit& striker = fight->enemies[0];
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true, .blow = true, .striker = striker});
    // From 100 the ground leaves 90, the rampart 67.5 and the march 54, so the hero ends at 946.
    EXPECT_NEAR(fight.hero(0).hp, 1000 - 100 * 0.9 * 0.75 * 0.8, 1e-6);
    // The rampart stops 22.5 of the 90 that reach it, and 30% of that is 6.75. Half her dps adds
    // 5, which makes 11.75.
    EXPECT_NEAR(striker.max_hp - striker.hp, 100 * 0.9 * 0.25 * 0.3 + 10 * 0.5, 1e-6);
}

TEST(Templar, consecration_heals_and_lifts_poison)
{
    TestFight fight{{
        .healers = {her({T::consec_long, T::consec_pure}, SpecId::none, 6)},
        .heroes = {{.hp = 900}, {.hp = 900}},
    }};
    // Far longer than the test, so the poison cannot end by itself. The ground lifts it from one
    // hero at a time, which is why the second is still poisoned after the first is free.
    fight.hero(0).ailments.poison_time = fight.hero(1).ailments.poison_time = 100;
    ASSERT_TRUE(fight->cast(SpellId::consecration));
    fight.pass(1.5);
    fight.pass(2);
    EXPECT_EQ(fight.hero(0).ailments.poison_time, 0);
    EXPECT_GT(fight.hero(1).ailments.poison_time, 0);
    fight.pass(2);
    EXPECT_EQ(fight.hero(1).ailments.poison_time, 0);

    // The ground ends with her life.
    fight->hurt(*fight.healer(0).unit, {.amount = 5000});
    EXPECT_EQ(templar::consecration_left(fight.healer(0)), 0);
}

TEST(Templar, a_sentence_heals_the_sworn_hero)
{
    TestFight fight{{
        .healers = {her({T::sentence_strong, T::sentence_wide})},
        .heroes = {{.hp = 500}, {.hp = 100}, {.hp = 50}},
    }};
    fight.healer(0).unit->dps = 10;
    fight.healer(0).templar.oath_target = fight.hero(0);
    ASSERT_TRUE(fight->cast(SpellId::sentence));
    // The blow of 30 heals twice. The sworn hero gets 75, through the oath and the stronger heal
    // for him, and the wide talent gives 30 to the weakest, hero 2. Hero 1 is neither and gets
    // nothing.
    double const struck = 10 * 2 * 1.5;
    EXPECT_NEAR(fight->enemies[0].max_hp - fight->enemies[0].hp, struck, 1e-6);
    EXPECT_NEAR(fight.hero(0).hp, 500 + struck * 2 * 1.25, 1e-6); // sworn heals are stronger
    EXPECT_NEAR(fight.hero(2).hp, 50 + struck, 1e-6);
    EXPECT_EQ(fight.hero(1).hp, 100);
}

TEST(Templar, faith_pays_the_rampart)
{
    TestFight fight{{.healers = {her({T::rampart_long, T::rampart_mend})}, .heroes = {{.hp = 100}}}};
    std::string refusal;
    Connection const told = fight->cast_failed.connect([&](Line const& why, Seat&) { refusal = why.str(); });
    // One short of the price: 70 pays and leaves 10, so the rampart costs 60. The refusal is told
    // through cast_failed and not only by the return value.
    fight.healer(0).templar.faith = 59;
    EXPECT_FALSE(fight->cast(SpellId::rampart));
    EXPECT_EQ(refusal, "Pas assez de Foi.");

    fight.healer(0).templar.faith = 70;
    ASSERT_TRUE(fight->cast(SpellId::rampart));
    EXPECT_EQ(fight.healer(0).templar.faith, 10);
    EXPECT_EQ(fight.healer(0).templar.rampart_time, 8);
    EXPECT_NEAR(fight.hero(0).hp, 100 + 25 * 1.75, 1e-6);
}

TEST(Templar, ultimates)
{
    TestFight aegis{{.healers = {her({}, SpecId::bastion, 21)}, .heroes = {{}, {}}}};
    aegis.healer(0).templar.faith = 80;
    // The preview must promise exactly what the cast then gives, 234 here.
    EXPECT_NEAR(aegis->heal_preview(SpellId::rampart)[aegis.hero(1)].shield, 90 * 2 * 1.3, 1e-6);
    ASSERT_TRUE(aegis->cast(SpellId::rampart));
    EXPECT_NEAR(aegis.hero(1).shield.amount, 90 * 2 * 1.3, 1e-6);

    TestFight verdict{{
        .healers = {her({}, SpecId::crusade, 21)},
        .heroes = {{.hp = 100}},
        .enemies = {1e6, 1e6},
    }};
    verdict.healer(0).templar.faith = 80;
    verdict.healer(0).unit->dps = 10;
    // The event must reach the heal and not the blow: the enemies lose 30 and not 45, and the hero
    // gains 36.
    verdict->wave_event.group = 1.5; // strengthens the heal alone
    ASSERT_TRUE(verdict->cast(SpellId::rampart));
    EXPECT_NEAR(verdict->enemies[1].hp, 1e6 - 30, 1e-6);
    EXPECT_NEAR(verdict.hero(0).hp, 100 + 30 * 1.5 * 0.4 * 2, 1e-6);

    TestFight vow{{.healers = {her({}, SpecId::vow, 21)}, .heroes = {{}, {}}}};
    vow.healer(0).templar.faith = 80;
    ASSERT_TRUE(vow->cast(SpellId::rampart));
    // Under the vow both heroes are covered without an oath: 30 of each blow goes to her, and she
    // loses 60 in all.
    vow->hurt(vow.hero(0), {.amount = 100, .announced = true});
    vow->hurt(vow.hero(1), {.amount = 100, .announced = true});
    EXPECT_NEAR(vow.hero(0).hp + vow.hero(1).hp, 2000 - 2 * 70, 1e-6);
    EXPECT_NEAR(vow.healer(0).unit->hp, 1000 - 2 * 30, 1e-6);
    vow->hurt(*vow.healer(0).unit, {.amount = 5000});
    // Until the vow ends no blow brings her below 1.
    EXPECT_NEAR(vow.healer(0).unit->hp, 1, 1e-6);
}

TEST(Templar, the_hammer_shields_up_to_half_of_the_health)
{
    TestFight fight{{.healers = {her()}, .heroes = {{.hp = 500}, {.max_hp = 100, .hp = 10}}}};
    // Readies the hammer for her next strike, and is set again below because that strike uses it
    // up.
    fight.healer(0).elan = 3;
    fight.healer(0).unit->dps = 20;
    fight.pass(1);
    // The cap is half of his full health of 100, not of the 10 he has left.
    EXPECT_NEAR(fight.hero(1).shield.amount, 50, 1e-6);
    fight.healer(0).elan = 3;
    // The oath now decides who gets the shield, ahead of the weaker hero 1. The 160 stay below his
    // cap of 500.
    fight.healer(0).templar.oath_target = fight.hero(0);
    fight.pass(1);
    EXPECT_NEAR(fight.hero(0).shield.amount, 20 * 4 * 2, 1e-6);
}

TEST(Templar, beside_a_chronomancer)
{
    TestFight fight{{.healers = {her(), {.healer_class = ClassId::chronomancer}}}};
    HeroUnit& herself = *fight.healer(0).unit;
    herself.hp = 50; // too little for her share, but an hourglass only makes her owe it
    ASSERT_TRUE(fight->cast(SpellId::oath, 0));
    herself.ailments.hourglass_time = 5;
    fight->hurt(fight.hero(0), {.amount = 200, .announced = true});
    // Her share of 60 is more than the 50 she has, but the hourglass puts it off, so she takes it
    // in full and earns 6 faith. Without it she could give only 49.
    EXPECT_EQ(herself.hp, 50);
    EXPECT_NEAR(fight.hero(0).hp, 1000 - 140, 1e-6);
    EXPECT_NEAR(fight.healer(0).templar.faith, 6, 1e-6);
    EXPECT_FALSE(fight.healer(0).templar.oath_target); // below a quarter of her health it breaks all the same

    // Set again by hand, because the blow before ended the oath. In stasis she bears no share, so
    // the whole 200 falls on the hero.
    fight.healer(0).templar.oath_target = fight.hero(0);
    herself.ailments.stasis_time = 5; // out of time she takes nothing
    fight->hurt(fight.hero(0), {.amount = 200, .announced = true});
    EXPECT_NEAR(fight.hero(0).hp, 1000 - 140 - 200, 1e-6);
}
