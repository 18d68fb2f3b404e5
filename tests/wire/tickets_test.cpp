/*
 * Tries what passes between website, raid server and game as text: signed tickets, the settings of
 * a raid within them, and the messages of a lobby. A ticket is signed over its exact text,
 * read_ticket() gives back its JSON if the signature fits, and read_as() makes the typed value of
 * it. Damaged input must end as nothing, as a default or as a value within bounds. The form of a
 * player's secret is tried at the end.
 */
#include "wire/identity.h"
#include "wire/room_messages.h"

#include <gtest/gtest.h>

namespace {

// The signature and the speaker's token below belong to this very key; with another they have to
// be worked out anew.
constexpr std::string_view KEY = "raid-key-of-this-example";

TEST(Tickets, are_read_only_as_the_website_signed_them)
{
    // The pieces join into one line without a break between them. One changed byte, even a space,
    // gives another signature.
    std::string const text =
        R"({"raid":"17","player":"0f8b6c1e-2d34-4a57-9c01-5e6f7a8b9c0d","name":"Zoé","leader":true,"muted":false,)"
        R"("exp":1798761900,"fighters":[{"slot":1,"class":"rempart","level":10},{"slot":2,"class":"sentinelle",)"
        R"("level":9},{"slot":3,"class":"duelliste","level":11},{"slot":4,"class":"arbaletrier","level":10}],)"
        R"("seconds":180,"level":11,"guild":"3"})";
    SignedTicket const pass = sign(text, KEY);
    EXPECT_EQ(pass.sig, "2bc55756be6f7d9efa4751d95fcfa9a374ddb8c10682cdcad67563f4b756c430");
    RaidTicket const ticket = read_as<RaidTicket>(read_ticket(pass, KEY));
    EXPECT_EQ(ticket.expires, 1798761900);
    EXPECT_EQ(ticket.config.fighters.size(), 4u);
    EXPECT_EQ(ticket.config.healer_level(), 25);
    EXPECT_EQ(speaker_token(ticket.player, KEY).text, "7ecaaba0ce36c163");

    // A space too many, a signature without its first digit, and an empty ticket fail by their
    // signature. The last one is signed well, but a bare 7 is not a ticket, so a good signature
    // alone is not enough.
    for (SignedTicket const& forged :
         {SignedTicket{text + " ", pass.sig}, SignedTicket{text, pass.sig.substr(1)}, SignedTicket{}, sign("7", KEY)})
        EXPECT_TRUE(read_ticket(forged, KEY).is(Json::Kind::nothing));
    // Both name raid 17 but are made for the chat or for an invitation. The raid stays empty, so
    // they cannot serve to enter it.
    for (char const* other : {R"({"raid":"17","chat":true})", R"({"raid":"17","invite":true})"})
        EXPECT_EQ(read_as<RaidTicket>(Json::parse(other)).raid, "") << other;
}

TEST(Tickets, name_fighters_that_can_stand)
{
    // One text with many faults: a negative length, a level beyond any integer, unknown names,
    // wrong slots, and entries that are no objects. Reading must go on past them: of six fighters
    // two remain.
    RaidConfig const config = read_as<RaidConfig>(Json::parse(R"({"mode": "duo", "seconds": -5, "level": 1e99,
        "rule": "tide", "day": "2031-05-04", "fighters": [{"class": "bourreau", "level": 7}, {"slot": 1}, 3,
        {"slot": 99}, {"class": "nobody", "level": -3}, "x"]})"));
    EXPECT_TRUE(config.duo);
    EXPECT_EQ(config.rule, DuoRuleId::tide);
    // -5 seconds become 900 in this duo, while settings read from nothing get 180.
    EXPECT_EQ(config.seconds, 900);
    ASSERT_EQ(config.fighters.size(), 2u);
    EXPECT_EQ(config.fighters[0].id, FighterId::bourreau);
    EXPECT_EQ(config.fighters[1].level, 1);
    EXPECT_EQ(read_as<RaidConfig>({}).seconds, 180);
}

// Whatever is written reads back the same; what may be missing is missing there, too.
TEST(Messages, come_back_as_they_went)
{
    Lobby lobby{.players = {{.player = "a", .name = "Zoé", .class_id = ClassId::bard, .kept = {SpellId::heal}}}};
    for (bool const checks : {false, true}) {
        // One turn without a check and one with it, as a missing value must leave no trace in the
        // text rather than an empty one.
        lobby.check = checks ? std::optional{ReadyCheck{12.5}} : std::nullopt;
        std::string const text = text_of(lobby);
        EXPECT_EQ(text.find("check") != std::string::npos, checks);
        // Compares the texts, not the lobbies: a field lost in reading would be missing from the
        // second text.
        EXPECT_EQ(text_of(read_as<Lobby>(Json::parse(text))), text);
    }
    // A null, a number and an object without its content must all count as no check.
    for (char const* none : {R"({"check": null})", R"({"check": 7})", R"({"check": {}})"})
        EXPECT_FALSE(read_as<Lobby>(Json::parse(none)).check) << none;
}

} // namespace

TEST(PlayerSecret, has_its_form)
{
    EXPECT_TRUE(is_secret(new_player_secret()));
    EXPECT_NE(new_player_secret(), new_player_secret());
    // Lengths just beside 64 and a capital letter: 64 characters are required, and "A" is refused.
    EXPECT_FALSE(is_secret(std::string(63, 'a')));
    EXPECT_FALSE(is_secret(std::string(65, 'a')));
    EXPECT_FALSE(is_secret(std::string(64, 'A')));
}
