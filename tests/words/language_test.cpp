/*
 * Follows French source texts to what a player reads. translate() looks in the spoken language,
 * then in English, and else keeps the French; hints are then reworded for a mouse and for a camp
 * that lies at the top. Plural endings, no-break spaces and capitals within a sentence are tried
 * apart from it. Language, clicks and direction are shared by the whole program, so a test that
 * changes them must put them back.
 */
#include "words/language.h"

#include "words/clicks.h"
#include "words/typesetting.h"

#include <gtest/gtest.h>

namespace {

class Language : public testing::Test {
protected:
    // Runs after a failed test, too, so one failure does not carry its language into the next
    // test.
    ~Language() override
    {
        speak(LanguageId::fr);
        speak_of_clicks(false);
        lead_upwards(false);
    }
};

} // namespace

TEST_F(Language, falls_back_to_english_then_french)
{
    // The first table is German, the second English. "Rien" is in both, and its empty German text
    // wins over "Nothing"; "Or" is missing in German and comes from English; "Camp" is in neither.
    speak(
        LanguageId::de, {{"Soin", "Heilung"}, {"Rien", ""}}, {{"Soin", "Heal"}, {"Rien", "Nothing"}, {"Or", "Gold"}});
    EXPECT_EQ(translate("Soin"), "Heilung");
    EXPECT_EQ(translate("Or"), "Gold");
    EXPECT_EQ(translate("Rien"), ""); // an empty translation is one, too
    EXPECT_EQ(translate("Camp"), "Camp");
    EXPECT_EQ(translate(""), "");

    // French needs no table and must not fall through to English, although "Or" stands there.
    speak(LanguageId::fr, {}, {{"Or", "Gold"}});
    EXPECT_EQ(translate("Or"), "Or");
}

TEST_F(Language, an_elite_enemy_needs_no_entry_of_its_own)
{
    // "Gobelin d'élite" is put together: the pattern gives "Elite %s" and the name "Goblin". An
    // entry of its own goes first, as the captain shows.
    speak(LanguageId::en, {{"Gobelin", "Goblin"}, {"%s d'élite", "Elite %s"}, {"Orc d'élite", "Orc Captain"}});
    EXPECT_EQ(translate("Gobelin d'élite"), "Elite Goblin");
    EXPECT_EQ(translate("Orc d'élite"), "Orc Captain");
    speak(LanguageId::en);
    // The pattern itself ends in the same words, with "%s" in place of a name; it must come back
    // as it is.
    EXPECT_EQ(translate("%s d'élite"), "%s d'élite");
}

TEST_F(Language, hints_for_the_mouse_follow_the_language_that_was_found)
{
    speak_of_clicks(true);
    // Three hints found in three places: in Spanish, in the English table, and nowhere. Each is
    // reworded by the rules of the language it is written in, not of the one that is spoken.
    speak(LanguageId::es, {{"Touchez un héros", "Toca un héroe"}}, {{"Touchez un sort", "Tap a spell"}});
    EXPECT_EQ(translate("Touchez un héros"), "Haz clic en un héroe");
    EXPECT_EQ(translate("Touchez un sort"), "Click a spell");
    EXPECT_EQ(translate("Touchez pour sortir"), "Cliquez pour sortir");
    speak_of_clicks(false);
    // The touch wording must return, so a reworded text may not replace the translation for good.
    EXPECT_EQ(translate("Touchez un héros"), "Toca un héroe");
}

TEST_F(Language, hints_lead_to_where_the_camp_lies)
{
    speak_of_clicks(true);
    speak(LanguageId::de, {{"Touchez Guilde, en bas", "Tippe unten auf „Gilde“"}});
    EXPECT_EQ(translate("Touchez Guilde, en bas"), "Klicke unten auf „Gilde“");
    EXPECT_EQ(translate("Touchez Camp, en bas"), "Cliquez sur Camp, en bas");
    // The same two texts were asked for just before. An answer remembered from then would still
    // say "unten" and "en bas".
    lead_upwards(true);
    EXPECT_EQ(translate("Touchez Guilde, en bas"), "Klicke oben auf „Gilde“");
    EXPECT_EQ(translate("Touchez Camp, en bas"), "Cliquez sur Camp, en haut");
}

TEST_F(Language, texts_stay_valid_while_others_are_asked_for)
{
    speak(LanguageId::en, {{"Soin", "Heal"}});
    // Only a view: the letters belong to the store of translations. Thousands of new texts make
    // that store grow, and it must not move or drop what it once gave out.
    std::string_view const kept = translate("Soin");
    for (int i = 0; i < 4000; ++i)
        translate("texte " + std::to_string(i));
    EXPECT_EQ(kept, "Heal");
    // The same address, not merely equal letters, so a second question makes no second copy.
    EXPECT_EQ(kept.data(), translate("Soin").data());
}

TEST_F(Language, small_grammar)
{
    struct Case {
        LanguageId language;
        char const* none;
        char const* one;
        char const* two;
        char const* feminine;
        char const* list;
    };
    // Zero is where they part: English and Spanish say it in the plural, French and Portuguese in
    // the singular. German and Russian get no ending at all, as a single letter would not do
    // there.
    constexpr Case CASES[] = {
        {LanguageId::fr, "", "", "s", "e", "Or : 3"}, {LanguageId::en, "s", "", "s", "", "Or: 3"},
        {LanguageId::es, "s", "", "s", "e", "Or: 3"}, {LanguageId::pt, "", "", "s", "e", "Or: 3"},
        {LanguageId::de, "", "", "", "", "Or: 3"},    {LanguageId::ru, "", "", "", "", "Or: 3"},
    };
    for (Case const& c : CASES) {
        speak(c.language);
        EXPECT_EQ(plural(0), c.none);
        EXPECT_EQ(plural(1), c.one);
        EXPECT_EQ(plural(2), c.two);
        EXPECT_EQ(agree("e"), c.feminine);
        EXPECT_EQ(colon("Or", "3"), c.list);
    }
}

TEST(Typesetting, ties_numbers_to_their_units)
{
    struct Case {
        char const* plain;
        char const* typeset; // _ stands for a no-break space
    };
    // A space is tied if a number or placeholder stands before it and a whole unit behind it. "les
    // PV" has no number, and "3 PVs" is a longer word, so both keep their plain space.
    constexpr Case CASES[] = {
        {"%d/%d membres", "%d/%d_membres"},
        {"Touchez un héros : petit soin (%d %s).", "Touchez un héros : petit soin (%d_%s)."},
        {"%s PV max · +%s par niveau", "%s_PV max · +%s par niveau"},
        {"%+.1d HP, 5 LP, 20% ОЗ", "%+.1d_HP, 5_LP, 20%_ОЗ"},
        {"les PV, vos PV, 3 PVs, 3 ОЗа", "les PV, vos PV, 3 PVs, 3 ОЗа"},
        {"Dégâts +%d %%, 30 % de plus", "Dégâts +%d_%%, 30_% de plus"},
        {"Soins %s · +%s par niveau, 5 %", "Soins %s · +%s par niveau, 5_%"},
        {"« Oui » ? Non !", "« Oui » ? Non !"},
    };
    for (Case const& c : CASES) {
        std::string expected = c.typeset;
        // Ends by itself, as the no-break space that is put in holds no underscore.
        for (std::size_t at; (at = expected.find('_')) != std::string::npos;)
            expected.replace(at, 1, "\u00A0");
        EXPECT_EQ(typeset(c.plain), expected);
    }
}

TEST(Clicks, longer_phrases_win_and_other_meanings_stay)
{
    struct Case {
        LanguageId language;
        char const* touch;
        char const* click;
    };
    // "Touchez un" must become "Cliquez sur un", while the bare word becomes "Cliquez" without
    // "sur", so the longer phrase has to be tried first. Parts of words, as in "tape" and "étap",
    // stay, and so does "vous touchez", which means to receive here.
    constexpr Case CASES[] = {
        {LanguageId::fr, "Touchez pour voir", "Cliquez pour voir"},
        {LanguageId::fr, "Touchez un sort, puis touchez.", "Cliquez sur un sort, puis cliquez."},
        {LanguageId::fr, "Touchez, vous touchez la participation.", "Cliquez, vous touchez la participation."},
        {LanguageId::en, "Tap the tape, tap_ and étap", "Click the tape, tap_ and étap"},
        {LanguageId::es, "Toca lo que toca", "Haz clic en lo que toca"},
        {LanguageId::de, "Tippe auf das Feld: tippe ihn ein", "Klicke auf das Feld: tippe ihn ein"},
        {LanguageId::fr, "Le téléphone ; coupé, le téléphone", "L'ordinateur ; coupé, l'ordinateur"},
        {LanguageId::de, "Dein Handy. So wird dein Handy", "Dein Computer. So wird dein Computer"},
        {LanguageId::ru, "Телефон меньше греется.", "Компьютер меньше греется."},
    };
    for (Case const& c : CASES)
        EXPECT_EQ(reworded_for_clicks(c.touch, c.language), c.click);
}

TEST(Typesetting, german_nouns_stay_large_within_a_sentence)
{
    // "É" takes two bytes in UTF-8, so making the first byte small would not be enough. French is
    // expected to be spoken at this point.
    EXPECT_EQ(within_sentence("Épée"), "épée");
    speak(LanguageId::de);
    EXPECT_EQ(within_sentence("Schwert"), "Schwert");
    // This test has no fixture to put the language back.
    speak(LanguageId::fr);
}
