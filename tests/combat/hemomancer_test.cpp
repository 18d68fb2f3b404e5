/*
 * Follows the blood of a healer who pays for spells with her own health and wins it back by
 * dealing damage. That damage heals her and, through links, pacts and tides, the other heroes,
 * while her own spells pass over herself. The tests set health and timers directly on her seat,
 * then cast a spell, deal damage or let time pass, and compare health before and after. Talents
 * and paths change the factors, so the expected values are written as products of them.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using T = TalentId;
using P = SpecId;

PlayerIs hemomancer_is(IdList<T> const& talents = {}, P path = P::none, int level = 16)
{
    return {.healer_class = ClassId::hemomancer, .level = level, .path = path, .talents = talents};
}

} // namespace

TEST(Hemomancer, a_fifth_of_her_health_stays)
{
    TestFight fight{{.healers = {hemomancer_is()}, .heroes = {{.hp = 100}}}};
    Seat& seat = fight.healer(0);
    std::string refusal;
    Connection const told = fight->cast_failed.connect([&](Line const& why, Seat&) { refusal = why.str(); });
    // The price is 6 % of what would be her mana, taken from her health. One point short of 200
    // plus the price is refused; exactly that much is enough and leaves her at 200.
    double const cost = seat.loadout->healer.max_mana() * 0.06;

    seat.unit->hp = 200 + cost - 1;
    EXPECT_FALSE(fight->cast(SpellId::heal));
    EXPECT_EQ(refusal, "Trop peu de sang.");
    seat.unit->hp = 200 + cost;
    EXPECT_TRUE(fight->cast(SpellId::heal));
    EXPECT_NEAR(seat.unit->hp, 200, 1e-6);
    EXPECT_EQ(seat.elan, 1);

    // She stands on the very limit, so this cast can succeed only because the pact makes it free.
    seat.hemomancer.pact_time = 5; // nothing costs blood now
    EXPECT_TRUE(fight->cast(SpellId::blood_ward));
    EXPECT_NEAR(seat.unit->hp, 200, 1e-6);
}

// She deals 50 at once. The other two heroes are linked to her, as far as her talents go.
TEST(Hemomancer, her_damage_feeds_the_party)
{
    // Pact and tide are seconds left; the last three columns are what she and each hero gain. A
    // plain link passes on 60 % of 50, which is 30, and a strong one 70 %, or 35, halved when two
    // share it. The limit of 100 comes before the link, so 500 dealt give 60. A shared pact adds
    // 10 to each hero, a tide 25.
    struct Case {
        char const* name;
        PlayerIs healer;
        double pact;
        double tide;
        double dealt;
        double hers;
        double first;
        double second;
    };
    // clang-format off
    Case const cases[] = {
        // name                                      healer                               pact tide dealt hers first     second
        {"all of it is hers, and most the link's",   hemomancer_is(),                        0, 0,  50,   50,  30,       0},
        {"no more than a tenth of her health",       hemomancer_is(),                        0, 0, 500,  100,  60,       0},
        {"a strong link",                            hemomancer_is({T::link_strong}),        0, 0,  50,   50,  35,       0},
        {"two links share",                          hemomancer_is({T::link_strong, T::link_twin}), 0, 0, 50, 50, 17.5,  17.5},
        {"a vampire in a pact",                      hemomancer_is({}, P::vampire),          5, 0,  50,  150,  30,       0},
        {"a shared pact",                            hemomancer_is({T::pact_long, T::pact_share}), 5, 0, 50, 100, 40,    10},
        {"a scarlet tide",                           hemomancer_is({}, P::crimson),          0, 5,  50,   50,  30 + 25,  25},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {c.healer}, .heroes = {{.hp = 100}, {.hp = 100}}}};
        Seat& seat = fight.healer(0);
        seat.unit->hp = 500;
        ASSERT_TRUE(fight->cast(SpellId::blood_link, 0));
        // Read after the link is cast, since the link has its own price in blood. The pact starts
        // only now, so that it does not touch that cast.
        double const before = seat.unit->hp;
        seat.hemomancer.pact_time = c.pact;
        seat.hemomancer.tide_time = c.tide;
        seat.hurt(fight->enemies[0], c.dealt);
        // The pact multiplies her own share only: 150 for the vampire, while the linked hero still
        // gets 30.
        EXPECT_NEAR(seat.unit->hp - before, c.hers, 1e-6);
        EXPECT_NEAR(fight.hero(0).hp, 100 + c.first, 1e-6);
        EXPECT_NEAR(fight.hero(1).hp, 100 + c.second, 1e-6);
    }
}

TEST(Hemomancer, her_spells_never_serve_herself)
{
    TestFight fight{
        {.healers = {hemomancer_is({T::heal_chain}, P::crimson, 21), {}}, .heroes = {{.hp = 900}, {.hp = 500}}}};
    Seat& seat = fight.healer(0);
    HeroUnit& herself = *seat.unit;
    herself.hp = 400;
    // Aimed at herself, the heal goes to the hero at 500 instead and gives him 100. The chain
    // gives half of that to the one at 900.
    ASSERT_TRUE(fight->cast(SpellId::heal, herself.index));
    EXPECT_NEAR(fight.hero(1).hp, 500 + 40 * 2 * 1.25, 1e-6);
    EXPECT_NEAR(fight.hero(0).hp, 900 + 40 * 1.25, 1e-6) << "her chain passes over herself, too";
    // A tap on herself is turned to another hero in the same way; he stood at 600 after the first
    // heal.
    ASSERT_TRUE(fight->tap_hero(herself.index));
    EXPECT_GT(fight.hero(1).hp, 600);

    double const before = herself.hp;
    // Spells for the whole party leave her out as well, while the first hero does get his 50.
    seat.heal_all(50, source_of(SpellId::blood_pact));
    seat.shield_all(50, source_of(SpellId::blood_ward));
    EXPECT_EQ(herself.hp, before);
    EXPECT_EQ(herself.shield.amount, 0);
    EXPECT_EQ(fight.hero(0).shield.amount, 50);
    // The rule hangs on who heals, not on who is healed.
    fight.healer(1).heal(herself, 50, source_of(SpellId::heal)); // another healer's do
    EXPECT_NEAR(herself.hp, before + 50, 1e-6);
}

TEST(Hemomancer, her_mist_promises_herself_nothing)
{
    TestFight fight{{.healers = {hemomancer_is(), {}}, .heroes = {{.hp = 100}}}};
    HeroUnit& fighter = fight.hero(0);
    HeroUnit& herself = *fight.healer(0).unit;
    herself.hp = 500;
    // The preview and the healing still to come have to agree with the spell itself, so each is
    // asked about a hero and about her.
    HealPreview promised = fight->heal_preview(SpellId::crimson_mist);
    EXPECT_GT(promised[fighter].amount, 0);
    EXPECT_EQ(promised[herself].amount, 0);
    ASSERT_TRUE(fight->cast(SpellId::crimson_mist));
    EXPECT_GT(fight->hot_heal_left(fighter.index), 0);
    EXPECT_EQ(fight->hot_heal_left(herself.index), 0);
    EXPECT_GT(fight.healer(0).party_hot_left(fighter), 0);
    EXPECT_EQ(fight.healer(0).party_hot_left(herself), 0);
    fight.healer(1).party_hot = {.time = 5, .power = 2}; // another healer's reaches her
    // 5 seconds at a power of 2 make 10, and her own mist, which is still running, adds nothing to
    // it.
    EXPECT_EQ(fight->hot_heal_left(herself.index), 10);
}

TEST(Hemomancer, enemies_bleed)
{
    IdList<T> const talents{T::bleed_deep, T::bleed_spread};
    TestFight fight{{.healers = {hemomancer_is(talents)}, .enemies = {1e6, 1e6}}};
    // The bleed is worth three times her blow of 60, and half as much again with the talent: 270
    // on each enemy, as it spreads.
    fight.give_blow(0, 60);
    ASSERT_TRUE(fight->cast(SpellId::bleed));
    fight.pass(2);
    // Laid in the middle of the stronger one. Had it replaced that or added to it, the second
    // enemy's total would not be 270.
    fight->enemies[1].bleed.lay(1, 4, 0); // a weaker bleed changes nothing
    fight.pass(10);
    for (EnemyUnit const& enemy : fight->enemies)
        EXPECT_NEAR(1e6 - enemy.hp, 60 * 3 * 1.5, 1e-6);
}

TEST(Hemomancer, a_bleeding_enemy_gives_twice)
{
    TestFight fight{{.healers = {hemomancer_is({T::bleed_deep, T::bleed_gulp})}}};
    fight.healer(0).unit->hp = 300;
    // 2 seconds at 20 make 40 damage, which come back as 80 healing.
    fight->enemies[0].bleed = {.time = 2, .dps = 20, .by = 0};
    fight.pass(3);
    EXPECT_NEAR(fight->wave_meter.healing[Source::blood], 2 * 40, 1e-6);
    // The bleed has run out by now, so the same talent adds nothing and 20 damage heal for 20.
    fight.healer(0).hurt(fight->enemies[0], 20);
    EXPECT_NEAR(fight->wave_meter.healing[Source::blood], 2 * 40 + 20, 1e-6);
}

// Two hemomancers: both strike back for the ward, and both mend the hero when it breaks.
TEST(Hemomancer, a_blood_ward_answers)
{
    PlayerIs const spiked = hemomancer_is({T::ward_strong, T::ward_spikes});
    PlayerIs const mending = hemomancer_is({T::ward_strong, T::ward_mend});
    TestFight fight{{.healers = {spiked, spiked, mending}, .heroes = {{.hp = 500}}, .enemies = {1e6, 1e6}}};
    fight.healer(0).shield(fight.hero(0), 100, source_of(SpellId::blood_ward));
    // The second enemy strikes, so that the answer to a blow can be told from the answer to a
    // cast, which falls on the first.
    EnemyRef const striker = fight->enemies[1];
    // The ward of 100 swallows all 60. Each of the two with spikes returns 30 % of it, 36 in all,
    // whoever laid the ward.
    fight->hurt(fight.hero(0), {.amount = 60, .announced = true, .blow = true, .striker = striker});
    EXPECT_NEAR(fight->enemies[1].hp, 1e6 - 2 * 60 * 0.3, 1e-6);
    // Only 40 of the ward are left, so the spikes answer for 40 and return 24. The other 20 reach
    // the hero, and the broken ward mends 150: 500 + 150 - 20 = 630.
    fight->hurt(fight.hero(0), {.amount = 60, .announced = true}); // a cast: the first enemy pays
    EXPECT_NEAR(fight->enemies[0].hp, 1e6 - 2 * 40 * 0.3, 1e-6);
    EXPECT_NEAR(fight.hero(0).hp, 500 + 150 - 20, 1e-6);
}

TEST(Hemomancer, a_hungry_mist_bites_every_second)
{
    TestFight fight{{
        .healers = {hemomancer_is({T::mist_long, T::mist_hunger})},
        .heroes = {{.max_hp = 9000, .hp = 100}},
        .enemies = {1e6, 1e6},
    }};
    fight.give_blow(0, 10);
    ASSERT_TRUE(fight->cast(SpellId::crimson_mist));
    // Longer than the mist lasts, so the totals are final: nine bites of 10 each on the second
    // enemy.
    fight.pass(12);
    EXPECT_NEAR(fight.healed(SpellId::crimson_mist), 8.5 * 4 * 1.75, 1e-6); // it falls before it heals
    EXPECT_NEAR(1e6 - fight->enemies[1].hp, 9 * 10, 1e-6);

    TestFight pure{{.healers = {hemomancer_is({T::mist_long, T::mist_pure})}}};
    pure.hero(0).ailments.poison_time = 5;
    ASSERT_TRUE(pure->cast(SpellId::crimson_mist));
    // Checked without letting time pass: the poison goes as the mist is cast.
    EXPECT_EQ(pure.hero(0).ailments.poison_time, 0);
}

TEST(Hemomancer, ultimates)
{
    TestFight feast{{.healers = {hemomancer_is({}, P::vampire, 21)}, .heroes = {{.hp = 100}}, .enemies = {1e6, 1e6}}};
    // Her blow is 10 and the feast deals five times that to each enemy; the hero gains 50.
    feast.give_blow(0, 10);
    ASSERT_TRUE(feast->cast(SpellId::blood_pact));
    EXPECT_NEAR(feast->enemies[0].hp, 1e6 - 50, 1e-6);
    EXPECT_NEAR(feast->enemies[1].hp, 1e6 - 50, 1e-6);
    EXPECT_NEAR(feast.hero(0).hp, 100 + 50, 1e-6);

    TestFight offering{{.healers = {hemomancer_is({}, P::martyr, 21)}}};
    // She is below the 200 that other spells must leave her, and the offering still works. It
    // takes 30 and shields the hero for three times as much.
    offering.healer(0).unit->hp = 100;
    ASSERT_TRUE(offering->cast(SpellId::blood_pact));
    EXPECT_NEAR(offering.healer(0).unit->hp, 70, 1e-6);
    EXPECT_NEAR(offering.hero(0).shield.amount, 90, 1e-6);
}

TEST(Hemomancer, linked_heroes_boil_and_a_pact_goes_to_war)
{
    PlayerIs const healer = hemomancer_is({T::link_strong, T::link_boil, T::pact_long, T::pact_war});
    TestFight fight{{.healers = {healer}, .heroes = {{}, {}}}};
    // The second hero is linked, so he alone gets the 15 % of might. The pact's 20 % goes to the
    // party's damage instead and does not show in any hero's might.
    ASSERT_TRUE(fight->cast(SpellId::blood_link, 1));
    ASSERT_TRUE(fight->cast(SpellId::blood_pact));
    EXPECT_EQ(fight.healer(0).hemomancer.pact_time, 11);
    EXPECT_NEAR(fight->hero_might(fight.hero(1)), 0.15, 1e-9);
    EXPECT_EQ(fight->hero_might(fight.hero(0)), 0);
    EXPECT_NEAR(fight->party_damage(), 0.2, 1e-9);
}

// What other classes do to a blow and to a shield comes before her share of it.
TEST(Hemomancer, beside_an_alchemist_and_an_enchantress)
{
    PlayerIs const healer = hemomancer_is({T::ward_strong, T::ward_mend});
    TestFight fight{{
        .healers = {healer, {.healer_class = ClassId::alchemist}, {.healer_class = ClassId::enchantress, .level = 3}},
        .heroes = {{.hp = 500}},
    }};
    fight.healer(0).unit->hp = 500;
    // Corrosion raises the 50 to 60 before her share is taken, so she gains 60.
    fight->enemies[0].corrode.lay(0.2, 6);
    fight.healer(0).hurt(fight->enemies[0], 50);
    EXPECT_NEAR(fight.healer(0).unit->hp, 560, 1e-6);

    fight.hero(0).dps = 1;
    ASSERT_TRUE(land_spell(fight.healer(2), SpellId::blade_life, &fight.hero(0), false));
    fight.healer(2).enchantress.bastion_time = 8;
    fight.healer(0).shield(fight.hero(0), 60, source_of(SpellId::blood_ward));
    // 75 arrive and the ward takes 60 of them, so 15 reach the hero. The bastion keeps the ward at
    // 60 all the same, and an unbroken ward does not mend: he ends at 485.
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true}); // three quarters of it arrive
    EXPECT_NEAR(fight.hero(0).shield.amount, 60, 1e-6);             // it holds, so nothing is mended
    EXPECT_NEAR(fight.hero(0).hp, 500 - 15, 1e-6);
}
