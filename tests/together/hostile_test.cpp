/*
 * Sends a raid server malformed, very long, repeated and out-of-range messages under an accepted
 * ticket, once in the waiting room and once during the fight. The connection must stay open and
 * the fight must go on for the others.
 */
#include "tests/together/world.h"

namespace {

TEST(Together, a_hostile_player_harms_nobody)
{
    RaidNight night;
    Gamer& ali = night.ali;
    // Speaks through a bare socket instead of Ali's RaidClient, so that the texts leave exactly as
    // written. The connection gets 20 steps of 0.05, one second, to open.
    auto const send_all = [&](SignedTicket const& pass) {
        std::unique_ptr<Socket> const socket = open_socket("ws://127.0.0.1:" + std::to_string(night.server->port()));
        for (int i = 0; i < 20 && socket->state() != Socket::State::open; ++i) {
            socket->poll();
            night.pass(0.05);
        }
        std::string const join = text_of(JoinRoom{.pass = pass, .healer = RaidHealer{}, .protocol = 3});
        for (std::string const& text :
             {join, join, std::string(100000, '['), std::string{R"({"t":"cast","spell":"heal","target":1e999})"},
              std::string{R"({"t":"cast","spell":"nobody","target":[]})"}, std::string{R"({"t":"tap","target":-77})"},
              std::string{R"({"t":"tap","target":31})"}, std::string{R"({"t":"cancel","t":"start"})"},
              std::string{R"({"t":"picks","spells":[[],{},"heal","heal","<b>",7]})"}, std::string{R"({"t":"ready"})"},
              std::string{R"({"t":"raid_say","text":{"a":1}})"}, std::string{R"({"t":5})"}, std::string{"7"}}) {
            socket->send(text);
            socket->poll();
            night.pass(0.05);
        }
        EXPECT_EQ(socket->state(), Socket::State::open);
    };
    RaidTicket ticket{.raid = "1", .player = ali.profile->player_id, .name = "Ali", .expires = 2e9};
    SignedTicket const pass = sign(json_of(ticket), "raid");
    send_all(pass); // in the waiting room
    night.zoe.raid.start();
    night.pass(2);
    ASSERT_EQ(night.zoe.raid.state(), RaidClient::State::fighting);
    send_all(pass);
    night.pass(2);
    EXPECT_EQ(night.zoe.raid.state(), RaidClient::State::fighting);
    // Two healers make six heroes, so the extra connections under Ali's id have added none.
    EXPECT_EQ(night.zoe.fight.heroes.size(), 6);
}

} // namespace
