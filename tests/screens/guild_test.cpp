// The guild's pages, played by touches. The website is one state that the test writes.
#include "base/date.h"
#include "net/direct_http.h"
#include "online/online.h"
#include "online/online_play.h"
#include "screens/guild/guild_news.h"
#include "screens/lessons/tutor.h"
#include "screens/navigation.h"
#include "screens/notices.h"
#include "tests/screens/test_game.h"
#include "words/typesetting.h"

namespace {

// The first second of a day, so that adding DAY_SECONDS lands exactly on the next one and the
// short waits of a test never cross midnight.
constexpr double NOW = 1'790'553'600; // 2026-09-28, 00:00 UTC

// Builds a guild as the website would tell it, seen by a player with the given role: fighters
// close to a level, some blasons in the treasury and a price for each bonus. Tests change single
// fields before they hand it to a game.
GuildState four_members(GuildRole mine)
{
    GuildState state;
    state.guild = OwnGuild{.name = "Les Veilleurs", .leader = "Ali", .code = "K7M2QX", .members = 4, .open = true};
    state.me.role = mine;
    int id = 0;
    // The player comes first with id 1, then the other roles, without the one she has herself. The
    // id is raised before the role is compared, so a skipped role leaves a gap: a leader gets 1, 3
    // and 4. The list has four entries only for a vice, while the guild itself says 4 in each
    // case.
    for (GuildRole const role : {mine, GuildRole::leader, GuildRole::officer, GuildRole::member})
        if (++id == 1 || role != mine) // one of each
            state.members.push_back(
                {.id = id, .name = "M" + std::to_string(id), .role = role, .me = id == 1, .online = true});
    int slot = 0;
    for (FighterId const each :
         {FighterId::rempart, FighterId::sentinelle, FighterId::duelliste, FighterId::arbaletrier}) {
        GuildFighter fighter;
        fighter.slot = ++slot;
        fighter.id = each;
        fighter.level = fighter.next_cost = 4;
        // Rempart has 3 of the 4 points for the next level, so a single check-in lifts it to 5;
        // the others start from 0.
        fighter.points = each == FighterId::rempart ? 3 : 0;
        state.fighters.push_back(fighter);
    }
    state.treasury.blasons = 45;
    // Each bonus costs 20 blasons and is worth 0.1. The 45 in the treasury pay for two of them.
    for (GuildBuff const kind : all_ids<GuildBuff>())
        state.rules.buffs[kind] = {20, 0.1};
    return state;
}

// A game with the whole online part behind it and a website that answers from the fields of this
// object. They are read at each request, so a test that changes told, friends or offline changes
// what the next reply says, not what the game already knows.
struct GuildGame : TestGame {
    explicit GuildGame(GuildState the_state, Size size = {720, 1280}) : TestGame{size}, told{std::move(the_state)}
    {
        // The clock is set before the guild is asked for, as the day of a check-in and the end of
        // a bonus are counted from it.
        clock.anchor(NOW);
        player.profile.set_player_name("Ondine");
        state.purse.grant_shards(60);
        // Pages reach the website through these pointers, so they are set before the guild's page
        // is opened.
        game().online = &online;
        game().play = &play;
        pass(0.1f);
        game().go.open(GUILD_PAGE);
        wait();
    }
    void wait()
    {
        // One round sends what is due, delivers the replies and lets the screen take them up. Six
        // of them leave time for a reply that leads to another request, and 0.6 seconds go by.
        for (int i = 0; i < 6; ++i) {
            online.frame(0.1);
            requests.deliver();
            pass(0.1f);
        }
    }
    void open(Page const& page)
    {
        game().go.open(page);
        wait();
    }

    GuildState told;
    std::vector<std::string> asked; // of the guild, but for looks
    // Only orders to the guild are noted, as path and body; plain reads are answered but not kept.
    // An order is noted before the reply is chosen, so it is found in asked even when the site is
    // offline. Orders don't change told: a test that wants an effect has to write it.
    DirectHttp http{[this](HttpRequest const& request) {
        std::size_t const path = request.address.find("/api/guild");
        if (request.method == HttpMethod::post && path != std::string::npos)
            asked.push_back(request.address.substr(path) + " " + request.body);
        bool const of_friends = request.address.find("/api/friends") != std::string::npos;
        return HttpReply{.status = offline ? 503 : 200, .body = of_friends ? friends : json_of(told)};
    }};
    std::string friends = "{}";
    bool offline = false;
    // Each of these is built on the ones above it, so their order matters: members are made from
    // top to bottom and taken down in reverse.
    Requests requests{http};
    Website site{requests, clock, {"http://vornelle.test", "game"}};
    Online online{site, player, files};
    OnlinePlay play{online, fight};
};

} // namespace

TEST(GuildPages, a_fighter_is_trained_once_a_day)
{
    GuildGame game{four_members(GuildRole::member)};
    EXPECT_TRUE(game.stage.shows("Un pointage de plus : niveau 5 !"));
    // The site fails from here on, after the guild has been read. The new level must show at once
    // from the game's own reckoning and survive the failed replies during the wait.
    game.offline = true;
    game.tap("Entraîner"); // the first of them
    EXPECT_TRUE(game.stage.shows("Rempart passe au niveau 5 !"));
    game.wait();
    EXPECT_TRUE(game.stage.shows("Pointé aujourd'hui"));
    EXPECT_TRUE(game.stage.shows("1/4\u00A0pointages"));
    EXPECT_TRUE(game.stage.shows("Aujourd'hui : vous"));
    EXPECT_FALSE(game.stage.shows("Entraîner"));
    ASSERT_FALSE(game.asked.empty());
    // The order did go out, with the slot and not the name of the fighter.
    EXPECT_NE(game.asked[0].find("\"slot\":1"), std::string::npos);
}

TEST(GuildPages, a_new_day_begins_without_the_website)
{
    GuildState state = four_members(GuildRole::member);
    state.me.checked_in = true;
    state.today = {4, 3}; // three of four are enough
    GuildGame game{state};
    EXPECT_TRUE(game.stage.shows("Pointé aujourd'hui"));
    game.offline = true;
    // Exactly one day later. With the site offline, the game alone has to notice that the check-in
    // has run out and that the count starts again, so that three are missing once more.
    game.clock.anchor(NOW + DAY_SECONDS);
    game.wait();
    EXPECT_TRUE(game.stage.shows("Entraîner"));
    EXPECT_TRUE(
        game.stage.shows(typeset("Encore 3 pointages pour le bonus. Chacun touchera alors 2 éclats au lieu de 1.")));
}

TEST(GuildPages, promise_nothing_to_who_may_not_check_in)
{
    // Both ways are played with the same texts: a member who has to wait sees only that it begins
    // tomorrow, and neither the next level nor the bonus may be held out to her.
    for (bool const may : {true, false}) {
        GuildState state = four_members(GuildRole::leader);
        state.me.can_check_in = may;
        GuildGame game{state};
        EXPECT_NE(game.stage.shows("Pointage dès demain"), may);
        EXPECT_EQ(game.stage.shows("Un pointage de plus : niveau 5 !"), may);
        EXPECT_EQ(
            game.stage.shows(
                typeset("Encore 4 pointages pour le bonus. Chacun touchera alors 2 éclats au lieu de 1.")),
            may);
    }
}

TEST(GuildPages, offer_what_each_role_may_do)
{
    struct Case {
        GuildRole role;
        char const* does;
        Page const& page;
        bool may;
    };
    // A vice may do what the leader may in these three places. An officer has the tools for
    // members but neither the horn nor a new code.
    for (Case const& each : {
             Case{GuildRole::leader, "Sonner le cor", RAID_PAGE, true},
             Case{GuildRole::vice, "Sonner le cor", RAID_PAGE, true},
             Case{GuildRole::officer, "Sonner le cor", RAID_PAGE, false},
             Case{GuildRole::vice, "Activer · 20", TREASURY_PAGE, true},
             Case{GuildRole::member, "Activer · 20", TREASURY_PAGE, false},
             Case{GuildRole::vice, "Nouveau code d'invitation", MEMBERS_PAGE, true},
             Case{GuildRole::officer, "Nouveau code d'invitation", MEMBERS_PAGE, false},
             Case{GuildRole::officer, "member_tools", MEMBERS_PAGE, true},
             Case{GuildRole::member, "member_tools", MEMBERS_PAGE, false},
         }) {
        GuildGame game{four_members(each.role)};
        game.open(each.page);
        EXPECT_EQ(game.stage.shows(each.does), each.may) << to_text(each.role) << ": " << each.does;
    }
}

TEST(GuildPages, tell_where_the_raid_stands)
{
    struct Case {
        std::optional<GuildRaid> raid;
        char const* standing;
        char const* step;
    };
    GuildRaid const open{.id = 1, .level = 5, .present = {"Ali", "Zoé"}};
    // Wraps a report into a raid that has ended, so that each case names only what differs.
    auto const over = [](RaidReport const& report) { return GuildRaid{.id = 1, .level = 5, .result = report}; };
    // From no raid at all to each way it can end. Times are rounded before they are split: 125
    // seconds read 2:05, and 59.6 become 1:00 and not 0:60. Only a victory words the next step as
    // going on to level 6; the other two endings call it another try.
    for (Case const& each : {
             Case{{}, "Sonnez le cor pour ouvrir le raid à toute la guilde.", "Sonner le cor"},
             Case{open, "Le cor a sonné : 2 soigneurs dans la salle.", "Rejoindre le raid"},
             Case{over({.won = true, .seconds = 125}), "Vaincu en 2:05.", "Relancer au niveau 6"},
             Case{
                 over({.held = true, .monster_left = 0.37}), "Tenu jusqu'au bout : 37 % de ses PV restants.",
                 "Retenter le niveau 6"},
             Case{over({.seconds = 59.6}), "Groupe vaincu après 1:00.", "Retenter le niveau 6"},
         }) {
        GuildState state = four_members(GuildRole::leader);
        state.raid = each.raid;
        state.raid_next = {6, 4};
        GuildGame game{state};
        game.open(RAID_PAGE);
        EXPECT_TRUE(game.stage.shows(typeset(each.standing))) << each.standing;
        EXPECT_TRUE(game.stage.shows(each.step)) << each.standing;
        EXPECT_TRUE(game.stage.shows(typeset("Plus fort que l'équipe : PV +8 %, frappe +16 %")));
    }
}

TEST(GuildPages, a_bonus_runs_three_days_ahead_at_most)
{
    // The button adds 24 hours. From 48 that makes 72, just three days, and the order goes out;
    // from 49 it would be 73, so nothing may be sent at all.
    for (double const hours : {48.0, 49.0}) {
        GuildState state = four_members(GuildRole::leader);
        state.treasury.buffs[GuildBuff::gold] = NOW + hours * 3600;
        GuildGame game{state};
        game.open(TREASURY_PAGE);
        game.tap("+24 h · 20");
        game.wait();
        EXPECT_EQ(game.asked.size(), hours < 49 ? 1u : 0u);
    }
}

TEST(GuildPages, a_guild_is_founded_by_its_name)
{
    GuildGame game{{}};
    // Founding needs a player's name first. Without one the button leads to that question, and
    // after the answer straight on to the guild's name.
    game.player.profile.edit().player_name.clear();
    game.pass(0.3f);
    game.tap("found_guild");
    game.stage.type("Ondine");
    game.tap("Valider"); // then she goes on
    game.stage.type("Ab");
    game.tap("accept");
    EXPECT_TRUE(game.stage.shows("Au moins 3 caractères."));
    game.tap("line");
    // Typed behind the "Ab" that is still in the field. The blanks in the middle shrink to one and
    // the last is cut off, which leaves "Ab c", long enough with four characters.
    game.stage.type("   c ");
    game.tap("accept");
    game.wait();
    // The name that was too short has been stopped in the game, so only the second attempt reaches
    // the website.
    ASSERT_EQ(game.asked.size(), 1u);
    EXPECT_NE(game.asked[0].find("\"name\":\"Ab c\""), std::string::npos);
    EXPECT_FALSE(game.stage.shows("Au moins 3 caractères."));
}

TEST(GuildPages, lead_first_to_what_a_newcomer_can_do)
{
    GuildGame game{{}};
    auto const y = [&game](std::string_view button) { return game.stage.at(button).y; };
    EXPECT_LT(y("found_guild"), y("join_by_code"));
    // The newcomer starts with 60 shards, and founding stands first. With the 40 that are left it
    // is out of reach, and joining by a code has to move above it.
    game.state.purse.spend_shards(20);
    game.wait();
    EXPECT_GT(y("found_guild"), y("join_by_code"));
    EXPECT_TRUE(game.stage.shows("Aucune guilde n'a de place pour l'instant : repassez plus tard."));
}

TEST(GuildPages, a_guilds_code_may_be_pasted)
{
    GuildGame game{{}};
    game.tap("join_by_code");
    game.stage.type("K7M");
    // Pasting nothing must leave what was typed. The real code then replaces the three letters and
    // doesn't follow them, and it loses its blanks, hyphen and line break and becomes upper case.
    game.tap("Coller"); // nothing was copied
    EXPECT_TRUE(game.stage.shows("K7M"));
    game.stage.device().copy(" k7m-2qx\n");
    game.tap("Coller");
    game.tap("accept");
    game.wait();
    ASSERT_EQ(game.asked.size(), 1u);
    EXPECT_NE(game.asked[0].find("\"code\":\"K7M2QX\""), std::string::npos);
}

TEST(GuildPages, a_past_raids_best_healer_can_be_visited)
{
    GuildState state = four_members(GuildRole::member);
    state.raids = {{.won = true, .healers = {{"Zoé", 51000, "198fa525da143fc3"}, {"Ali", 42000, "2"}}}};
    GuildGame game{state};
    game.open(RAID_PAGE);
    // The name stands in the line about the best healer, yet isn't found here: shows looks for a
    // whole text, not a part of one. After the tap it is the heading of her profile.
    ASSERT_FALSE(game.stage.shows("Zoé"));
    game.tap(typeset("Meilleur soigneur : Zoé (51K soins)"));
    EXPECT_TRUE(game.stage.shows("Zoé"));
}

TEST(GuildPages, nobody_is_the_best_healer_without_a_heal)
{
    GuildState state = four_members(GuildRole::member);
    // Nobody healed, so no first place may be made up from the order of the list; all are named
    // alike.
    state.raids = {{.healers = {{"Zoé", 0, "1"}, {"Ali", 0, "2"}}}};
    GuildGame game{state};
    game.open(RAID_PAGE);
    EXPECT_TRUE(game.stage.shows(typeset("Soigneurs : Zoé, Ali")));
    EXPECT_FALSE(game.stage.shows(typeset("Meilleur soigneur : Zoé (0 soins)")));
}

TEST(GuildPages, a_leaders_sheet_of_a_fighter_fits_into_a_low_window)
{
    GuildGame game{four_members(GuildRole::leader), {1280, 720}};
    game.tap("Rempart");
    // The leader's sheet has more buttons than a member's, and its last one must still end within
    // the 720 of the window's height.
    EXPECT_LT(game.stage.widget("Fermer").rect().bottom(), 720);
    game.tap("Changer de classe");
    EXPECT_TRUE(game.stage.shows("Élémentaliste"));
}

TEST(GuildPages, the_door_ends_as_it_was_last_wished)
{
    GuildGame game{four_members(GuildRole::leader)};
    game.open(MEMBERS_PAGE);
    game.tap("guild_open");
    // The second touch comes before any reply. It has to go by the player's last wish and not by
    // what the website last said, or both orders would close the door. Both are sent, in the order
    // of the touches.
    game.tap("guild_open"); // the website has not answered yet
    game.wait();
    EXPECT_EQ(
        game.asked,
        (std::vector<std::string>{"/api/guild/open {\"open\":false}", "/api/guild/open {\"open\":true}"}));
}

TEST(GuildPages, the_door_is_open_also_while_the_website_is_asked_something_else)
{
    GuildGame game{four_members(GuildRole::leader)};
    game.online.guild.sound_horn();
    // Opened without the helper of this class, whose wait would deliver the horn's reply. The pass
    // afterwards only draws, so the touch falls into the time when another order is under way, and
    // it must be kept and not dropped.
    game.game().go.open(MEMBERS_PAGE);
    game.pass(0.3f);
    game.tap("guild_open");
    game.wait();
    EXPECT_EQ(game.asked.back(), "/api/guild/open {\"open\":false}");
}

TEST(GuildPages, a_tab_that_is_gone_makes_way_for_the_open_guilds)
{
    GuildGame game{four_members(GuildRole::member)};
    game.open(MEMBERS_PAGE);
    // The site already answers as for somebody without a guild when she leaves. The members' page
    // has no sense then, so the game has to fall back to the first page, where the open guilds are
    // listed.
    game.told = {};
    game.told.guilds = {{.id = 3, .name = "Le Dernier Rempart", .leader = "Bram"}};
    game.online.guild.leave();
    game.wait();
    EXPECT_EQ(game.game().go.page(), GUILD_PAGE);
    EXPECT_TRUE(game.stage.shows("Le Dernier Rempart"));
}

TEST(GuildPages, dots_lead_to_what_waits)
{
    GuildGame game{four_members(GuildRole::member)};
    game.open(RAID_PAGE);
    // A check-in that is still due marks the tab of the guild's page, seen from the raid's, but
    // not the guild as a place.
    EXPECT_TRUE(tab_notice(game.game(), GUILD_PAGE)); // until she has checked in
    EXPECT_FALSE(place_notice(game.game(), Place::guild).notice);

    game.friends = R"({"incoming": [{"token": "198fa525da143fc3", "name": "Zoé"}]})";
    game.online.friends.refresh();
    // This also waits, and so brings the friend's request that the line before asked for.
    game.open(FIGHT_PAGE);
    EXPECT_TRUE(place_notice(game.game(), Place::guild).notice);
    // The place leads to the page with the news: with a request waiting it opens the friends and
    // not the guild's first page.
    game.game().go.visit(Place::guild);
    EXPECT_EQ(game.game().go.page(), FRIENDS_PAGE);
}

TEST(GuildPages, a_lesson_leads_to_the_days_check_in)
{
    GuildGame game{four_members(GuildRole::member)};
    // The lesson about joining makes no sense for a member, while the one about checking in does
    // as long as today's is due.
    EXPECT_TRUE(find_lesson("checkin")->useful(game.game()));
    EXPECT_FALSE(find_lesson("guild")->useful(game.game()));
    game.open(CAMP_PAGE);
    game.game().tutor.start("checkin");
    game.wait();
    ASSERT_TRUE(game.stage.shows("lesson"));
    game.tap("icon_guild");
    game.wait();
    // The button may lie below the edge of the screen, so it is looked for in the tree. The
    // assertion stops the test before a tap on something that isn't there.
    ASSERT_NE(game.stage.find("train"), nullptr) << "further down";
    game.tap("train");
    game.wait();
    // Doing the thing ends the lesson; no word of the tutor has to be touched away.
    EXPECT_FALSE(game.stage.shows("lesson"));
    EXPECT_TRUE(game.state.lessons.lesson_done("checkin"));
}

TEST(GuildPages, are_reached_by_a_button_that_stands_whole_on_an_upright_tablet)
{
    GuildGame game{four_members(GuildRole::member)};
    game.stage.resize({900, 1200}, {}, 1);
    game.open(FIGHT_PAGE);
    game.wait();
    // The right edge is measured, as a button that is cut off there could still be found and
    // touched.
    EXPECT_LE(game.stage.widget("icon_guild").rect().right(), 900);
}

TEST(GuildPages, tell_once_that_the_guild_has_gone)
{
    for (bool const left_elsewhere : {false, true}) {
        GuildGame game{four_members(GuildRole::member)};
        // Has to exist before the guild is lost, as it listens for that moment and puts the words
        // on the screen.
        GuildNews const news{game.game()};
        int times = 0;
        // The connection is kept in a variable for the whole round; the counter is deaf once it is
        // gone.
        Connection const ear = game.online.guild.lost.connect([&times](std::string const&) { ++times; });
        game.told = {};
        // Cooling down tells that she left by her own will on another device. That is no news to
        // her, so neither signal nor message may come.
        game.told.cooling_down = left_elsewhere;
        // The second refresh finds the same empty state again. The loss is a change from one state
        // to the next and must not be told a second time.
        for (int i = 0; i < 2; ++i) {
            game.online.guild.refresh();
            game.wait();
        }
        EXPECT_EQ(times, left_elsewhere ? 0 : 1);
        EXPECT_EQ(game.stage.shows("Vous n'êtes plus dans la guilde Les Veilleurs."), !left_elsewhere);
    }
}

TEST(GuildPages, a_sheet_closes_when_the_guild_has_gone)
{
    GuildGame game{four_members(GuildRole::leader)};
    game.tap("Rempart");
    ASSERT_TRUE(game.stage.shows("Changer de classe"));
    game.told = {};
    // The sheet belongs to a fighter that no longer exists. It must close by itself, or its
    // buttons would give orders to a guild that is gone.
    game.online.guild.refresh();
    game.wait();
    EXPECT_FALSE(game.stage.shows("Changer de classe"));
    EXPECT_TRUE(game.stage.shows("found_guild"));
}
