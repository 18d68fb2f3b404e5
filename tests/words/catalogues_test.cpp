// All that people write by hand in i18n/: whatever the program fills in or joins must stand in a translation as it
// stands in its French source.
#include "base/files.h"
#include "base/utf8.h"
#include "words/language.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

// The placeholder, percent sign or line break that begins here; empty: none does.
std::string_view filled_in_at(std::string_view rest)
{
    // Taken as a pair. Were the first sign passed over alone, "%%d" would be read as a percent
    // sign and then "%d".
    if (rest.starts_with("%%"))
        return rest.substr(0, 2);
    if (rest.starts_with('\n'))
        return rest.substr(0, 1);
    // One byte between the braces, as in "{0}"; longer text in braces is ordinary text.
    if (rest.starts_with('{') && rest.find('}') == 2)
        return rest.substr(0, 3);
    // Digits and points may stand before the letter: in "%.1f" the search stops at the f, index 3,
    // and the whole "%.1f" is found. In "5 % de" it stops at the space, which is no known letter.
    std::size_t const letter =
        rest.starts_with('%') ? rest.find_first_not_of("0123456789.", 1) : std::string_view::npos;
    bool const known =
        letter != std::string_view::npos && std::string_view{"sdf"}.find(rest[letter]) != std::string_view::npos;
    return known ? rest.substr(0, letter + 1) : std::string_view{};
}

// "%d" and "%s" are filled from left to right; all else may change places.
std::string what_is_filled_in(std::string_view text)
{
    std::string in_order;
    std::vector<std::string_view> in_any_order;
    for (std::size_t at = 0; at < text.size(); ++at) {
        std::string_view const found = filled_in_at(text.substr(at));
        if (found.empty())
            continue;
        // "%s {0} %d" and "{0} %s %d" both give "%s%d{0}" and count as equal, while "%d %s" gives
        // another order and does not. Swapped, a number would be filled in where a text belongs.
        if (found[0] == '%' && found != "%%")
            in_order += found;
        else
            in_any_order.push_back(found);
        // One less than the length, as the loop adds one itself.
        at += found.size() - 1;
    }
    std::sort(in_any_order.begin(), in_any_order.end());
    for (std::string_view placeholder : in_any_order)
        in_order += placeholder;
    return in_order;
}

// " Or " gives " | " and "Or" gives "|", so a space that moved from one end to the other is
// noticed. A text of spaces alone comes back whole. The program joins such pieces, and a lost
// space would glue two words together.
std::string spaces_at_the_ends(std::string const& text)
{
    std::size_t const first = text.find_first_not_of(' ');
    return first == std::string::npos ? text
                                      : text.substr(0, first) + "|" + text.substr(text.find_last_not_of(' ') + 1);
}

} // namespace

TEST(Catalogues, keep_what_their_sources_promise)
{
    for (LanguageId language : all_ids<LanguageId>()) {
        std::string const file = "i18n/" + std::string{to_text(language)} + ".json";
        std::string const json = read_file(file);
        // French is the source itself and has nothing to be compared with.
        if (language == LanguageId::fr)
            continue;
        Catalogue const catalogue = read_catalogue(json);
        EXPECT_FALSE(catalogue.empty()) << file << " is missing or damaged";
        EXPECT_TRUE(is_utf8(json)) << file;
        EXPECT_EQ(json.find("\u202F"), std::string::npos)
            << file << ": the narrow no-break space is no letter of ours";
        // plural() answers for the language that is spoken now, so this has to come before it is
        // asked.
        speak(language);
        bool const adds_s = !plural(2).empty();
        for (auto const& [french, translation] : catalogue) {
            EXPECT_EQ(what_is_filled_in(translation), what_is_filled_in(french)) << file << ": " << translation;
            EXPECT_EQ(spaces_at_the_ends(translation), spaces_at_the_ends(french)) << file << ": " << translation;
            // Where plurals take an s, "%d%s" filled with 12 and that ending would read "12s". It
            // is let through if the French source has the two side by side as well.
            EXPECT_TRUE(
                !adds_s || translation.find("%d%s") == std::string::npos || french.find("%d%s") != std::string::npos)
                << file << ": 12s: " << translation;
        }
    }
    // The language belongs to the whole program; tests that follow expect French.
    speak(LanguageId::fr);
}
