/*
 * Tests the scribe, whose glyphs lie on heroes and act later: one heals, one cuts a blow, one
 * lifts the fallen, and the codex fires those already written. The helpers prepare a seat, write a
 * glyph through a real cast and move a hero's health through the fight's own hurt and soothe, so
 * that the triggers run as in play. Expected heals carry a factor for the level, 5% for each level
 * above the first: 1.1 at level 3, 1.5 at 11 and 1.75 at 16.
 */
#include "data/classes/scribe.h"
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using T = TalentId;
using G = GlyphKind;

PlayerIs writer(int level, SpecId path = {}, IdList<TalentId> talents = {})
{
    return {.healer_class = ClassId::scribe, .level = level, .path = path, .talents = talents};
}

// Clears cooldowns and refills mana, so a test can write glyph after glyph. The two seconds let
// the cast finish, and they also age glyphs already written. The last two numbers are the hero and
// then the writing seat. A failed ASSERT leaves only this helper, and the test goes on.
void write(TestFight& fight, SpellId spell, int hero, int healer = 0)
{
    Seat& seat = fight.healer(healer);
    seat.cooldowns = {};
    seat.mana = seat.loadout->healer.max_mana();
    ASSERT_TRUE(fight->cast(spell, hero, false, healer));
    fight.pass(2);
}

std::vector<GlyphKind> glyphs_on(HeroUnit const& hero)
{
    std::vector<GlyphKind> kinds;
    for (Glyph const& glyph : hero.glyphs)
        kinds.push_back(glyph.kind);
    return kinds;
}

// Goes through hurt and soothe instead of setting hp, because a glyph that waits for a threshold
// has to see the change.
void bring_to(TestFight& fight, int hero, double hp)
{
    HeroUnit& unit = fight.hero(hero);
    if (hp < unit.hp)
        fight->hurt(unit, {.amount = unit.hp - hp});
    else
        fight.healer(0).soothe(unit, hp - unit.hp, source_of(SpellId::heal));
}

} // namespace

TEST(Scribe, a_glyph_of_life_acts_when_its_hero_weakens)
{
    TestFight fight{{.healers = {writer(3)}, .heroes = {{.max_hp = 10000, .hp = 3000}}}};
    double const healed = 70 * 1.1;
    write(fight, SpellId::glyph_mend, 0);
    // The limit lies at 40% of his health, here 4000. Written at 3000, the glyph stays quiet on
    // the way to 2000; it must first see him at 4000 again. Then 3999 sets it off, and he ends at
    // 3999 + 77 = 4076.
    bring_to(fight, 0, 2000); // he was low already: it waits
    EXPECT_NEAR(fight.hero(0).hp, 2000, 1e-6);
    bring_to(fight, 0, 4000);
    fight.pass(0.5);
    bring_to(fight, 0, 3999);
    EXPECT_NEAR(fight.hero(0).hp, 3999 + healed, 1e-6);
    EXPECT_TRUE(fight.hero(0).glyphs.empty());
}

TEST(Scribe, a_glyph_of_guard_cuts_a_big_blow)
{
    struct Case {
        char const* name;
        PlayerIs player;
        double blow;
        // What the hero loses of his 1000. A plain ward takes 60% off, so 200 becomes 80. Ink and
        // the strong talent add 15 points apiece: 75% with one of them leaves 50, and 90% with
        // both leaves 20.
        double lost;
        double struck; // the enemy
        int left;      // glyphs
    };
    // clang-format off
    Case const cases[] = {
        {"a small one passes",     writer(10),                                                    150, 150,        0,  1},
        {"a big one is cut",       writer(10),                                                    200, 200 * 0.4,  0,  0},
        {"with ink",               writer(10, SpecId::ink),                                       200, 200 * 0.25, 0,  0},
        {"never all of it",        writer(10, SpecId::ink, {T::glyph_ward_strong, T::glyph_ward_counter}), 200, 200 * 0.1, 10, 0},
        {"twice",                  writer(10, {}, {T::glyph_ward_strong, T::glyph_ward_twice}),   200, 200 * 0.25, 0,  1},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        TestFight fight{{.healers = {c.player}}};
        write(fight, SpellId::glyph_ward, 0);
        // The counter strikes for the scribe's own dps, so this is the 10 expected in the struck
        // column.
        fight.healer(0).unit->dps = 10;
        EnemyRef const enemy = fight->enemies[0];
        fight->hurt(fight.hero(0), {.amount = c.blow, .announced = true, .blow = true, .striker = enemy});
        EXPECT_NEAR(1000 - fight.hero(0).hp, c.lost, 1e-6);
        EXPECT_NEAR(1e9 - enemy->hp, c.struck, 1e-6);
        EXPECT_EQ(fight.hero(0).glyphs.size(), c.left);
    }
}

TEST(Scribe, a_glyph_of_return_lifts_whoever_falls)
{
    PlayerIs const his = writer(11, {}, {T::rise_strong, T::rise_shield});
    TestFight fight{{.healers = {his}, .heroes = {{}, {}}}};
    write(fight, SpellId::glyph_rise, 0);
    fight->hurt(fight.hero(0), {.amount = 5000});
    EXPECT_NEAR(fight.hero(0).hp, 400, 1e-6);
    EXPECT_NEAR(fight.hero(0).shield.amount, 40 * 1.5, 1e-6);

    // Written while the scribe still lives, since he has to cast it. Then the other hero and the
    // scribe fall first, so that the glyph finds nobody else standing when its bearer is struck.
    write(fight, SpellId::glyph_rise, 0);
    fight->hurt(fight.hero(1), {.amount = 5000});
    fight->hurt(*fight.healer(0).unit, {.amount = 5000});
    fight->hurt(fight.hero(0), {.amount = 5000}); // nobody else stands
    EXPECT_FALSE(fight.hero(0).alive);
}

TEST(Scribe, a_hero_bears_the_latest_glyphs)
{
    TestFight fight{{.healers = {writer(8), writer(8)}, .heroes = {{}, {}}}};
    // Hero 0, written by the second scribe. At this level a hero bears two glyphs, so the third
    // one written pushes out this first ward.
    write(fight, SpellId::glyph_ward, 0, 1);
    write(fight, SpellId::glyph_rise, 0);
    write(fight, SpellId::glyph_ward, 0); // the other scribe's was the oldest
    EXPECT_EQ(glyphs_on(fight.hero(0)), (std::vector{G::rise, G::ward}));
    // Moves the glyph of return to hero 1: hero 0 loses his, though he had not used it.
    write(fight, SpellId::glyph_rise, 1); // one on the whole party
    EXPECT_EQ(glyphs_on(fight.hero(0)), (std::vector{G::ward}));
    EXPECT_EQ(glyphs_on(fight.hero(1)), (std::vector{G::rise}));
}

TEST(Scribe, rules_write_for_the_tank_then_for_the_frail)
{
    TestFight fight{{
        .healers = {writer(8)},
        .heroes = {{.max_hp = 900, .hp = 100}, {.max_hp = 2000, .row = PartyRow::front}, {.max_hp = 50, .hp = 50}},
    }};
    Seat& seat = fight.healer(0);
    // With 5000 the scribe has the most health, so the hero with 2000 is chosen for his front row
    // and not for his health. The next choice is the hero with only 50 in all, not the one who is
    // worst wounded.
    seat.unit->max_hp = 5000;
    for (int hero : {1, 2}) { // the rule names who is low, and is not heeded
        seat.cooldowns = {};
        ASSERT_TRUE(fight->cast(SpellId::glyph_mend, 0, true));
        fight.pass(1);
        EXPECT_EQ(glyphs_on(fight.hero(hero)), (std::vector{G::mend})) << hero;
    }
    seat.cooldowns = {};
    // A rule gives up once those two bear the glyph, while a player's cast below still reaches
    // hero 0.
    EXPECT_FALSE(fight->cast(SpellId::glyph_mend, 0, true));
    write(fight, SpellId::glyph_mend, -1); // a player's goes on to the next
    EXPECT_EQ(glyphs_on(fight.hero(0)), (std::vector{G::mend}));
}

TEST(Scribe, the_codex_fires_all_glyphs_and_keeps_them)
{
    PlayerIs const his = writer(16, {}, {T::codex_fast, T::codex_keep});
    TestFight fight{{.healers = {his}, .heroes = {{.max_hp = 2000, .hp = 1000}, {.max_hp = 2000, .hp = 1000}}}};
    // Without a glyph to fire, a plain codex is refused.
    EXPECT_FALSE(fight->cast(SpellId::codex));
    write(fight, SpellId::glyph_mend, 0);
    write(fight, SpellId::glyph_ward, 1);
    double const left = fight.hero(0).glyphs[0].left;
    double const before = fight.hero(0).hp;
    ASSERT_TRUE(fight->cast(SpellId::codex));
    // The glyph of life gives 183.75 although the hero is at half his health, above its usual
    // limit. The ward has no blow to cut and turns into a shield of 270.
    EXPECT_NEAR(fight.hero(0).hp - before, 70 * 1.75 * 1.5, 1e-6);
    EXPECT_NEAR(fight.hero(0).glyphs[0].left, left + 30, 1e-6);
    EXPECT_NEAR(fight.hero(1).shield.amount, 2000 * 0.15 * 0.6 * 1.5, 1e-6);
}

TEST(Scribe, under_his_seal_nobody_falls)
{
    TestFight fight{{.healers = {writer(20, SpecId::seal)}, .heroes = {{.hp = 120}}}};
    // Needs no glyph, unlike the plain codex.
    ASSERT_TRUE(fight->cast(SpellId::codex));
    fight->hurt(fight.hero(0), {.amount = 500});
    EXPECT_NEAR(fight.hero(0).hp, 1, 1e-6);
}

TEST(Scribe, a_manuscript_writes_with_every_heal)
{
    TestFight fight{{.healers = {writer(20, SpecId::script)}, .heroes = {{.hp = 500}}}};
    ASSERT_TRUE(fight->cast(SpellId::codex));
    ASSERT_TRUE(fight->cast(SpellId::quill, 0));
    ASSERT_TRUE(fight->cast(SpellId::quill, 0)); // without cooldown
    // Two heals leave a single glyph, so the same kind does not pile up on a hero.
    EXPECT_EQ(glyphs_on(fight.hero(0)), (std::vector{G::mend}));
}

// A ward looks at what the march and a shield have left of a blow.
TEST(Scribe, beside_a_bard)
{
    PlayerIs const bard{.healer_class = ClassId::bard, .level = 6};
    for (double const shield : {0.0, 20.0}) {
        TestFight fight{{.healers = {writer(6), bard}}};
        write(fight, SpellId::glyph_ward, 0);
        fight.healer(1).bard.melody = SpellId::march;
        fight.healer(0).shield(fight.hero(0), shield, source_of(SpellId::shield));
        fight->hurt(fight.hero(0), {.amount = 200, .announced = true});
        // The march turns 200 into 160. Without a shield the ward sees 160, acts and leaves 64. A
        // shield of 20 leaves 140, which is too small for the ward, so the hero loses all of it,
        // more than without the shield.
        EXPECT_NEAR(1000 - fight.hero(0).hp, shield > 0 ? 140 : 160 * 0.4, 1e-6);
    }
}
