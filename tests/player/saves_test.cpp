/*
 * Checks that games and profiles survive on disk, with a Player working on real files in a folder
 * of its own. Many tests write a file by hand, let a Player read it and compare what it loads, or
 * build a second Player on the same files to stand for a restart. Another group drives the
 * device's and the website's clocks apart to see which absences are paid. The rest covers version
 * comparison, the player's identity and the rules for names.
 */
#include "base/files.h"
#include "player/player.h"
#include "tests/base/test_folder.h"
#include "wire/identity.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

namespace fs = std::filesystem;

// The members are built in this order and destroyed in reverse: the folder comes before the files
// that lie in it. A Player made in a test refers to files and clock and is gone before them.
class Saves : public testing::Test {
protected:
    // Writes past the Player and its way of saving. The stream is a temporary, so the text is on
    // disk when the call returns.
    void put(std::string const& name, std::string_view text) { std::ofstream{folder / name} << text; }

    TestFolder const own;
    fs::path const folder = own.path();
    UserFiles files{folder.string()};
    ServerClock clock;
};

TEST_F(Saves, a_game_comes_back_as_it_was)
{
    Player player{files, clock, 1};
    player.new_game(2);
    player.state.purse.add_gold(500, false);
    player.state.waves.reach(30);
    ASSERT_TRUE(player.save_game());

    Player again{files, clock, 2};
    // A new Player knows the used slots before any game is loaded.
    EXPECT_EQ(again.slots.used_slots(), std::vector{2});
    ASSERT_TRUE(again.load_game(2));
    EXPECT_EQ(again.state.purse->gold, 500);
    EXPECT_EQ(again.state.waves->best_wave_ever, 30);
    EXPECT_EQ(again.profile->player_id, player.profile->player_id);
}

TEST_F(Saves, the_main_games_wave_is_back_after_a_side_run_that_an_older_game_saved)
{
    for (std::string const side_run : {"challenge", "dungeon"}) {
        // Wave 3 belongs to the side run; the main game was at 58. Both the summary shown for the
        // slot and the loaded game must take return_wave.
        put("save.json",
            R"({"wave": 3, "best_wave_run": 60, ")" + side_run + R"(": {"active": true, "return_wave": 58}})");
        Player player{files, clock, 1};
        EXPECT_EQ(player.slots.save_summary(1), summary_of_save(Json::parse(R"({"wave": 58})"))) << side_run;
        ASSERT_TRUE(player.load_game(1));
        EXPECT_EQ(player.state.waves.fight_wave(), 58) << side_run;
    }
}

// The program may be killed between any two steps of a write. What lies on the disk then is one of these.
TEST_F(Saves, a_kill_at_any_moment_leaves_the_old_game_or_the_new_one)
{
    // The files found at the start and the gold that tells which game was loaded: 1 for the old
    // one, 2 for the new.
    struct Case {
        char const* name;
        std::vector<std::pair<char const*, char const*>> on_disk;
        double gold;
    };
    // data() may be used as a plain C string because both views cover a whole literal, which ends
    // in a zero.
    std::string_view constexpr OLD = R"({"gold": 1})";
    std::string_view constexpr NEW = R"({"gold": 2})";
    // A save.json that holds a game wins, whatever lies beside it. If it is missing, the finished
    // .tmp is the new game and is taken before the .bak. If it is there but empty or holds no
    // game, the .bak is used.
    for (Case const& each : {
             Case{"half a copy", {{"save.json", OLD.data()}, {"save.json.tmp", R"({"go)"}}, 1},
             Case{"a whole copy", {{"save.json", OLD.data()}, {"save.json.tmp", NEW.data()}}, 1},
             Case{"the old one moved aside", {{"save.json.bak", OLD.data()}, {"save.json.tmp", NEW.data()}}, 2},
             Case{"the new one in place", {{"save.json.bak", OLD.data()}, {"save.json", NEW.data()}}, 2},
             Case{"an empty file after a power cut", {{"save.json.bak", OLD.data()}, {"save.json", ""}}, 1},
             Case{"something else in its place", {{"save.json.bak", OLD.data()}, {"save.json", R"({"a": 3})"}}, 1},
         }) {
        SCOPED_TRACE(each.name);
        // Everything goes, not only the saves, since the Player of the case before may have left
        // files of its own.
        for (fs::path const& file : fs::directory_iterator{folder})
            fs::remove(file);
        for (auto const& [name, text] : each.on_disk)
            put(name, text);
        Player player{files, clock, 1};
        EXPECT_TRUE(player.load_game(1));
        EXPECT_EQ(player.state.purse->gold, each.gold);
    }
}

TEST_F(Saves, a_newer_or_damaged_file_is_never_overwritten)
{
    std::string const newer = R"({"version": 3, "gold": 7})";
    put("save.json", newer);
    put("save_2.json", "no game at all");
    Player player{files, clock, 1};
    player.new_game(3);

    EXPECT_TRUE(player.slots.save_too_new(1));
    EXPECT_FALSE(player.load_game(1));
    // A minute of play gives any automatic save its chance to write over slot 1.
    player.frame(60);
    EXPECT_FALSE(player.save_game()) << "the game of slot 3 must not land in slot 1";
    EXPECT_EQ(read_file(files.path("save.json")), newer);

    EXPECT_TRUE(player.slots.save_unreadable(2));
    EXPECT_FALSE(player.load_game(2));
    // An unreadable file is kept byte for byte, like the newer one.
    EXPECT_EQ(read_file(files.path("save_2.json")), "no game at all");
}

TEST_F(Saves, a_new_game_borrows_what_belongs_to_the_player)
{
    // The higher saved_at makes this the game played last, so the new game borrows from it and not
    // from slot 2. Purchases and settings are borrowed; gold, shards and the state of the tutorial
    // start afresh.
    put("save.json", R"({"gold": 900, "purchases": ["gold_pack"], "speed_pick": 1, "shards": 40, "saved_at": 9})");
    put("save_2.json", R"({"wave": 1, "saved_at": 8})");
    Player player{files, clock, 1};
    EXPECT_EQ(player.state.settings->speed_pick, 1) << "on the title, too";
    player.new_game(3);
    EXPECT_TRUE(player.state.shop.owns(ProductId::gold_pack));
    EXPECT_EQ(player.state.settings->speed_pick, 1);
    EXPECT_EQ(player.state.purse->gold, 0);
    EXPECT_EQ(player.state.purse->shards, 0);
    EXPECT_EQ(player.state.lessons->tutorial_step, 0);

    player.state.settings.set(Switch::dark_theme, false);
    player.save();
    player.release_party();
    // Slot 2 held a game already; the new one takes its place, with the settings just saved in
    // slot 3.
    player.new_game(2);
    EXPECT_FALSE(player.state.settings.on(Switch::dark_theme)) << "of the game that was played last";

    // Slot 2 is the one being played, so deleting it has to stop the game as well; otherwise a
    // later save would bring the file back.
    player.delete_save(2);
    EXPECT_FALSE(player.is_running());
    EXPECT_FALSE(player.slots.has_save(2));
}

TEST_F(Saves, what_was_bought_holds_for_every_game_and_outlasts_them_all)
{
    Player player{files, clock, 1};
    clock.anchor(1.8e9);
    player.new_game(1);
    ASSERT_TRUE(player.save_game());
    player.release_party();
    player.new_game(2);
    player.state.shop.grant_purchase(ProductId::gold_pack);
    player.state.shop.grant_purchase(ProductId::artifacts_pack);
    player.state.looks.grant_skin(ClassId::bard);
    ASSERT_TRUE(player.state.season.activate_season_premium());
    // No save_game follows the purchases. One frame must be enough to put them where a game in
    // another slot finds them.
    player.frame(0.1);

    auto const has_all = [](GameState const& state) {
        return state.shop.owns(ProductId::gold_pack) && state.looks.skin_owned(ClassId::bard) &&
            state.season.season_premium() && state.well->artifacts_unlocked;
    };
    Player later{files, clock, 2};
    // Slot 1 was saved before anything was bought, so what it owns now can't come from its own
    // file.
    ASSERT_TRUE(later.load_game(1));
    EXPECT_TRUE(has_all(later.state));
    put("save_3.json", R"({"wave": 1, "purchases": ["no_ads"]})"); // of an older version, and never opened since
    // Slot 3 was written after this Player was built and is never loaded, so its purchase must be
    // picked up by the time the file is deleted. With all three saves gone, only what is kept
    // outside them remains.
    for (int const slot : {1, 2, 3})
        later.delete_save(slot);
    later.frame(0.1);

    Player last{files, clock, 3};
    last.new_game(3);
    EXPECT_TRUE(has_all(last.state));
    EXPECT_TRUE(last.state.shop.owns(ProductId::no_ads));
}

// A device's clocks, and a website that has its own or is none.
struct Day : Saves {
    static constexpr double EVENING = 1.8e9;
    static constexpr double HOUR = 3600;

    Day() { device.set(EVENING); }

    // Runs the game in steps of one second, as a program's main loop would. A gap in the device's
    // clocks is noticed before the frame and handled as a pause and a resume.
    void play(double seconds)
    {
        for (; seconds > 0; --seconds) {
            device.advance(1);
            if (player.has_slept()) {
                player.pause();
                player.resume();
            }
            player.frame(1);
        }
    }

    DeviceClock device;
    // Built on the device's clock above, unlike the clock of the base class, which these tests
    // leave alone.
    ServerClock time{device};
    Player player{files, time, 1};
    bool has_website = false;
    double website_time = EVENING;
    // Answers at once when the player asks for the time: with the website's if there is one, else
    // with the device's. Declared last, so it goes before the player and the values it reads.
    Connection const probe =
        player.clock_wanted.connect([this] { time.anchor(has_website ? website_time : device.unix_seconds()); });
};

TEST_F(Day, a_night_in_which_the_laptop_slept_is_paid)
{
    player.new_game(1);
    player.state.gambits.apply_suggested_gambits();
    play(5);
    std::string const yesterday = player.state.quests->daily.date;
    // Time passes without a frame, as when a laptop sleeps; the next play has to find the gap.
    device.advance(8 * HOUR);
    play(2);
    std::optional<OfflineReport> const report = player.state.time_away.take_pending_offline();
    ASSERT_TRUE(report);
    EXPECT_NEAR(report->seconds, 8 * HOUR, 5);
    // With the 8 hours before, this makes 28, more than a day, so the date has changed at whatever
    // hour the evening began.
    device.advance(20 * HOUR);
    play(2);
    EXPECT_NE(player.state.quests->daily.date, yesterday);
}

TEST_F(Day, a_device_clock_that_jumps_pays_nothing_where_a_website_knows_better)
{
    has_website = true;
    player.new_game(1);
    player.state.gambits.apply_suggested_gambits();
    play(5);
    for (double const jump : {9 * HOUR, -48 * HOUR, 400 * 24 * HOUR}) {
        device.set(device.unix_seconds() + jump);
        // To the website only a minute has passed since the evening, however far the device
        // jumped. The time must stay near that; the tolerance leaves room for the seconds played.
        website_time = EVENING + 60;
        play(5);
        EXPECT_FALSE(player.state.time_away.take_pending_offline()) << jump;
        EXPECT_NEAR(time.now(), EVENING + 60, 70) << jump;
    }
}

TEST_F(Day, a_save_of_eight_hours_ago_is_paid_at_once_without_a_website)
{
    player.new_game(1);
    player.state.gambits.apply_suggested_gambits();
    // No save_game is called: pausing alone has to write the game with its time.
    player.pause();
    device.advance(8 * HOUR);
    time.forget();
    Player morning{files, time, 2};
    // The fixture's own connection listens to the first player only, so the second needs one to
    // get its time.
    Connection const asks = morning.clock_wanted.connect([this] { time.anchor(device.unix_seconds()); });
    ASSERT_TRUE(morning.load_game(1));
    // The time was forgotten before loading, so the absence can be measured only once this frame
    // has asked for it and got it.
    morning.frame(1);
    std::optional<OfflineReport> const report = morning.state.time_away.take_pending_offline();
    ASSERT_TRUE(report);
    EXPECT_NEAR(report->seconds, 8 * HOUR, 5);
    EXPECT_GT(morning.state.purse->gold, 0);
}

TEST(SaveVersions, newer_is_told_part_by_part)
{
    // Parts are compared as numbers, so 10 is more than 9. Missing parts count as 0, which makes
    // 1.2 equal to 1.2.0 and an empty version lower than 0.9.
    EXPECT_GT(compare_versions("1.10", "1.9"), 0);
    EXPECT_EQ(compare_versions("1.2", "1.2.0"), 0);
    EXPECT_LT(compare_versions("", "0.9"), 0);
    EXPECT_FALSE(save_from_newer_game(Json::parse(R"({"version": 2})"), "1.0"));
    EXPECT_TRUE(save_from_newer_game(Json::parse(R"({"game_version": "1.1"})"), "1.0"));
    // A program that doesn't know its own version can't call a game's version newer.
    EXPECT_FALSE(save_from_newer_game(Json::parse(R"({"game_version": "1.1"})"), ""));
}

TEST_F(Saves, a_profile_gets_an_identity_and_keeps_it)
{
    put("player.json", R"({"name": "x", "music_volume": 3, "mail": [{"key": "site:1", "state": "waiting",
        "gift": {"shards": 4}, "title_en": "Hello"}], "pearl_debts": [{"key": "a", "pearls": -4}]})");
    Profile profile{files};
    profile.load_profile();
    EXPECT_EQ(profile->player_name, "") << "too short to be kept";
    // Values out of range are brought to the nearest limit: a volume of 3 becomes 1, and a debt of
    // -4 pearls becomes 0.
    EXPECT_EQ(profile->music_volume, 1);
    EXPECT_EQ(profile->player_id.text.size(), 36u);
    EXPECT_EQ(profile.mail.mail_gifts_waiting(), 1);
    EXPECT_EQ(profile.mail.debts().front().pearls, 0);

    // The file held no identity and nothing here saves the profile, so load_profile itself must
    // have written the one it made. Otherwise the second load would make another.
    Profile again{files};
    again.load_profile();
    EXPECT_EQ(again->player_id, profile->player_id);
    EXPECT_EQ(again->player_secret, profile->player_secret);
    EXPECT_EQ(Mailbox::letter_text(again.mail.letters().front(), LetterField::title), "Hello");
    // The file holds the player's secret, so other users of the machine get no rights to it.
    EXPECT_EQ(fs::status(folder / "player.json").permissions() & fs::perms::others_all, fs::perms::none);

    // Blanks are tidied before the length is judged: the second and the last name both have 20
    // characters as written, but the second shrinks to the 14 of "Élodie la Sage". Letters of any
    // alphabet will do, and a hyphen may not stand at either end.
    for (auto const& [name, is_good] : std::initializer_list<std::pair<char const*, bool>>{
             {"Al", false},
             {"  Élodie   la  Sage ", true},
             {"-Bram", false},
             {"Bram-", false},
             {"Иван_2", true},
             {"<b>Bram</b>", false},
             {"Un nom vraiment long", false}})
        EXPECT_EQ(player_name_error(name).empty(), is_good) << name;
}

} // namespace
