#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

TEST(Enemies, a_cast_outlives_its_caster)
{
    for (bool signature : {false, true}) {
        TestFight fight{{.heroes = {{}, {}}, .enemies = {1, 1e9}}};
        fight->player.bestiary.add_bestiary_kills(
            find_enemy(EnemyId::goblin)->family, 1000000); // his hits are well known
        EnemyRef const goblin = fight->enemies[0];
        goblin->ability = AbilityId::cast_smash;
        goblin->casting = true;
        goblin->sig_casting = signature;
        std::vector<double> hits;
        Connection const avenges = fight->hero_damaged.connect([&](int, double hit) {
            hits.push_back(hit);
            if (!goblin)
                return;
            fight->hurt(goblin, 1e9, UnitId::none);
            EnemyUnit next;
            next.id = EnemyId::ogre;
            add_enemy(*fight, next); // at the same place
        });
        enemy_casts(*fight, *goblin, 1);
        ASSERT_GE(hits.size(), 2u);
        EXPECT_LT(hits[0], 1000 * CAST_SMASH_RATIO);
        EXPECT_EQ(hits[0], hits[1]);
    }
}
