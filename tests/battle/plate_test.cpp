/*
 * Raises one state after another on the same enemy, each more urgent than the last, so every new
 * text must displace the one before.
 */
#include "battle/plate.h"

#include <gtest/gtest.h>

TEST(Plate, an_enemy_tells_the_most_urgent_first)
{
    EnemyUnit enemy;
    enemy.id = EnemyId::goblin_shaman;
    enemy.max_hp = enemy.hp = 100;
    enemy.traits.add(EliteTrait::fury);
    auto const says = [&] { return enemy_status(enemy).words; };
    EXPECT_EQ(says(), "");
    // Exactly 35 % is not yet fury; 34.9 is.
    enemy.hp = 35;
    EXPECT_EQ(says(), "");
    EXPECT_FALSE(is_enraged(enemy));
    enemy.hp = 34.9;
    EXPECT_EQ(says(), "Furie");
    EXPECT_TRUE(is_enraged(enemy));
    enemy.phase2 = true;
    EXPECT_EQ(says(), "Enragé");
    // Time is rounded up: 2.1 reads 3.
    enemy.bleed.lay(1, 2.1, 0);
    EXPECT_EQ(says(), "Saigne 3 s");
    enemy.slow.lay(0.98, 4);
    EXPECT_EQ(says(), "Ralenti 4 s");
    enemy.slow.lay(0.99, 4);
    EXPECT_EQ(says(), "Entravé 4 s");
    enemy.enraged = 5;
    EXPECT_EQ(says(), "Frénésie 5 s");
    enemy.casting = true;
    EXPECT_EQ(says(), find_enemy(enemy.id)->cast_name.french());
}
