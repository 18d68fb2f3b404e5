/*
 * Checks what artifacts and challenge cards do within a running campaign: sparing, shielding and
 * reviving heroes, giving back the cost of spells, and changing blows. A Campaign loads a player's
 * record from JSON and starts the fight with harmless enemies and high rolls. The tests then set
 * hp, mana or the coming rolls by hand, deal one blow or spell and compare. Tests with cards must
 * resume the paused challenge and start the fight again before they touch its units.
 */
#include "tests/combat/campaign.h"

#include <gtest/gtest.h>

namespace {

// Takes the inside of a JSON object, pairs of a name and a level without the outer braces, and
// sets it into a record of level 41.
Campaign with_artifacts(std::string const& artifacts)
{
    return Campaign{R"({"healer_level": 41, "artifacts_unlocked": true, "artifacts": {)" + artifacts + "}}"};
}

} // namespace

TEST(Boons, artifacts_spare_and_shield_the_party)
{
    Campaign game = with_artifacts(R"("stoneskin": 3, "dawn": 0, "overflow": 0)");
    HeroUnit& hero = game.fight.heroes[0];
    EXPECT_NEAR(hero.shield.amount, hero.max_hp * 0.05, 1e-6);

    // The shield from the start of the fight has to go, or it would take up the blow that is
    // measured next.
    hero.shield = {};
    double const hit = hero.max_hp * 0.1;
    game.fight.hurt(hero, {.amount = hit});
    EXPECT_NEAR(hero.hp, hero.max_hp - hit * 0.95, 1e-6);

    // The hero lacks 0.95 of the hit, so a heal of 1.95 hits leaves one whole hit too much, and a
    // tenth of it becomes a shield.
    game.fight.healers[0].heal(hero, hit * 1.95, source_of(SpellId::heal));
    EXPECT_NEAR(hero.shield.amount, hit * 0.1, 1e-6); // a tenth of what was too much
}

TEST(Boons, a_phoenix_raises_a_hero_once_a_wave)
{
    Campaign game = with_artifacts(R"("phoenix": 0)");
    HeroUnit& hero = game.fight.heroes[0];
    // Keeps the other heroes from winning the wave while the fallen one waits.
    for (EnemyUnit& enemy : game.fight.enemies)
        enemy.hp = 1e9;
    game.fight.hurt(hero, {.amount = 1e9});
    // The two steps enclose the moment of return: still down after 5.8 seconds, standing after
    // 6.1.
    game.pass(5.8);
    EXPECT_FALSE(hero.alive);
    game.pass(0.3);
    ASSERT_TRUE(hero.alive);
    EXPECT_NEAR(hero.health(), 0.2, 0.01);
    game.fight.hurt(hero, {.amount = 1e9});
    game.pass(7);
    EXPECT_FALSE(hero.alive);
}

TEST(Boons, an_echo_gives_a_spell_back)
{
    Campaign game = with_artifacts(R"("echo": 0)");
    Seat& healer = game.fight.healers[0];
    double const mana = healer.mana;
    // The order of the rolls matters. Mana is noted once before the loop, and only the echo at
    // 0.04 gives it all back, so the second cast starts from the same amount.
    for (double roll : {0.04, 0.06}) {
        game.fight.random.script({roll});
        ASSERT_TRUE(land_spell(healer, SpellId::shield, nullptr, false));
        bool const echoes = roll < 0.05;
        EXPECT_EQ(healer.cooldowns.left(SpellId::shield) <= 0, echoes);
        EXPECT_EQ(healer.mana > mana - 1e-6, echoes);
    }
    // A cast that echoes counts like any other.
    EXPECT_EQ(game.state.achievements.favorite_spell().casts, 2);
}

TEST(Boons, cards_act_at_their_place_in_a_blow)
{
    std::string const cards = R"("execute": 1, "rally": 1, "cleave": 1, "thorns": 1, "second_wind": 1)";
    Campaign game{attempt_with(R"("wave": 1, "cards": {)" + cards + "}")};
    ASSERT_TRUE(game.state.trial.resume_challenge());
    game.start();
    Combat& fight = game.fight;
    for (EnemyUnit& enemy : fight.enemies)
        enemy.hp = enemy.max_hp = 1e6;
    HeroUnit& hero = fight.heroes[0];
    hero.trait = HeroTrait::none;
    hero.dps = 100;

    hero_blow(fight, hero); // rally: 1 + 3.75; the second enemy takes as much
    EXPECT_NEAR(fight.enemies[0].hp, 1e6 - 475, 1e-6);
    EXPECT_NEAR(fight.enemies[1].hp, 1e6 - 475, 1e-6);

    // At half of his health the hero gets no rally, and the enemy is down to a tenth of its own,
    // where the other card acts.
    hero.hp = hero.max_hp * 0.5;
    fight.enemies[0].hp = 1e5;
    hero_blow(fight, hero); // no rally; the coup de grâce: 1 + 1.5
    EXPECT_NEAR(fight.enemies[0].hp, 1e5 - 250, 1e-6);

    EnemyUnit& enemy = fight.enemies[0];
    enemy.dps = 1;
    // A full clock makes the enemy strike in this very turn. Its dps has to be raised first,
    // because start() sets it to 0.
    enemy.clock = ENEMY_ATTACK_INTERVAL;
    double struck = 0;
    Connection const heard = fight.hero_damaged.connect([&](int, double damage) { struck += damage; });
    double const before = enemy.hp;
    enemy_turn(fight, enemy, 0);
    // Without this check the thorns would also pass if no blow had landed.
    EXPECT_GT(struck, 0);
    EXPECT_NEAR(enemy.hp, before - struck * 0.75, 1e-6); // thorns

    // The first deadly blow is survived with 0.2 + 0.2 = 0.4 of the health, the second is not.
    fight.hurt(hero, {.amount = 1e9});
    ASSERT_TRUE(hero.alive);
    EXPECT_NEAR(hero.health(), 0.4, 1e-6); // 0.2 and 0.2 for its level
    fight.hurt(hero, {.amount = 1e9});
    EXPECT_FALSE(hero.alive);
}

TEST(Boons, an_echo_gives_blood_back)
{
    Campaign game{
        R"({"healer_class": "hemomancer", "healer_level": 41, "artifacts_unlocked": true, "artifacts": {"echo": 0}})"};
    Seat& healer = game.fight.healers[0];
    HeroUnit& warrior = game.fight.heroes[0];
    for (double roll : {0.06, 0.04}) {
        warrior.hp = 1;
        healer.cooldowns = {};
        healer.unit->hp = healer.unit->max_hp * 0.9;
        // The second roll is the one that decides on the echo; the others stay high.
        game.fight.random.script({0.99, roll, 0.99, 0.99});
        ASSERT_TRUE(land_spell(healer, SpellId::heal, &warrior, false));
        // The spell is paid from her own health. At 0.9 before the cast, she is still above 0.899
        // only if the price came back.
        EXPECT_EQ(healer.unit->health() > 0.899, roll < 0.05);
        EXPECT_EQ(healer.mana, healer.unit->hp);
    }
}

TEST(Boons, a_harvest_gives_blood_too)
{
    Campaign game{
        R"({"healer_class": "hemomancer", "healer_level": 41, "artifacts_unlocked": true, "artifacts": {"harvest": 0}})"};
    Seat& healer = game.fight.healers[0];
    healer.unit->hp = healer.unit->max_hp / 2;
    healer.hemomancer.blood_drawn = 1e9; // she has drunk her fill: the blow itself gives her nothing
    game.fight.random.script({0.99});
    healer.hurt(game.fight.enemies[0], 1e15);
    // The kill gives 0.02 of her full health on top of the half she had.
    EXPECT_NEAR(healer.unit->health(), 0.52, 1e-6);
}

TEST(Boons, a_font_serves_chi_too)
{
    Campaign game{attempt_with(R"("wave": 1, "healer_class": "monk", "cards": {"mana_font": 1})")};
    ASSERT_TRUE(game.state.trial.resume_challenge());
    game.start();
    Seat& monk = game.fight.healers[0];
    for (EnemyUnit& enemy : game.fight.enemies)
        enemy.hp = enemy.max_hp = 1e9;
    double gained[2]{};
    for (int half : {0, 1}) {
        // First with no chi, then with half of the maximum. The card adds its share only to the
        // first gain, which makes the second the measure for it.
        double const before = monk.mana = half * monk.loadout->healer.max_mana() * 0.5;
        hero_blow(game.fight, *monk.unit);
        gained[half] = monk.mana - before;
    }
    EXPECT_GT(gained[1], 0);
    EXPECT_NEAR(gained[0], gained[1] * (1 + game.state.well.boon(BoonId::mana_font)), 1e-6);
    EXPECT_GT(gained[0], gained[1]);
}
