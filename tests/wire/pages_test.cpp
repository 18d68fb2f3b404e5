// Whoever writes a website or a raid server of her own goes by docs/: nothing may be missing there, nor be gone here.
#include "base/files.h"

#include <gtest/gtest.h>
#include <set>

namespace {

using Found = std::set<std::string>;

Found between(std::string_view text, std::string_view begin, std::string_view end) // all that stands so
{
    Found found;
    for (std::size_t at = text.find(begin); at != std::string_view::npos; at = text.find(begin, at)) {
        at += begin.size();
        // Without an end, the piece reaches to the end of the text.
        std::size_t const last = std::min(text.find(end, at), text.size());
        found.emplace(text.substr(at, last - at));
        // Goes on behind the end mark. Where both marks are the same, as with backticks, a closing
        // one would otherwise open the next piece: "`a` or `b`" gives a and b, not " or ".
        at = std::min(last + end.size(), text.size());
    }
    return found;
}

Found first_cells(std::string_view page) // of all tables
{
    // The opening backtick belongs to the mark and is cut off, while the closing one stays in the
    // cell: "| `GET /api/guild` |" gives "GET /api/guild`".
    return between(page, "\n| `", " |");
}

} // namespace

TEST(Pages, know_every_call_of_the_website)
{
    std::map<std::string, std::string> const methods{
        {"get", "GET"}, {"post", "POST"}, {"put", "PUT"}, {"erase", "DELETE"}};
    Found calls;
    for (std::string const& call :
         between(read_file("src/wire/calls.h"), "{HttpMethod::", "};")) { // get, "/api/guild"
        // Needs a quoted path in the call; without one the set is empty and there is nothing to
        // read.
        std::string const path = *between(call, "\"", "\"").begin();
        bool const pays = call.ends_with("Pays::yes");
        // Built in the shape of a table cell, closing backtick included: get, "/api/guild" becomes
        // "GET /api/guild`", and a call that pays has " (pays)" behind it.
        calls.insert(methods.at(call.substr(0, call.find(','))) + " " + path + (pays ? "` (pays)" : "`"));
    }
    // If the header were written in another way, nothing would be found in it, and two empty sets
    // would be equal.
    EXPECT_GT(calls.size(), 50u);
    Found told = first_cells(read_file("docs/website.md"));
    // Other tables of the page have first cells, too; what names no path under /api/ is left out
    // before comparing.
    std::erase_if(told, [](std::string const& cell) { return cell.find(" /api/") == std::string::npos; });
    EXPECT_EQ(told, calls);
}

TEST(Pages, know_every_message_of_the_raid_server)
{
    std::string const wire = read_file("src/wire/room_messages.h") + read_file("src/wire/chat_messages.h");
    std::string const speakers = wire + read_file("src/online/raid_client.cpp") + read_file("src/online/chat.cpp");
    std::string const page = read_file("docs/raids.md");
    Found told;
    // The backtick that first_cells() cut off is put back, so that a cell with several types gives
    // each of them. The tables from "A room" on are not read.
    for (std::string const& cell : first_cells(page.substr(0, page.find("\n## A room"))))
        told.merge(between("`" + cell, "`", "`"));
    for (std::string const& type : between(wire, "TYPE = \"", "\""))
        EXPECT_TRUE(told.contains(type)) << type;
    // The way back is wider: a told type may also stand in quotes in the client's sources, without
    // a TYPE of its own.
    for (std::string const& type : told)
        EXPECT_NE(speakers.find('"' + type + '"'), std::string::npos) << type;
}
