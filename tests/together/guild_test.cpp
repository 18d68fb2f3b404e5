#include "tests/together/world.h"

namespace {

using C = ClassId;

TEST(Together, two_players_make_a_guild)
{
    World world;
    Gamer& zoe = world.add("Zoé");
    Gamer& ali = world.add("007", C::druid);
    zoe.guild.found("Les Veilleurs");
    world.pass(0.1);
    ASSERT_TRUE(zoe.guild.state().guild);
    EXPECT_EQ(zoe.guild.state().guild->leader, "Zoé");

    ali.guild.refresh();
    world.pass(0.1);
    EXPECT_FALSE(ali.guild.state().guild);
    ASSERT_EQ(ali.guild.state().guilds.size(), 1u);
    ali.guild.join(ali.guild.state().guilds[0].id);
    world.pass(0.1);
    EXPECT_EQ(ali.guild.state().members.size(), 2u);
    EXPECT_EQ(ali.guild.state().me()->name, "007");

    ali.guild.found("Mes Veilleurs");
    world.pass(0.1);
    world.site_says = 502;
    ali.guild.refresh();
    world.pass(0.1);
    EXPECT_EQ(ali.heard, (std::vector<std::string>{"guild: already_member", "guild: "}));
    EXPECT_TRUE(ali.guild.state().guild); // as last seen
}

} // namespace
