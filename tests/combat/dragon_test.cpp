/*
 * Tests how a dragon's breath, form, scales and strikes behave in small staged fights. Most tests
 * write seat or unit state directly, let one cast, blow or hit run, and compare the numbers left
 * behind. Breath ties them together: spells and strikes raise it, and the form needs it full and
 * spends it. The later tests cover what the form does to healing, to hits taken and to whom
 * enemies aim at, and how her wings share a hit with a templar.
 */
#include "data/classes/dragon.h"
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using T = TalentId;

PlayerIs dragoness(int level, SpecId path = {}, IdList<TalentId> talents = {})
{
    return {.healer_class = ClassId::dragon, .level = level, .path = path, .talents = talents};
}

// Fills the breath first, because the cast is refused without it. The ASSERT leaves this helper
// and not the calling test, so a test runs on after a failed change of form.
void take_form(TestFight& fight)
{
    fight.healer(0).dragon.breath = 100;
    ASSERT_TRUE(fight->cast(SpellId::metamorph));
}

} // namespace

TEST(Dragon, spells_fill_her_breath)
{
    struct Case {
        char const* name;
        PlayerIs player;
        SpellId spell;
        double breath;
    };
    // clang-format off
    Case const cases[] = {
        {"any spell",       dragoness(16),                                         SpellId::wing_shelter, 8},
        {"a warm ember",    dragoness(16, {}, {T::ember_bright, T::ember_breath}), SpellId::heal,         12 + 2}, // 2 s
        {"a roar",          dragoness(16),                                         SpellId::roar,         23},
        {"with the flame",  dragoness(16, SpecId::flame),                          SpellId::roar,         23 * 1.3},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {c.player}, .heroes = {{.hp = 500}}}};
        ASSERT_TRUE(fight->cast(c.spell));
        // The heal gets its 2 s, over which the ember row gathers its 12 + 2. The other rows are
        // read with no time passed, so a roar on the flame path must show 23 * 1.3 = 29.9 at once.
        fight.pass(c.spell == SpellId::heal ? 2 : 0);
        EXPECT_NEAR(fight.healer(0).dragon.breath, c.breath, 1e-6);
    }
}

TEST(Dragon, a_full_breath_makes_her_a_dragon)
{
    TestFight fight{{.healers = {dragoness(16)}, .heroes = {{.hp = 100}}}};
    Seat& seat = fight.healer(0);
    // Empty mana shows that the form costs none: the same cast is refused here for want of breath
    // and accepted once the breath is 100.
    seat.mana = 0;
    EXPECT_FALSE(fight->cast(SpellId::metamorph));
    take_form(fight);
    EXPECT_EQ(seat.dragon.breath, 0);
    EXPECT_EQ(seat.unit->row, PartyRow::front);
    fight.pass(2);
    // Breath is full again, so the refusal that follows can only come from the form she is already
    // in.
    seat.dragon.breath = 100;
    EXPECT_FALSE(fight->cast(SpellId::metamorph)); // she is one
    // 2 + 8 = 10 s after the change the form is over, and the 100 breath set meanwhile is gone as
    // well.
    fight.pass(8);
    EXPECT_EQ(seat.dragon.form_kind, SpellKind::none);
    EXPECT_EQ(seat.dragon.breath, 0);
    EXPECT_EQ(seat.unit->row, PartyRow::back);
}

TEST(Dragon, in_form_her_spells_reach_everybody)
{
    IdList<TalentId> const talents{T::form_long, T::form_fierce, T::ember_bright, T::ember_regen};
    PlayerIs const her = dragoness(21, SpecId::flame, talents); // her healing is doubled
    TestFight fight{{.healers = {her}, .heroes = {{.max_hp = 9000, .hp = 100}, {.max_hp = 9000, .hp = 500}}}};
    Seat& seat = fight.healer(0);
    take_form(fight);

    // Comes to about 175.2 for one hero. The maximum of 9000 leaves room, so nothing is lost to
    // overhealing.
    double const breath = 52 * 2 * 1.2 * 0.45 * 1.3 * 1.2 * 2;
    EXPECT_NEAR(fight->heal_preview(SpellId::heal)[fight.hero(1)].amount, breath, 1e-6);
    // Aimed at hero 0, yet both wounded heroes count: 2 * (175.2 + 3) is about 356.4.
    ASSERT_TRUE(fight->cast(SpellId::heal, 0));
    fight.pass(1.5);
    EXPECT_NEAR(fight.healed(SpellId::heal), 2 * (breath + 6 * 0.5), 1e-6); // embers glow on

    ASSERT_TRUE(fight->cast(SpellId::warm_wind)); // at once
    EXPECT_NEAR(seat.party_hot.power, 7.5 * 2 * 4, 1e-6);
    ASSERT_TRUE(fight->cast(SpellId::wing_shelter, 0));
    // Read on hero 1 although the cast named hero 0, as is the shield further down: in form the
    // target no longer limits the spell.
    EXPECT_NEAR(fight.hero(1).boosts.wing.now(), 0.3, 1e-9);
    ASSERT_TRUE(fight->cast(SpellId::ember_scale, 0));
    fight.pass(1);
    EXPECT_NEAR(fight.hero(1).shield.amount, 50 * 2 * 0.5, 1e-6);
}

TEST(Dragon, she_takes_blows_on_her_scales)
{
    TestFight fight{{.healers = {dragoness(21, SpecId::scale)}, .heroes = {{.hp = 500}, {.hp = 900}}}};
    take_form(fight);
    HeroUnit& unit = *fight.healer(0).unit;
    unit.boosts.wing = {4, 0.5};
    fight.healer(0).shield(fight.hero(0), 997, source_of(SpellId::ember_scale));
    fight->hurt(unit, {.amount = 100, .announced = true});
    // Wing and scales multiply: 100 * 0.5 * 0.45 = 22.5 lost.
    EXPECT_NEAR(1000 - unit.hp, 100 * 0.5 * 0.45, 1e-6);
    // 997 + 6.75 would be 1003.75. The limit is his full health of 1000, not the 500 he has left.
    EXPECT_NEAR(fight.hero(0).shield.amount, 1000, 1e-6); // 6.75 more, but never beyond his health
    EXPECT_EQ(fight.hero(0).shield.source, source_of(SpellId::ember_scale));

    // Even after both cuts this is 225000, far more than she has, yet she stays at 1 health and
    // keeps her form.
    fight->hurt(unit, {.amount = 1e6, .announced = true});
    EXPECT_NEAR(unit.hp, 1, 1e-6);
    EXPECT_GT(unit.form_time, 0);
}

TEST(Dragon, she_draws_the_blows)
{
    TestFight fight{{.healers = {dragoness(16)}}};
    HeroUnit& unit = *fight.healer(0).unit;
    EnemyUnit& enemy = fight->enemies[0];
    EXPECT_EQ(&dragon::taunt(*fight, enemy, fight.hero(0)), &fight.hero(0));
    take_form(fight);
    EXPECT_EQ(&dragon::taunt(*fight, enemy, fight.hero(0)), &unit);
    enemy.boss = true;
    // Against a boss the taunt is a matter of chance. Each call takes the next number: 0.49 still
    // draws the blow to her, 0.5 leaves it with the hero first chosen.
    fight->random.script({0.49, 0.5});
    EXPECT_EQ(&dragon::taunt(*fight, enemy, fight.hero(0)), &unit);
    EXPECT_EQ(&dragon::taunt(*fight, enemy, fight.hero(0)), &fight.hero(0));
}

TEST(Dragon, a_scale_strikes_back_and_mends)
{
    for (T const second : {T::scale_spikes, T::scale_mend}) {
        TestFight fight{{.healers = {dragoness(5, {}, {T::scale_strong, second})}, .heroes = {{.hp = 500}}}};
        EnemyRef const enemy = fight->enemies[0];
        fight.healer(0).shield(fight.hero(0), 80, source_of(SpellId::ember_scale));
        // The shield of 80 swallows the blow whole, so his 500 health changes only through
        // mending, by 100. Spikes return 20, a quarter of the blow.
        fight->hurt(fight.hero(0), {.amount = 80, .announced = true, .blow = true, .striker = enemy});
        EXPECT_NEAR(1e9 - enemy->hp, second == T::scale_spikes ? 20 : 0, 1e-6);
        EXPECT_NEAR(fight.hero(0).hp, second == T::scale_mend ? 600 : 500, 1e-6);
    }
}

TEST(Dragon, her_strike_burns_every_enemy)
{
    TestFight fight{{.healers = {dragoness(16)}, .enemies = {1000, 1000, 1000}}};
    fight.healer(0).unit->dps = 20;
    fight.healer(0).elan = 3;
    hero_blow(*fight, *fight.healer(0).unit);
    // The 80 is not divided among the three: each enemy loses four times her dps of 20.
    for (EnemyUnit const& enemy : fight->enemies)
        EXPECT_NEAR(enemy.hp, 1000 - 80, 1e-6);
    EXPECT_EQ(fight.healer(0).dragon.breath, 25);
}

TEST(Dragon, rules_transform_her_when_somebody_is_low)
{
    TestFight fight{{.healers = {dragoness(16)}, .heroes = {{.hp = 510}}}};
    Seat& seat = fight.healer(0);
    seat.dragon.breath = 100;
    fight->player.gambits.set_gambits_enabled(true);
    // Breath and rules are ready here, so his health alone refuses: 510 of 1000 is not low enough,
    // 490 is. The next refusal comes from the switched-off rules alone.
    EXPECT_FALSE(dragon::auto_form(*fight));
    fight.hero(0).hp = 490;
    fight->player.gambits.set_gambits_enabled(false);
    EXPECT_FALSE(dragon::auto_form(*fight));
    fight->player.gambits.set_gambits_enabled(true);
    EXPECT_TRUE(dragon::auto_form(*fight));
    EXPECT_GT(seat.dragon.form_time, 0);
}

// Wings spare their share before an oath passes the rest on.
TEST(Dragon, beside_a_templar)
{
    PlayerIs const templar{.healer_class = ClassId::templar, .level = 8};
    TestFight fight{{.healers = {dragoness(8), templar}}};
    fight.healer(1).templar.oath_target = fight.hero(0);
    ASSERT_TRUE(fight->cast(SpellId::wing_shelter, 0));
    fight->hurt(fight.hero(0), {.amount = 100, .announced = true});
    // The wing halves 100 to 50, then the oath moves three tenths: 35 stay with the hero and 15
    // reach the templar.
    EXPECT_NEAR(1000 - fight.hero(0).hp, 50 * 0.7, 1e-6);
    EXPECT_NEAR(1000 - fight.healer(1).unit->hp, 50 * 0.3, 1e-6);
}
