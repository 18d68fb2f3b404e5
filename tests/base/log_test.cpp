/*
 * Checks that the log keeps a limited number of last lines, and that listeners hear errors, but no
 * warnings, with the function they came from.
 */
#include "base/log.h"

#include <gtest/gtest.h>
#include <thread>
#include <vector>

TEST(Log, keeps_its_last_lines)
{
    for (int i = 0; i < KEPT_LOG_LINES + 10; ++i)
        log_info("line " + std::to_string(i));
    std::string const kept = last_log_lines();
    EXPECT_TRUE(kept.starts_with("line 10\n"));
    EXPECT_TRUE(kept.ends_with("line " + std::to_string(KEPT_LOG_LINES + 9) + "\n"));
}

TEST(Log, tells_errors_and_where_they_came_from)
{
    std::vector<std::string> heard;
    Connection listening = listen_to_errors([&](std::string_view text, CodePlace const& place) {
        heard.push_back(std::string{text} + " in " + place.function);
    });
    log_warning("not an error");
    // Joined at once, so its error is heard before the next and nothing else touches the list
    // meanwhile.
    std::thread{[] { log_error("from a thread"); }}.join();
    log_error("here");
    listening.reset();
    log_error("nobody listens any more");
    EXPECT_EQ(heard, (std::vector<std::string>{"from a thread in operator()", "here in TestBody"}));
}
