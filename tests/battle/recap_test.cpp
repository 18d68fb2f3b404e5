#include "battle/recap.h"

#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

TEST(Recap, sums_up_a_wave_and_leaves_out_what_did_not_happen)
{
    speak(LanguageId::fr);
    EXPECT_EQ(
        recap_text("Bilan vague", 7, {.healing = 1500, .damage_taken = 900}),
        "Bilan vague 7 : 1,5K soins · 900 dégâts subis");
    std::string const full = recap_text(
        "Bilan étage", 2, {.healing = 10, .damage_taken = 20, .best_crit = 30, .deaths = 1, .rescues = 2});
    EXPECT_NE(full.find("critique max 30 · 2 sauvetages · 1 à terre"), std::string::npos) << full;
}

TEST(Recap, names_a_new_record_only_when_it_is_one)
{
    speak(LanguageId::fr);
    struct Case {
        Grade letter;
        Grade previous;
        bool record;
    };
    for (Case const& each : {
             Case{Grade::A, Grade::B, true},
             Case{Grade::A, Grade::A, false},
             Case{Grade::B, Grade::S, false},
             Case{Grade::S, Grade::none, false}, // the first one
         }) {
        std::string const text = grade_text({.letter = each.letter, .score = 80, .previous = each.previous});
        EXPECT_EQ(text.find("nouveau record") != std::string::npos, each.record) << text;
    }
}

TEST(Recap, tells_who_fell_first_and_by_what)
{
    speak(LanguageId::fr);
    TestFight fight{{.heroes = {{}, {}}, .enemies = {1e9}}};
    EXPECT_EQ(first_fall_text(*fight), "");
    for (int hero : {0, 1}) {
        fight->heroes[hero].alive = false;
        fight->heroes[hero].fell_to = {.by = hero == 0 ? Text{"Poison"} : "Lave", .order = 2 - hero};
    }
    EXPECT_NE(first_fall_text(*fight).find("(Lave)"), std::string::npos) << first_fall_text(*fight);
}
