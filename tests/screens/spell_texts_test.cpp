#include "screens/altar/spell_texts.h"

#include "tests/player/test_player.h"

#include <gtest/gtest.h>

namespace {

std::string text_of(PlayerIs const& who, SpellId id, double draw_seconds = 6)
{
    GameState state{TEST_CLOCK};
    become(state, who);
    return spell_text(state, *state.spells.spell_def(id), draw_seconds);
}

} // namespace

TEST(SpellTexts, say_something_of_every_spell_and_fill_every_gap)
{
    speak(LanguageId::fr);
    for (ClassId const id : all_ids<ClassId>())
        for (HealerPath const& path : find_class(id)->paths) {
            GameState state{TEST_CLOCK};
            become(state, {.healer_class = id, .level = 40, .path = path.id});
            for (Spell const& row : state.spells.spells()) {
                std::string const text = spell_text(state, *state.spells.spell_def(row.id), 6);
                EXPECT_GT(text.size(), 20u) << to_text(row.id);
                EXPECT_EQ(text.find("%s"), std::string::npos) << text;
                EXPECT_EQ(text.find("%d"), std::string::npos) << text;
                EXPECT_EQ(text.find("  "), std::string::npos) << text;
            }
        }
}

TEST(SpellTexts, follow_the_path_and_the_form)
{
    speak(LanguageId::fr);
    using C = ClassId;
    using S = SpellId;
    struct Case {
        PlayerIs who;
        SpellId spell;
        char const* says;
    };
    for (Case const& each : {
             Case{{C::dragon, 5}, S::heal, "En dragon"},
             Case{{C::templar, 20}, S::oath, "25\u00A0%"},
             Case{{C::templar, 20, SpecId::vow}, S::oath, "40\u00A0%"},
             Case{{C::bard, 20, SpecId::virtuoso}, S::chord, "16\u00A0%"},
             Case{{C::cartomancer, 20, SpecId::arcana}, S::tower, "toutes les 2 cartes"},
             Case{{C::druid, 20, SpecId::root}, S::entangle, "les deux ennemis"},
             Case{{C::bard, 20}, S::war_song, "sans coût"},
             Case{{C::alchemist, 20}, S::vial_life, "\nAvec Pierre"},
         })
        EXPECT_NE(text_of(each.who, each.spell).find(each.says), std::string::npos)
            << each.says << " in: " << text_of(each.who, each.spell);
    EXPECT_EQ(text_of({C::priest, 5}, S::heal).find("dragon"), std::string::npos);
}
