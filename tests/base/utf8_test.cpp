/*
 * Checks text handling by character instead of by byte: counting, cutting, mending, telling
 * letters, changing case and trimming. Wrong bytes have a fixed count, which mending must keep, so
 * a length measured before still holds after it.
 */
#include "base/utf8.h"

#include <gtest/gtest.h>

TEST(Utf8, counts_and_cuts_by_character)
{
    std::string const text = "Épée · 🗡 жизнь";
    EXPECT_EQ(count_characters(text), 14);
    EXPECT_EQ(first_characters(text, 4), "Épée");
    EXPECT_EQ(first_characters(text, 99), text);
    std::string again;
    // next_character moves the position on, so the loop has no step of its own.
    for (std::size_t at = 0; at < text.size();)
        append_character(again, next_character(text, at));
    EXPECT_EQ(again, text);
}

TEST(Utf8, wrong_bytes_are_mended)
{
    struct Case {
        std::string_view bytes;
        int characters;
    };
    constexpr Case CASES[] = {
        {"a\x80z", 3},           // continues nothing
        {"\xC3", 1},             // breaks off
        {"\xC0\xAF", 2},         // longer than needed: a slash in disguise
        {"\xED\xA0\x80", 3},     // half a surrogate pair
        {"\xF4\x90\x80\x80", 4}, // beyond the last character
    };
    for (Case const& c : CASES) {
        EXPECT_FALSE(is_utf8(c.bytes));
        // In these cases each wrong byte counts as one character: "\xC0\xAF" gives 2.
        EXPECT_EQ(count_characters(c.bytes), c.characters);
        std::string mended{c.bytes};
        mend_utf8(mended);
        EXPECT_TRUE(is_utf8(mended));
        EXPECT_EQ(count_characters(mended), c.characters);
    }
}

TEST(Utf8, knows_letters_of_any_script)
{
    // A string literal ends with a zero, which the loop also visits; hence the exception.
    for (char32_t letter : U"aZ09éœßЖёяλאبह中あ한٣")
        EXPECT_TRUE(letter == 0 || is_letter_or_digit(letter)) << std::hex << static_cast<int>(letter);
    for (char32_t mark : U" _-@[`{×·«»…€😀\u00A0")
        EXPECT_FALSE(is_letter_or_digit(mark)) << std::hex << static_cast<int>(mark);
}

TEST(Utf8, changes_case)
{
    // × and ÷ stand among the accented letters of Latin-1 but have no case, and ß stays as it is.
    EXPECT_EQ(upper_case("élan, œuvre, ÿ, ñ × ÷ ß, ёж, жизнь"), "ÉLAN, ŒUVRE, Ÿ, Ñ × ÷ ß, ЁЖ, ЖИЗНЬ");
    EXPECT_EQ(lower_case("ÉLAN, ŒUVRE, Ÿ, Ñ, ЁЖ, ЖИЗНЬ"), "élan, œuvre, ÿ, ñ, ёж, жизнь");
    EXPECT_EQ(capitalized("épique et rare"), "Épique et rare");
    EXPECT_EQ(capitalized(""), "");
}

TEST(Utf8, trims_white_space_at_the_ends_only)
{
    // The no-break space takes two bytes and is trimmed whole; the double space inside stays.
    EXPECT_EQ(trimmed(" \t\u00A0Léo  le Vif\u00A0\n"), "Léo  le Vif");
    EXPECT_EQ(trimmed(" \u00A0 "), "");
}
