/*
 * Runs the players of a simulated world through the life of a guild: founding, checking in,
 * gathering waves, claiming, spending, governing and leaving. An action is called on one player's
 * guild client, pass() gives the request and its answer time to travel, and other players see the
 * outcome after a refresh of their own. That is why an expectation about somebody else follows an
 * action, a pass, a refresh and another pass. The tests disturb this path in two ways: site_says
 * makes the website answer with an error, while mute lets it act on a request but loses the
 * answer. What a player is told gathers in heard, in order.
 */
#include "base/date.h"
#include "tests/together/world.h"

namespace {

using C = ClassId;
using Heard = std::vector<std::string>;

// Zoé's guild with three others, on a Wednesday: they joined the day before.
struct GuildWeek : World {
    Gamer& zoe = add("Zoé");
    Gamer& ali = add("Ali", C::druid);
    Gamer& noor = add("Noor", C::bard);
    Gamer& ida = add("Ida");

    // Leaves the clock at Thursday 31 December 2026, a day after the founding, so that everybody
    // may check in and four more calls of next_day() reach Monday 4 January. The first pass() has
    // to bring Zoé her answer before the code is read, or there may be no guild yet to read it
    // from.
    GuildWeek()
    {
        clock.set(1798588800); // 30 December 2026
        zoe.guild.found("Les Veilleurs");
        pass(0.1);
        for (Gamer* gamer : {&ali, &noor, &ida})
            gamer->guild.join(zoe.guild.state().guild->code);
        pass(0.1);
        next_day();
    }
    void next_day()
    {
        clock.advance(DAY_SECONDS);
        look();
    }
    // Call it twice where one player's waiting deed must show to another: the first call sends it
    // out, the second lets the others fetch it.
    void look()
    {
        for (Gamer& gamer : gamers)
            gamer.guild.refresh();
        pass(0.2); // and what waited goes out
    }
    // Searches the list as Zoé last received it. The reference points into her state, so take the
    // id from it before more time passes. An unknown name throws, which fails the test.
    GuildMember const& member(std::string_view name)
    {
        for (GuildMember const& each : zoe.guild.state().members)
            if (each.name == name)
                return each;
        throw std::out_of_range{std::string{name}};
    }
};

TEST(Guild, is_founded_and_joined)
{
    World world;
    Gamer& zoe = world.add("Zoé");
    Gamer& ali = world.add("007", C::druid);
    zoe.guild.found("Les Veilleurs");
    world.pass(0.1);
    ASSERT_TRUE(zoe.guild.state().guild);
    EXPECT_EQ(zoe.guild.state().guild->leader, "Zoé");
    // Founding costs 50 shards, exactly what a new player has: Ali, whose founding is refused,
    // still holds 50 at the end.
    EXPECT_EQ(zoe.state.purse->shards, 0);

    ali.guild.refresh();
    world.pass(0.1);
    ASSERT_EQ(ali.guild.state().guilds.size(), 1u);
    ali.guild.join(ali.guild.state().guilds[0].id);
    world.pass(0.1);
    EXPECT_EQ(ali.guild.state().members.size(), 2u);
    EXPECT_FALSE(ali.guild.can_check_in()); // tomorrow

    ali.guild.found("Mes Veilleurs");
    world.pass(0.1);
    world.site_says = 502;
    ali.guild.refresh();
    world.pass(0.1);
    EXPECT_TRUE(ali.guild.state().guild); // as last seen
    world.site_says = 0;

    ali.guild.leave();
    world.pass(0.1);
    EXPECT_TRUE(ali.guild.state().cooling_down);
    // The code is typed with a space in front and a dash after its third character, and the answer
    // still speaks of the cooldown.
    ali.guild.join(" " + zoe.guild.state().guild->code.substr(0, 3) + "-" + zoe.guild.state().guild->code.substr(3));
    world.pass(0.1);
    EXPECT_EQ(ali.heard, (Heard{"guild: already_member", "guild: server", "guild: cooldown"}));
    EXPECT_EQ(ali.state.purse->shards, 50);
}

TEST(Guild, founding_costs_once_whatever_the_connection_does)
{
    World world;
    Gamer& zoe = world.add("Zoé");
    // 50 + 30 = 80 shards: the price can be taken and 30 must remain, so a second charge would
    // show.
    zoe.state.purse.grant_shards(30);
    world.mute = "/api/guilds";
    zoe.guild.found("Les Veilleurs");
    world.pass(0.3);
    EXPECT_EQ(zoe.heard, Heard{"guild: server"});
    EXPECT_TRUE(zoe.guild.state().guild); // it stands all the same
    // Without an answer the price is not taken yet. It falls due when a later refresh confirms the
    // founding.
    EXPECT_EQ(zoe.state.purse->shards, 80);
    world.mute = "?";
    // The first round takes the 50 shards that are still owed, the second proves that another
    // confirmation takes nothing more.
    for (int look = 0; look < 2; ++look) {
        zoe.guild.refresh();
        world.pass(0.3);
        EXPECT_EQ(zoe.state.purse->shards, 30);
    }
    EXPECT_EQ(zoe.heard.size(), 1u);
}

TEST(Guild, who_founds_again_after_a_failure_gets_the_name_she_typed_last)
{
    World world;
    Gamer& zoe = world.add("Zoé");
    world.site_says = 503;
    zoe.guild.found("Les Veilleuses");
    world.pass(0.2);
    world.site_says = 0;
    // Repeating the failed request unchanged would found the guild under the first name. The
    // second attempt has to carry the new name and still cost 50 once.
    zoe.guild.found("Les Veilleurs");
    world.pass(0.3);
    ASSERT_TRUE(zoe.guild.state().guild);
    EXPECT_EQ(zoe.guild.state().guild->name, "Les Veilleurs");
    EXPECT_EQ(zoe.state.purse->shards, 0);
}

TEST(Guild, a_check_in_shows_at_once_and_arrives_when_it_can)
{
    GuildWeek week;
    Gamer& zoe = week.zoe;
    week.site_says = 503;
    zoe.guild.check_in(1);
    // In the first round the website refuses everything, so Zoé's check-in stands in her own state
    // alone and Ali counts 0. In the second it has arrived: Ali counts 1, and Zoé must still count
    // 1, not her own mark plus the website's.
    for (bool const has_arrived : {false, true}) {
        week.look();
        week.look(); // at what the others did
        GuildState const& state = zoe.guild.state();
        EXPECT_TRUE(state.me.checked_in);
        EXPECT_EQ(state.today.checkins, 1);
        EXPECT_EQ(state.fighter(1)->level, 2); // the first level takes one point
        EXPECT_EQ(week.ali.guild.state().today.checkins, has_arrived);
        week.site_says = 0;
    }
    week.site_says = 503;
    week.next_day();
    EXPECT_TRUE(zoe.guild.can_check_in()); // nobody has to tell
    EXPECT_EQ(zoe.guild.state().today.checkins, 0);
}

TEST(Guild, is_there_again_after_a_restart_without_a_connection)
{
    GuildWeek week;
    Gamer& zoe = week.zoe;
    week.site_says = 503;
    zoe.guild.check_in(1);
    zoe.guild.add_waves(4);
    // Saved by hand, because gathering waves does not ask for a save by itself.
    zoe.profile.save_profile();

    // A second Profile and Guild over the same files play the restarted program. The website still
    // answers 503, so the members, the check-in and the four waves can come from the disk only.
    Profile profile{zoe.files};
    profile.load_profile();
    Guild guild{zoe.site, zoe.state, profile};
    EXPECT_EQ(guild.state().members.size(), 4u);
    EXPECT_TRUE(guild.state().me.checked_in);
    EXPECT_EQ(guild.state().objective->mine, 4);

    week.site_says = 0;
    // A refresh also sends a batch of fewer than ten waves, which would otherwise wait for more.
    guild.refresh();
    week.pass(0.2);
    week.ali.guild.refresh();
    week.pass(0.1);
    EXPECT_EQ(week.ali.guild.state().today.checkins, 1);
    EXPECT_EQ(week.ali.guild.state().objective->total, 4);
}

TEST(Guild, a_pot_is_paid_once_whatever_the_connection_does)
{
    GuildWeek week;
    for (Gamer& gamer : week.gamers)
        gamer.guild.check_in(1);
    week.pass(0.1);
    EXPECT_EQ(week.zoe.guild.state().today.full_from, 4);
    int const before = week.ali.state.purse->shards;
    // Muted before the day changes, because the claim for yesterday's pot goes out with the first
    // look of the new day. The website pays, but Ali does not hear of it.
    week.mute = "/api/guild/claim";
    week.next_day();
    EXPECT_EQ(week.ali.state.purse->shards, before);
    week.mute = "?";
    // The first look brings the lost payment, the second must not bring it again.
    week.look();
    week.look();
    EXPECT_EQ(week.ali.state.purse->shards, before + 2); // all had come
    EXPECT_EQ(week.ali.heard.back(), "pot: 2 for 1");
}

TEST(Guild, reaches_its_goal_together)
{
    GuildWeek week;
    int const goal = week.zoe.guild.state().objective->goal;
    // Clears any earlier wish, so that the check below sees what add_waves() alone does.
    week.ali.profile.take_save_wish();
    week.ali.guild.add_waves(9); // nine wait for the tenth
    EXPECT_FALSE(week.ali.profile.take_save_wish()) << "they go to the disk with the game";
    EXPECT_EQ(week.ali.guild.state().objective->mine, 9);
    week.noor.guild.add_waves(goal / 2);
    week.pass(0.1);
    EXPECT_EQ(week.noor.guild.shards_waiting(), 1);
    week.zoe.guild.refresh();
    week.pass(0.1);
    // Ali's nine waves are not in this total, since they have not left her program yet.
    EXPECT_EQ(week.zoe.guild.state().objective->total, goal / 2);
    EXPECT_EQ(week.zoe.guild.shards_waiting(), 0); // she did nothing for it

    week.mute = "/api/guild/objective/claim";
    week.noor.guild.claim_objective();
    for (int i = 0; i < 3; ++i)
        week.look(); // each asks again, and says nothing
    EXPECT_EQ(week.noor.heard, Heard{"guild: server"});
    week.noor.heard.clear();
    week.mute = "?";
    week.look();
    week.noor.guild.add_waves(goal / 2);
    week.pass(0.1);
    EXPECT_EQ(week.noor.heard, Heard{"goal: 1"});
    // Half the goal earns one shard and the full goal two more. Noor has fetched the first, so two
    // are waiting.
    EXPECT_EQ(week.noor.guild.shards_waiting(), 2);
    week.look();
    EXPECT_EQ(week.zoe.guild.state().treasury.blasons, 20);
    for (int day = 0; day < 4; ++day)
        week.next_day(); // Monday: what nobody fetched comes by itself
    // Nobody checked in during this test, so these shards come from the goal alone: Noor had
    // fetched 1 of 3 and gets 2, Ali had fetched none and gets 3.
    EXPECT_EQ(week.noor.heard.back(), "pot: 2 for 1");
    EXPECT_EQ(week.ali.heard.back(), "pot: 3 for 1");
    EXPECT_EQ(week.noor.guild.state().objective->total, 0);
    // 250 waves for each member: 4 * 250 = 1000.
    EXPECT_EQ(week.noor.guild.state().objective->goal, 1000); // for the four of them
}

TEST(Guild, what_nobody_has_answered_costs_and_counts_once)
{
    GuildWeek week;
    week.mute = "/api/guild/effort";
    // The website counts these waves but its answers are lost, so the looks that follow send them
    // again. However often they arrive, from the old program or the new one, the total must end at
    // 497 + 3 = 500.
    week.noor.guild.add_waves(497);
    for (int i = 0; i < 3; ++i)
        week.look();
    week.mute = "?";
    Profile profile{week.noor.files}; // her program starts anew
    profile.load_profile();
    Guild anew{week.noor.site, week.noor.state, profile};
    anew.refresh();
    week.pass(0.2);
    week.noor.guild.add_waves(3);
    for (int i = 0; i < 3; ++i)
        week.look();
    EXPECT_EQ(week.zoe.guild.state().objective->total, 500);
    ASSERT_EQ(week.zoe.guild.state().treasury.blasons, 20);

    week.mute = "/api/guild/buff";
    week.zoe.guild.order(GuildAct::buff, {.buff = GuildBuff::gold});
    week.pass(0.3);
    EXPECT_GT(week.zoe.guild.buff_left(GuildBuff::gold), 0); // it was done
    week.mute = "?";
    // The 20 Blasons paid for the first order, so a second purchase would be refused as too poor.
    // That Zoé hears nothing new shows that the repeated order counts as the same one.
    week.zoe.guild.order(GuildAct::buff, {.buff = GuildBuff::gold}); // she had touched it again already
    week.pass(0.1);
    EXPECT_EQ(week.zoe.heard, Heard{"guild: server"});
}

TEST(Guild, waves_for_a_guild_that_was_left_cost_the_next_one_none)
{
    GuildWeek week;
    week.mute = "/api/guild/effort";
    week.noor.guild.add_waves(10);
    week.pass(0.3);
    week.mute = "?";
    week.noor.guild.leave();
    week.pass(0.1);
    // Leaving starts a cooldown, and the next day she may join again.
    week.next_day();
    week.noor.guild.join(week.zoe.guild.state().guild->code);
    week.pass(0.1);
    week.noor.guild.add_waves(10);
    week.pass(0.3);
    week.look();
    // The first ten had arrived unanswered before she left. Taking the new ten for their
    // repetition would leave 10, and sending the old ones again as new would make 30.
    EXPECT_EQ(week.zoe.guild.state().objective->total, 20);
}

TEST(Guild, is_known_to_her_other_device_when_she_plays_there)
{
    for (bool const slept : {true, false}) { // the device, and nobody told the game
        World world;
        Gamer& desktop = world.add("Zoé");
        Gamer& phone = world.add("Zoé");
        phone.profile.edit().player_secret = desktop.profile->player_secret;
        phone.profile.adopt_player_id(desktop.profile->player_id);
        world.pass(0.2);
        desktop.guild.found("Les Veilleurs");
        world.pass(0.2);
        // Makes sure that the phone has not learned of the guild by itself, so that the half hour
        // or the player's return must be what tells it.
        ASSERT_FALSE(phone.guild.state().guild);
        if (slept)
            world.clock.advance(1800);
        else
            phone.play.player_returns();
        world.pass(0.2);
        EXPECT_TRUE(phone.guild.state().guild) << slept;
    }
}

TEST(Guild, leaders_spend_the_treasury_for_everybody)
{
    GuildWeek week;
    week.noor.guild.add_waves(500);
    week.pass(0.1);
    double const before = week.ali.state.purse.gold_multiplier();
    // Ordered before Zoé's, while the treasury still holds its 20 Blasons, so her role is what
    // stands in the way and not the price.
    week.ali.guild.order(GuildAct::buff, {.buff = GuildBuff::gold}); // not hers to spend
    week.zoe.guild.order(GuildAct::buff, {.buff = GuildBuff::gold});
    week.pass(0.1);
    // The buff has used up the 20 Blasons, hence the answer "poor".
    week.zoe.guild.order(GuildAct::upgrade, {.upgrade = GuildUpgrade::hall});
    week.look();
    EXPECT_EQ(week.ali.heard.back(), "guild: server");
    EXPECT_EQ(week.zoe.heard.back(), "guild: poor");
    EXPECT_NEAR(week.ali.state.purse.gold_multiplier(), before * 1.1, 1e-9);
    EXPECT_NEAR(week.ali.guild.buff_left(GuildBuff::gold), DAY_SECONDS, 2);
    week.clock.advance(DAY_SECONDS);
    // The clock alone changes nothing in the purse: the tick notices that the buff has run out.
    // Nobody refreshes in between.
    week.ali.state.tick(1);
    EXPECT_EQ(week.ali.state.purse.gold_multiplier(), before); // without a word from the website
}

TEST(Guild, everybody_does_what_her_role_allows)
{
    GuildWeek week;
    week.zoe.guild.order(GuildAct::role, {.member = week.member("Ali").id, .role = GuildRole::vice});
    week.pass(0.1);
    week.zoe.guild.order(GuildAct::role, {.member = week.member("Noor").id, .role = GuildRole::officer});
    week.pass(0.1);
    struct Case {
        Gamer& who;
        char const* whom;
        GuildAct act;
        bool may;
    };
    // The order matters: refused orders come first, because the others remove Ida and Noor and at
    // last make Ali the leader. A refusal is heard and a success is silent, so an empty heard
    // means that the order was allowed. It is cleared for every case, since Noor and Ali act more
    // than once.
    for (Case const& each : {
             Case{week.noor, "Ali", GuildAct::exclude, false},
             Case{week.ida, "Noor", GuildAct::exclude, false},
             Case{week.ali, "Zoé", GuildAct::exclude, false},
             Case{week.ali, "Noor", GuildAct::hand_over, false},
             Case{week.noor, "Ida", GuildAct::exclude, true},
             Case{week.ali, "Noor", GuildAct::exclude, true},
             Case{week.zoe, "Ali", GuildAct::hand_over, true},
         }) {
        each.who.heard.clear();
        each.who.guild.order(each.act, {.member = week.member(each.whom).id});
        week.look();
        EXPECT_EQ(each.who.heard.empty(), each.may) << each.who.profile->player_name << ": " << each.whom;
    }
    EXPECT_EQ(week.zoe.guild.state().members.size(), 2u);
    EXPECT_EQ(week.ali.guild.state().me.role, GuildRole::leader);
    week.ida.guild.join(week.zoe.guild.state().guild->code);
    week.pass(0.1);
    EXPECT_EQ(week.ida.heard.back(), "guild: kicked");

    week.ali.guild.leave(); // the last leader hands it on by going
    week.look();
    EXPECT_EQ(week.zoe.guild.state().me.role, GuildRole::leader);
}

} // namespace
