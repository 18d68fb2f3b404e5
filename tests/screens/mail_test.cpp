// The mailbox: letters come with the raven, gifts pay once.
#include "screens/mail/letters.h"
#include "screens/mail/post.h"
#include "tests/base/full_disk.h"
#include "tests/screens/test_game.h"

namespace {

constexpr std::string_view OPEN = "mail_square";

// The letters are given as a bare JSON array and wrapped in an object, because TeamLetters is read
// from one. They go straight to the post without any website, and the 0.3 s afterwards give the
// game frames to deal with them.
void receive(TestGame& game, std::string_view letters)
{
    game.game().post.receive(
        read_as<TeamLetters>(Json::parse(R"({"letters":)" + std::string{letters} + "}")).letters);
    game.pass(0.3f);
}

} // namespace

TEST(Mail, a_gift_pays_once_also_when_the_program_ends_a_moment_later)
{
    TestGame game;
    receive(game, R"([{"id": 7, "title_fr": "Merci !", "shards": 5, "sent_at": 1}])");
    game.tap(OPEN);
    game.tap("Merci !");
    game.tap("Récupérer");
    EXPECT_EQ(game.state.purse->shards, 5);
    EXPECT_TRUE(game.stage.shows("Récupéré"));

    // A second player on the same files knows only what has been written. Shards and letter must
    // agree there: shards without the taken letter would pay twice, and a taken letter without the
    // shards would lose the gift.
    Player again{game.files, game.clock, 8}; // nothing else was written since
    ASSERT_TRUE(again.load_game(1));
    EXPECT_EQ(again.state.purse->shards, 5);
    ASSERT_NE(again.profile.mail.find_letter("site:7"), nullptr);
    EXPECT_EQ(again.profile.mail.find_letter("site:7")->state, LetterState::taken);

    // The same id gives the same key, "site:7", so the letter is known as taken. settle refuses it
    // and the purse stays at 5 instead of growing to 10.
    receive(game, R"([{"id": 7, "title_fr": "Merci !", "shards": 5, "sent_at": 1}])"); // the website sends it again
    EXPECT_FALSE(game.game().post.settle("site:7"));
    EXPECT_EQ(game.state.purse->shards, 5);
}

TEST(Mail, a_full_disk_leaves_the_gift_in_its_letter)
{
    TestGame game;
    receive(game, R"([{"id": 7, "title_fr": "Merci !", "shards": 5, "sent_at": 1}])");
    game.tap(OPEN);
    game.tap("Merci !");
    {
        // The disk is full only inside this block. The same tap is repeated after it and then
        // pays, so the failed try must not have marked the letter as taken.
        FullDisk const full;
        game.tap("Récupérer");
        EXPECT_EQ(game.state.purse->shards, 0);
        EXPECT_EQ(game.player.profile.mail.mail_gifts_waiting(), 1);
    }
    game.tap("Récupérer");
    EXPECT_EQ(game.state.purse->shards, 5);
}

TEST(Mail, a_gift_waits_while_a_side_run_goes_on)
{
    TestGame game{{720, 1280}, R"({"best_wave_ever": 60, "healer_level": 30, "dungeon_keys": 1})"};
    // Letter 1 gives, so it waits for a tap. Letter 2 only takes, so it applies by itself, and
    // with 0 shards in the purse it counts as applied without taking it below zero.
    receive(game, R"([{"id": 1, "title_fr": "Merci !", "shards": 5}, {"id": 2, "shards": -3}])");
    EXPECT_EQ(
        game.game().player.profile.mail.find_letter("site:2")->state, LetterState::applied); // there was nothing
    ASSERT_TRUE(game.state.dungeon.start_dungeon());
    game.tap(OPEN);
    game.tap("Merci !");
    EXPECT_TRUE(game.stage.shows("À récupérer après l'épreuve ou le donjon en cours."));
    game.tap("Récupérer");
    EXPECT_EQ(game.state.purse->shards, 0);
    EXPECT_EQ(game.game().player.profile.mail.find_letter("site:1")->state, LetterState::waiting);

    // This letter both takes and gives, and it too comes without a tap. Ending the dungeon does
    // not apply it yet: the level is still 30 until the main fight has started and run, then 30 −
    // 2 = 28 and 0 + 4 shards.
    receive(game, R"([{"id": 3, "levels": -2, "shards": 4}])");
    game.state.dungeon.end_dungeon();
    EXPECT_EQ(game.state.healer->healer_level, 30);
    game.fight.start();
    game.pass(0.3f);
    EXPECT_EQ(game.state.healer->healer_level, 28) << "an adjustment comes by itself once the main game goes on";
    EXPECT_EQ(game.state.purse->shards, 4);
}

TEST(Mail, the_raven_brings_letters_once_nothing_is_in_its_way)
{
    TestGame game;
    Post& post = game.game().post;
    game.game().go.open(CAMP_PAGE);
    receive(game, R"([{"id": 1, "shards": 5}, {"id": 2}])");
    game.pass(4);
    EXPECT_EQ(post.waiting().unread, 0); // nobody flies into the camp
    // The open mailbox lists the letters before the raven has brought them, and the count of
    // unread ones stays 0 meanwhile. The flight starts once the list is closed: nothing after 1 s,
    // both letters after 2.6 s.
    post.open_mailbox();
    game.pass(4);
    EXPECT_TRUE(game.stage.shows("Un cadeau pour vous")); // the list has them already
    EXPECT_EQ(post.waiting().unread, 0);
    game.tap("×");
    game.pass(1);
    EXPECT_EQ(post.waiting().unread, 0); // on its way
    game.pass(1.6f);
    EXPECT_EQ(post.waiting().unread, 2);
    EXPECT_EQ(post.waiting().gifts, 1);
}

TEST(Mail, read_letters_are_deleted_but_no_gift)
{
    TestGame game;
    receive(game, R"([{"id": 1, "title_fr": "Cadeau", "shards": 5}, {"id": 2, "title_fr": "Bonjour"}])");
    Mailbox const& mail = game.game().player.profile.mail;
    game.tap(OPEN);
    game.tap("Supprimer les lues"); // none is read
    EXPECT_FALSE(game.stage.shows("Oui"));
    // Opening a letter and going back makes it read, even if its gift was not taken. So both are
    // read here, and only "Bonjour" may go.
    for (char const* letter : {"Cadeau", "Bonjour"}) {
        game.tap(letter);
        game.stage.back();
        game.pass(0.3f);
    }
    game.tap("Supprimer les lues");
    game.tap("Oui");
    EXPECT_EQ(mail.letters().size(), 1u);

    game.tap("Sélectionner");
    game.tap("Cadeau");
    EXPECT_TRUE(game.stage.shows("Le cadeau de cette lettre attend encore. Ouvrez-la pour le récupérer."));
    game.tap("Fermer");
    EXPECT_TRUE(game.stage.shows("Supprimer (0)"));
}

TEST(Mail, an_adjustment_applies_by_itself_and_begins_the_fight_anew)
{
    TestGame game{{720, 1280}, R"({"healer_level": 10, "wave": 8, "best_wave_run": 8, "shards": 4})"};
    // More is asked than there is: of 10 shards only the 4 in the purse go, and the message tells
    // −4, not −10. The running fight has to move with the saved wave, 8 − 3 = 5.
    receive(game, R"([{"id": 3, "title_fr": "Essai", "waves": -3, "shards": -10}])");
    EXPECT_EQ(game.state.purse->shards, 0);
    EXPECT_EQ(game.state.waves->wave, 5);
    EXPECT_EQ(game.fight.current_wave, 5);
    EXPECT_TRUE(
        game.game().toasts.waits(std::string{"Ajustement de votre partie : Vagues −3 · Éclats d'âme −4\n« Essai »"}));
}

TEST(Mail, letters_tell_their_age)
{
    struct Case {
        double seconds;
        char const* text;
    };
    // Ages are rounded down, so each case sits at the edge of a unit: 3599 s are still 59 minutes
    // and 86399 s still 23 hours. A letter from 5 seconds ahead, as with clocks that differ,
    // counts as just sent.
    for (Case const& each : {
             Case{-5, "à l'instant"},
             Case{59, "à l'instant"},
             Case{3599, "il y a 59 min"},
             Case{86399, "il y a 23 h"},
             Case{86400, "il y a 1 j"},
         })
        EXPECT_EQ(letter_age(1000, 1000 + each.seconds), each.text);
    EXPECT_EQ(letter_age(0, 1000), "");
}

TEST(Mail, news_come_once_with_a_version_to_whoever_has_played)
{
    // Wave 5 is the first that counts as having played. At 4 the button in the settings brings the
    // letter, at 5 it opens the one that is there, so both end with a single letter that is read.
    for (int const best : {4, 5}) {
        TestGame game{{720, 1280}, R"({"best_wave_ever": )" + std::to_string(best) + "}"};
        Mailbox const& mail = game.game().player.profile.mail;
        EXPECT_EQ(mail.letters().size(), best >= 5 ? 1u : 0u);
        game.game().go.open(SETTINGS_PAGE);
        game.tap("Revoir les nouveautés");
        EXPECT_EQ(mail.letters().size(), 1u);
        EXPECT_EQ(mail.unread_mail(), 0);
        EXPECT_TRUE(game.stage.shows("Supprimer la lettre"));
    }
}
