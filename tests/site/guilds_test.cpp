#include "tests/site/test_site.h"
#include "wire/duo.h"
#include "wire/guild.h"

namespace {

constexpr double DAY = 86400;

// Zoé's guild, the day after Ali, Noor, Ida and another Ali have joined it
struct SiteGuilds : testing::Test, TestSite {
    Asks const zoe = Asks::as(1);
    Asks const ali = Asks::as(2);
    Asks const noor = Asks::as(3);
    Asks const ida = Asks::as(4);
    Asks const alis_double = Asks::as(5);
    std::string code;

    SiteGuilds()
    {
        now = 1798588800; // 30 December 2026, a Wednesday
        code = wish(zoe, "/api/guilds", "Zoé", R"("name":"Les Veilleurs")").guild->code;
        for (auto const& [who, name] : {std::pair{ali, "Ali"}, {noor, "Noor"}, {ida, "Ida"}, {alis_double, "Ali"}})
            wish(who, "/api/guilds/join", name, R"("code":")" + code + "\"");
        now += DAY;
    }
    static std::string body(std::string const& name, std::string const& more)
    {
        return R"({"player_name":")" + name + R"(","healer_class":"priest","healer_level":9)" +
            (more.empty() ? "" : ",") + more + "}";
    }
    GuildState wish(Asks const& who, std::string const& path, std::string const& name, std::string const& more = {})
    {
        HttpReply const reply = post(who, path, body(name, more));
        EXPECT_EQ(reply.status, 200) << path << reply.body;
        return read_as<GuildState>(Json::parse(reply.body));
    }
    std::string refused(
        Asks const& who, std::string const& path, std::string const& name, std::string const& more = {})
    {
        HttpReply const reply = post(who, path, body(name, more));
        return reply.status == 422 ? reply.body : std::to_string(reply.status);
    }
    GuildState state(Asks const& who) { return look<GuildState>(who, "/api/guild"); }

    void enter(std::string const& names, bool started = false) // as the raid server tells
    {
        std::string const to = R"({"raid":"1","guild":"1","players":[)" + names + R"(],"started":)";
        EXPECT_EQ(tell("/api/raids/1/presence", to + (started ? "true}" : "false}")).status, 200);
    }
    RaidTicket ticket(Asks const& who) // empty: she has no place
    {
        HttpReply const reply = post(who, "/api/guild/raid/ticket", "{}");
        return read_as<RaidTicket>(Json::parse(read_as<RaidEntrance>(Json::parse(reply.body)).pass.ticket));
    }
    bool has_place(Asks const& who) { return !ticket(who).raid.empty(); }
};

} // namespace

TEST_F(SiteGuilds, have_names_that_one_can_read)
{
    Asks const leader = Asks::as(7);
    struct Case {
        char const* name;
        char const* why; // empty: founded
    };
    for (Case const& each : {
             Case{"\\u200b\\u200b\\u200b", "banned"},
             Case{"\\u202eabc", "banned"},
             Case{"! ? !", "banned"},
             Case{"Les Administrateurs", "banned"},
             Case{"Abcdefghijklmnopqrstu", "banned"},
             Case{"les VEILLEURS", "taken"},
             Case{"L'Aube d'été !", ""},
         })
        EXPECT_EQ(
            refused(leader, "/api/guilds", "Max", std::string{R"("name":")"} + each.name + "\""),
            *each.why ? std::string{R"({"errors":{"name":[")"} + each.why + R"("]}})" : "200")
            << each.name;
}

TEST_F(SiteGuilds, open_to_who_knows_the_code)
{
    Asks const max = Asks::as(7);
    post(zoe, "/api/guild/open", R"({"open":false})");
    std::string const join = "/api/guilds/join";
    EXPECT_EQ(refused(max, join, "Max", R"("guild":1)"), R"({"reason":"closed"})");
    EXPECT_EQ(refused(max, join, "Max", R"("guild":1,"code":"222222")"), R"({"reason":"unknown_code"})");
    EXPECT_EQ(refused(max, join, "Max", R"("guild":9)"), R"({"reason":"unknown_guild"})");
    EXPECT_EQ(refused(max, join, "M", R"("code":")" + code + "\""), R"({"reason":"no_name"})");
    EXPECT_EQ(refused(max, join, "Max", R"("code":")" + code + "\""), "200");
}

TEST_F(SiteGuilds, know_who_has_checked_in_here)
{
    wish(ida, "/api/guild/checkin", "Ida", R"("slot":1)");
    int const id = state(ida).members.at(3).id;
    post(zoe, "/api/guild/kick", R"({"member_id":)" + std::to_string(id) + "}");
    EXPECT_EQ(refused(ida, "/api/guilds/join", "Ida", R"("code":")" + code + "\""), R"({"reason":"kicked"})");
    GuildState const there = wish(ida, "/api/guilds", "Ida", R"("name":"Ailleurs")"); // no day to wait
    EXPECT_FALSE(there.me.checked_in);
    EXPECT_FALSE(there.me.can_check_in);
    EXPECT_EQ(there.fighter(1)->level, 1);
    EXPECT_EQ(refused(ida, "/api/guild/checkin", "Ida", R"("slot":1)"), R"({"reason":"joined_today"})");
    now += DAY;
    EXPECT_EQ(state(ida).me.rewards.size(), 1u); // of the first guild's pot
}

TEST_F(SiteGuilds, have_four_different_fighters)
{
    struct Case {
        char const* slots;
        char const* answer;
    };
    for (Case const& each : {
             Case{R"({"2":"bourreau","3":"bourreau"})", R"({"reason":"same_class"})"},
             Case{R"({"2":"rempart"})", R"({"reason":"same_class"})"}, Case{R"({"2":"nobody"})", "{}"},
             Case{R"({"5":"bourreau"})", "{}"},
             Case{R"({"1":"sentinelle","2":"rempart"})", "200"}, // they change places
             Case{R"({"2":"bourreau"})", R"({"reason":"too_soon"})"},
             Case{R"({"2":"rempart","3":"bourreau"})", "200"}, // the second one stays
         })
        EXPECT_EQ(refused(zoe, "/api/guild/fighters", "Zoé", std::string{R"("slots":)"} + each.slots), each.answer)
            << each.slots;
    EXPECT_EQ(refused(ali, "/api/guild/fighters", "Ali", R"("slots":{"4":"bourreau"})"), "{}");
}

TEST_F(SiteGuilds, count_every_wave)
{
    auto const clear = [&](std::string const& waves) {
        return post(ali, "/api/guild/effort", R"({"waves":)" + waves + "}");
    };
    clear("25000");
    EXPECT_EQ(state(ali).objective->mine, 25000);
    EXPECT_EQ(clear("2147483648").status, 422);
    EXPECT_EQ(clear("0").status, 422);
    EXPECT_EQ(state(ali).objective->goal, 500); // nobody was here when the week began
    now += 7 * DAY;
    EXPECT_EQ(state(ali).objective->goal, 5 * 250);
}

TEST_F(SiteGuilds, send_four_healers_into_a_raid)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    for (Asks const& who : {ali, noor, ida})
        EXPECT_TRUE(has_place(who));
    enter(R"("Ali","Noor","Ida")");
    now += 61;
    EXPECT_TRUE(has_place(alis_double)); // one of the two is in the room
    EXPECT_FALSE(has_place(zoe));
    EXPECT_TRUE(has_place(ali));
    now += 61;
    EXPECT_TRUE(has_place(zoe)); // who has never come in loses the place
    enter(R"("Ali","Noor","Ida","Zoé")", true);
    enter(R"("Ali")", true);
    now += 61;
    EXPECT_TRUE(has_place(noor)); // her healer is still in the fight
    EXPECT_FALSE(has_place(alis_double));
}

TEST_F(SiteGuilds, find_the_places_of_a_room_that_has_closed_free)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    for (Asks const& who : {ali, noor, ida, zoe})
        EXPECT_TRUE(has_place(who));
    enter(R"("Ali","Noor","Ida","Zoé")");
    now += 901;
    EXPECT_TRUE(has_place(alis_double));
}

TEST_F(SiteGuilds, fight_with_the_same_fighters_and_silence_whom_the_team_silences)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    write("INSERT INTO chat_bans VALUES ('" + noor.player + "', 'muted', 1800000000)");
    RaidTicket const first = ticket(ali);
    EXPECT_TRUE(first.leader); // nobody else is there
    EXPECT_FALSE(first.muted);
    enter(R"("Ali")");
    wish(noor, "/api/guild/checkin", "Noor", R"("slot":1)");
    RaidTicket const second = ticket(noor);
    EXPECT_TRUE(second.muted);
    EXPECT_FALSE(second.leader);
    EXPECT_EQ(second.config.fighters.at(0).level, first.config.fighters.at(0).level);
    EXPECT_EQ(refused(noor, "/api/chat/ticket", "Noor"), R"({"reason":"player_muted"})");

    arrive(noor, "Noor");
    arrive(ida, "Ida");
    befriend(noor, ida);
    HttpReply const reply = post(noor, "/api/duo/invite", R"({"token":")" + ida.token() + "\"}");
    EXPECT_TRUE(read_as<RaidTicket>(Json::parse(read_as<DuoEntrance>(Json::parse(reply.body)).pass.ticket)).muted);
}
