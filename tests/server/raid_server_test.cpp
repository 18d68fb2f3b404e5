/*
 * Runs a real raid server in the same thread as its visitors and checks what they hear from it. A
 * test lets visitors join with signed tickets, sends their messages, passes time frame by frame,
 * and then compares the types they heard, the last message of a type, the server's load and the
 * posts to the website. The tests go from the door to the lobby, the fight and its end, and on to
 * crowds and closing. Time here is the Evening's own clock, except where a test really sleeps.
 */
#include "tests/server/visitors.h"

#include <thread>

namespace {

using Heard = std::vector<std::string>;

constexpr char const* START = R"({"t":"start"})";
constexpr char const* READY = R"({"t":"ready"})";

TEST(RaidServer, says_why_nobody_comes_in)
{
    Evening evening;
    RaidTicket const good = Evening::ticket("zoe");
    // Signs whatever text it gets, so a case can have a good signature around a bad ticket, or the
    // reverse.
    auto const signed_as = [](std::string const& text, char const* key) {
        return text_of(JoinRoom{.pass = sign(text, key), .healer = RaidHealer{}, .protocol = 3});
    };
    RaidTicket late = good;
    late.expires = Evening::NOW - 1;
    RaidTicket nobody = good;
    nobody.player = {};
    // This one lacks a healer and is also too old a game. It hears no_loadout, while the same
    // protocol with a healer hears update, so the healer is looked at first.
    JoinRoom empty_handed{.pass = sign(json_of(good), "raid"), .healer = {}, .protocol = 1};

    struct Case {
        std::string text;
        char const* answer;
    };
    for (Case const& each : {
             // A right signature is not enough: the text must also be a raid ticket. A list, a
             // ticket marked for the chat and one without a player are turned away like a wrong
             // key.
             Case{signed_as(json_of(good), "another key"), "refused bad_ticket"},
             Case{signed_as("[1]", "raid"), "refused bad_ticket"},
             Case{signed_as(R"({"chat":true,"raid":"17","player":"zoe","exp":9e9})", "raid"), "refused bad_ticket"},
             Case{signed_as(json_of(nobody), "raid"), "refused bad_ticket"},
             Case{signed_as(json_of(late), "raid"), "refused expired"},
             Case{text_of(empty_handed), "refused no_loadout"},
             Case{Evening::wish(good, 1), "refused update"},
         }) {
        Visitor& visitor = evening.come();
        evening.say(visitor, each.text);
        EXPECT_EQ(visitor.heard, Heard{each.answer});
        // Refusals are plain text even for protocol 3, which gets packed messages once it is in.
        EXPECT_FALSE(visitor.heard_packed) << each.answer;
    }
    EXPECT_EQ(evening.server->load().rooms, 0);
}

TEST(RaidServer, packs_what_it_says_to_newer_games)
{
    Evening evening;
    for (int const protocol : {2, 3}) {
        Visitor& visitor = evening.come();
        evening.say(visitor, Evening::wish(Evening::ticket("zoe"), protocol));
        EXPECT_EQ(visitor.heard, (Heard{"joined", "lobby"}));
        EXPECT_EQ(visitor.heard_packed, protocol == 3);
    }
}

TEST(RaidServer, gives_a_seat_back_to_its_player_alone)
{
    Evening evening;
    Visitor& zoe = evening.join(Evening::ticket("zoe"));
    Visitor& ali = evening.join(Evening::ticket("ali"));
    // The same wish on the same connection changes nothing: ali keeps seat 1, and zoe is not told
    // that anybody left.
    evening.say(ali, Evening::wish(Evening::ticket("ali"))); // once more: nobody has gone
    EXPECT_EQ(evening.server->load().rooms, 1);
    EXPECT_EQ(ali.socket->state(), Socket::State::open);
    EXPECT_EQ(ali.got<RoomJoined>().seat, 1);
    EXPECT_FALSE(zoe.got<PlayerCame>().left);

    // The same player on a second connection takes over the seat, and the server closes the first
    // one.
    Visitor& newer = evening.join(Evening::ticket("ali"));
    evening.pass(0.1);
    EXPECT_EQ(ali.socket->close_code(), CloseCode::normal);
    EXPECT_EQ(newer.got<RoomJoined>().seat, 1);
    EXPECT_EQ(zoe.got<PlayerCame>().players, 2);
    EXPECT_FALSE(zoe.got<PlayerCame>().left) << "the room hears nothing of the older connection";

    // One connection can change rooms. It leaves room 17, where zoe stays, so two rooms are open.
    evening.say(newer, Evening::wish(Evening::ticket("ali", "18"))); // into another room
    EXPECT_TRUE(zoe.got<PlayerCame>().left);
    EXPECT_EQ(evening.server->load().rooms, 2);
}

TEST(RaidServer, has_a_player_in_one_room_alone)
{
    Evening evening;
    Visitor& ali = evening.join(Evening::ticket("ali"));
    evening.join(Evening::ticket("zoe"));
    evening.join(Evening::ticket("zoe", "18")); // by another connection
    EXPECT_TRUE(ali.got<PlayerCame>().left);
    // Room 18 had nobody but zoe and goes away as she leaves it; 17 with ali and 19 remain.
    evening.join(Evening::ticket("zoe", "19"));
    EXPECT_EQ(evening.server->load().rooms, 2);
}

TEST(RaidServer, has_room_for_players_though_strangers_fill_it)
{
    Evening evening{{.sockets = {.most_sockets = 1}}};
    evening.come(); // and shows no ticket
    // A real sleep, because pass moves the test's clock and hardly takes any real time. After it
    // the silent stranger has lost the one place there is, and zoe can connect.
    std::this_thread::sleep_for(std::chrono::milliseconds{2100});
    evening.pass(0.1);
    evening.join(Evening::ticket("zoe"));
    EXPECT_EQ(evening.server->load().rooms, 1);
}

TEST(RaidServer, starts_when_all_who_are_there_are_ready)
{
    Evening evening;
    Visitor& zoe = evening.join(Evening::ticket("zoe"));
    Visitor& ali = evening.join(Evening::ticket("ali"));
    Visitor& noor = evening.join(Evening::ticket("noor"));
    // Evening::ticket makes zoe the leader and nobody else.
    evening.say(ali, START); // she does not lead
    EXPECT_FALSE(ali.got<Lobby>().check);
    evening.say(zoe, START);
    evening.pass(20);
    // The check ends 30 seconds after the first start. If this second one began it anew, it would
    // still be running after 20 + 10.5 seconds and no failure would have come.
    evening.say(zoe, START); // they have no more time for that
    evening.pass(10.5);
    // The leader is not among the missing: her start counts as being ready.
    EXPECT_EQ(zoe.got<ReadyFailed>().missing, (Heard{"ali", "noor"}));
    EXPECT_FALSE(zoe.got<Lobby>().check);

    evening.say(zoe, START);
    // Changing spells during the check costs zoe the mark that her start gave her. So ali's mark
    // and noor's leaving do not begin the fight until zoe says she is ready.
    evening.say(zoe, R"({"t":"picks","spells":["heal"]})"); // takes the mark away
    evening.say(ali, READY);
    noor.socket->close();
    evening.pass(0.1);
    EXPECT_EQ(evening.server->load().fights, 0);
    evening.say(zoe, READY);
    EXPECT_EQ(evening.server->load().fights, 1);
    // Players fight with their own choice: zoe with the one spell she picked, ali with five
    // without having picked.
    EXPECT_EQ(zoe.got<FightStarted>().spells, std::vector<SpellId>{SpellId::heal});
    EXPECT_EQ(ali.got<FightStarted>().spells.size(), 5u);
    Visitor& late = evening.join(Evening::ticket("ida"));
    EXPECT_EQ(late.got<RoomJoined>().spells.size(), 5u) << "as many as the others brought";
}

TEST(RaidServer, a_duo_is_for_two)
{
    Evening evening;
    // Both friends get a leader's ticket here, unlike in Evening::ticket, where that hangs on the
    // name.
    auto const ticket = [](std::string const& player) {
        RaidTicket duo = Evening::ticket(player, "duo-5");
        duo.config.duo = true;
        duo.leader = true;
        return duo;
    };
    Visitor& zoe = evening.join(ticket("zoe"));
    evening.say(zoe, START);
    EXPECT_EQ(zoe.heard.back(), "failed Le défi en duo attend votre ami.");
    Visitor& ali = evening.join(ticket("ali"));
    Visitor& third = evening.join(ticket("noor"));
    EXPECT_EQ(third.heard, Heard{"refused full"});
    evening.say(zoe, START);
    // In a duo a friend who leaves ends the check at once and counts as missing. In a larger raid
    // the others go on without the one who left.
    ali.socket->close();
    evening.pass(0.1);
    EXPECT_EQ(zoe.got<ReadyFailed>().missing, Heard{"ali"});
    // Players are named to each other by the token each got as "you" on joining.
    EXPECT_EQ(zoe.got<ReadyFailed>().players, std::vector{ali.got<RoomJoined>().you});
    EXPECT_TRUE(evening.told.empty()) << "the website hears of a duo at its end only";
}

TEST(RaidServer, fights_no_more_than_it_can)
{
    Evening evening{{.most_fights = 1}};
    Visitor& zoe = evening.join(Evening::ticket("zoe"));
    // She is alone in her room, so nobody else has to be ready and the fight begins at once.
    evening.say(zoe, START);
    RaidTicket ticket = Evening::ticket("ali", "18");
    ticket.leader = true;
    Visitor& ali = evening.join(ticket);
    evening.say(ali, START);
    // After the refusal comes a new lobby: the room stays open, and its leader can try again
    // later.
    EXPECT_EQ(
        ali.heard,
        (Heard{
            "joined", "lobby", "failed Le serveur du raid est plein pour le moment. Réessayez dans quelques minutes.",
            "lobby"}));
    zoe.socket->close(); // her fight goes on without her
    evening.pass(0.2);
    // With its only player gone, the first fight no longer keeps another room from starting.
    evening.say(ali, START);
    EXPECT_EQ(ali.heard.back(), "started");
}

// Fights may pass faster, but people who wait do not.
TEST(RaidServer, closes_a_room_that_waits_too_long_at_any_speed)
{
    // At speed 100, 20 seconds would be over after 0.2 if waiting were sped up too. The room is
    // still there after 19 seconds and gone after 20.5.
    Evening evening{{.speed = 100, .longest_wait = 20}};
    Visitor& zoe = evening.join(Evening::ticket("zoe"));
    evening.pass(19);
    EXPECT_EQ(zoe.heard, (Heard{"joined", "lobby"}));
    evening.pass(1.5);
    EXPECT_EQ(zoe.heard.back(), "refused lobby_timeout");
    EXPECT_EQ(evening.server->load().rooms, 0);
    PresencePost const last = read_as<PresencePost>(Json::parse(evening.told.back().body));
    EXPECT_TRUE(last.closed);
    EXPECT_TRUE(last.players.empty());
}

TEST(RaidServer, ends_a_fight_with_all_that_belongs_to_it)
{
    Evening evening{{.speed = 10}};
    Visitor& zoe = evening.join(Evening::ticket("zoe"));
    evening.say(zoe, START);
    // One second at speed 10 is ten seconds of the fight, and with ten ticks to a second that
    // makes about 100.
    evening.pass(1);
    int tick = 0;
    Fields::reader(zoe.last["state"])("tick", tick);
    EXPECT_NEAR(tick, 100, 10) << "each tenth of a second is shown, however fast it passes";
    // Nobody heals, so the fight comes to its end by itself.
    while (evening.server->load().fights > 0)
        evening.pass(0.5);
    evening.pass(0.1);
    Json const& state = zoe.last["state"];
    EXPECT_EQ(state.find("left")->number, 0);
    EXPECT_FALSE(state.find("stage"));
    EXPECT_TRUE(state.find("enemies")->items.empty());
    EXPECT_EQ(zoe.heard.back(), "finished");
    EXPECT_EQ(zoe.got<FightFinished>().result.healing.count("zoe"), 0u) << "players are named by tokens";

    // The website gets the same result under the players' real ids, where the players themselves
    // see tokens.
    RaidResultPost const post = read_as<RaidResultPost>(Json::parse(evening.told.back().body));
    EXPECT_TRUE(evening.told.back().address.ends_with("/api/raids/17/result"));
    EXPECT_EQ(post.finished_at, zoe.got<FightFinished>().finished_at);
    EXPECT_EQ(post.players, std::vector{PlayerId{"zoe"}});
    EXPECT_EQ(post.result.healing.count("zoe"), 1u);
    // The first round asks right after the end, the second four seconds later. Both hear "over",
    // so a finished raid cannot be begun again with a ticket that is still good.
    for (int i = 0; i < 2; ++i) { // its room lingers, then its name is remembered
        EXPECT_EQ(evening.join(Evening::ticket("ali")).heard, Heard{"refused over"});
        evening.pass(4);
    }
    EXPECT_EQ(evening.server->load().rooms, 0);
}

TEST(RaidServer, hears_large_messages_in_turn)
{
    Evening evening;
    constexpr std::size_t CROWD = 6;
    for (std::size_t i = 0; i < CROWD; ++i)
        evening.come();
    // Everyone sends before the next frame runs, so the server finds six messages of 200,000
    // letters waiting together.
    for (Visitor& visitor : evening.visitors)
        visitor.socket->send(R"({"t":"ping","and":")" + std::string(200'000, 'x') + "\"}");
    auto const has_answer = [](Visitor const& visitor) { return !visitor.heard.empty(); };
    // The limit of 2000 frames ends the test even if an answer never comes.
    for (int frame = 0; frame < 2000 && !std::all_of(evening.visitors.begin(), evening.visitors.end(), has_answer);
         ++frame)
        evening.pass(Evening::FRAME);
    // The clock moves once per frame, so answers with the same time were given in the same frame.
    // Six answers at two a frame take three frames or more.
    std::map<double, int> answers; // by the time of their frame
    for (Visitor const& visitor : evening.visitors)
        ++answers[visitor.got<Pong>().now];
    // A visitor without an answer yields an empty Pong, whose time of 0 would show up here.
    EXPECT_FALSE(answers.contains(0)) << "nobody is forgotten";
    for (auto const& [time, count] : answers)
        EXPECT_LE(count, 2) << "fights would stand still meanwhile";
}

TEST(RaidServer, leaves_nobody_behind_when_it_closes)
{
    Evening evening;
    Visitor& zoe = evening.join(Evening::ticket("zoe"));
    evening.server->close();
    // The server needs some more frames after close to say goodbye and to tell the website.
    evening.pass(0.3);
    EXPECT_TRUE(evening.server->has_closed());
    EXPECT_EQ(zoe.socket->close_code(), CloseCode::going_away);
    PresencePost const last = read_as<PresencePost>(Json::parse(evening.told.back().body));
    EXPECT_TRUE(last.players.empty());
    EXPECT_FALSE(last.closed) << "the raid may begin once the server is back";
}

} // namespace
