/*
 * Makes sure that each companion, enemy and fighter has its picture folder on the list of pictures
 * asked for.
 */
#include "base/files.h"
#include "data/heroes.h"
#include "data/looks.h"
#include "data/raid.h"

#include <gtest/gtest.h>

#include <set>
#include <sstream>

// Pictures are painted for the names on this list, and for no other.
TEST(Looks, are_painted)
{
    std::set<std::string, std::less<>> painted;
    std::istringstream list{read_file("art/tables/asked_for.txt")};
    for (std::string word; list >> word;)
        painted.insert(word);
    // A name known to be on the list: were nothing read, the test would stop here instead of
    // failing once for each look.
    ASSERT_TRUE(painted.contains("hero_tank"));

    for (Hero const& hero : companions())
        EXPECT_TRUE(painted.contains(find_look(hero.id)->folder)) << to_text(hero.id);
    for (EnemyId id : all_ids<EnemyId>())
        EXPECT_TRUE(painted.contains(find_look(id)->folder)) << to_text(id);
    for (FighterId id : all_ids<FighterId>())
        EXPECT_TRUE(painted.contains(fighter_def(id).folder)) << to_text(id);
}
