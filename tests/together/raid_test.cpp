/*
 * Plays raids between several clients, a raid server and the website. A RaidNight begins with Zoé,
 * who leads, and Ali in the waiting room. From there a start and the ready check lead into a fight
 * that each client mirrors in place of her own, and the server's result reaches the guild through
 * the website. The tests interrupt this path at its joints: a player leaves, a server vanishes, an
 * answer comes late, or a victory is told twice. Time moves only as the test lets it pass, so the
 * lengths of the passes are part of what is tested.
 */
#include "tests/together/world.h"

namespace {

using C = ClassId;
using State = RaidClient::State;
using Heard = std::vector<std::string>;

TEST(Together, a_raid_is_fought_and_its_result_reaches_the_guild)
{
    RaidNight night;
    Gamer& zoe = night.zoe;
    Gamer& ali = night.ali;
    ASSERT_EQ(ali.raid.state(), State::waiting);
    EXPECT_EQ(ali.raid.lobby().slots, 5);
    EXPECT_TRUE(zoe.raid.is_leader() && !ali.raid.is_leader());
    EXPECT_EQ(zoe.heard, Heard{"Ali"});
    zoe.guild.refresh();
    // The outer spaces are trimmed and the tab inside is dropped, which leaves "Prêt!".
    ali.raid.say(" Prêt\t! ");
    night.pass(0.1);
    EXPECT_EQ(zoe.guild.state().raid->present, (Heard{"Zoé", "Ali"}));
    ASSERT_EQ(zoe.raid.chat().size(), 1u);
    EXPECT_EQ(zoe.raid.chat()[0].text, "Prêt!");

    zoe.raid.start();
    night.pass(0.1);
    ASSERT_TRUE(ali.raid.lobby().check);
    // The leader counts as ready by having started the check. The fight waits for Ali.
    EXPECT_TRUE(zoe.raid.my_seat()->ready && !ali.raid.my_seat()->ready);
    ali.raid.ready();
    night.pass(20);
    ASSERT_EQ(ali.raid.state(), State::fighting);
    EXPECT_EQ(ali.fight.heroes.size(), 6);
    EXPECT_LT(ali.fight.enemies[0].health(), 1);
    // The fight lasts 180 seconds and begins with the last ready: 180 - 20 = 160.
    EXPECT_NEAR(ali.fight.raid_left, 160, 1);

    // More than the 160 seconds that are left, so the time runs out and the raid is lost. The
    // treasury gains from it all the same.
    night.pass(180);
    EXPECT_EQ(ali.raid.state(), State::away);
    EXPECT_FALSE(ali.fight.mirrored);
    EXPECT_FALSE(ali.fight.over()); // her own fight again
    zoe.guild.refresh();
    night.pass(0.1);
    ASSERT_TRUE(zoe.guild.state().raid->result);
    EXPECT_EQ(zoe.guild.state().raids.at(0).healers.size(), 2u);
    EXPECT_GT(zoe.guild.state().treasury.blasons, 0);
    EXPECT_EQ(zoe.heard, (Heard{"Ali", "started", "lost"}));
}

TEST(Together, a_result_waits_for_the_website)
{
    RaidNight night;
    night.begin();
    night.site_says = 502;
    while (night.zoe.raid.state() != State::away)
        night.pass(1);
    night.pass(5);
    night.site_says = 0;
    // The server tries again at intervals. The first look comes 0.1 seconds after the website's
    // return and relies on no attempt falling into that moment; the six seconds after it are
    // enough for one.
    for (bool const has_come : {false, true}) {
        night.zoe.guild.refresh();
        night.pass(0.1);
        EXPECT_EQ(night.zoe.guild.state().raid->result.has_value(), has_come);
        night.pass(6);
    }
}

TEST(Together, everybody_casts_for_herself)
{
    RaidNight night;
    for (char const* name : {"Noor", "Ida"}) {
        Gamer& gamer = night.add(name, C::bard);
        gamer.guild.join(1);
        night.pass(0.1);
        gamer.guild.enter_raid();
        night.pass(0.3);
    }
    night.zoe.raid.start();
    night.pass(0.1);
    for (Gamer& gamer : night.gamers)
        gamer.raid.ready();
    night.pass(8);
    for (Gamer& gamer : night.gamers) {
        ASSERT_EQ(gamer.raid.state(), State::fighting);
        // In her own mirrored fight a player's healer is always the first, whatever seat she has
        // on the server.
        SpellId const spell = *gamer.fight.healers[0].allowed_spells.begin();
        EXPECT_TRUE(gamer.fight.cast(spell)) << gamer.profile->player_name;
        night.pass(0.2);
        for (Gamer const& other : night.gamers) {
            Seat const& seat = other.fight.healers[0];
            bool const is_hers = &other == &gamer;
            // A spell with a cast time shows as casting, an instant one as a cooldown, so either
            // counts. On the other clients the first healer is somebody else and must show
            // neither.
            EXPECT_EQ(seat.is_casting() || seat.cooldowns.left(spell) > 0, is_hers) << gamer.profile->player_name;
        }
        // Lets the cast and its cooldown end. Noor and Ida are both bards, and Noor's cooldown on
        // a shared spell would otherwise be mistaken for an effect of Ida's cast.
        night.pass(6);
    }
}

TEST(Together, whose_spell_fails_when_its_turn_comes_hears_why)
{
    RaidNight night;
    night.begin();
    night.pass(8);
    std::vector<std::string> told;
    // Holds the connections until the end of the test. Declared after told, it is destroyed first,
    // so no listener outlives the list it writes to.
    std::vector<Connection> ears;
    for (Gamer& gamer : night.gamers)
        ears.push_back(gamer.fight.cast_failed.connect(
            [&](Line const& why, Seat&) { told.push_back(gamer.profile->player_name + ": " + why.str()); }));
    // Both presses are accepted, the second while the first is still under way. Its failure comes
    // later through cast_failed, once, and to Zoé alone.
    for (int press = 0; press < 2; ++press) { // the second one waits for the first, and then for its cooldown
        EXPECT_TRUE(night.zoe.fight.cast(SpellId::wave));
        night.pass(0.3);
    }
    night.pass(5);
    EXPECT_EQ(told, Heard{"Zoé: Sort en recharge."});
}

TEST(Together, who_loses_the_connection_comes_back_to_her_seat)
{
    RaidNight night;
    Gamer& ali = night.ali;
    night.begin();
    ASSERT_EQ(ali.raid.state(), State::fighting);
    ali.raid.leave();
    night.pass(1.5);
    EXPECT_FALSE(ali.fight.mirrored);
    EXPECT_EQ(night.zoe.heard.back(), "Ali left");
    EXPECT_EQ(night.zoe.fight.heroes.size(), 6); // her healer stays

    EXPECT_TRUE(ali.play.stands_in_raid());
    // The seat belongs to the saved game that took it, so game 1 has to be loaded again before she
    // can return.
    ali.player.new_game(2);
    EXPECT_FALSE(ali.play.stands_in_raid()) << "her other game";
    ASSERT_TRUE(ali.player.load_game(1));
    ali.guild.enter_raid();
    night.pass(0.5);
    EXPECT_EQ(ali.raid.state(), State::fighting);
    // The last of the six heroes, counted from 0: she has the healer that stayed behind, not a
    // seventh.
    EXPECT_EQ(ali.fight.healers[0].unit->index, 5);
    EXPECT_EQ(ali.fight.healers[0].allowed_spells.size(), 5u);
}

TEST(Together, a_victory_that_the_guild_tells_counts_once_and_for_the_game_that_fought)
{
    RaidNight night;
    Gamer& ali = night.ali;
    night.begin();
    ali.raid.leave();
    night.win_raid();
    night.zoe.guild.sound_horn(); // for the next one
    // Refreshes Ali's guild first, since she left before the end and learns of the victory from
    // there, then returns her raids won and those won flawlessly.
    auto const wins = [&] {
        ali.guild.refresh();
        night.pass(0.2);
        return std::pair{ali.state.stats[StatId::raids_won], ali.state.stats[StatId::raids_flawless]};
    };
    ali.player.new_game(2);
    // Game 2 did not fight, so the victory must wait for game 1 and not be lost on the way.
    EXPECT_EQ(wins(), std::pair(0.0, 0.0));
    for (int i = 0; i < 2; ++i) { // the second time it comes back as any device would bring it: paid
        ASSERT_TRUE(ali.player.load_game(1));
        EXPECT_EQ(wins(), std::pair(1.0, 1.0));
    }
}

TEST(Together, a_victory_that_she_missed_counts_wherever_she_has_gone_since)
{
    for (State const next : {State::away, State::waiting, State::fighting}) { // in her guild's next raid
        RaidNight night;
        Gamer& ali = night.ali;
        // The well must be open before the victory, so that the ten pearls have somewhere to go.
        ali.state.well.open_well();
        int const before = ali.state.well->pearls;
        night.begin();
        ali.raid.leave();
        night.win_raid();
        if (next == State::away) {
            night.numbers_raids = false;
        } else {
            night.zoe.raid.leave();
            night.zoe.guild.sound_horn();
            night.pass(0.2);
            night.zoe.guild.enter_raid();
            night.pass(0.5);
            // Zoé is alone in the new room, so nobody else's ready is awaited. Ali then comes back
            // into a fight that has already begun.
            if (next == State::fighting)
                night.zoe.raid.start();
            night.pass(0.2);
            ali.play.go_back();
        }
        night.pass(2);
        ASSERT_EQ(ali.raid.state(), next);
        EXPECT_EQ(ali.state.stats[StatId::raids_won], 1);
        EXPECT_EQ(ali.state.well->pearls, before + 10);
        EXPECT_EQ(ali.play.stands_in_raid(), next == State::fighting) << "is led back there, too";
    }
}

TEST(Together, a_victory_counts_once_although_the_guild_tells_it_before_she_is_back_in_the_fight)
{
    RaidNight night;
    Gamer& ali = night.ali;
    night.begin();
    ali.raid.leave();
    ali.play.go_back();
    // Steps of 0.03 seconds, so as not to jump over the short time of connecting. The victory has
    // to fall into exactly this state.
    while (ali.raid.state() != State::connecting)
        night.pass(0.03);
    night.win_raid();
    ali.guild.refresh();
    // Hands Ali the guild's answer before time passes again, so that she hears of the victory
    // there first and enters the fight afterwards.
    ali.requests.deliver();
    night.pass(0.5);
    ASSERT_EQ(ali.raid.state(), State::fighting) << "the server had let her in before its end";
    // Tells the same victory a second time, now from the raid itself. The count must stay at 1.
    ali.raid.finished({{.won = true}, night.clock.unix_seconds()});
    EXPECT_EQ(ali.state.stats[StatId::raids_won], 1);
}

TEST(Together, who_only_looked_into_the_waiting_room_fights_nowhere)
{
    RaidNight night;
    night.ali.raid.leave();
    night.pass(0.2);
    night.begin();
    night.ali.guild.refresh();
    night.pass(0.1);
    // The raid has begun without her. Having been in its room before is not enough to be led back
    // there.
    ASSERT_TRUE(night.ali.guild.state().raid->started);
    EXPECT_FALSE(night.ali.play.stands_in_raid());
    EXPECT_EQ(night.zoe.raid.state(), State::fighting);
}

TEST(Together, namesakes_hear_of_each_other)
{
    RaidNight night;
    Gamer& namesake = night.add("Ali");
    namesake.guild.join(1);
    night.pass(0.1);
    namesake.guild.enter_raid();
    night.pass(0.3);
    namesake.raid.leave();
    night.pass(0.2);
    // She must tell herself from the others by something else than the name, or she would take the
    // other Ali's coming and going for her own.
    EXPECT_EQ(night.ali.heard, (Heard{"Ali", "Ali left"}));
}

// Plays the server by hand: its "player" messages carry a name but no token. The client then has
// to recognise herself by name, so "Zoé" is passed over and "Ali" is announced.
TEST(Together, an_older_server_names_players_without_their_tokens)
{
    World world;
    Gamer& zoe = world.add("Zoé");
    zoe.guild.found("Les Veilleurs");
    auto const older = SocketServer::listen({.local_only = true});
    zoe.raid.join(
        "ws://127.0.0.1:" + std::to_string(older->port()), {.ticket = R"({"raid":"1","name":"Zoé"})", .sig = {}}, {});
    std::unique_ptr<FramedSocket> guest;
    for (int i = 0; i < 100 && zoe.heard.empty(); ++i) {
        for (auto& socket : older->poll()) {
            guest = std::move(socket);
            guest->send(R"({"t":"joined","raid":"1","you":"7ecaaba0ce36c163"})");
            guest->send(R"({"t":"player","name":"Zoé","players":1})");
            guest->send(R"({"t":"player","name":"Ali","players":2})");
        }
        if (guest)
            guest->poll();
        world.pass(0.05);
    }
    EXPECT_EQ(zoe.heard, Heard{"Ali"});
}

TEST(Together, a_raid_begins_anew_when_its_server_does)
{
    RaidNight night;
    night.begin();
    ASSERT_EQ(night.ali.raid.state(), State::fighting);
    int const port = night.server->port();
    // Closed before the new one opens, because both use the same port. The clients find a server
    // there that knows nothing of their raid.
    night.server.reset(); // without a word
    night.server = night.open_server(port);
    ASSERT_TRUE(night.server);
    night.pass(0.2);
    for (Gamer* const gamer : {&night.ali, &night.zoe}) {
        EXPECT_EQ(gamer->heard.back(), "ended: lost");
        EXPECT_FALSE(gamer->fight.mirrored);
        gamer->guild.enter_raid();
        night.pass(0.5);
        EXPECT_EQ(gamer->raid.state(), State::waiting);
    }
    night.begin();
    EXPECT_EQ(night.ali.raid.state(), State::fighting);
    night.pass(60);
    EXPECT_TRUE(night.ali.chat.joined()) << "the chat comes back by itself";
}

TEST(Together, who_waits_notices_when_the_network_goes_without_a_word)
{
    RaidNight night;
    Gamer& ali = night.ali;
    // Longer than the silence that makes a client give up. Here the server runs along, so the
    // connection holds although no player does anything.
    night.pass(65);
    EXPECT_EQ(ali.raid.state(), State::waiting) << "nobody has spoken, but the server is there";
    // Only Ali's program runs now, and the server gets no turn to answer. Her client must notice
    // this by itself.
    for (int second = 0; second < 65; ++second)
        ali.frame(1); // and the server hears nothing
    EXPECT_EQ(ali.heard.back(), "ended: lost");
    ali.play.go_back();
    night.pass(0.5);
    EXPECT_EQ(ali.raid.state(), State::waiting);
}

TEST(Together, a_ready_check_ends_with_its_room)
{
    RaidNight night;
    night.zoe.raid.start();
    night.pass(0.1);
    ASSERT_TRUE(night.ali.raid.lobby().check);
    // The new server opens while the old one still exists and so gets another port. Ali cannot
    // reconnect to it, and the check must end with the lost room.
    night.server = night.open_server(0);
    night.pass(0.2);
    EXPECT_FALSE(night.ali.raid.lobby().check);
}

TEST(Together, another_healer_may_wait_in_her_place)
{
    RaidNight night;
    Gamer& ali = night.ali;
    ali.raid.leave();
    night.pass(0.2);
    ali.profile.edit().raid_class = C::bard;
    ali.guild.enter_raid();
    // The class is read anew on entering, so the seat she left does not bind her to her former
    // healer.
    night.pass(0.5);
    ASSERT_TRUE(ali.raid.my_seat());
    EXPECT_EQ(ali.raid.my_seat()->class_id, C::bard);
    night.begin();
    EXPECT_EQ(ali.fight.healers[0].plays, C::bard);
}

TEST(Together, who_leaves_her_guild_leaves_its_waiting_room)
{
    RaidNight night;
    night.ali.guild.leave();
    night.pass(0.2);
    EXPECT_EQ(night.ali.play.where(), Whereabouts::adventure);
    EXPECT_FALSE(night.ali.fight.over());
}

TEST(Together, a_late_ticket_takes_nobody_out_of_her_trial)
{
    RaidNight night;
    Gamer& ali = night.ali;
    ali.raid.leave();
    night.pass(0.2);
    // Asks for a ticket. The trial starts before any time passes, so the answer finds her there
    // and must be ignored.
    ali.guild.enter_raid();
    ASSERT_TRUE(ali.state.trial.start_challenge(C::druid));
    night.pass(0.5);
    EXPECT_EQ(ali.play.where(), Whereabouts::trial);
}

TEST(Together, a_raid_takes_who_comes_late)
{
    RaidNight night;
    night.begin();
    night.pass(3);
    Gamer& noor = night.add("Noor", C::shaman);
    noor.guild.join(1);
    night.pass(0.1);
    noor.guild.enter_raid();
    night.pass(0.5);
    ASSERT_EQ(noor.raid.state(), State::fighting);
    // A third healer makes seven heroes, and those who were already fighting must see her too.
    for (Gamer const& gamer : night.gamers)
        EXPECT_EQ(gamer.fight.heroes.size(), 7) << gamer.profile->player_name;
    Seat const& seat = noor.fight.healers[0];
    EXPECT_EQ(seat.allowed_spells.size(), 5u); // as many as the others brought
    EXPECT_EQ(seat.mana, seat.loadout->healer.max_mana());
    EXPECT_TRUE(noor.fight.cast(SpellId::rain_totem));
    night.pass(0.3);
    EXPECT_LT(seat.mana, seat.loadout->healer.max_mana());
}

TEST(Together, a_clock_that_is_set_back_silences_nobody)
{
    RaidNight night;
    night.ali.raid.say("un");
    night.pass(0.1);
    // Messages that follow too closely are dropped. Measured against the later time of "un",
    // everything would seem too early for an hour; "deux" must pass nevertheless, while "trois",
    // sent at once after it, is dropped.
    night.clock.set(night.clock.unix_seconds() - 3600);
    night.ali.raid.say("deux");
    night.ali.raid.say("trois"); // at once
    night.pass(0.1);
    EXPECT_EQ(night.zoe.raid.chat().size(), 2u);
}

TEST(Together, nobody_comes_in_without_the_websites_word)
{
    RaidNight night;
    Gamer& ali = night.ali;
    // The raid is the right one and the expiry lies far ahead, so the signature made with another
    // key is what must keep her out.
    SignedTicket pass = sign(R"({"raid":"1","player":"x","exp":1e10})", "another key");
    ali.raid.join("ws://127.0.0.1:" + std::to_string(night.server->port()), pass, {C::druid});
    night.pass(0.2);
    EXPECT_EQ(ali.heard.back(), "ended: bad_ticket");
    EXPECT_EQ(ali.raid.state(), State::away);
}

} // namespace
