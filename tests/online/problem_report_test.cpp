/*
 * Reads back the JSON of a problem report: message and log are each cut to their own limit, quotes
 * survive, and a save appears only if the report has one.
 */
#include "online/problem_report.h"

#include "base/json.h"
#include "base/utf8.h"

#include <gtest/gtest.h>

TEST(ProblemReport, sends_no_more_than_the_website_takes)
{
    std::string long_text;
    // Each é takes two bytes in UTF-8, so limits counted in bytes would give other lengths. The
    // single ! at the end shows which end of the log was kept.
    for (int i = 0; i < 60000; ++i)
        append_character(long_text, i < 59999 ? U'é' : U'!');
    ProblemReport report{
        .message = "  " + long_text, .player_name = "Anaïs \"42\"", .device = "Linux", .log = long_text};
    Json const sent = Json::parse(report.json());
    ASSERT_TRUE(sent.is(Json::Kind::object));
    EXPECT_EQ(count_characters(sent.find("message")->text), BUG_MESSAGE_MOST);
    EXPECT_EQ(count_characters(sent.find("log")->text), BUG_LOG_MAX_CHARS);
    EXPECT_TRUE(sent.find("log")->text.ends_with('!')) << "the newest lines stay";
    EXPECT_EQ(sent.find("player_name")->text, "Anaïs \"42\"");
    EXPECT_FALSE(sent.find("save"));

    report.save = R"({"wave": 3})";
    EXPECT_EQ(Json::parse(report.json()).find("save")->text, *report.save);
}
