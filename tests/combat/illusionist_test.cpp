/*
 * Checks what an illusionist puts between a blow and a hero. Decoys, mist and the timers of
 * mirage, hall and ball sit on his seat; mirrors and dodge charges sit on the heroes. Damage goes
 * through hurt, where a decoy takes its part first and a mirror works on the rest, while
 * illusionist::dodges is asked separately whether a blow misses. Most tests write this state
 * directly to isolate one effect; others cast the spells to check talents, durations and
 * recasting.
 */
#include "data/classes/illusionist.h"
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using T = TalentId;

PlayerIs conjurer(int level, SpecId path = {}, IdList<TalentId> talents = {})
{
    return {.healer_class = ClassId::illusionist, .level = level, .path = path, .talents = talents};
}

// Names its striker because mirrors and halls need somebody to send the damage back to. A test
// clears the blow flag to turn it into a blast.
Hurt blow_by(EnemyRef enemy, double amount)
{
    return {.amount = amount, .announced = true, .blow = true, .striker = enemy};
}

} // namespace

// 100 damage on a hero of 1000 health; his healer strikes for 10.
TEST(Illusionist, what_meets_a_blow)
{
    // A decoy of 30 leaves 70 for the hero, and one with exactly 100 takes all but breaks; a burst
    // strikes for 20, twice the healer's 10. A mirror of 0.5 returns 50 and its guard takes off 30
    // %, so 70 are lost. Mending and blinding lower the damage before the guard does: 90 * 0.7 =
    // 63 and 80 * 0.7 = 56.
    struct Case {
        char const* name;
        IdList<TalentId> talents;
        double decoy;      // its health, on another hero
        double mirror;     // share sent back
        double running[3]; // mirage, hall, ball
        bool blow;
        double lost;   // by the hero
        double struck; // the enemy
    };
    // clang-format off
    Case const cases[] = {
        // name                               talents                           decoy mirror running     blow   lost      struck
        {"a decoy takes it",                  {},                               101,  0,     {},         true,  0,        0},
        {"hit for its health it breaks",      {T::decoy_long, T::decoy_burst},  100,  0,     {},         true,  0,        20},
        {"the rest goes on",                  {T::decoy_long, T::decoy_burst},   30,  0,     {},         true,  70,       20},
        {"a blast passes it",                 {},                               101,  0,     {},         false, 100,      0},
        {"but not at a masked ball",          {},                               101,  0,     {0, 0, 8},  false, 0,        0},
        {"a mirror sends back and guards",    {},                               0,    0.5,   {},         true,  70,       50},
        {"it only guards from a blast",       {},                               0,    0.5,   {},         false, 70,       0},
        {"it mends what it sends back",       {T::mirror_strong, T::mirror_mend}, 0,  0.5,   {},         true,  90 * 0.7, 50},
        {"a hall sends all back",             {},                               0,    0.5,   {0, 8},     true,  70,       100},
        {"a hall guards nobody",              {},                               0,    0,     {0, 8},     true,  100,      100},
        {"a mirage blinds",                   {T::mirage_long, T::mirage_blind}, 0,   0.5,   {8},        true,  80 * 0.7, 50},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {conjurer(16, {}, c.talents)}, .heroes = {{}, {}}}};
        Seat& seat = fight.healer(0);
        seat.unit->dps = 10;
        // It stands on the second hero while the blow falls on the first: a decoy serves the whole
        // party.
        if (c.decoy > 0)
            seat.illusionist.decoys.add({fight.hero(1), c.decoy, c.decoy, 5, 5});
        // Without a share the mirror gets no time either. The guard below is set in every case,
        // and the row with a hall alone shows that it does nothing without a running mirror.
        fight.hero(0).mirror = {c.mirror > 0 ? 6.0 : 0, c.mirror};
        fight.hero(0).mirror_guard = MIRROR_GUARD_RATIO;
        fight.hero(0).mirror_by = 0;
        seat.illusionist.mirage_time = c.running[0];
        seat.illusionist.hall_time = c.running[1];
        seat.illusionist.ball_time = c.running[2];

        EnemyRef const enemy = fight->enemies[0];
        Hurt hurt = blow_by(enemy, 100);
        hurt.blow = c.blow;
        // The call returns true just when the hero lost nothing.
        EXPECT_EQ(fight->hurt(fight.hero(0), hurt), c.lost == 0);
        EXPECT_NEAR(1000 - fight.hero(0).hp, c.lost, 1e-6);
        EXPECT_NEAR(1e9 - enemy->hp, c.struck, 1e-6);
    }
}

TEST(Illusionist, who_dodges)
{
    // The roll has to be below the mist's chance: 0.59 dodges at 0.6, and 0.6 does not. A boss
    // halves the chance to 0.3, so a roll of 0.3 hits. A charge is spent only after the mist has
    // failed, and a veil spares it even against a boss.
    struct Case {
        char const* name;
        double mist;
        double veil;
        int charges;
        bool boss;
        double roll;
        bool dodges;
        int charges_left;
    };
    // clang-format off
    constexpr Case CASES[] = {
        // name                              mist veil charges boss   roll   dodges left
        {"nothing to dodge with",            0,   0,   0,      false, 0,     false, 0},
        {"in the mist",                      0.6, 0,   2,      false, 0.59,  true,  2},
        {"a boss sees twice as well",        0.6, 0,   0,      true,  0.3,   false, 0},
        {"a charge when the mist fails",     0.6, 0,   2,      false, 0.6,   true,  1},
        {"a veil hides from bosses",         0,   6,   1,      true,  0.99,  true,  1},
    };
    // clang-format on
    for (Case const& c : CASES) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {conjurer(20)}}};
        HeroUnit& hero = fight.hero(0);
        EnemyUnit& enemy = fight->enemies[0];
        enemy.dps = 10;
        enemy.boss = c.boss;
        fight.healer(0).illusionist.mist = {8, c.mist};
        fight.healer(0).illusionist.veil_time = c.veil;
        hero.dodge = c.charges;
        hero.dodge_time = 10;
        fight->random.script({c.roll});
        EXPECT_EQ(illusionist::dodges(*fight, enemy, hero), c.dodges);
        EXPECT_EQ(hero.dodge, c.charges_left);
        EXPECT_EQ(fight->player.stats[StatId::blows_dodged], c.dodges);
    }
}

TEST(Illusionist, a_dodge_heals_and_strikes_back)
{
    IdList<TalentId> const talents{T::dodge_fast, T::dodge_counter, T::mist_thick, T::mist_mend};
    TestFight fight{{.healers = {conjurer(16, {}, talents)}, .heroes = {{.hp = 500}}}};
    Seat& seat = fight.healer(0);
    EnemyUnit& enemy = fight->enemies[0];
    enemy.dps = 10;
    seat.unit->dps = 20;
    seat.illusionist.mirage_time = 10;
    // The mist runs but has no chance of its own, so its talent is active while the dodges must
    // come from charges.
    seat.illusionist.mist = {8, 0};
    ASSERT_TRUE(fight->cast(SpellId::dodge, 0));
    EXPECT_TRUE(illusionist::dodges(*fight, enemy, fight.hero(0)));
    EXPECT_NEAR(fight.hero(0).hp, 500 + 100 + 50, 1e-6);
    // The counter is worth the healer's own 20, not the enemy's 10.
    EXPECT_NEAR(enemy.hp, 1e9 - 20, 1e-6);

    enemy.lost_time = 2; // a broken illusion gives nothing but the miss
    EXPECT_TRUE(illusionist::dodges(*fight, enemy, fight.hero(0)));
    EXPECT_NEAR(fight.hero(0).hp, 650, 1e-6);
    // The cast gave two charges and both are spent. The broken illusion did not save the second
    // one.
    EXPECT_FALSE(illusionist::dodges(*fight, enemy, fight.hero(0)));
}

TEST(Illusionist, rules_cast_no_illusion_that_still_holds)
{
    TestFight fight{{.healers = {conjurer(16)}, .heroes = {{}, {}}}};
    Seat& seat = fight.healer(0);
    for (SpellId spell : {SpellId::decoy, SpellId::mirror, SpellId::mist, SpellId::dodge}) {
        SCOPED_TRACE(to_text(spell));
        // The third argument marks a cast made by a rule. The same spell is refused to a rule and
        // granted to the player while the illusion holds.
        EXPECT_TRUE(fight->cast(spell, 0, true));
        fight.pass(1);
        // Cooldown and mana are put right so that only the illusion itself can be the reason for
        // the refusal.
        seat.cooldowns = {};
        seat.mana = 200;
        EXPECT_FALSE(fight->cast(spell, 0, true));
        EXPECT_TRUE(fight->cast(spell, 0, false));
        fight->cancel_cast();
        seat.cooldowns = {};
    }
}

// A decoy falls with its illusionist; a weaker mirror only prolongs.
TEST(Illusionist, illusions_end)
{
    PlayerIs const his = conjurer(16, {}, {T::mirror_strong, T::mirror_wide, T::decoy_long, T::decoy_twin});
    TestFight fight{{.healers = {his}, .heroes = {{}, {}, {}}}};
    ASSERT_TRUE(fight->cast(SpellId::mirror, 1));
    // The mirror was cast on the second hero, and its wide talent gives the others half of the
    // 0.8.
    EXPECT_NEAR(fight.hero(0).mirror.now(), 0.4, 1e-9);
    fight.pass(3);
    fight.healer(0).cooldowns = {};
    // Now the second hero would get only 0.4. He keeps his 0.8, but his time goes back up to the
    // full 6 seconds.
    ASSERT_TRUE(fight->cast(SpellId::mirror, 0));
    EXPECT_NEAR(fight.hero(0).mirror.now(), 0.8, 1e-9);
    EXPECT_NEAR(fight.hero(1).mirror.now(), 0.8, 1e-9);
    EXPECT_NEAR(fight.hero(1).mirror_guard, 0.3, 1e-9);
    EXPECT_NEAR(fight.hero(1).mirror.time, 6, 1e-9);

    ASSERT_TRUE(fight->cast(SpellId::decoy, 2));
    fight.pass(1);
    // One cast, two decoys: they have to be there first, or the empty list at the end would prove
    // nothing.
    ASSERT_EQ(fight.healer(0).illusionist.decoys.size(), 2);
    fight->hurt(*fight.healer(0).unit, {.amount = 1e9});
    // The decoys are cleared as time passes, so the fight needs a step after his death.
    fight.pass(0.5);
    EXPECT_TRUE(fight.healer(0).illusionist.decoys.empty());
}

// Decoys and mirrors meet a blow before wings and scales do.
TEST(Illusionist, beside_a_dragon)
{
    PlayerIs const dragoness{.healer_class = ClassId::dragon, .level = 16};
    TestFight fight{{.healers = {conjurer(16), dragoness}}};
    HeroUnit& dragon = *fight.healer(1).unit;
    fight.healer(0).illusionist.decoys.add({dragon, 30, 30, 5, 5});
    fight.healer(1).dragon.form_time = 10;
    dragon.mirror = {6, 0.5};
    dragon.mirror_by = 0;
    dragon.boosts.wing = {4, 0.5};
    EnemyRef const enemy = fight->enemies[0];
    fight->hurt(dragon, blow_by(enemy, 100));
    // The decoy takes 30 of the 100, and the mirror returns half of the remaining 70, which is 35.
    // Had the wing come first, less would go back.
    EXPECT_NEAR(1e9 - enemy->hp, 70 * 0.5, 1e-6);
    // The wing halves the same 70 and the dragon's form leaves 0.6 of that, so 21 are lost.
    EXPECT_NEAR(1000 - dragon.hp, 70 * 0.5 * 0.6, 1e-6);
}
