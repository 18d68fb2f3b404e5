// Saved games on two devices: nothing that was played is ever lost.
#include "base/date.h"
#include "tests/together/devices.h"

namespace {

// Two devices and the one website they share. The shelf is declared first because both devices are
// built on it, and so it also outlives them.
struct Cloud : testing::Test {
    Shelf shelf;
    TestDevice phone{shelf};
    TestDevice laptop{shelf};

    void share() // the laptop goes on with the phone's games
    {
        // Within 10 seconds the first game goes up, and the phone gets the code of its account.
        // Without a code the laptop would have nothing to ask for.
        phone.pass(10);
        std::string const code = phone.cloud().state().code;
        ASSERT_FALSE(code.empty());
        laptop.games().apply(code, laptop.fetch(code));
        laptop.pass(1);
    }
    // Asks the website through the phone's account, so it shows what really arrived there and not
    // what a device believes. A slot that is not there counts as 0.
    int online(int slot = 1) // how far the game on the website is
    {
        int waves = 0;
        OnlineBackup const found = phone.fetch(phone.cloud().state().code);
        if (found.slots.contains(slot))
            Fields::reader(found.slots.at(slot).record)("best_wave_run", waves);
        return waves;
    }
    // Goes on in small steps, so that the upload is caught between question and answer. Something
    // must be waiting to be sent, or this does not end.
    static void send(TestDevice& device) // until an upload is on its way
    {
        while (!device.cloud().is_busy())
            device.pass(0.25);
    }
    bool kept(TestDevice const& device, int waves) const // in a copy
    {
        // Searches the saved text itself, so the key and the blank after the colon must be written
        // as they are here.
        for (SaveCopy const& copy : device.games().copies.all())
            if (device.games().copies.text(copy).find("\"best_wave_run\": " + std::to_string(waves)) !=
                std::string::npos)
                return true;
        return false;
    }
};

} // namespace

TEST_F(Cloud, brings_a_game_to_another_device_and_back)
{
    phone.play(1, 10);
    phone.play(3, 30);
    share();
    EXPECT_EQ(laptop.wave(1), 10);
    EXPECT_EQ(laptop.wave(3), 30);

    laptop.play(1, 20);
    // 130 seconds are enough here and below for a game that was played to go up; a device that has
    // nothing new to win needs longer to learn about the other one, hence 310.
    laptop.pass(130);
    phone.play(1, 11); // offline in a pocket, and a little further
    phone.pass(310);
    EXPECT_TRUE(phone.cloud().state().replaced);
    // The website's 20 is further than the phone's 11, so it is taken without a question, and 11
    // goes into a copy. That also makes the phone the current device again, so the laptop is the
    // replaced one next.
    EXPECT_TRUE(phone.open_title().empty());
    EXPECT_EQ(phone.wave(1), 20);
    EXPECT_TRUE(kept(phone, 11));
    EXPECT_FALSE(phone.cloud().state().replaced);
    laptop.pass(310);
    EXPECT_TRUE(laptop.cloud().state().replaced);
}

TEST_F(Cloud, asks_before_a_game_that_went_less_far_takes_a_place)
{
    phone.play(1, 10);
    share();
    laptop.play(1, 12);
    laptop.pass(130);
    phone.play(1, 40);
    // The phone has 40, the website only 12. open_title gives back the slots that the player has
    // to decide about and leaves them as they are until then.
    EXPECT_EQ(phone.open_title(), std::vector{1});
    EXPECT_EQ(phone.wave(1), 40);
    OnlineBackup const online = phone.fetch(phone.cloud().state().code);
    // Her answer needs the version she was shown. Her 40 goes up over it, and the laptop then
    // takes it without a question, as it is further than 12.
    phone.games().keep_local(1, online.slots.at(1));
    phone.pass(5);
    EXPECT_TRUE(laptop.open_title().empty());
    EXPECT_EQ(laptop.wave(1), 40);
    EXPECT_TRUE(kept(laptop, 12));
}

TEST_F(Cloud, what_the_player_chose_stays_whatever_was_on_its_way)
{
    phone.play(1, 10);
    phone.play(2, 10);
    share();
    laptop.play(1, 13);
    laptop.play(2, 13);
    laptop.pass(130);
    phone.play(1, 41);
    phone.play(2, 42);
    ASSERT_EQ(phone.open_title(), (std::vector{1, 2}));
    std::string const code = phone.cloud().state().code;
    OnlineBackup const shown = phone.fetch(code);
    // Only the first of the two open questions is answered. The other one must stay open, and for
    // 300 seconds the phone may not send its 42 over the 13 on the website.
    phone.games().apply(code, {.slots = {{1, shown.slots.at(1)}}});
    phone.pass(300); // she thinks about the other one
    EXPECT_EQ(phone.fetch(code).slots.at(2).text, shown.slots.at(2).text);
    phone.games().apply(code, {.slots = {{2, shown.slots.at(2)}}});
    // Both go on from the 13 that she chose. 14 is less than the 41 and 42 she gave up, and yet
    // nobody is asked again: her choice counts, not how far a game went.
    for (int const slot : {1, 2})
        phone.play(slot, 14);
    phone.pass(130);
    EXPECT_TRUE(phone.open_title().empty());
    EXPECT_TRUE(laptop.open_title().empty());
    for (int const slot : {1, 2}) {
        EXPECT_EQ(phone.wave(slot), 14);
        EXPECT_EQ(laptop.wave(slot), 14);
    }
    EXPECT_TRUE(kept(phone, 41) && kept(phone, 42));
}

TEST_F(Cloud, what_the_player_chose_replaces_an_upload_that_came_since)
{
    phone.play(1, 10);
    share();
    laptop.play(1, 13);
    laptop.pass(130);
    phone.play(1, 41);
    std::string const code = phone.cloud().state().code;
    // What she is shown is the laptop's 13. Before she answers, the phone's own 41 goes up, so the
    // website's version is no longer the one she decided on.
    OnlineBackup const shown = phone.fetch(code);
    phone.cloud().claim();
    phone.pass(130);
    ASSERT_EQ(online(), 41);
    // The choice is older than the upload and goes less far, but it still has to win in the end.
    phone.games().apply(code, shown);
    phone.pass(130);
    EXPECT_EQ(online(), 13);
}

TEST_F(Cloud, who_takes_the_account_back_hears_of_no_other_device)
{
    phone.play(1, 10);
    share(); // the laptop has it now
    int told = 0;
    phone.play(1, 11);
    // The laptop holds the account, so this upload will be refused. The claim goes out while it is
    // still on its way, and the late refusal must not be told as news of another device.
    send(phone);
    Connection const hears = phone.cloud().replaced_elsewhere.connect([&] { ++told; });
    phone.cloud().claim(); // before the website refuses the upload
    phone.pass(130);
    EXPECT_EQ(online(), 11);

    laptop.cloud().claim();
    laptop.pass(1);
    phone.online = false;
    // This claim reaches nobody: the phone is offline and then starts anew. It has to be
    // remembered across the start, or the 12 would be refused.
    phone.cloud().claim();
    phone.pass(1);
    phone.start();
    phone.online = true;
    // Connected once more for the time after the start, with the same count.
    Connection const still_hears = phone.cloud().replaced_elsewhere.connect([&] { ++told; });
    phone.play(1, 12);
    phone.pass(130);
    EXPECT_EQ(online(), 12);
    EXPECT_EQ(told, 0);
}

TEST_F(Cloud, a_code_typed_on_a_third_device_brings_all_its_games_together)
{
    phone.play(1, 10);
    share();
    TestDevice tablet{shelf};
    tablet.play(1, 70); // of an account of its own
    tablet.play(2, 5);
    tablet.pass(20);
    std::string const before = tablet.cloud().state().code;
    std::string const code = phone.cloud().state().code;
    // Only slot 1 comes back, as the account has no other game. The tablet's game in slot 2 has no
    // counterpart there and moves into the account.
    EXPECT_EQ(tablet.games().apply(code, tablet.fetch(code)), std::vector{1});
    tablet.pass(20);
    EXPECT_EQ(tablet.wave(1), 10);
    EXPECT_TRUE(kept(tablet, 70));
    // Taking on another code leaves the old account alone, so the 70 is both in a copy and on the
    // website.
    EXPECT_NE(tablet.fetch(before).slots.at(1).text.find("70"), std::string::npos); // that account keeps its own
    laptop.open_title();
    phone.open_title();
    for (TestDevice const* const device : {&phone, &laptop}) {
        EXPECT_EQ(device->wave(1), 10);
        EXPECT_EQ(device->wave(2), 5);
    }
}

TEST_F(Cloud, a_game_that_is_sent_anyway_waits_for_the_website)
{
    phone.play(1, 10);
    share();
    laptop.play(1, 50);
    laptop.pass(130);
    phone.cloud().claim();
    // 20 meets the laptop's 50 on the website: a conflict, which waits for the player.
    phone.play(1, 20);
    phone.pass(130);
    ASSERT_TRUE(phone.cloud().state().slot(1).conflict);
    phone.play(2, 5);
    // Pausing sends what is waiting at once, here slot 2, so send_anyway finds the line busy and
    // has to wait its turn.
    phone.uploads().pause();
    ASSERT_TRUE(phone.cloud().is_busy()); // another one: it comes after that
    phone.online = false;
    phone.uploads().send_anyway(1);
    phone.pass(1);
    EXPECT_TRUE(phone.cloud().state().slot(1).conflict); // nobody has heard of it
    phone.online = true;
    phone.pass(130);
    EXPECT_FALSE(phone.cloud().state().slot(1).conflict);
    // Now it is the other way round: the laptop's 50 meets a 20 that was sent on purpose, so the
    // laptop's player is asked.
    EXPECT_EQ(laptop.open_title(), std::vector{1}); // it is asked before its own goes
    EXPECT_NE(laptop.fetch(phone.cloud().state().code).slots.at(1).text.find(": 20"), std::string::npos);

    laptop.start();
    laptop.cloud().claim();
    laptop.play(1, 15);
    laptop.pass(130);
    ASSERT_TRUE(laptop.cloud().state().slot(1).conflict);
    // The website takes the game, but the device never learns of it and starts again with the
    // conflict still noted. Opening the title compares the two, finds its own version there and
    // ends the conflict.
    laptop.loses_answers = true;
    laptop.uploads().send_anyway(1);
    laptop.pass(1);
    laptop.loses_answers = false;
    laptop.start();
    EXPECT_TRUE(laptop.open_title().empty());
    EXPECT_FALSE(laptop.cloud().state().slot(1).conflict); // it was heard
}

TEST_F(Cloud, what_the_team_put_back_waits_for_the_players_word)
{
    phone.play(1, 10);
    phone.pass(10);
    // What the team does: the old save again, as a new revision and marked as restored. The
    // phone's first upload was revision 1, so this is 2, the number that the slot then shows.
    shelf.write("INSERT INTO saves (code, slot, revision, save, saved_at, restored) "
                "SELECT code, slot, revision + 1, save, saved_at, 1 FROM saves");
    phone.play(1, 20);
    phone.pass(130);
    EXPECT_EQ(phone.cloud().state().slot(1).restored, 2);
    EXPECT_EQ(phone.open_title(), std::vector{1});
    // The question outlives a new start. Only the player's answer sets the number back to 0.
    phone.start();
    phone.uploads().send_anyway(1);
    phone.pass(1);
    EXPECT_EQ(phone.cloud().state().slot(1).restored, 0);
    EXPECT_TRUE(phone.open_title().empty());
}

TEST_F(Cloud, who_deletes_her_account_has_none_from_then_on)
{
    phone.play(1, 10);
    phone.pass(10);
    std::string const code = phone.cloud().state().code;
    std::vector<bool> deleted;
    Connection const hears = phone.cloud().erased.connect([&](bool ok) { deleted.push_back(ok); });
    // Some other server answers in the website's place, once even with 200. The account must not
    // be taken for deleted, so both times the signal says false and the code stays.
    for (int const status : {200, 404}) {
        phone.stranger = status;
        phone.cloud().erase();
        phone.pass(1);
        EXPECT_EQ(phone.cloud().state().code, code) << "the website has heard nothing";
    }
    phone.stranger = 0;
    phone.play(1, 11);
    // A game is still waiting to go up when she deletes the account. It must not open a new one,
    // not even 400 seconds later.
    phone.cloud().erase();
    phone.uploads().pause(); // the program ends at once
    phone.pass(400);
    EXPECT_EQ(deleted, (std::vector{false, false, true}));
    EXPECT_FALSE(phone.cloud().state().enabled);
    EXPECT_EQ(shelf.read("SELECT count(*) FROM accounts"), "0");
}

TEST_F(Cloud, an_account_is_forgotten_only_when_the_website_says_that_it_is_gone)
{
    phone.play(1, 10);
    share();
    laptop.play(1, 12);
    laptop.pass(130);
    phone.play(1, 40);
    ASSERT_EQ(phone.open_title(), std::vector{1});
    std::string const code = phone.cloud().state().code;
    OnlineBackup const shown = phone.fetch(code);
    phone.stranger = 404;
    // The status is that of a missing account, but the answer does not say so. Only the website's
    // own word may make the phone forget its code.
    phone.stranger_says = "{}"; // something before the website is out of order
    phone.fetch(code);
    EXPECT_EQ(phone.cloud().state().code, code);

    phone.stranger = 0;
    laptop.cloud().erase();
    laptop.pass(1);
    phone.fetch(code);
    EXPECT_TRUE(phone.cloud().state().code.empty());
    // Her answer belongs to an account that is gone by now. It must leave no conflict behind, and
    // her 40 goes into a new account.
    phone.games().keep_local(1, shown.slots.at(1)); // she answers only now
    phone.pass(130);
    EXPECT_FALSE(phone.cloud().state().slot(1).conflict);
    EXPECT_EQ(online(), 40);
}

TEST_F(Cloud, an_upload_whose_answer_was_lost_is_no_conflict)
{
    phone.play(1, 10);
    phone.pass(10);
    phone.play(1, 11);
    // The website stores the 11, but to the phone it looks like being offline. Its next upload
    // builds on an older version than the one that is there, and still must not count as a
    // conflict.
    phone.loses_answers = true;
    phone.pass(130);
    EXPECT_EQ(phone.uploads().last_answer(), Answer::Kind::offline);
    phone.loses_answers = false;
    phone.play(1, 12);
    phone.pass(130);
    EXPECT_FALSE(phone.cloud().state().slot(1).conflict);
    EXPECT_NE(phone.fetch(phone.cloud().state().code).slots.at(1).text.find("12"), std::string::npos);
}

TEST_F(Cloud, what_the_website_has_lost_goes_there_again)
{
    phone.play(1, 10);
    phone.play(2, 20);
    phone.pass(130);
    EXPECT_EQ(online(2), 20);
    // The account stays, its games are gone. Slot 1 goes up again because it was played. Slot 2
    // was not, so it takes the comparison at the title to notice that it is missing.
    shelf.write("DELETE FROM saves");
    phone.play(1, 11);
    phone.pass(130);
    EXPECT_EQ(online(1), 11);
    EXPECT_FALSE(phone.cloud().state().slot(1).conflict);
    phone.open_title();
    phone.pass(130);
    EXPECT_EQ(online(2), 20); // which was not played since
}

// The last answer before the program ended got lost: the website's copy looks like that of another device.
TEST_F(Cloud, what_the_player_has_put_away_stays_away)
{
    // Both devices begin alike: a copy of the 10, then a 50 that the website has and the device
    // does not know to be there. Then the phone erases its game and plays a new one to 3, while
    // the laptop brings back the 10.
    for (TestDevice* const device : {&phone, &laptop}) {
        bool const erases = device == &phone;
        device->play(1, 10);
        device->pass(30);
        ASSERT_TRUE(device->games().copies.keep(1));
        device->play(1, 50);
        device->loses_answers = true;
        device->uploads().pause();
        device->pass(1);
        device->loses_answers = false;
        device->start();
        device->open_title();
        if (erases) {
            device->game->player.delete_save(1);
            // Removing the save is not enough: without this note it would look like a game that is
            // missing here and should be fetched.
            device->games().note_erased(1);
            device->pass(60);
            device->play(1, 3);
        } else {
            ASSERT_TRUE(device->games().restore(device->games().copies.all().back()));
        }
        device->pass(130);
        EXPECT_FALSE(device->cloud().state().slot(1).conflict) << erases;
        device->start();
        device->open_title();
        // The 50 on the website is further than either, yet it may not come back.
        EXPECT_EQ(device->wave(1), erases ? 3 : 10);
    }
}

TEST_F(Cloud, asks_nobody_about_a_version_that_this_device_has_sent)
{
    phone.play(1, 10);
    phone.pass(10);
    phone.play(1, 11);
    phone.loses_answers = true;
    phone.pass(130);
    phone.play(1, 12);
    // The new start comes while answers are still lost, so the phone knows only from its own notes
    // that the 11 on the website was its own.
    phone.start();
    phone.loses_answers = false;
    EXPECT_TRUE(phone.open_title().empty());
    phone.pass(10);
    EXPECT_EQ(phone.wave(1), 12);
    EXPECT_EQ(online(), 12);
}

TEST_F(Cloud, what_is_played_during_an_upload_goes_up_next)
{
    phone.play(1, 10);
    phone.pass(10);
    phone.play(1, 11);
    send(phone);
    // The 11 is already on its way, so its answer must not mark the 12 as sent.
    phone.play(1, 12);
    phone.pass(130);
    EXPECT_EQ(online(), 12);
}

TEST_F(Cloud, an_account_that_changes_during_an_upload_gets_all_games)
{
    phone.play(1, 10);
    phone.pass(10);
    laptop.play(1, 5);
    laptop.play(3, 33);
    std::string const code = phone.cloud().state().code;
    OnlineBackup const theirs = laptop.fetch(code);
    // The hash appears once the first game has arrived. At that moment the third one is being
    // sent, still to the laptop's own account.
    while (laptop.cloud().state().slot(1).hash.empty())
        laptop.pass(0.25); // its own account is there, the first game, too, and the other one is on its way
    ASSERT_TRUE(laptop.cloud().is_busy());
    laptop.games().apply(code, theirs);
    laptop.pass(140);
    EXPECT_EQ(laptop.cloud().state().code, code);
    EXPECT_EQ(laptop.wave(1), 10);
    EXPECT_TRUE(kept(laptop, 5));
    // The upload went to the old account, and its answer must not count for the new one. Game 3
    // has to be sent there again.
    EXPECT_EQ(online(3), 33);
}

TEST_F(Cloud, a_full_disk_costs_neither_game)
{
    phone.play(1, 10);
    phone.pass(10);
    laptop.play(1, 5);
    std::string const code = phone.cloud().state().code;
    OnlineBackup const theirs = laptop.fetch(code);
    // A file of that name stands where the folder should be. What cannot be copied first is not
    // replaced, so apply brings nothing and the 5 stays.
    laptop.game->files.write("backups", ""); // there can be no folder: no copy is kept of what would be replaced
    EXPECT_TRUE(laptop.games().apply(code, theirs).empty());
    EXPECT_EQ(laptop.wave(1), 5);
    phone.game->player.delete_save(1);
    // Now nothing can be written at all. The list is empty because no game was brought, which is
    // no reason to note a conflict.
    phone.game->files.gate.open = false;
    EXPECT_TRUE(phone.games().apply(code, theirs).empty());
    EXPECT_FALSE(phone.cloud().state().slot(1).conflict); // nothing stands there that could be sent

    // The 50 is further than the 10 she asked for, but her choice could not be carried out. So
    // neither goes over the other: the website keeps 10, the laptop 50, and the question stays
    // open.
    laptop.play(1, 50); // further than the one that she wants back
    laptop.pass(400);
    EXPECT_EQ(laptop.wave(1), 50);
    EXPECT_NE(laptop.fetch(code).slots.at(1).text.find(": 10"), std::string::npos);
    EXPECT_TRUE(laptop.cloud().state().slot(1).conflict);
}

TEST_F(Cloud, the_newest_copy_stays_whatever_the_clock_says)
{
    for (int i = 1; i <= 12; ++i) {
        phone.play(1, i);
        ASSERT_TRUE(phone.games().copies.keep(1));
    }
    // One year after 1970, far earlier than all the copies before. If age were told by the clock,
    // the 99 would be the oldest and the first to go.
    phone.clock.set(DAY_SECONDS * 365); // the battery was empty
    phone.play(1, 99);
    ASSERT_TRUE(phone.games().copies.keep(1));
    ASSERT_TRUE(phone.games().copies.keep(1)); // once is enough
    std::vector<SaveCopy> const copies = phone.games().copies.all();
    // 12 and one more make 13 copies, and 9 of them stay: 5 to 12 and the 99. The same game kept
    // twice makes one copy.
    ASSERT_EQ(copies.size(), 9u);
    EXPECT_TRUE(kept(phone, 99));

    // The last in the list is the 5, the oldest that is left. It has to come back whole although
    // the list is full.
    ASSERT_TRUE(phone.games().restore(copies.back())); // the one that would go next
    EXPECT_EQ(phone.wave(1), 5);
    EXPECT_TRUE(kept(phone, 99));
}

TEST_F(Cloud, an_erased_game_comes_back_only_when_it_was_played_since_or_the_team_brings_it)
{
    phone.play(1, 10);
    share();
    phone.game->player.delete_save(1);
    phone.games().note_erased(1);
    phone.open_title();
    // The website still has the 10, but that is the game she erased.
    EXPECT_EQ(phone.wave(1), 0);
    // Opening the title makes the laptop the current device. The 11 it then plays is newer than
    // the erasing, so the phone takes it.
    laptop.open_title();
    laptop.play(1, 11);
    laptop.pass(130);
    phone.open_title();
    EXPECT_EQ(phone.wave(1), 11);

    phone.game->player.delete_save(1);
    phone.games().note_erased(1);
    // Again she has erased it, and nobody has played since. This time the mark of the team is what
    // brings it back.
    shelf.write("INSERT INTO saves (code, slot, revision, save, saved_at, restored) "
                "SELECT code, slot, max(revision) + 1, save, saved_at, 1 FROM saves");
    phone.open_title();
    EXPECT_EQ(phone.wave(1), 11);
}

TEST_F(Cloud, goes_on_after_a_new_start_with_a_wrong_clock)
{
    phone.play(1, 10);
    phone.pass(10);
    std::string const code = phone.cloud().state().code;
    // 90000 seconds are 25 hours. Uploads must still get through, so the phone may not rely on its
    // own clock alone.
    phone.clock.set(phone.clock.unix_seconds() + 90000); // a day ahead: the website would not believe it
    phone.start();
    EXPECT_EQ(phone.cloud().state().code, code);
    phone.play(1, 20);
    phone.pass(10);
    EXPECT_EQ(online(), 20);
    // Counts the questions that reach the website: 250 seconds without a new game must not add
    // one.
    int const before = shelf.asked;
    phone.pass(250);
    EXPECT_EQ(shelf.asked, before); // nothing changed

    phone.clock.advance(4000); // it slept, and counted on
    phone.play(1, 30);
    phone.pass(130);
    EXPECT_EQ(online(), 30);
}

TEST_F(Cloud, an_answer_that_lay_unread_tells_no_time)
{
    phone.play(1, 10);
    send(phone);
    // The answer has been given and lies there for 600 seconds before the device reads it. The
    // time in it is that much too old, so it may not be used; the next answer that comes promptly
    // sets the clock to within a second.
    for (DeviceClock* const clock : shelf.clocks) // a browser's hidden page hears it when the player is back
        clock->advance(600);
    phone.pass(0.25);
    EXPECT_FALSE(phone.game->time.is_known());
    phone.pass(130);
    EXPECT_NEAR(phone.game->time.now(), shelf.clock.unix_seconds(), 1);
}

TEST_F(Cloud, who_has_the_code_may_speak_for_the_player_and_nobody_else)
{
    phone.play(1, 10);
    PlayerId const id = phone.game->player.profile->player_id;
    // Signs with her id but with the device's own secret. So the laptop uses the right name and
    // the wrong secret until it has the code.
    auto const asks_as_her = [&](TestDevice& device) {
        Website& site = device.game->site;
        site.sign_as(id, device.game->player.profile->player_secret);
        SiteRequest const request{.call = SEE_GUILD};
        return shelf.site.answer({.address = request.path(), .headers = site.signed_headers(request)}).status;
    };
    EXPECT_EQ(asks_as_her(phone), 200);
    EXPECT_EQ(asks_as_her(laptop), 403); // a copied file is not enough
    share();
    // By using the code the laptop has become one of her devices: the same request with the same
    // secret is now accepted.
    EXPECT_EQ(asks_as_her(laptop), 200);
    EXPECT_EQ(laptop.fetch("R4TW9GZC6NPE").answer, Answer::Kind::refused);
}

// Whatever happens to two devices: the furthest game is still somewhere, and in the end both have the same ones.
TEST_F(Cloud, loses_nothing_in_weeks_of_bad_luck)
{
    phone.play(1, 1);
    share();
    // A fixed seed, so a failure comes again in the same step.
    Random random{7};
    // A whole number from 0 to sides - 1, as long as random.roll() stays below 1.
    auto const roll = [&](int sides) { return static_cast<int>(random.roll() * sides); };
    auto const answer = [&](TestDevice& device, std::vector<int> const& asked, bool keeps) {
        for (int const slot : asked) {
            OnlineBackup const found = device.fetch(device.cloud().state().code);
            // Offline nothing is found, and the question simply stays open.
            if (!found.slots.contains(slot))
                continue;
            // Both branches must have the same type, so the list that apply gives back is thrown
            // away.
            keeps
                ? device.games().keep_local(slot, found.slots.at(slot))
                : void(device.games().apply(device.cloud().state().code, {.slots = {{slot, found.slots.at(slot)}}}));
        }
    };
    int furthest = 1;
    for (int step = 0; step < 600; ++step) {
        TestDevice& device = roll(2) ? phone : laptop;
        int const slot = 1 + roll(2);
        // One to four waves beyond what this device has, so each game that is played is the
        // furthest in its own slot there.
        int const wave = device.wave(slot) + 1 + roll(4);
        // 6 and 7 both fall to the default, so a quarter of the steps play a game and the others
        // make trouble or open the title.
        switch (roll(8)) {
        case 0: device.online = !device.online; break;
        case 1: device.loses_answers = !device.loses_answers; break;
        case 2: device.start(); break;
        case 3: device.game->files.gate.open = roll(3) > 0; break;
        case 4: device.clock.advance(roll(2) ? 4000 : 10); break;
        case 5: answer(device, device.open_title(), roll(2)); break;
        // Asks the device how far the game is instead of trusting the number, since a closed gate
        // may have kept it from being written.
        default: device.play(slot, wave); furthest = std::max(furthest, device.wave(slot));
        }
        device.pass(roll(200));
    }
    // Everything works again, and the devices take turns. Several rounds are needed, as what one
    // sends can raise a question on the other, and its answer has to travel back.
    for (TestDevice* const device : {&phone, &laptop, &phone, &laptop, &phone}) {
        device->online = device->game->files.gate.open = true;
        device->loses_answers = false;
        device->pass(320);
        answer(*device, device->open_title(), true);
        device->pass(130);
        EXPECT_FALSE(device->cloud().state().replaced);
    }
    bool found = false;
    // It need not be the game that goes on: a copy on either device is enough, since a choice may
    // have put it away.
    for (TestDevice const* const device : {&phone, &laptop})
        found |= device->wave(1) == furthest || device->wave(2) == furthest || kept(*device, furthest);
    EXPECT_TRUE(found) << furthest;
    for (int const slot : {1, 2}) {
        EXPECT_EQ(phone.wave(slot), laptop.wave(slot));
        EXPECT_FALSE(phone.cloud().state().slot(slot).conflict);
    }
}
