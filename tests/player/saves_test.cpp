#include "base/files.h"
#include "player/player.h"
#include "tests/base/test_folder.h"
#include "wire/identity.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

namespace fs = std::filesystem;

class Saves : public testing::Test {
protected:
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
    EXPECT_EQ(again.slots.used_slots(), std::vector{2});
    ASSERT_TRUE(again.load_game(2));
    EXPECT_EQ(again.state.purse->gold, 500);
    EXPECT_EQ(again.state.waves->best_wave_ever, 30);
    EXPECT_EQ(again.profile->player_id, player.profile->player_id);
}

// The program may be killed between any two steps of a write. What lies on the disk then is one of these.
TEST_F(Saves, a_kill_at_any_moment_leaves_the_old_game_or_the_new_one)
{
    struct Case {
        char const* name;
        std::vector<std::pair<char const*, char const*>> on_disk;
        double gold;
    };
    std::string_view constexpr OLD = R"({"gold": 1})";
    std::string_view constexpr NEW = R"({"gold": 2})";
    for (Case const& each : {
             Case{"half a copy", {{"save.json", OLD.data()}, {"save.json.tmp", R"({"go)"}}, 1},
             Case{"a whole copy", {{"save.json", OLD.data()}, {"save.json.tmp", NEW.data()}}, 1},
             Case{"the old one moved aside", {{"save.json.bak", OLD.data()}, {"save.json.tmp", NEW.data()}}, 2},
             Case{"the new one in place", {{"save.json.bak", OLD.data()}, {"save.json", NEW.data()}}, 2},
             Case{"an empty file after a power cut", {{"save.json.bak", OLD.data()}, {"save.json", ""}}, 1},
         }) {
        SCOPED_TRACE(each.name);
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
    player.frame(60);
    EXPECT_FALSE(player.save_game()) << "the game of slot 3 must not land in slot 1";
    EXPECT_EQ(read_file(files.path("save.json")), newer);

    EXPECT_TRUE(player.slots.save_unreadable(2));
    EXPECT_FALSE(player.load_game(2));
    EXPECT_EQ(read_file(files.path("save_2.json")), "no game at all");
}

TEST_F(Saves, a_new_game_borrows_what_belongs_to_the_player)
{
    put("save.json", R"({"gold": 900, "purchases": ["gold_pack"], "speed_pick": 1, "shards": 40})");
    Player player{files, clock, 1};
    player.new_game(3);
    EXPECT_TRUE(player.state.shop.owns(ProductId::gold_pack));
    EXPECT_EQ(player.state.settings->speed_pick, 1);
    EXPECT_EQ(player.state.purse->gold, 0);
    EXPECT_EQ(player.state.purse->shards, 0);
    EXPECT_EQ(player.state.lessons->tutorial_step, 0);

    player.delete_save(3);
    EXPECT_FALSE(player.is_running());
    EXPECT_FALSE(player.slots.has_save(3));
}

TEST(SaveVersions, newer_is_told_part_by_part)
{
    EXPECT_GT(compare_versions("1.10", "1.9"), 0);
    EXPECT_EQ(compare_versions("1.2", "1.2.0"), 0);
    EXPECT_LT(compare_versions("", "0.9"), 0);
    EXPECT_FALSE(save_from_newer_game(Json::parse(R"({"version": 2})"), "1.0"));
    EXPECT_TRUE(save_from_newer_game(Json::parse(R"({"game_version": "1.1"})"), "1.0"));
    EXPECT_FALSE(save_from_newer_game(Json::parse(R"({"game_version": "1.1"})"), ""));
}

TEST_F(Saves, a_profile_gets_an_identity_and_keeps_it)
{
    put("player.json", R"({"name": "x", "music_volume": 3, "mail": [{"key": "site:1", "state": "waiting",
        "gift": {"shards": 4}, "title_en": "Hello"}], "pearl_debts": [{"key": "a", "pearls": -4}]})");
    Profile profile{files};
    profile.load_profile();
    EXPECT_EQ(profile->player_name, "") << "too short to be kept";
    EXPECT_EQ(profile->music_volume, 1);
    EXPECT_EQ(profile->player_id.size(), 36u);
    EXPECT_EQ(profile.mail.mail_gifts_waiting(), 1);
    EXPECT_EQ(profile.mail.debts().front().pearls, 0);

    Profile again{files};
    again.load_profile();
    EXPECT_EQ(again->player_id, profile->player_id);
    EXPECT_EQ(again->player_secret, profile->player_secret);
    EXPECT_EQ(Mailbox::letter_text(again.mail.letters().front(), LetterField::title), "Hello");
    EXPECT_EQ(fs::status(folder / "player.json").permissions() & fs::perms::others_all, fs::perms::none);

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
