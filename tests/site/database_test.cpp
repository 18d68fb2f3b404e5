// What players have on the website outlives its versions. The folder `older` holds databases as older ones wrote
// them.
#include "base/files.h"
#include "site/recovery.h"
#include "tests/site/test_site.h"
#include "wire/board.h"
#include "wire/friends.h"
#include "wire/guild.h"
#include "wire/saves.h"

#include <filesystem>

namespace {

// Stands on a database rebuilt from one of the dumps in `older`. The files have to be in place
// before open(), because opening is what brings them to today's version.
struct OlderSite : TestSite {
    explicit OlderSite(std::string const& version)
    {
        put_back(version);
        now += 3600; // two days after what they tell
        open();
    }
    void put_back(std::string const& version)
    {
        // The site lets go of its connection first. A log or shared-memory file left over from the
        // old database would otherwise be taken by SQLite for part of the new one, so all three
        // files go.
        site.reset();
        for (char const* part : {"", "-wal", "-shm"})
            erase_file(file + part);
        // The connection is a temporary, closed at the end of this statement, before a site opens
        // the same file.
        SQLite::Database{file, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE}.exec(
            read_file("tests/site/older/" + version + ".sql"));
    }
    template <class Answer>
    Answer see(std::string const& path)
    {
        // Every look comes from one player, with the secret under which the damaged tests post as
        // Zoé, and with an account's code too, so guild, friends and saves can all be asked for
        // through here.
        return look<Answer>({.secret = std::string(64, 'b'), .code = "WSFHH88M8UWS"}, path);
    }
};

} // namespace

TEST(OlderDatabase, keeps_players_and_their_guild)
{
    for (char const* const version : {"first", "second"}) {
        SCOPED_TRACE(version);
        OlderSite older{version};
        // The constructor has opened it already, so this opening meets a database that has been
        // converted and must leave it as it is.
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
        // Raid 2 is still open and has no result, so it stands in `raid`, while the one that was
        // won is in the list.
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

TEST(OlderDatabase, loses_only_a_text_that_damage_has_spoilt)
{
    // One site serves both rounds: put_back() closes it and replaces its database each time.
    OlderSite older{"first"};
    // A lone brace is JSON that breaks off. The rows that hold it must stay, which is why members
    // and raids are counted below.
    for (auto const& [version, damage] :
         {std::pair{"first", "UPDATE raids SET result = '{' WHERE result NOT NULL"},
          std::pair{"second", "UPDATE players SET shown = '{'"}}) {
        older.put_back(version);
        older.write(damage);
        older.open();
        GuildState const state = older.see<GuildState>("/api/guild");
        EXPECT_EQ(state.members.size(), 2u);
        EXPECT_EQ(state.raids.size(), 1u);
    }
}

TEST(OlderDatabase, gives_no_number_twice)
{
    OlderSite older{"second"};
    // The version is set back so that opening takes the database for an older one, now without any
    // raid.
    SQLite::Database{older.file, SQLite::OPEN_READWRITE}.exec("DELETE FROM raids; PRAGMA user_version = 1");
    older.open();
    // SQLite remembers the last row number for each connection, so the insert and the question
    // both go through `data`.
    SQLite::Database data{older.file, SQLite::OPEN_READWRITE};
    data.exec("INSERT INTO raids (guild, level, base, opened_at) VALUES (1, 1, 1, 0)");
    // Raids 1 and 2 were given before. An empty table that counted from its rows would begin again
    // at 1.
    EXPECT_EQ(data.getLastInsertRowid(), 3);
}

TEST(OlderDatabase, keeps_what_the_team_has_added)
{
    OlderSite older{"second"};
    // The names hold a space, an apostrophe and a keyword of SQL, so whatever writes them again
    // has to quote them. The first note goes in before the trigger exists and changes no title.
    older.write(R"(CREATE TABLE "Zoé's notes" ("order", player REFERENCES players);
                   INSERT INTO "Zoé's notes" ("order") VALUES ('first');
                   CREATE INDEX "Zoé's index" ON "Zoé's notes" ("order");
                   CREATE TRIGGER noted AFTER INSERT ON "Zoé's notes" BEGIN UPDATE players SET title = new."order"; END;
                   CREATE VIEW busy AS SELECT name, title FROM players WHERE waves > 800;
                   DROP TRIGGER member_goes; -- today's version makes one of this name
                   CREATE TRIGGER member_goes AFTER DELETE ON "Zoé's notes" BEGIN SELECT 1; END;
                   PRAGMA user_version = 1)");
    older.open();
    // INDEXED BY fails where the index is missing, so this one read proves both the row and its
    // index.
    EXPECT_EQ(older.read(R"(SELECT "order" FROM "Zoé's notes" INDEXED BY "Zoé's index")"), "first");
    // Renaming a table in SQLite can change the references to it as well; this one must still name
    // `players`.
    EXPECT_EQ(older.read(R"(SELECT "table" FROM pragma_foreign_key_list('Zoé''s notes'))"), "players");
    older.write(R"(INSERT INTO "Zoé's notes" ("order") VALUES ('second'))");
    // The insert above has fired the trigger, which gives every player the title `second`; the
    // view shows Zoé, who has more than 800 waves.
    EXPECT_EQ(older.read("SELECT name || title FROM busy"), "Zoésecond");
}

TEST(OlderDatabase, is_left_alone_when_it_is_newer)
{
    OlderSite older{"second"};
    // A column that today's version does not know tells that the database is newer, whatever its
    // number claims. Opening must then throw before it changes anything.
    older.write("ALTER TABLE guilds ADD COLUMN banner TEXT DEFAULT 'red'");
    for (std::string const version : {"1", "0"}) { // 0: a dump was read back, without its version
        older.write("PRAGMA user_version = " + version);
        EXPECT_THROW(older.open(), std::exception);
        EXPECT_EQ(older.read("SELECT banner FROM guilds"), "red");
    }
}

namespace {

// Must equal the page size of the database files, since page numbers are turned into places in the
// file with it.
constexpr std::size_t PAGE = 4096;

// Overwrites the whole page around `place`: 5000 / 4096 is 1, so bytes 4096 to 8191 go. The length
// stays the same. A text that was not found gives npos, for which replace throws.
void spoil(std::string& bytes, std::size_t place)
{
    bytes.replace(place / PAGE * PAGE, PAGE, std::string(PAGE, 'x'));
}

struct DamagedSite : OlderSite {
    DamagedSite() : OlderSite{"second"} {}

    // Closes the site, harms the bytes of its file, recovers what is left into a new file and
    // opens that one in its place. It can be called again on what it has recovered.
    void damage(std::function<void(std::string& bytes)> const& harm)
    {
        site.reset();
        // Leaving the write-ahead log moves its content into the main file, which SQLite does only
        // while nobody else is connected.
        SQLite::Database{file, SQLite::OPEN_READWRITE}.exec("PRAGMA journal_mode = DELETE"); // all in one file
        std::string bytes = read_file(file);
        harm(bytes);
        // A failed ASSERT leaves this method alone; the test that called it goes on.
        ASSERT_TRUE(store_file(file, bytes));
        // Proves that the harm is one that opening notices; otherwise the recovery would be tested
        // on a sound file.
        EXPECT_THROW(Database{file}, SQLite::Exception);
        recover(file, file + ".new");
        std::filesystem::rename(file + ".new", file);
        open();
        EXPECT_EQ(read("SELECT count(*) FROM pragma_foreign_key_check"), "0");
    }
    void lose(std::string const& table) // it has one page
    {
        put_back("second"); // a new version may be the first to see the damage
        // SQLite counts pages from 1, so page 5 begins at byte 4 * 4096 = 16384. For a table of
        // one page, the root holds all its rows.
        std::size_t const page = std::stoul(read("SELECT rootpage FROM sqlite_master WHERE name = '" + table + "'"));
        damage([page](std::string& bytes) { spoil(bytes, (page - 1) * PAGE); });
    }
};

} // namespace

TEST(DamagedDatabase, keeps_what_refers_to_the_lost_page)
{
    Asks const zoe{.secret = std::string(64, 'b')};
    for (std::string const table : {"friendships", "players", "guilds", "members", "fighters", "raids", "accounts"}) {
        SCOPED_TRACE(table);
        DamagedSite site;
        site.lose(table);
        // With the members' page lost Zoé belongs to no guild, so she joins again and is then its
        // one member and leader.
        if (table == "members")
            site.post(zoe, "/api/guilds/join", R"({"player_name":"Zoé","guild":1})");
        GuildState const state = site.see<GuildState>("/api/guild?name=Zo%C3%A9&healer_class=priest");
        ASSERT_TRUE(state.guild);
        EXPECT_EQ(state.guild->leader, "Zoé");
        // Compares two truths: the name is the old one in every round but that of the guilds,
        // where it must be another.
        EXPECT_EQ(state.guild->name == "Les Veilleurs", table != "guilds") << state.guild->name;
        EXPECT_EQ(state.members.size(), table == "members" ? 1u : 2u);
        EXPECT_EQ(state.fighters.size(), 4u);
        EXPECT_EQ(site.see<OnlineSaves>("/api/cloud/saves").slots.at(0).revision, 2);
        EXPECT_EQ(site.see<FriendList>("/api/friends").friends.size(), table == "friendships" ? 0u : 1u);
        EXPECT_EQ(site.read("SELECT count(*) FROM duos WHERE best"), "1"); // which the older one did not note
        EXPECT_EQ(site.read("SELECT seq FROM sqlite_sequence WHERE name = 'raids'"), "2"); // given once
    }
}

TEST(DamagedDatabase, keeps_the_rows_on_all_other_pages)
{
    DamagedSite site;
    // A thousand partings fill many pages. substr from the ninth letter takes the number, so
    // `parting 1000` gets report 1001000.
    site.write("WITH RECURSIVE n (i) AS (SELECT 1000 UNION ALL SELECT i + 1 FROM n WHERE i < 1999) "
               "INSERT INTO partings SELECT 'parting ' || i, 1, 0, 0 FROM n; "
               "INSERT INTO chat_reports SELECT 1e6 + substr(player, 9), 'report after ' || player, 0 FROM partings; "
               "CREATE TABLE \"Zoé's notes\" (\"order\"); INSERT INTO \"Zoé's notes\" VALUES ('first')");
    site.damage([](std::string& bytes) {
        for (std::string const lost : {"report after parting 1000", "report after parting 1800"})
            spoil(bytes, bytes.find(lost));
    });
    site.damage([](std::string& bytes) {
        spoil(bytes, bytes.find("parting 1500"));
        // The twenty bytes begin eight before the text, so they reach into the row's header, where
        // SQLite reads bytes of 0xff as part of a very large number.
        bytes.replace(bytes.find("report after parting 1600") - 8, 20, 20, '\xff'); // its row claims to be huge
    });
    for (std::string const table : {"partings", "chat_reports"}) {
        int const left = std::stoi(site.read("SELECT count(*) FROM " + table));
        // Fewer than 1000 shows that the damage has struck this table, more than 700 that the
        // other pages were kept.
        EXPECT_TRUE(left > 700 && left < 1000) << left << " of " << table;
    }
    EXPECT_EQ(site.read("SELECT \"order\" FROM \"Zoé's notes\""), "first");
}

TEST(DamagedDatabase, comes_back_where_an_index_alone_is_wrong)
{
    DamagedSite site;
    std::size_t const page =
        std::stoul(site.read("SELECT rootpage FROM sqlite_master WHERE name = 'players_by_name'"));
    // The search begins at the index's own page, so the key there becomes `yoé` while the table
    // keeps `zoé`.
    site.damage([page](std::string& bytes) { bytes[bytes.find("zoé", (page - 1) * PAGE)] = 'y'; });
    // Asking through the index finds her only if it was built anew; without INDEXED BY the table
    // could answer and hide the fault.
    EXPECT_EQ(site.read("SELECT name FROM players INDEXED BY players_by_name WHERE name_key = 'zoé'"), "Zoé");
}

TEST(DamagedDatabase, leaves_behind_only_what_no_longer_fits)
{
    DamagedSite site;
    // The member refers to a player and a guild that do not exist, so she must not come along:
    // damage() expects no broken reference afterwards.
    site.write("INSERT INTO members (player, guild, role, joined_on) VALUES ('a player', 'a guild', 'member', ''); "
               "INSERT INTO upgrades VALUES (1, 'hall', 1)");
    site.damage([](std::string& bytes) {
        // Six letters after the start of the match stands the `l`, so the column is now called
        // `xevel`.
        bytes[bytes.find("TEXT, level") + 6] = 'x'; // the column's name
        bytes.resize(bytes.size() - PAGE);
    });
    EXPECT_EQ(site.see<GuildState>("/api/guild").members.size(), 2u);
}

TEST(DamagedDatabase, keeps_the_rest_where_its_end_or_what_makes_a_table_is_lost)
{
    DamagedSite site;
    site.damage([](std::string& bytes) { bytes.resize(bytes.size() - PAGE); });
    // Twelve letters are `CREATE TABLE`, without which the entry makes no table. This harms what
    // the first recovery has written, so each loss is met by itself.
    site.damage([](std::string& bytes) { bytes.replace(bytes.find("CREATE TABLE upgrades"), 12, 12, 'x'); });
    GuildState const state = site.see<GuildState>("/api/guild");
    ASSERT_TRUE(state.guild);
    EXPECT_EQ(state.guild->leader, "Zoé");
}
