/*
 * Drives a Mailbox and a GameState together, both fed from JSON text, and checks what a letter's
 * gift does to a game. Letters pass through their wire type before they reach the mailbox, and
 * taking a gift changes the GameState it is given. Negative pearls also leave a debt in the
 * mailbox, which the well settles later against a game loaded from an older record.
 */
#include "player/mail.h"
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

namespace {

// The id in the text becomes the letter's key with "site:" before it, so id 7 is found as
// "site:7".
Letter from_site(char const* text)
{
    return Mailbox::letter_from_site(read_as<TeamLetter>(Json::parse(text)));
}

void load(GameState& state, char const* record)
{
    state.load(Json::parse(record));
}

TEST(Mail, a_gift_is_taken_once_and_waits_through_a_side_run)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"healer_level": 12, "healer_xp": 30, "shards": 3, "ascensions": 1, "best_wave_ever": 60})");
    Mailbox mail;
    EXPECT_TRUE(
        mail.add_letter(from_site(R"({"id": 7, "sent_at": 50, "levels": 3, "shards": 5, "title_en": " Hi "})")));
    EXPECT_FALSE(mail.add_letter(from_site(R"({"id": 7, "sent_at": 90})"))) << "the same letter again";
    // A letter can't be deleted while its gift waits; once the gift is taken, the same call
    // succeeds.
    EXPECT_FALSE(mail.delete_letter("site:7"));

    ASSERT_TRUE(state.trial.start_challenge(ClassId::priest));
    EXPECT_TRUE(Mailbox::gift_is_empty(mail.take_letter_gift(state, 1, "site:7")));
    EXPECT_EQ(mail.mail_gifts_waiting(), 1);
    state.trial.end_challenge();

    std::vector<int> told;
    auto const heard = state.events.level_up.connect([&](int level) { told.push_back(level); });
    EXPECT_EQ(mail.take_letter_gift(state, 1, "site:7"), (LetterGift{.levels = 3, .shards = 5}));
    // One call with the level reached, 12 + 3 = 15, not one for each level gained.
    EXPECT_EQ(told, std::vector{15});
    EXPECT_EQ(state.purse->shards, 8);
    EXPECT_TRUE(Mailbox::gift_is_empty(mail.take_letter_gift(state, 1, "site:7")));
    EXPECT_TRUE(mail.delete_letter("site:7"));
}

TEST(Mail, takes_no_more_than_there_is_but_pearls_become_a_debt)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"healer_level": 12, "healer_xp": 30, "shards": 3, "pearls": 100, "artifacts_unlocked": true,
        "started_at": 5, "wave": 30, "best_wave_run": 31})");
    std::string const older = state.record();
    Mailbox mail;
    mail.add_letter(from_site(R"({"id": 1, "levels": -20, "waves": -40, "shards": -5, "pearls": -500})"));
    LetterGift const taken = mail.take_letter_gift(state, 2, "site:1");
    // Levels and waves stop at 1 and shards at 0: 12 - 11 = 1, 30 - 29 = 1, 3 - 3 = 0. Pearls are
    // taken in full: 100 - 500 = -400.
    EXPECT_EQ(taken, (LetterGift{.levels = -11, .waves = -29, .shards = -3, .pearls = -500}));
    EXPECT_EQ(state.healer->healer_xp, 0);
    EXPECT_EQ(state.well->pearls, -400);
    EXPECT_FALSE(state.well.settle_pearl_debts(2, mail.debts())) << "this game has paid";

    load(state, older.c_str()); // a copy from before the letter pays, too, and once
    EXPECT_FALSE(state.well.settle_pearl_debts(1, mail.debts())) << "another slot owes nothing";
    EXPECT_TRUE(state.well.settle_pearl_debts(2, mail.debts()));
    EXPECT_FALSE(state.well.settle_pearl_debts(2, mail.debts()));
    EXPECT_EQ(state.well->pearls, -400);
}

TEST(Mail, old_letters_go_but_none_with_something_left_to_do)
{
    Mailbox mail;
    for (int id = 1; id <= 70; ++id) {
        std::string const gift = id <= 10 ? R"(, "shards": 1})" : "}";
        mail.add_letter(
            from_site(("{\"id\": " + std::to_string(id) + ", \"sent_at\": " + std::to_string(id) + gift).c_str()));
    }
    // Of 70 letters 60 stay. The ten oldest hold gifts, so the ten that go come from the plain
    // ones, id 11 among them.
    EXPECT_EQ(mail.letters().size(), 60u);
    EXPECT_EQ(mail.letters().front().key, "site:70");
    EXPECT_EQ(mail.mail_gifts_waiting(), 10);
    EXPECT_EQ(mail.find_letter("site:11"), nullptr);
}

} // namespace
