// What players have on the website outlives its versions. The folder `older` holds databases as older ones wrote
// them.
#include "base/files.h"
#include "tests/site/test_site.h"
#include "wire/board.h"
#include "wire/friends.h"
#include "wire/guild.h"
#include "wire/saves.h"

namespace {

struct OlderSite : TestSite {
    explicit OlderSite(std::string const& version)
    {
        put_back(version);
        now += 3600; // two days after what they tell
        open();
    }
    void put_back(std::string const& version)
    {
        site.reset();
        for (char const* part : {"", "-wal", "-shm"})
            erase_file(file + part);
        SQLite::Database{file, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE}.exec(
            read_file("tests/site/older/" + version + ".sql"));
    }
    template <class Answer>
    Answer see(std::string const& path)
    {
        return look<Answer>({.secret = std::string(64, 'b'), .code = "WSFHH88M8UWS"}, path);
    }
};

} // namespace

TEST(OlderDatabase, keeps_players_and_their_guild)
{
    for (char const* const version : {"first", "second"}) {
        SCOPED_TRACE(version);
        OlderSite older{version};
        older.open(); // once is enough
        GuildState const state = older.see<GuildState>("/api/guild");
        ASSERT_TRUE(state.guild);
        EXPECT_EQ(state.guild->name, "Les Veilleurs");
        EXPECT_EQ(state.guild->leader, "Zoé");
        EXPECT_EQ(state.guild->code.size(), 6u);
        EXPECT_EQ(state.members.size(), 2u);
        EXPECT_TRUE(state.me.can_check_in);
        EXPECT_EQ(state.fighters.size(), 4u);
        ASSERT_EQ(state.raids.size(), 1u);
        EXPECT_TRUE(state.raids[0].won);
        ASSERT_TRUE(state.raid);
        EXPECT_EQ(state.raid->id, 2);
        EXPECT_FALSE(state.raid->result);
        Board const board = older.see<Board>("/api/progress");
        ASSERT_TRUE(board.ranking(ProgressTab::waves).me);
        EXPECT_EQ(board.ranking(ProgressTab::waves).me->waves, 900);
    }
}

TEST(OlderDatabase, keeps_codes_saves_friends_and_what_is_due)
{
    OlderSite older{"second"};
    OnlineSaves const saves = older.see<OnlineSaves>("/api/cloud/saves");
    ASSERT_EQ(saves.slots.size(), 1u);
    EXPECT_EQ(saves.slots[0].revision, 2);
    FriendList const list = older.see<FriendList>("/api/friends");
    ASSERT_EQ(list.friends.size(), 1u);
    EXPECT_EQ(list.friends[0].bond->points, 1);
    EXPECT_EQ(list.gifts.waiting, 1);
    EXPECT_EQ(list.duo->due->count, 1);
    EXPECT_EQ(older.see<GuildState>("/api/guild").fighter(1)->level, 2);
    PlayerProfile const zoe = older.see<PlayerProfile>("/api/players/74f56efba6c7eb8f");
    EXPECT_EQ(zoe.best_wave_rank, 1);
    EXPECT_EQ(zoe.stats.find("kills")->number, 7);
}

TEST(OlderDatabase, gives_no_number_twice)
{
    OlderSite older{"second"};
    SQLite::Database{older.file, SQLite::OPEN_READWRITE}.exec("DELETE FROM raids; PRAGMA user_version = 1");
    older.open();
    SQLite::Database data{older.file, SQLite::OPEN_READWRITE};
    data.exec("INSERT INTO raids (guild, level, base, opened_at) VALUES (1, 1, 1, 0)");
    EXPECT_EQ(data.getLastInsertRowid(), 3);
}

TEST(OlderDatabase, keeps_what_the_team_has_added)
{
    OlderSite older{"second"};
    older.write("CREATE TABLE notes (text); INSERT INTO notes VALUES ('Zoé wrote'); PRAGMA user_version = 1");
    older.open();
    EXPECT_EQ(older.read("SELECT text FROM notes"), "Zoé wrote");
}

TEST(OlderDatabase, is_left_alone_when_it_is_newer)
{
    OlderSite older{"second"};
    SQLite::Database data{older.file, SQLite::OPEN_READWRITE};
    data.exec("ALTER TABLE guilds ADD COLUMN banner TEXT DEFAULT 'red'; PRAGMA user_version = 1");
    EXPECT_THROW(older.open(), std::exception);
    EXPECT_EQ(data.execAndGet("SELECT banner FROM guilds").getString(), "red");
}

TEST(DamagedDatabase, gives_back_what_still_reads)
{
    for (bool const is_older : {false, true}) { // a new version may be the first to see the damage
        SCOPED_TRACE(is_older);
        OlderSite site{"second"};
        is_older ? site.put_back("second") : site.site.reset();
        int page = 0;
        {
            SQLite::Database data{site.file, SQLite::OPEN_READWRITE};
            page = data.execAndGet("SELECT rootpage FROM sqlite_master WHERE name = 'friendships'").getInt();
            data.exec("PRAGMA journal_mode = DELETE");
        }
        std::string bytes = read_file(site.file);
        constexpr std::size_t PAGE = 4096;
        bytes.replace(static_cast<std::size_t>(page - 1) * PAGE, PAGE, std::string(PAGE, 'x'));
        std::string const damaged = site.file + ".old";
        ASSERT_TRUE(store_file(damaged, bytes));
        EXPECT_THROW(Database{damaged}, SQLite::Exception);
        for (char const* part : {"", "-wal", "-shm"})
            erase_file(site.file + part);
        Database{site.file}.bring_back(damaged);
        site.open();
        EXPECT_TRUE(site.see<GuildState>("/api/guild").guild);
        EXPECT_TRUE(site.see<FriendList>("/api/friends").friends.empty());
        EXPECT_EQ(site.read("SELECT count(*) FROM duos WHERE best"), "1"); // which the older one did not note
    }
}
