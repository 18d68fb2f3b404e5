// All that people write by hand in i18n/: whatever the program fills in or joins must stand in a translation as it
// stands in its French source.
#include "base/files.h"
#include "base/utf8.h"
#include "words/language.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <regex>

namespace {

// "%d %s" in their order, "{0}{1}" in any, and the number of line breaks.
std::string what_is_filled_in(std::string const& text)
{
    static std::regex const PLACEHOLDER{R"(%%|%[0-9.]*[sdf]|\{[0-9]\}|\n)"};
    std::string in_order;
    std::vector<std::string> in_any_order;
    for (std::sregex_iterator found{text.begin(), text.end(), PLACEHOLDER}, end; found != end; ++found) {
        std::string const placeholder = found->str();
        if (placeholder[0] == '%' && placeholder != "%%")
            in_order += placeholder;
        else
            in_any_order.push_back(placeholder);
    }
    std::sort(in_any_order.begin(), in_any_order.end());
    for (std::string const& placeholder : in_any_order)
        in_order += placeholder;
    return in_order;
}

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
        if (language == LanguageId::fr)
            continue;
        Catalogue const catalogue = read_catalogue(json);
        EXPECT_FALSE(catalogue.empty()) << file << " is missing or damaged";
        EXPECT_TRUE(is_utf8(json)) << file;
        EXPECT_EQ(json.find("\u202F"), std::string::npos)
            << file << ": the narrow no-break space is no letter of ours";
        for (auto const& [french, translation] : catalogue) {
            EXPECT_EQ(what_is_filled_in(translation), what_is_filled_in(french)) << file << ": " << translation;
            EXPECT_EQ(spaces_at_the_ends(translation), spaces_at_the_ends(french)) << file << ": " << translation;
        }
    }
}
