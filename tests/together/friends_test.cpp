/*
 * Follows two players as they find each other by name, become friends, send gifts and look at a
 * profile, with the website answering in the same process. What a player sees is her own copy of
 * the list, so after one acts the other refreshes before the test reads her side. The gift tests
 * repeat calls and lose an answer on purpose, to show that a gift is paid exactly once.
 */
#include "tests/together/world.h"

namespace {

using Heard = std::vector<std::string>;

// Two players whose progress the website knows
struct TwoPlayers : World {
    Gamer& zoe = add("Zoé");
    Gamer& ali = add("Ali", ClassId::druid);

    // Nothing is asked for here: in three seconds both games have told the website enough to be
    // found by name.
    TwoPlayers() { pass(3); }

    // Gives the first match, or a player with an empty name if there is none, which is what the
    // tests for no match compare with.
    KnownPlayer find(Gamer& who, std::string const& name)
    {
        who.friends.search(name);
        pass(0.1);
        auto const& found = who.friends.found().found;
        return found && !found->players.empty() ? found->players[0] : KnownPlayer{};
    }
    void befriend()
    {
        zoe.friends.ask_friend(find(zoe, "al"));
        pass(0.1);
        ali.friends.refresh();
        pass(0.1);
        ali.friends.accept(ali.friends.list().incoming.at(0));
        pass(0.1);
        // Ali accepted on her side; Zoé's list shows the friend after this refresh.
        zoe.friends.refresh();
        pass(0.1);
    }
};

TEST(Friends, find_and_ask_each_other)
{
    TwoPlayers world;
    EXPECT_EQ(world.find(world.zoe, "zo").name, ""); // never herself
    // The percent sign is an ordinary letter here. As a wildcard of SQL's LIKE it would have found
    // Ali.
    EXPECT_EQ(world.find(world.zoe, "%").name, "");
    KnownPlayer const ali = world.find(world.zoe, "AL");
    EXPECT_EQ(ali.name, "Ali");
    EXPECT_EQ(ali.relation, Relation::none);
    world.zoe.friends.ask_friend(ali);
    world.zoe.friends.ask_friend(ali); // the first call is on its way
    world.pass(0.1);
    EXPECT_EQ(world.zoe.friends.list().outgoing.size(), 1u);
    EXPECT_EQ(world.find(world.ali, "zoé").relation, Relation::incoming);

    world.ali.friends.ask_friend(world.find(world.ali, "zoé")); // asks back: that is a yes
    world.pass(0.1);
    EXPECT_EQ(world.ali.friends.list().friends.size(), 1u);
    world.ali.friends.part(world.ali.friends.list().friends[0]);
    world.pass(0.1);
    EXPECT_EQ(world.ali.friends.list().size(), 0u);
    // The lists are compared whole: the second ask left no message, and neither did parting.
    EXPECT_EQ(world.zoe.heard, Heard{"asked Ali"});
    EXPECT_EQ(world.ali.heard, Heard{"friend Zoé"});
}

TEST(Friends, give_one_gift_a_day)
{
    TwoPlayers world;
    world.befriend();
    KnownPlayer const ali = world.zoe.friends.list().friends.at(0);
    int const shards = world.ali.state.purse->shards;
    // The second gift of the day is refused by the website, and the refusal is what Zoé hears
    // last.
    for (int i = 0; i < 2; ++i) {
        world.zoe.friends.give(ali);
        world.pass(0.1);
    }
    EXPECT_EQ(world.zoe.heard.back(), "friends: already_sent");
    world.ali.friends.refresh();
    world.pass(0.1);
    EXPECT_TRUE(world.ali.friends.list().friends[0].gift_waiting);
    EXPECT_EQ(world.ali.friends.list().gifts.to_claim(), 1);
    // Claiming again finds nothing left, so the shards grow by one gift, not two.
    for (int i = 0; i < 2; ++i) {
        world.ali.friends.claim_gifts();
        world.pass(0.1);
    }
    EXPECT_EQ(world.ali.state.purse->shards, shards + FRIEND_GIFT_SHARDS);
    EXPECT_EQ(world.ali.friends.list().gifts.claimed_today, 1);
}

TEST(Friends, lose_no_gift_when_an_answer_is_lost)
{
    TwoPlayers world;
    world.befriend();
    world.zoe.friends.give(world.zoe.friends.list().friends.at(0));
    world.pass(0.1);
    int const shards = world.ali.state.purse->shards;
    world.mute = "/api/friends/gifts/claim";
    world.ali.friends.claim_gifts();
    world.pass(0.2);
    // Without the answer she must not be paid yet, as she cannot know what the website did.
    EXPECT_EQ(world.ali.state.purse->shards, shards);
    EXPECT_LT(world.asked.size(), 100u); // it is not asked again and again
    world.mute = "?";
    // The claim was kept in her profile, so this refresh settles it: the gift is paid once and no
    // claim stays behind.
    world.ali.friends.refresh();
    world.pass(0.2);
    EXPECT_EQ(world.ali.state.purse->shards, shards + FRIEND_GIFT_SHARDS);
    EXPECT_TRUE(world.ali.profile->claims.empty());
}

TEST(Friends, see_how_a_player_plays)
{
    TwoPlayers world;
    world.ali.state.waves.reach(9);
    // Sent by hand so that the website knows of wave 9 before Zoé looks; it puts Ali at rank 1.
    world.ali.online.progress.send();
    world.ali.guild.found("Les Veilleurs");
    world.pass(0.1);
    world.zoe.friends.look_at(world.find(world.zoe, "ali").token);
    world.pass(0.1);
    ASSERT_TRUE(world.zoe.friends.profile().found);
    PlayerProfile const& ali = *world.zoe.friends.profile().found;
    EXPECT_EQ(ali.name, "Ali");
    EXPECT_TRUE(ali.online);
    EXPECT_EQ(ali.guild->name, "Les Veilleurs");
    EXPECT_EQ(ali.best_wave_rank, 1);
    EXPECT_FALSE(read_as<ProfileBuild>(ali.build).party.empty());
    // A token that belongs to nobody clears the profile shown before, so the reference ali must
    // not be read after this.
    world.zoe.friends.look_at({"0000000000000000"});
    world.pass(0.1);
    EXPECT_FALSE(world.zoe.friends.profile().found);
}

} // namespace
