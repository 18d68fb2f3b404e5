/*
 * Checks that a save survives refused writes, a full disk, a power cut and a killed program. A
 * write goes to a .tmp copy, the old file steps aside as .bak, and the copy takes its name;
 * reading a record goes through the same three names. Each test works in a folder of its own, and
 * a replaced fsync lets one of them look at the file at the moment its folder is synced.
 */
#include "base/files.h"

#include "base/lock_file.h"
#include "tests/base/full_disk.h"
#include "tests/base/test_folder.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// What a power cut leaves of a file is what its folder said when that was last brought to the disk.
std::string watched_file;
// Set by the fsync below at each sync of a folder, so it holds what the last such sync found.
std::string after_power_cut;

} // namespace

// Defined in the program itself, this one is linked before the C library's, so the code under test
// calls it without knowing.
extern "C" int fsync(int file) // instead of the system's
{
    std::error_code error;
    // The entry under /proc/self/fd is a link to whatever the descriptor has open, and
    // is_directory follows it.
    if (std::filesystem::is_directory("/proc/self/fd/" + std::to_string(file), error))
        after_power_cut = read_file(watched_file);
    return static_cast<int>(syscall(SYS_fsync, file));
}

namespace {

class Files : public testing::Test {
protected:
    // Comes first because the two paths below are built from it.
    TestFolder const own_;
    std::string const folder_ = own_.path() + "/";
    std::string const save_ = folder_ + "save.json";
};

} // namespace

TEST_F(Files, each_write_keeps_the_one_before)
{
    EXPECT_TRUE(replace_file(save_, R"({"name":"Maëlle"})"));
    // The first write had nothing to set aside.
    EXPECT_FALSE(file_exists(save_ + ".bak"));
    EXPECT_TRUE(replace_file(save_, R"({"name":"Léo"})"));
    EXPECT_TRUE(replace_file(save_, R"({"name":"Nyx"})"));
    EXPECT_EQ(read_file(save_), R"({"name":"Nyx"})");
    EXPECT_EQ(read_file(save_ + ".bak"), R"({"name":"Léo"})");
    EXPECT_FALSE(file_exists(save_ + ".tmp"));
}

TEST_F(Files, a_refused_write_leaves_the_old_file)
{
    store_file(save_, "{}");
    std::filesystem::create_directory(save_ + ".tmp"); // so that no copy can be written
    EXPECT_FALSE(replace_file(save_, "new"));
    EXPECT_EQ(read_file(save_), "{}");

    std::filesystem::remove(save_ + ".tmp");
    // A rename cannot replace a folder that has something in it.
    std::filesystem::create_directories(save_ + ".bak/full"); // so that the old file cannot step aside
    EXPECT_FALSE(replace_file(save_, "new"));
    EXPECT_EQ(read_file(save_), "{}");
    // The new text was already written when the old file could not move, and it stays in the copy.
    EXPECT_EQ(read_file(save_ + ".tmp"), "new");

    if (std::filesystem::exists("/dev/full")) {
        EXPECT_FALSE(store_file("/dev/full", "no room"));
    }
}

TEST_F(Files, a_full_disk_keeps_the_old_file)
{
    // Longer than the 200 bytes FullDisk leaves, while "{}" fits.
    std::string const large(1000, 'x');
    ASSERT_TRUE(replace_file(save_, "{}"));
    {
        FullDisk const full;
        EXPECT_FALSE(replace_file(save_, large));
    }
    EXPECT_EQ(read_file(save_), "{}");
    EXPECT_FALSE(file_exists(save_ + ".tmp")) << "half a copy only takes room";
    EXPECT_TRUE(replace_file(save_, large));
}

TEST_F(Files, what_was_reported_as_written_outlasts_a_power_cut)
{
    watched_file = save_;
    for (std::string const text : {"first", "second", "third"}) {
        ASSERT_TRUE(replace_file(save_, text));
        // A folder synced before the last rename, or not at all, would still show the text of the
        // round before.
        EXPECT_EQ(after_power_cut, text);
    }
}

TEST_F(Files, a_lock_ends_with_its_program_even_when_that_is_killed)
{
    std::string const path = folder_ + "lock";
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    pid_t const other = fork();
    if (other == 0) {
        // The child holds the lock and sleeps in pause, so only the kill ends it and no destructor
        // gives the lock back.
        LockFile const lock{path};
        char const taken = lock.take() ? 'y' : 'n';
        if (write(ready[1], &taken, 1) == 1)
            pause();
        _exit(0);
    }
    char taken = 0;
    // Waits until the child has tried the lock; otherwise this program might take it first.
    ASSERT_EQ(read(ready[0], &taken, 1), 1);
    EXPECT_EQ(taken, 'y');
    LockFile const lock{path};
    EXPECT_FALSE(lock.take());
    kill(other, SIGKILL);
    // Once the child has been waited for, its files are closed and the lock is free.
    waitpid(other, nullptr, 0);
    EXPECT_TRUE(lock.take());
}

TEST_F(Files, a_record_comes_back_from_its_copies)
{
    struct Case {
        char const* file; // null: missing
        char const* copy;
        char const* backup;
        double read; // the "n" of the record; 0: nothing was found
    };
    constexpr Case CASES[] = {
        {R"({"n":1})", R"({"n":2})", R"({"n":3})", 1}, // a whole file needs no copy
        {nullptr, R"({"n":2})", R"({"n":3})", 2},      // stopped between the two renames
        {R"({"n":1)", R"({"n":2)", R"({"n":3})", 3},   // stopped while the copy was written
        {"[]", nullptr, R"({"n":3})", 3},              // a list is no record
        {"[]", "", "null", 0},
        {nullptr, nullptr, nullptr, 0},
    };
    for (Case const& c : CASES) {
        // Clears what the case before left, .broken too, which is erased on its own.
        erase_record(save_);
        erase_file(save_ + ".broken");
        for (auto const& [text, end] : {std::pair{c.file, ""}, {c.copy, ".tmp"}, {c.backup, ".bak"}})
            if (text)
                store_file(save_ + end, text);

        Json const record = read_record(save_);
        EXPECT_EQ(record.is(Json::Kind::object), c.read != 0);
        if (Json const* const number = record.find("n")) {
            EXPECT_EQ(number->number, c.read);
        }
        // Copies carry 2 or 3, so a number above 1 did not come from the file itself. What was in
        // its place is then kept as .broken.
        bool const replaced = c.read > 1;
        EXPECT_EQ(read_file(save_ + ".broken"), replaced && c.file ? c.file : "");
        if (c.read == 0 && c.file) {
            EXPECT_EQ(read_file(save_), c.file); // nothing better was there: it stays for whoever can mend it
        }
    }
}

TEST_F(Files, an_erased_record_does_not_come_back)
{
    // The second write makes a .bak, which must go as well.
    replace_file(save_, "{}");
    replace_file(save_, "{}");
    erase_record(save_);
    EXPECT_TRUE(read_record(save_).is(Json::Kind::nothing));
    EXPECT_TRUE(std::filesystem::is_empty(folder_));
}

TEST_F(Files, only_their_owner_reads_them)
{
    replace_file(save_, "{}");
    auto const rights = std::filesystem::status(save_).permissions();
    EXPECT_EQ(
        rights & (std::filesystem::perms::group_all | std::filesystem::perms::others_all),
        std::filesystem::perms::none);
}
