/*
 * Runs gamers, the website and the chat server together in one World, and checks what the chat
 * logs and signals hold afterwards. A gamer gets a signed ticket from the website and joins the
 * server with it; a guild's channel needs a pass as well. Nothing arrives until pass has moved the
 * World on, so what is said is followed by a pause. The length of the pause matters, too: lines,
 * reports and new attempts that come too quickly are turned down or put off.
 */
#include "base/digests.h"
#include "tests/together/world.h"

namespace {

using Heard = std::vector<std::string>;

Heard said(ChatLog const& log)
{
    Heard lines;
    for (ChatLine const& line : log.lines())
        lines.push_back(line.name + ": " + line.text);
    return lines;
}

// Two players of a guild in the chat
struct ChatEvening : World {
    Gamer& zoe = add("Zoé");
    Gamer& ali = add("Али", ClassId::druid);

    // The guild must have reached the website before Ali can join it by its number, 1 for the
    // first guild. The 3 seconds then let both get into the two channels.
    ChatEvening()
    {
        zoe.guild.found("Les Veilleurs");
        pass(0.1);
        ali.guild.join(1);
        pass(3);
    }
};

TEST(Chat, carries_lines_to_everybody_and_to_the_guild)
{
    ChatEvening evening;
    Gamer& zoe = evening.zoe;
    Gamer& ali = evening.ali;
    ASSERT_TRUE(zoe.chat.joined() && ali.chat.in_guild());
    EXPECT_EQ(zoe.chat.world.people, 2);
    EXPECT_EQ(zoe.chat.guild.people, 2);
    Gamer& stranger = evening.add("Noor");
    evening.pass(3);

    // Blanks at both ends and the tab are taken out on the way: everybody reads "Salut!".
    EXPECT_TRUE(zoe.chat.say(" Salut\t! "));
    evening.pass(0.1);
    // True only means that it was sent. The server refuses it, as it comes 0.1 seconds after the
    // last one: Zoé hears "too_fast", and the line is in nobody's log. The stranger without a
    // guild is told at once.
    EXPECT_TRUE(zoe.chat.say("Trop vite"));
    EXPECT_TRUE(ali.chat.say_to_guild("Un raid :gg: ?"));
    EXPECT_FALSE(stranger.chat.say_to_guild("Ouvrez !"));
    evening.pass(0.1);
    for (Gamer const& gamer : evening.gamers)
        EXPECT_EQ(said(gamer.chat.world), Heard{"Zoé: Salut!"});
    EXPECT_EQ(said(zoe.chat.guild), Heard{"Али: Un raid :gg: ?"});
    EXPECT_TRUE(stranger.chat.guild.lines().empty());
    EXPECT_EQ(zoe.heard, Heard{"chat: too_fast"});
    // One's own lines do not count as unread: the same line counts 0 for Zoé and 1 for Ali.
    EXPECT_EQ(zoe.chat.world.unread(), 0);
    EXPECT_EQ(zoe.chat.guild.unread(), 1);
    EXPECT_EQ(ali.chat.world.unread(), 1);
    EXPECT_TRUE(zoe.chat.world.is_mine(zoe.chat.world.lines()[0]));
    EXPECT_EQ(ali.chat.world.lines()[0].player.text.size(), 16u); // nobody learns her id

    // Who comes later gets the earlier lines, too, but as read ones.
    Gamer& late = evening.add("Ida");
    evening.pass(3);
    EXPECT_EQ(said(late.chat.world), Heard{"Zoé: Salut!"});
    EXPECT_EQ(late.chat.world.unread(), 0);
}

TEST(Chat, reports_go_to_the_team_with_what_was_said_before)
{
    ChatEvening evening;
    for (char const* text : {"un", "deux", "trois"}) {
        evening.zoe.chat.say(text);
        // Long enough between two lines that none of them is refused as too fast.
        evening.pass(2.1);
    }
    // The middle line, "deux". The report may bring along "un", which came before it, but not
    // "trois".
    ChatLine const line = evening.ali.chat.world.lines()[1];
    evening.zoe.chat.report(line); // her own
    evening.ali.chat.report(line);
    evening.pass(1);
    // The report has to be the last thing that the website was asked.
    ASSERT_TRUE(evening.asked.back().address.ends_with("/api/chat/reports"));
    ChatReport const report = read_as<ChatReport>(Json::parse(evening.asked.back().body));
    EXPECT_EQ(report.author, evening.zoe.profile->player_id);
    EXPECT_EQ(report.reporter_name, "Али");
    EXPECT_EQ(report.text, "deux");
    ASSERT_EQ(report.context.size(), 1u);
    EXPECT_EQ(report.context[0].text, "un");
    // Another line, but only a second after the first report. It is turned down, and the gamer
    // hears so.
    evening.ali.chat.report(evening.ali.chat.world.lines()[2]); // too soon
    evening.pass(0.1);
    EXPECT_EQ(evening.zoe.heard, Heard{"not reported"});
    EXPECT_EQ(evening.ali.heard, (Heard{"reported", "not reported"}));
}

TEST(Chat, lasts_longer_than_a_ticket)
{
    ChatEvening evening;
    Gamer& zoe = evening.zoe;
    // Each round takes 55 + 1 = 56 seconds, so 75 rounds make 4200 seconds or 70 minutes. The
    // clock jumps over most of it, and one second of frames a round is left for renewing what runs
    // out.
    for (int minutes = 0; minutes < 75; ++minutes) {
        evening.clock.advance(55);
        evening.pass(1);
        zoe.guild.refresh(); // as her game does now and then
    }
    evening.pass(1);
    EXPECT_TRUE(zoe.chat.in_guild());
    EXPECT_TRUE(zoe.chat.say_to_guild("Toujours là"));
    evening.pass(0.1);
    EXPECT_EQ(said(zoe.chat.guild), Heard{"Zoé: Toujours là"});
}

TEST(Chat, comes_back_by_itself)
{
    World world;
    world.site_says = 502;
    Gamer& zoe = world.add("Zoé");
    world.pass(3);
    EXPECT_FALSE(zoe.chat.joined());
    EXPECT_EQ(zoe.chat.trouble(), "failed");
    world.site_says = 0;
    // Nobody asks for it: the next attempt comes by itself within this minute.
    world.pass(60);
    EXPECT_TRUE(zoe.chat.joined());
    EXPECT_EQ(zoe.chat.trouble(), "");
}

TEST(Chat, notices_when_the_network_goes_without_a_word)
{
    World world;
    Gamer& zoe = world.add("Zoé");
    world.pass(3);
    ASSERT_TRUE(zoe.chat.joined());
    // Only her own frames run here, not those of the World, so the connection stays open but
    // silent. She has to take the silence itself as the sign.
    for (int second = 0; second < 65; ++second)
        zoe.frame(1); // and the server hears nothing
    EXPECT_FALSE(zoe.chat.joined());
    world.pass(3);
    EXPECT_TRUE(zoe.chat.joined());
}

TEST(Chat, of_the_guild_is_heard_again_as_soon_as_a_phone_wakes)
{
    ChatEvening evening;
    // One jump without any frames, as when a phone sleeps. Her pass ran out meanwhile, and a
    // single second has to be enough for a new one.
    evening.clock.advance(2400); // longer than the guild's pass
    evening.pass(1);
    EXPECT_TRUE(evening.ali.chat.say_to_guild("Un raid ?"));
    evening.pass(0.1);
    EXPECT_EQ(said(evening.zoe.chat.guild), Heard{"Али: Un raid ?"});
}

TEST(Chat, knows_a_new_name_and_a_new_class_at_once)
{
    ChatEvening evening;
    evening.zoe.state.load(Json::parse(R"({"healer_class":"bard"})"));
    evening.pass(0.2);
    evening.zoe.chat.say("Regardez");
    evening.pass(2.1);
    EXPECT_EQ(evening.ali.chat.world.lines().back().class_id, ClassId::bard);
    // Emptied so that the comparison below sees the line with the new name alone.
    evening.ali.chat.world.clear();

    evening.zoe.profile.set_player_name("Zélie");
    // The chat does not look at the profile by itself, so it is told. Afterwards she must be in
    // the guild's channel again as well.
    evening.zoe.chat.take_new_name();
    evening.pass(0.2);
    evening.zoe.chat.say("C'est moi");
    evening.pass(0.1);
    EXPECT_EQ(said(evening.ali.chat.world), Heard{"Zélie: C'est moi"});
    EXPECT_TRUE(evening.zoe.chat.in_guild());
}

// Where the website's clock is behind, each new ticket has expired when it comes.
TEST(Chat, does_not_ask_in_a_circle)
{
    World world;
    world.site_behind = 3700;
    Gamer& zoe = world.add("Zoé");
    // She follows the website's clock, so each ticket looks good to her, while the server finds it
    // 100 seconds or more too old.
    zoe.clock.anchor(world.clock.unix_seconds() - world.site_behind);
    auto const is_for_ticket = [](HttpRequest const& request) {
        return request.address.ends_with("/api/chat/ticket");
    };
    // After 55 seconds there were 2, after 110 there are 3, after 165 there are 4. Without the
    // pause of a minute, each refusal would bring the next question at once.
    for (int const tickets : {2, 3, 4}) { // the second one at once, then one a minute
        world.pass(55);
        EXPECT_EQ(std::count_if(world.asked.begin(), world.asked.end(), is_for_ticket), tickets);
    }
    EXPECT_FALSE(zoe.chat.joined());
    world.site_behind = 0;
    zoe.clock.anchor(world.clock.unix_seconds());
    world.pass(60);
    EXPECT_TRUE(zoe.chat.joined());
}

TEST(Chat, brings_invitations_to_who_is_not_there_yet)
{
    RaidNight night;
    Gamer& noor = night.add("Noor");
    night.pass(3);
    InviteTicket ticket{
        .invite = true, .raid = "1", .from = "Zoé", .guild = "Les Veilleurs", .level = 3, .expires = 2e9};
    for (Gamer const& gamer : night.gamers)
        ticket.to.push_back(sha256(gamer.profile->player_id.text));
    Heard told;
    std::vector<Connection> ears;
    // A Connection has to be kept for as long as it should hear. The list they write to is
    // declared before them and so outlives them.
    for (Gamer& gamer : night.gamers)
        ears.push_back(gamer.chat.raid_invited.connect([&](RaidInvite const& invite) {
            told.push_back(gamer.profile->player_name + " by " + invite.from + " of " + invite.guild);
        }));
    ears.push_back(night.zoe.chat.invite_sent.connect([&](InviteSent const& sent) {
        told.push_back(std::to_string(sent.reached) + "/" + std::to_string(sent.asked));
    }));
    ears.push_back(night.zoe.chat.invite_refused.connect([&](std::string_view why) { told.emplace_back(why); }));
    // The same ticket twice: the first time it reaches Noor, the only one of the three who is not
    // in the raid, hence "1/3". The second time it is "used".
    for (int i = 0; i < 2; ++i) {
        night.zoe.chat.invite(sign(json_of(ticket), "raid"));
        night.pass(0.1);
    }
    night.zoe.chat.invite(sign(json_of(ticket), "another key"));
    night.pass(0.1);
    // Sorted, since it does not matter who hears first.
    std::sort(told.begin(), told.end());
    EXPECT_EQ(told, (Heard{"1/3", "Noor by Zoé of Les Veilleurs", "bad_ticket", "used"}));
    told.clear();
    for (char const* const nonce : {"at once", "again", "once more"}) { // whoever insists is heard now and then
        // A new nonce makes a new ticket, so none is "used" and the leader gets "1/3" each time.
        // Noor hears one of the three.
        ticket.nonce = nonce;
        night.zoe.chat.invite(sign(json_of(ticket), "raid"));
        night.pass(3);
    }
    std::sort(told.begin(), told.end());
    EXPECT_EQ(told, (Heard{"1/3", "1/3", "1/3", "Noor by Zoé of Les Veilleurs"}));
    EXPECT_EQ(noor.raid.state(), RaidClient::State::away);
}

TEST(Chat, reports_a_raids_lines_through_its_room)
{
    RaidNight night;
    std::vector<bool> answers;
    Connection const ear = night.zoe.raid.reported.connect([&](bool ok) { answers.push_back(ok); });
    night.ali.raid.say("Prêt !");
    night.pass(0.1);
    // Nobody said this line in the raid, so the room turns it down. The second report takes a line
    // from the chat itself and is accepted.
    night.zoe.raid.report({.player = "nobody", .name = {}, .text = "Prêt !", .channel = "raid"});
    night.zoe.raid.report(night.zoe.raid.chat().at(0));
    night.pass(0.1);
    EXPECT_EQ(answers, (std::vector<bool>{false, true}));
}

TEST(Chat, opens_to_its_own_tickets_alone)
{
    World world;
    // A bare connection without a gamer behind it, so the test can send what a real game never
    // would.
    std::unique_ptr<Socket> const socket = open_socket("ws://127.0.0.1:" + std::to_string(world.server->port()));
    for (int i = 0; i < 20 && socket->state() != Socket::State::open; ++i) {
        socket->poll();
        world.pass(0.05);
    }
    // Sends a text, waits four rounds of 0.05 seconds and gives back the last message that came,
    // or an empty text if there was none.
    auto const answer_to = [&](std::string const& text) { // the last one
        std::string answer;
        socket->send(text);
        for (int i = 0; i < 4; ++i) {
            socket->poll();
            world.pass(0.05);
            while (auto const message = socket->take())
                answer = message->data;
        }
        return answer;
    };
    auto const join = [](ChatTicket const& ticket) { return text_of(JoinChat{sign(json_of(ticket), "raid")}); };
    auto const enter = [](GuildPass const& pass) { return text_of(JoinGuildChat{sign(json_of(pass), "raid")}); };
    ChatTicket const good{.chat = true, .player = "zoe", .name = "Zoé", .expires = 2e9};
    // Signed correctly and complete, but 1e9 is a moment in 2001; 2e9, in the others, is in 2033.
    ChatTicket late = good;
    late.expires = 1e9;
    RaidTicket const other{.raid = "1", .player = "zoe", .name = "Zoé", .expires = 2e9};
    GuildPass const pass{.guild_chat = true, .guild = "3", .player = "zoe", .expires = 2e9};
    // A genuine pass of somebody else: the connection has joined as "zoe", so it must not open the
    // guild to her.
    GuildPass stolen = pass;
    stolen.player = {"ali"};
    std::string const bad = R"({"t":"refused","reason":"bad_ticket"})";
    // All this goes through one connection, so the order counts: a pass is "not_joined" before the
    // good ticket and accepted after it. The raid's ticket has the right signature but is none for
    // the chat, so it is refused like a forged one.
    EXPECT_EQ(answer_to(text_of(JoinChat{sign(json_of(good), "another key")})), bad);
    EXPECT_EQ(answer_to(text_of(JoinChat{sign(json_of(other), "raid")})), bad);
    EXPECT_EQ(answer_to(join(late)), R"({"t":"refused","reason":"expired"})");
    EXPECT_EQ(answer_to(enter(pass)), R"({"t":"guild_refused","reason":"not_joined"})");
    EXPECT_EQ(answer_to(join(good)), R"({"t":"chat_online","online":1})");
    EXPECT_EQ(answer_to(enter(stolen)), R"({"t":"guild_refused","reason":"bad_ticket"})");
    EXPECT_EQ(answer_to(enter(pass)), R"({"t":"guild_online","online":1})");
    // The text is an object, the channel a number, and 1e999 is larger than a double can hold. The
    // server stays silent and does not fall over it.
    EXPECT_EQ(answer_to(R"({"t":"say","text":{"a":[1e999]},"channel":7})"), "");
}

} // namespace
