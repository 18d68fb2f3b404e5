/*
 * Checks how user files are stored and who may store them. A closed gate stops writes, a chosen
 * language outlives a restart while the device's is only followed, the command line tells a test
 * run, and a lock decides between tabs. The spoken language and LC_ALL belong to the whole
 * process, so the tests have to put them back.
 */
#include "foundations/user_files.h"

#include "base/files.h"
#include "foundations/language_choice.h"
#include "tests/base/test_folder.h"

#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

namespace {

class UserFolder : public testing::Test {
protected:
    // The spoken language is shared with the tests that follow, so it goes back to French.
    ~UserFolder() override { speak(LanguageId::fr); }

    TestFolder const folder_;
    // No test makes "deeper" itself, so the first write has to.
    UserFiles files_{folder_.path() + "/deeper"};
};

bool is_test(std::initializer_list<char const*> arguments)
{
    return is_test_run({arguments.begin(), arguments.size()});
}

} // namespace

TEST_F(UserFolder, nothing_is_written_behind_a_closed_gate)
{
    EXPECT_TRUE(files_.write("save.json", "{}"));
    files_.gate.open = false;
    // Neither an existing file nor a new one gets past the gate, and the old content stays whole.
    EXPECT_FALSE(files_.write("save.json", "[]"));
    EXPECT_FALSE(files_.write("save_2.json", "{}"));
    EXPECT_EQ(read_file(files_.path("save.json")), "{}");
    EXPECT_FALSE(file_exists(files_.path("save_2.json")));
}

TEST_F(UserFolder, the_language_is_remembered_when_it_was_chosen)
{
    std::string const catalogues = folder_.path();
    store_file(catalogues + "/en.json", R"({"Or": "Gold", "Soin": "Heal"})");
    // "Or" is a number here, not a text, so its translation has to come from the English
    // catalogue: "Gold".
    store_file(catalogues + "/de.json", R"({"Soin": "Heilung", "Or": 5})");
    setenv("LC_ALL", "de_AT.UTF-8", 1);

    LanguageChoice{catalogues, files_}.start();
    EXPECT_EQ(spoken_language(), LanguageId::de); // the device's
    EXPECT_EQ(translate("Soin"), "Heilung");
    EXPECT_EQ(translate("Or"), "Gold");
    EXPECT_FALSE(file_exists(files_.path("language.json")));

    LanguageChoice choice{catalogues, files_};
    choice.set_language(LanguageId::es, true);
    // Without the true this choice isn't stored, so start() goes back to Spanish.
    choice.set_language(LanguageId::ru);
    choice.start();
    EXPECT_EQ(spoken_language(), LanguageId::es);
    // No language is called "it"; the choice is stored as "en".
    choice.set_language(from_text<LanguageId>("it"), true);
    EXPECT_EQ(read_file(files_.path("language.json")), R"({"language":"en"})");

    // An empty file, a list, an unknown language and a list in place of a name: each makes start()
    // follow the device again, here German.
    for (char const* damaged : {"", "[\"es\"]", R"({"language":"it"})", R"({"language":["es"]})"}) {
        erase_record(files_.path("language.json"));
        store_file(files_.path("language.json"), damaged);
        choice.start();
        EXPECT_EQ(spoken_language(), LanguageId::de) << damaged;
    }

    setenv("LC_ALL", "C", 1);
    EXPECT_EQ(device_language(), LanguageId::en);
    unsetenv("LC_ALL");
}

TEST(UserFolderChoice, test_scripts_get_a_folder_of_their_own)
{
    // A folder called exactly "tests" must be in the path after the first -s or --script, with
    // either kind of slash. "mytests" doesn't count, nor does the program's own name.
    EXPECT_TRUE(is_test({"game", "-s", "tests/fight.script"}));
    EXPECT_TRUE(is_test({"game", "--script", "res://tests/fight.script"}));
    EXPECT_TRUE(is_test({"game", "-s", "C:\\game\\tests\\fight.script"}));
    EXPECT_TRUE(is_test({"game", "--script", "raid.script", "-s", "a/tests/b"}));
    EXPECT_FALSE(is_test({"game", "-s", "server/raid.script"}));
    EXPECT_FALSE(is_test({"game", "-s", "mytests/raid.script"}));
    EXPECT_FALSE(is_test({"game", "-s", "raid.script", "-s", "tests/b"})); // the first one counts
    EXPECT_FALSE(is_test({"tests/", "--script"}));
}

TEST(WriteGate, follows_the_lock_between_tabs)
{
    using Owner = WriteGate::Owner;
    struct Case {
        char const* lock;
        Owner owner;
        bool writes;
    };
    DeviceClock device;
    device.set(0);
    WriteGate gate;
    char const* lock = "";
    // Holds lock by reference, so each assignment in the loop changes what the page answers.
    gate.page = [&lock](char const*) { return lock; };
    for (Case const& each :
         {Case{"", Owner::here, true}, Case{"held", Owner::here, true}, Case{"busy", Owner::other_tab, false},
          Case{"taken", Owner::later_tab, false}, Case{"pending", Owner::nobody_yet, false}}) {
        lock = each.lock;
        EXPECT_EQ(gate.owner(), each.owner) << lock;
        EXPECT_EQ(gate.allowed(device), each.writes) << lock;
    }
    // The last case left the lock at "pending". That forbids writing at time 0, but not for ever:
    // by 3 the gate opens.
    device.advance(3); // and it still has not answered
    EXPECT_TRUE(gate.allowed(device));
}
