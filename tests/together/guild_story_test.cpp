// The first two weeks of a guild, from the evening of its founding on.
#include "base/date.h"
#include "tests/together/world.h"

namespace {

using C = ClassId;
using Heard = std::vector<std::string>;

constexpr double HOUR = 3600;
constexpr double MONDAY = 1799020800; // 4 January 2027

struct TwoWeeks : World {
    Gamer& zoe = add("Zoé");
    Gamer& ali = add("Ali", C::druid);
    Gamer& noor = add("Noor", C::bard);
    Gamer& ida = add("Ida", C::monk);
    Gamer& max = add("Max", C::shaman);

    void go_to(double time) // and everybody looks at the guild
    {
        clock.set(time);
        for (Gamer& gamer : gamers) {
            gamer.heard.clear();
            gamer.guild.refresh();
        }
        pass(0.3);
    }
    GuildMember const& member(std::string_view name)
    {
        std::vector<GuildMember> const& members = ali.guild.state().members;
        return *std::find_if(
            members.begin(), members.end(), [name](GuildMember const& each) { return each.name == name; });
    }
};

double strength(Gamer& gamer) // of her party's first hero
{
    gamer.fight.start();
    return gamer.fight.heroes[0].max_hp;
}

} // namespace

TEST(GuildStory, two_weeks_of_five_healers)
{
    TwoWeeks story;
    Gamer& zoe = story.zoe;
    Gamer& ali = story.ali;
    Gamer& noor = story.noor;
    Gamer& ida = story.ida;
    Gamer& max = story.max;

    // Monday evening: one founds it, four follow. Nobody can check in yet.
    story.go_to(MONDAY + 20 * HOUR);
    zoe.guild.found("Les Veilleurs");
    story.pass(0.2);
    for (Gamer* friend_of_hers : {&ali, &noor, &ida, &max})
        friend_of_hers->guild.join(zoe.guild.state().guild->code);
    story.pass(0.2);
    zoe.guild.refresh();
    story.pass(0.2);
    EXPECT_EQ(zoe.state.purse->shards, 0);
    EXPECT_EQ(zoe.guild.state().members.size(), 5u);
    EXPECT_FALSE(zoe.guild.can_check_in());

    // Tuesday, a minute before midnight: four come, Max a little too late. His counts for Wednesday.
    story.go_to(MONDAY + 2 * DAY_SECONDS - 60);
    for (Gamer* early : {&zoe, &ali, &noor, &ida})
        early->guild.check_in(1);
    story.pass(0.3);
    EXPECT_TRUE(max.guild.notice_due());
    story.go_to(MONDAY + 2 * DAY_SECONDS + 5);
    max.guild.check_in(2);
    story.pass(0.3);
    EXPECT_EQ(zoe.heard, Heard{"pot: 2 for 1"}); // four of five are enough for all who came
    EXPECT_TRUE(max.heard.empty());
    zoe.guild.refresh();
    story.pass(0.2);
    EXPECT_EQ(zoe.guild.state().today.checkins, 1);
    EXPECT_TRUE(zoe.guild.can_check_in());
    EXPECT_EQ(zoe.guild.state().fighter(1)->level, 3); // 1 point, then 2; the fourth waits for two more
    EXPECT_EQ(zoe.guild.state().fighter(1)->points, 1);
    EXPECT_EQ(zoe.guild.state().fighter(2)->level, 2);

    // Friday: the waves of the week are enough.
    story.go_to(MONDAY + 4 * DAY_SECONDS);
    int const goal = zoe.guild.state().objective->goal;
    noor.guild.add_waves(goal - 10);
    story.pass(0.2);
    ida.guild.add_waves(10);
    story.pass(0.2);
    ida.guild.claim_objective();
    story.pass(0.2);
    EXPECT_EQ(ida.heard, Heard{"goal: 3"});

    // Saturday: two of them stand against the Colossus.
    story.go_to(MONDAY + 5 * DAY_SECONDS + 20 * HOUR);
    EXPECT_EQ(zoe.guild.state().treasury.blasons, 20);
    zoe.guild.sound_horn();
    story.pass(0.2);
    for (Gamer* healer : {&zoe, &ali}) {
        healer->fight.start();
        healer->guild.enter_raid();
        story.pass(0.3);
    }
    zoe.raid.start();
    story.pass(0.2);
    ali.raid.ready();
    story.pass(0.5);
    ASSERT_EQ(ali.raid.state(), RaidClient::State::fighting);
    while (ali.raid.state() != RaidClient::State::away)
        story.pass(1);
    story.pass(1);

    // Sunday: what it brought pays for a bonus, and every party is stronger.
    story.go_to(MONDAY + 6 * DAY_SECONDS);
    int const blasons = zoe.guild.state().treasury.blasons;
    EXPECT_GT(blasons, 20);
    EXPECT_EQ(max.guild.state().raids.at(0).healers.size(), 2u);
    double const before = strength(max);
    zoe.guild.order(GuildAct::buff, {.buff = GuildBuff::hp});
    story.pass(0.2);
    max.guild.refresh();
    story.pass(0.2);
    EXPECT_EQ(max.guild.state().treasury.blasons, blasons - 20);
    EXPECT_NEAR(strength(max), 1.1 * before, 1);

    // Monday: another goal, for five. What nobody fetched has come by itself.
    story.go_to(MONDAY + 7 * DAY_SECONDS + HOUR);
    EXPECT_EQ(zoe.guild.state().objective->goal, 1250);
    EXPECT_EQ(noor.heard, Heard{"pot: 3 for 1"});
    EXPECT_TRUE(ida.heard.empty());
    EXPECT_EQ(strength(max), before); // its day is over

    // Tuesday evening the website is away for an hour. What Noor does meanwhile counts all the same.
    story.go_to(MONDAY + 8 * DAY_SECONDS + 20 * HOUR);
    story.site_says = 503;
    noor.guild.check_in(3);
    noor.guild.add_waves(12);
    story.pass(0.3);
    story.site_says = 0;
    story.go_to(MONDAY + 8 * DAY_SECONDS + 21 * HOUR);
    zoe.guild.refresh();
    story.pass(0.2);
    EXPECT_EQ(zoe.guild.state().today.checkins, 1);
    EXPECT_EQ(noor.guild.state().objective->mine, 12);

    // Wednesday: the leader goes, and her vice-leader leads.
    story.go_to(MONDAY + 9 * DAY_SECONDS);
    zoe.guild.order(GuildAct::role, {.member = story.member("Ida").id, .role = GuildRole::vice});
    story.pass(0.2);
    zoe.guild.leave();
    story.pass(0.3);
    EXPECT_TRUE(zoe.guild.state().cooling_down);
    ASSERT_EQ(zoe.guild.state().guilds.size(), 1u); // she sees at once which have room
    ali.guild.refresh();
    ida.guild.refresh();
    story.pass(0.2);
    EXPECT_EQ(ali.guild.state().guild->leader, "Ida");
    EXPECT_TRUE(ida.guild.leads());

    // The Sunday after: she is back, as a member among others.
    story.go_to(MONDAY + 13 * DAY_SECONDS);
    zoe.guild.join(ali.guild.state().guild->code);
    story.pass(0.2);
    EXPECT_EQ(zoe.guild.state().me.role, GuildRole::member);
    EXPECT_EQ(zoe.guild.state().members.size(), 5u);
}
