/*
 * Checks the lines that sum up a wave or floor, its grade and the first fall, each built as plain
 * text from a few figures. The words are French, so each test first sets the language that the
 * whole program shares.
 */
#include "battle/recap.h"

#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

TEST(Recap, sums_up_a_wave_and_leaves_out_what_did_not_happen)
{
    speak(LanguageId::fr);
    // Figures left at zero bring no words of their own, so there is nothing about crits, rescues
    // or falls.
    EXPECT_EQ(
        recap_text("Bilan vague", 7, {.healing = 1500, .damage_taken = 900}),
        "Bilan vague 7 : 1,5K soins · 900 dégâts subis");
    std::string const full =
        recap_text("Bilan étage", 2, {.healing = 10, .damage_taken = 20, .best_crit = 30, .deaths = 1, .rescues = 2});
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
    // A record needs an earlier grade and a better one now; the same grade again does not count.
    for (Case const& each : {
             Case{Grade::A, Grade::B, true}, Case{Grade::A, Grade::A, false}, Case{Grade::B, Grade::S, false},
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
    EXPECT_EQ(first_fall_text(*fight, "Elena"), "");
    HeroUnit& healer = *fight.healer(0).unit;
    fight.hero(0).alive = healer.alive = false;
    // The order of falling decides, not the place in the party: the healer has 1 and the hero 2.
    // An empty name is replaced by "Vous".
    fight.hero(0).fell_to = {.by = "Poison", .order = 2};
    healer.fell_to = {.by = "Lave", .order = 1};
    EXPECT_EQ(first_fall_text(*fight, "Elena"), "Première chute : Elena (Lave)");
    EXPECT_EQ(first_fall_text(*fight, ""), "Première chute : Vous (Lave)");
}
