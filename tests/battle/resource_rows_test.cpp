/*
 * Checks the line about what currently runs for the healer, which depends on the class played.
 * Each row sets the state of a fresh seat directly and compares the whole text, separators
 * included.
 */
#include "battle/resource_rows.h"
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

TEST(ResourceRows, tell_what_runs_for_the_healer)
{
    struct Case {
        ClassId plays;
        void (*before)(Seat&);
        char const* words;
    };
    for (Case const& one : {
             Case{ClassId::priest, [](Seat&) {}, ""},
             Case{ClassId::chronomancer, [](Seat& her) { her.chronomancer.echo_time = 12.4; }, "  ·  Écho 12\u00A0s"},
             Case{ClassId::templar, [](Seat& her) { her.templar.vow_time = 2.5; }, "  ·  Rempart 2,5\u00A0s"},
             Case{
                 ClassId::alchemist,
                 [](Seat& his) {
                     his.alchemist.ingredient = Ingredient::stone;
                     his.alchemist.window = 2;
                     his.alchemist.elixir_time = 7;
                 },
                 "  ·  Pierre 2\u00A0s  ·  Élixir 7\u00A0s"},
             Case{
                 ClassId::illusionist,
                 [](Seat& his) {
                     // Only the hall is told of; the mist runs too but adds no words.
                     his.illusionist.mist.time = 9;
                     his.illusionist.hall_time = 4;
                 },
                 "  ·  Mirage 4\u00A0s"},
             Case{
                 ClassId::bard,
                 [](Seat& her) {
                     // The bonus is told instead of a time: 5 seconds of the melody give 40 %.
                     her.bard.melody = SpellId::ballad;
                     her.bard.melody_seconds = 5;
                 },
                 "  ·  Ballade +40\u00A0%"},
         }) {
        SCOPED_TRACE(one.words);
        TestFight fight{{.healers = {{.healer_class = one.plays, .level = 16}}}};
        one.before(fight.healer(0));
        EXPECT_EQ(running_effect(*fight), one.words);
    }
}
