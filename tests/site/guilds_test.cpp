/*
 * Plays the life of a guild through the website's routes, from its founding to its end, with
 * raids, fighters, check-ins and treasury. The fixture founds a guild, lets four players join and
 * moves to the next day; the tests then post wishes as one player or another, speak for the raid
 * server through tell(), and read the outcome from a fresh state. All of them turn on the shared
 * clock `now`, which the tests move by hand, so the order of requests and waits is part of each
 * case. A few write to the database directly, for what no route does.
 */
#include "tests/site/test_site.h"
#include "wire/duo.h"
#include "wire/guild.h"

namespace {

// Zoé's guild, the day after Ali, Noor, Ida and another Ali have joined it
struct SiteGuilds : testing::Test, TestSite {
    // Each number is a player of its own; the fifth shares a name with the second, to show that
    // names do not tell players apart. Tests take 7 and 8 for outsiders.
    Asks const zoe = Asks::as(1);
    Asks const ali = Asks::as(2);
    Asks const noor = Asks::as(3);
    Asks const ida = Asks::as(4);
    Asks const alis_double = Asks::as(5);
    std::string code;

    SiteGuilds()
    {
        now = 1798632000; // noon of 30 December 2026, a Wednesday
        code = wish(zoe, "/api/guilds", "Zoé", R"("name":"Les Veilleurs")").guild->code;
        // They join in this order, and tests count on it: members.at(2) is Noor, at(3) is Ida and
        // the last is the second Ali.
        for (auto const& [who, name] : {std::pair{ali, "Ali"}, {noor, "Noor"}, {ida, "Ida"}, {alis_double, "Ali"}})
            wish(who, "/api/guilds/join", name, R"("code":")" + code + "\"");
        // Nobody can check in on the day of joining, so the tests begin a day later, on Thursday
        // at noon.
        now += DAY_SECONDS;
    }
    // `more` is the inside of a JSON object without its braces, such as `"slot":1`; the comma
    // before it is written only if there is something to follow.
    static std::string body(std::string const& name, std::string const& more)
    {
        return R"({"player_name":")" + name + R"(","healer_class":"priest","healer_level":9)" +
            (more.empty() ? "" : ",") + more + "}";
    }
    // For requests that should succeed. The answer is read as a guild's state even after a failed
    // expectation, so a refusal may show up as an error in reading, too.
    GuildState wish(Asks const& who, std::string const& path, std::string const& name, std::string const& more = {})
    {
        HttpReply const reply = post(who, path, body(name, more));
        EXPECT_EQ(reply.status, 200) << path << reply.body;
        return read_as<GuildState>(Json::parse(reply.body));
    }
    // Gives the body of a refusal with status 422 and the bare status for any other answer, so one
    // string tells both why it was refused and, as "200", that it was not.
    std::string refused(
        Asks const& who, std::string const& path, std::string const& name, std::string const& more = {})
    {
        HttpReply const reply = post(who, path, body(name, more));
        return reply.status == 422 ? reply.body : std::to_string(reply.status);
    }
    GuildState state(Asks const& who) { return look<GuildState>(who, "/api/guild"); }

    // Each call tells the whole list of who is in the room of raid 1, not just who has come.
    // `names` are JSON strings with their quotes, separated by commas.
    void enter(std::string const& names, bool started = false) // as the raid server tells
    {
        std::string const to = R"({"raid":"1","guild":"1","players":[)" + names + R"(],"started":)";
        EXPECT_EQ(tell("/api/raids/1/presence", to + (started ? "true}" : "false}")).status, 200);
    }
    // The ticket is JSON within JSON: the answer holds a pass whose `ticket` is a string, which is
    // parsed once more.
    RaidTicket ticket(Asks const& who) // empty: she has no place
    {
        HttpReply const reply = post(who, "/api/guild/raid/ticket", "{}");
        return read_as<RaidTicket>(Json::parse(read_as<RaidEntrance>(Json::parse(reply.body)).pass.ticket));
    }
    // Asking is not without effect: whoever gets a ticket holds a place from then on, so the order
    // of these calls decides who finds the raid full.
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
    // The refused names come first, since a name that is accepted gives the leader a guild and
    // would change the answers after it.
    for (Case const& each : {
             // The double backslash leaves the escape for the website's own JSON reader, which
             // makes zero-width spaces of it. Further down, the long name has 21 letters, and `les
             // VEILLEURS` differs from the fixture's guild in case alone.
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
    // Takes another player, as the one before now has a guild.
    EXPECT_EQ(refused(Asks::as(8), "/api/guilds", "Mia", R"("name":"Support de nuit")"), "200") << "no player does";
}

TEST_F(SiteGuilds, open_to_who_knows_the_code)
{
    Asks const max = Asks::as(7);
    post(zoe, "/api/guild/open", R"({"open":false})");
    std::string const join = "/api/guilds/join";
    // A closed guild refuses its bare number, but still takes in whoever sends its code, as the
    // last line shows. The refusals between them leave Max free to try again.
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
    // The right code does not help a player who was sent away from this guild.
    EXPECT_EQ(refused(ida, "/api/guilds/join", "Ida", R"("code":")" + code + "\""), R"({"reason":"kicked"})");
    GuildState const there = wish(ida, "/api/guilds", "Ida", R"("name":"Ailleurs")"); // no day to wait
    // The check-in belonged to the first guild, so it does not count here, and the day of joining
    // rules out a second one.
    EXPECT_FALSE(there.me.checked_in);
    EXPECT_FALSE(there.me.can_check_in);
    EXPECT_EQ(there.fighter(1)->level, 1);
    EXPECT_EQ(refused(ida, "/api/guild/checkin", "Ida", R"("slot":1)"), R"({"reason":"joined_today"})");
    now += DAY_SECONDS;
    // What she did yesterday still pays, although she has been put out of the guild where she did
    // it.
    EXPECT_EQ(state(ida).me.rewards.size(), 1u); // of the first guild's pot
}

TEST_F(SiteGuilds, have_four_different_fighters)
{
    struct Case {
        char const* slots;
        char const* answer;
    };
    // The cases build on each other. `rempart` begins in slot 1, so it cannot also go into slot 2,
    // but it can trade places with `sentinelle`. Slot 2 has then just changed and refuses
    // `bourreau`; naming `rempart` there again changes nothing, so slot 3 can be filled in the
    // same request.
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
    // Ali is a plain member. `bourreau` already stands in slot 3, yet the answer is not
    // `same_class`: he is refused before the classes are compared.
    EXPECT_EQ(refused(ali, "/api/guild/fighters", "Ali", R"("slots":{"4":"bourreau"})"), "{}");
}

TEST_F(SiteGuilds, count_every_wave)
{
    auto const clear = [&](std::string const& waves) {
        return post(ali, "/api/guild/effort", R"({"waves":)" + waves + "}");
    };
    clear("25000");
    EXPECT_EQ(state(ali).objective->mine, 25000);
    // One more than the largest signed 32-bit number, 2147483647.
    EXPECT_EQ(clear("2147483648").status, 422);
    EXPECT_EQ(clear("0").status, 422);
    EXPECT_EQ(state(ali).objective->goal, 500); // nobody was here when the week began
    now += 7 * DAY_SECONDS;
    // Five members were here as this week began, each of whom adds 250: 1250 waves.
    EXPECT_EQ(state(ali).objective->goal, 5 * 250);
}

TEST_F(SiteGuilds, send_four_healers_into_a_raid)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    for (Asks const& who : {ali, noor, ida})
        EXPECT_TRUE(has_place(who));
    enter(R"("Ali","Noor","Ida")");
    // A place that was given but not used falls free within 61 seconds. Ali, Noor and Ida are in
    // the room and keep theirs, which leaves one.
    now += 61;
    // The single `Ali` in the room stands for one of two players, so the second is still given the
    // fourth place. That makes the raid full for Zoé, while Ali, who has a place, gets his ticket
    // again.
    EXPECT_TRUE(has_place(alis_double)); // one of the two is in the room
    EXPECT_FALSE(has_place(zoe));
    EXPECT_TRUE(has_place(ali));
    now += 61;
    EXPECT_TRUE(has_place(zoe)); // who has never come in loses the place
    enter(R"("Ali","Noor","Ida","Zoé")", true);
    // The list shrinks during the fight, but Noor was on it when the fight had begun, so hers is
    // not given away.
    enter(R"("Ali")", true);
    now += 61;
    EXPECT_TRUE(has_place(noor)); // her healer is still in the fight
    EXPECT_FALSE(has_place(alis_double));
}

TEST_F(SiteGuilds, have_a_place_for_each_of_two_namesakes)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    for (Asks const& who : {ali, alis_double, noor, ida})
        EXPECT_TRUE(has_place(who));
    enter(R"("Ali","Ali","Noor","Ida")");
    now += 61;
    // The name stands twice in the list, so both keep their places after the wait and Zoé would be
    // a fifth.
    EXPECT_FALSE(has_place(zoe));
    EXPECT_EQ(state(zoe).raid->present.size(), 4u);
}

TEST_F(SiteGuilds, begin_each_week_at_the_level_of_their_fighters)
{
    constexpr double MONDAY = 1799020800;
    auto const win = [&](int raid) {
        // The clock holds fractions, so it is cut to whole seconds before it goes into the JSON.
        std::string const at = std::to_string(static_cast<long long>(now));
        tell(
            "/api/raids/" + std::to_string(raid) + "/result",
            R"({"finished_at":)" + at + R"(,"result":{"won":true,"seconds":100}})");
    };
    now = MONDAY - 600;
    wish(zoe, "/api/guild/raid/open", "Zoé");
    win(1);
    EXPECT_EQ(wish(zoe, "/api/guild/raid/open", "Zoé").raid->level, 2);
    // Somebody has to be inside as the week ends, or raid 2 would not be kept open past midnight.
    tell("/api/raids/2/presence", R"({"players":["Zoé"]})");
    now = MONDAY + 60;
    EXPECT_TRUE(has_place(ali)); // Zoé is still in there
    now = MONDAY + 200;
    win(2);
    // The victory came after midnight but belongs to a raid of the old week: it neither raises the
    // new week to level 3 nor counts as its best.
    EXPECT_EQ(state(zoe).raid_next.level, 1);
    EXPECT_FALSE(state(zoe).raid_best);
}

TEST_F(SiteGuilds, keep_no_place_for_who_left_as_the_fight_began)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    for (Asks const& who : {ali, noor, ida, zoe})
        EXPECT_TRUE(has_place(who));
    enter(R"("Ali","Noor","Ida","Zoé")");
    now += 61;
    // Zoé was in the room before, but the first list of the fight lacks her, so her place is free
    // for the second Ali.
    enter(R"("Ali","Noor","Ida")", true); // all that the website hears of it
    EXPECT_TRUE(has_place(alis_double));
    EXPECT_FALSE(has_place(zoe));
}

TEST_F(SiteGuilds, find_the_places_of_a_room_that_has_closed_free)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    for (Asks const& who : {ali, noor, ida, zoe})
        EXPECT_TRUE(has_place(who));
    enter(R"("Ali","Noor","Ida","Zoé")");
    // A quarter of an hour and a second without word from the raid server: the room counts as
    // closed, though nobody has said so.
    now += 901;
    EXPECT_TRUE(has_place(alis_double));
}

TEST_F(SiteGuilds, sound_the_horn_anew_after_a_room_that_closed_without_a_fight)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    EXPECT_TRUE(has_place(ali));
    enter(R"("Ali")");
    // Shorter than the silence that closes a room, so it is the message below that ends the raid.
    now += 600;
    EXPECT_EQ(tell("/api/raids/1/presence", R"({"raid":"1","guild":"1","players":[],"closed":true})").status, 200);
    EXPECT_FALSE(state(ali).raid);
    EXPECT_FALSE(has_place(ali));
    EXPECT_EQ(wish(zoe, "/api/guild/raid/open", "Zoé").raid->id, 2);
    EXPECT_TRUE(has_place(ali));
}

TEST_F(SiteGuilds, fight_with_the_same_fighters_and_silence_whom_the_team_silences)
{
    wish(zoe, "/api/guild/raid/open", "Zoé");
    // The ban ends at 1800000000, which is later than the fixture's clock, so it holds throughout.
    write("INSERT INTO chat_bans VALUES ('" + noor.player + "', 'muted', 1800000000)");
    RaidTicket const first = ticket(ali);
    EXPECT_TRUE(first.leader); // nobody else is there
    // Nobody has come into the room yet, but Ali's ticket already makes him the leader.
    EXPECT_FALSE(ticket(ida).leader) << "Ali is on the way";
    EXPECT_FALSE(first.muted);
    enter(R"("Ali")");
    // The check-in falls between two tickets of one raid. Both must show the same level for the
    // first fighter, or two players would fight with different ones.
    wish(noor, "/api/guild/checkin", "Noor", R"("slot":1)");
    RaidTicket const second = ticket(noor);
    EXPECT_TRUE(second.muted);
    EXPECT_FALSE(second.leader);
    EXPECT_EQ(second.config.fighters.at(0).level, first.config.fighters.at(0).level);
    EXPECT_EQ(refused(noor, "/api/chat/ticket", "Noor"), R"({"reason":"player_muted"})");

    // The two have to be known to the website and be friends before one can invite the other to a
    // duo, whose ticket carries the same silence.
    arrive(noor, "Noor");
    arrive(ida, "Ida");
    befriend(noor, ida);
    HttpReply const reply = post(noor, "/api/duo/invite", R"({"token":")" + ida.token() + "\"}");
    EXPECT_TRUE(read_as<RaidTicket>(Json::parse(read_as<DuoEntrance>(Json::parse(reply.body)).pass.ticket)).muted);
}

// Raids of a week: each day pays its best one, and each victory raises the next Colossus until Monday.
TEST_F(SiteGuilds, earn_blazons_by_their_raids)
{
    int raid = 0;
    // `left` is the share of the monster that still stands, so anything above 0 is a defeat.
    // `late` moves the end of the fight against the clock. Zoé has 60 of 100 parts of the healing,
    // which puts her first among the healers.
    auto const end = [&](double seconds, double left, double late = 0) { // of the raid that the horn has opened
        std::string const path = "/api/raids/" + std::to_string(raid) + "/result";
        std::string const body = R"({"finished_at":)" + std::to_string(static_cast<long long>(now + late)) +
            R"(,"result":{"won":)" + (left > 0 ? "false" : "true") + R"(,"seconds":)" + std::to_string(seconds) +
            R"(,"monster_left":)" + std::to_string(left) + R"(,"healing":{")" + zoe.player + R"(":60,")" +
            ali.player + R"(":39,")" + noor.player + R"(":1}}})";
        EXPECT_EQ(tell(path, body).status, 200);
    };
    // Has to come before end(), which reports on the raid whose number this keeps. While a raid is
    // open, sounding again gives the same one.
    auto const sound = [&] {
        GuildState const there = wish(zoe, "/api/guild/raid/open", "Zoé");
        raid = there.raid->id;
        return there.raid->level;
    };
    struct Case {
        char const* what;
        double days; // that pass before the horn
        int level;
        double left; // of the Colossus
        int blasons; // that this raid pays
        int treasury;
    };
    // Pay is by the day's best raid: half of level 1 brings 10, the whole is worth 20 and adds the
    // missing 10. Level 2 is worth 22, but half of it does not pass the 20 already paid that day.
    // The next day it pays all 22, so 20 + 22 = 42. Monday starts again at level 1 and adds 20.
    for (Case const& each : {
             Case{"half of it, by two healers", 0, 1, 0.5, 10, 10},
             Case{"the whole: the rest of the day's pay", 0, 1, 0, 10, 20},
             Case{"a higher one, not beaten", 0, 2, 0.5, 0, 20},
             Case{"another day", 1, 2, 0, 22, 42},
             Case{"the last of the week", 2, 3, 1, 0, 42},
             Case{"on Monday", 1, 1, 0, 20, 62},
         }) {
        SCOPED_TRACE(each.what);
        now += each.days * DAY_SECONDS;
        EXPECT_EQ(sound(), each.level);
        EXPECT_EQ(sound(), each.level); // it is open
        // The raid server may repeat a result, and the treasury must grow once.
        for (int i = 0; i < 2; ++i)     // the first answer was lost
            end(100, each.left);
        GuildState const after = state(ali);
        ASSERT_TRUE(after.raid && after.raid->result);
        EXPECT_EQ(after.raid->blasons, each.blasons);
        EXPECT_EQ(after.treasury.blasons, each.treasury);
        EXPECT_EQ(after.raids.at(0).healers.at(0).name, "Zoé");
    }
    // Six raids have ended and the list shows five.
    EXPECT_EQ(state(ali).raids.size(), 5u);
    EXPECT_EQ(state(ali).raid_best->level, 1); // of this week
    EXPECT_EQ(state(ali).raid_best->rank, 1);

    sound();
    tell("/api/raids/" + std::to_string(raid) + "/presence", R"({"players":["Zoé"],"started":true})");
    now += 601;
    EXPECT_FALSE(state(ali).raid); // its result will not come
    // Dated 400 seconds back, the end lies 201 seconds after the start, so the result still counts
    // although the raid was already given up.
    end(100, 0.9, -400);
    EXPECT_TRUE(state(ali).raid->result); // it came
    sound();
    now += 7 * DAY_SECONDS;
    EXPECT_FALSE(state(ali).raid); // nobody went in all week
}

TEST_F(SiteGuilds, are_led_by_who_follows)
{
    auto const id_of = [&](std::size_t place) { return std::to_string(state(zoe).members.at(place).id); };
    post(zoe, "/api/guild/role", R"({"role":"officer","member_id":)" + id_of(2) + "}");
    // The role route does not make a leader: had it done so, Zoé would have lost the post here.
    post(zoe, "/api/guild/role", R"({"role":"leader","member_id":)" + id_of(3) + "}"); // only by handing over
    for (Asks const& who : {zoe, noor, ali, ida})
        EXPECT_EQ(post(who, "/api/guild/leave").status, 200);
    EXPECT_EQ(post(zoe, "/api/guild/leave").status, 200); // the answer may have been lost
    GuildState const left = state(alis_double);
    EXPECT_EQ(left.me.role, GuildRole::leader);
    EXPECT_EQ(left.members.size(), 1u);
    // Whoever leaves must wait a day before founding another guild, unlike Ida, who was kicked and
    // could do so at once.
    EXPECT_EQ(refused(noor, "/api/guilds", "Noor", R"("name":"Ailleurs")"), R"({"reason":"cooldown"})");
    EXPECT_TRUE(state(noor).cooling_down);
    EXPECT_EQ(state(noor).guilds.size(), 1u);
    post(alis_double, "/api/guild/leave");
    EXPECT_EQ(state(noor).guilds.size(), 0u); // the last one out has ended it
    now += DAY_SECONDS;
    EXPECT_EQ(refused(noor, "/api/guilds", "Noor", R"("name":"Les Veilleurs")"), "200");
    // The new guild is number 2, although number 1 no longer exists, and Zoé's own wait is over as
    // well.
    EXPECT_EQ(wish(zoe, "/api/guilds/join", "Zoé", R"("guild":2)").members.size(), 2u); // no number comes twice
}

TEST_F(SiteGuilds, wait_two_weeks_for_their_leader)
{
    std::string const vice = std::to_string(state(zoe).members.at(2).id);
    // As vice Noor stands next in rank, but she sends no request during the whole wait.
    post(zoe, "/api/guild/role", R"({"role":"vice","member_id":)" + vice + "}"); // Noor, who stays away, too
    // One second before the end of the two weeks Zoé still leads; two seconds later the limit is
    // passed.
    now += 14 * DAY_SECONDS - 1;
    EXPECT_EQ(state(ida).me.role, GuildRole::member);
    now += 2;
    // Ali's visit gives him the lead. It goes neither to the absent vice nor to Ida, who came by a
    // second too early for it.
    state(ali);
    EXPECT_EQ(state(ida).me.role, GuildRole::member);
    EXPECT_EQ(state(ida).guild->leader, "Ali");
    EXPECT_EQ(post(ali, "/api/guild/raid/open", "{}").status, 200);
    // Coming back does not return the post: Zoé is vice now.
    EXPECT_EQ(state(zoe).me.role, GuildRole::vice);
    EXPECT_EQ(state(zoe).guild->leader, "Ali");
}

TEST_F(SiteGuilds, outlive_a_database_that_has_lost_their_members)
{
    write("DELETE FROM members WHERE role = 'leader'");
    EXPECT_EQ(state(ali).me.role, GuildRole::leader);
    // Nobody and nothing is left but the guild itself; the first to join leads it and finds four
    // fighters made anew.
    write("DELETE FROM members; DELETE FROM fighters");
    GuildState const joined = wish(noor, "/api/guilds/join", "Noor", R"("guild":1)");
    EXPECT_EQ(joined.me.role, GuildRole::leader);
    EXPECT_EQ(joined.fighters.size(), 4u);
    write("DELETE FROM members");
    // A guild without members no longer keeps its name from others.
    EXPECT_EQ(refused(zoe, "/api/guilds", "Zoé", R"("name":"Les Veilleurs")"), "200");
}

TEST_F(SiteGuilds, never_take_a_member_for_another)
{
    // The highest number, which a plain SQLite table would give again once its row is gone.
    std::string const gone = std::to_string(state(zoe).members.back().id); // as a page may still show her
    post(alis_double, "/api/guild/leave");
    wish(Asks::as(7), "/api/guilds/join", "Max", R"("code":")" + code + "\"");
    EXPECT_EQ(post(zoe, "/api/guild/kick", R"({"member_id":)" + gone + "}").status, 422);
    // One has left and Max has come, so five; the old number must not have put him out.
    EXPECT_EQ(state(zoe).members.size(), 5u);
}

TEST_F(SiteGuilds, prolong_a_bonus_for_three_days_at_most)
{
    write("UPDATE guilds SET blasons = 1000");
    std::string const buff = "/api/guild/buff";
    // Each purchase adds a day to the end of the bonus and not to the present, so three of them
    // reach three days ahead.
    for (int day = 1; day <= 3; ++day)
        EXPECT_EQ(
            wish(zoe, buff, "Zoé", R"("kind":"gold")").treasury.buffs[GuildBuff::gold], now + day * DAY_SECONDS);
    EXPECT_EQ(refused(zoe, buff, "Zoé", R"("kind":"gold")"), R"({"reason":"max"})");
    EXPECT_EQ(refused(zoe, buff, "Zoé", R"("kind":"luck")"), "{}");
    for (int level = 1; level <= 3; ++level)
        wish(zoe, "/api/guild/upgrade", "Zoé", R"("track":"hall")");
    EXPECT_EQ(state(zoe).guild->max_members, 26);
    // Three bonuses at 20 and three halls at 40, 80 and 160 leave 1000 - 60 - 280 = 660; the
    // refused requests cost nothing.
    EXPECT_EQ(state(zoe).treasury.blasons, 1000 - 3 * 20 - 40 - 80 - 160);
}
