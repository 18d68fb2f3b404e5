// Whoever writes a website or a raid server of her own goes by docs/: nothing may be missing there, nor be gone here.
#include "base/files.h"

#include <gtest/gtest.h>
#include <regex>
#include <set>

namespace {

using Found = std::set<std::string>;

template <class Name> // of what the pattern has found
Found all_in(std::string const& text, char const* pattern, Name name)
{
    Found found;
    std::regex const wanted{pattern};
    for (std::sregex_iterator at{text.begin(), text.end(), wanted}, end; at != end; ++at)
        found.insert(name(*at));
    return found;
}

std::string first(std::smatch const& match)
{
    return match[1];
}

} // namespace

TEST(Pages, know_every_call_of_the_website)
{
    std::map<std::string, std::string> const methods{
        {"get", "GET"}, {"post", "POST"}, {"put", "PUT"}, {"erase", "DELETE"}};
    Found const calls = all_in(
        read_file("src/wire/calls.h"), "HttpMethod::(\\w+), \"([^\"]+)\"(, Pays::yes)?",
        [&](std::smatch const& match) {
            return "`" + methods.at(match[1]) + " " + match[2].str() + (match[3].matched ? "` (pays)" : "`");
        });
    EXPECT_GT(calls.size(), 50u);
    EXPECT_EQ(all_in(read_file("docs/website.md"), "\n\\| (`[A-Z]+ /api[^`]*`(?: \\(pays\\))?) \\|", first), calls);
}

TEST(Pages, know_every_message_of_the_raid_server)
{
    std::string const wire = read_file("src/wire/room_messages.h") + read_file("src/wire/chat_messages.h");
    std::string page = read_file("docs/raids.md");
    page = page.substr(0, page.find("\n## A room"));
    Found const told = all_in(page, "`(\\w+)`(?=[^|\n]* \\|[^\n]*\\|\n)", first);
    for (std::string const& type : all_in(wire, "TYPE = \"(\\w+)\"", first))
        EXPECT_TRUE(told.contains(type)) << type;
    std::string const speakers = wire + read_file("src/online/raid_client.cpp") + read_file("src/online/chat.cpp");
    for (std::string const& type : all_in(page, "\n\\| `(\\w+)`[^|\n]* \\|", first))
        EXPECT_NE(speakers.find('"' + type + '"'), std::string::npos) << type;
}
