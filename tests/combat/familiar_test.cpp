/*
 * Puts one familiar at the party's side through a campaign's JSON, forces its luck and reads the
 * effect off the fight. Luck is a scripted random source: a roll of 0 lets the familiar act, 0.99
 * does not. Familiars on a clock go through act, which scripts the roll just before the clock runs
 * out. The others answer an event such as a wave's start, a death, an ailment or a cast, so their
 * rolls are scripted before that event.
 */
#include "tests/combat/campaign.h"

#include <gtest/gtest.h>

namespace {

// The extra text is pasted in raw before the last brace, so it has to bring its own leading comma.
Campaign with_familiar(FamiliarId id, std::string const& more = "")
{
    std::string const name{to_text(id)};
    return Campaign{R"({"familiar_along": ")" + name + R"(", "familiars": {")" + name + "\": 1}" + more + "}"};
}

// Its chance comes after so many seconds of fighting, and it has luck.
void act(Campaign& game, double seconds)
{
    // Both values rise together so that health() starts at 1, which the dragonling's 0.9 depends
    // on.
    for (EnemyUnit& enemy : game.fight.enemies)
        enemy.hp = enemy.max_hp = 1e9;
    // For 30 seconds the steps are 29.9 and 0.1. The roll is scripted between them so that it is
    // there when the clock runs out.
    pass_familiar(game.fight, seconds - 0.1);
    game.fight.random.script({0});
    pass_familiar(game.fight, 0.1);
}

} // namespace

TEST(Familiar, the_fox_makes_the_fight_run)
{
    Campaign game = with_familiar(FamiliarId::fox);
    act(game, 30);
    game.fight.wave_fight_time = 0;
    // 16 seconds pass and the clock shows 31, which fits 15 seconds at double pace and one at the
    // usual pace.
    game.pass(16); // its rush counts unhurried seconds
    EXPECT_NEAR(game.fight.wave_fight_time, 31, 0.11);
}

TEST(Familiar, what_its_clock_brings)
{
    Campaign firefly = with_familiar(FamiliarId::firefly);
    firefly.fight.healers[0].mana = 0;
    act(firefly, 20);
    EXPECT_NEAR(firefly.fight.healers[0].mana, firefly.state.healer.max_mana() * 0.2, 1e-6);

    // A hemomancer gets the same fifth as health. She starts at 1, so there is room for all of it.
    Campaign blood = with_familiar(FamiliarId::firefly, R"(, "healer_class": "hemomancer")");
    HeroUnit& unit = *blood.fight.healers[0].unit;
    unit.hp = 1;
    act(blood, 20);
    EXPECT_NEAR(unit.hp, 1 + unit.max_hp * 0.2, 1e-6);

    Campaign turtle = with_familiar(FamiliarId::turtle);
    act(turtle, 40);
    for (HeroUnit const& hero : turtle.fight.heroes)
        EXPECT_NEAR(hero.shield.amount, hero.max_hp * 0.06, 1e-6);

    Campaign dragonling = with_familiar(FamiliarId::dragonling);
    act(dragonling, 30);
    for (EnemyUnit const& enemy : dragonling.fight.enemies)
        EXPECT_NEAR(enemy.health(), 0.9, 1e-6);
}

TEST(Familiar, the_cat_lets_a_wave_pass_but_no_boss)
{
    // Both waves get the same luck, so only the boss in wave 20 can explain the different outcome.
    for (int wave : {2, 20}) {
        Campaign game = with_familiar(FamiliarId::black_cat, R"(, "wave": )" + std::to_string(wave));
        int cleared = 0;
        Connection const told = game.fight.wave_cleared.connect([&](int won, double, double) { cleared = won; });
        // The zeros go in before start, since the familiar decides while the wave begins; a
        // hundred cover the other rolls, too.
        game.fight.random.script(std::vector<double>(100, 0));
        game.fight.start();
        EXPECT_EQ(cleared, wave == 2 ? 2 : 0);
        EXPECT_EQ(game.fight.enemies.empty(), wave == 2);
    }
}

TEST(Familiar, the_mimic_pays_ten_times)
{
    Campaign game = with_familiar(FamiliarId::mimic);
    double paid = 0;
    Connection const told = game.fight.wave_cleared.connect([&](int, double gold, double) { paid = gold; });
    game.fight.random.script(std::vector<double>(100, 0));
    game.fight.start();
    game.win();
    EXPECT_NEAR(paid, 10 * wave_gold(1), 1e-6);
}

TEST(Familiar, the_puppy_lifts_one_hero_a_wave)
{
    Campaign game = with_familiar(FamiliarId::puppy);
    for (EnemyUnit& enemy : game.fight.enemies)
        enemy.hp = enemy.max_hp = 1e9;
    for (int place : {0, 1}) {
        // Each death gets a lucky roll, so luck cannot be why the second hero stays down.
        game.fight.random.script({0});
        game.fight.hurt(game.fight.heroes[place], {.amount = 1e9});
    }
    game.fight.random.script(std::vector<double>(10000, 0.99));
    // 4.9 and then 0.3 seconds put the check on either side of the fifth second.
    game.pass(4.9);
    EXPECT_FALSE(game.fight.heroes[0].alive);
    game.pass(0.3);
    EXPECT_TRUE(game.fight.heroes[0].alive);
    EXPECT_NEAR(game.fight.heroes[0].health(), 0.5, 0.01);
    EXPECT_FALSE(game.fight.heroes[1].alive);
}

TEST(Familiar, the_frog_gulps_what_is_new)
{
    Campaign game = with_familiar(FamiliarId::frog);
    HeroUnit& hero = game.fight.heroes[0];
    // The first roll gulps the poison and the second lets 3 seconds of it through. The last would
    // be lucky, but poison that lies already is lengthened to 6.
    game.fight.random.script({0, 0.99, 0});
    EXPECT_FALSE(game.fight.afflict(hero, Threat::poison, 6));
    EXPECT_TRUE(game.fight.afflict(hero, Threat::poison, 3));
    EXPECT_TRUE(game.fight.afflict(hero, Threat::poison, 6)); // it lies already
    EXPECT_EQ(hero.ailments.poison_time, 6);
}

TEST(Familiar, the_owl_ends_a_cast_as_it_begins)
{
    Campaign game = with_familiar(FamiliarId::owl);
    EnemyUnit& enemy = game.fight.enemies[0];
    enemy.id = EnemyId::ogre;
    enemy.ability = AbilityId::cast_smash;
    // The clock runs out within this very step. The ended cast still costs the ogre a full
    // interval.
    enemy.cast_clock = 0.1;
    game.fight.random.script({0});
    enemy_casts(game.fight, enemy, 0.1);
    EXPECT_FALSE(enemy.casting);
    EXPECT_NEAR(enemy.cast_clock, CAST_INTERVAL, 1e-6);
}
