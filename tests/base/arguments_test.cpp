/*
 * Checks how a table of known words fills a plain struct and how whatever does not fit is handed
 * back by name. Each case starts from a fresh struct, so a refused value shows as an untouched
 * default.
 */
#include "base/arguments.h"

#include <gtest/gtest.h>

namespace {

struct Told {
    int port = 8080;
    double speed = 1;
    std::string folder{};
    bool local = false;

    bool operator==(Told const&) const = default;
};

// Three shapes: a name whose value is the next word, a name that ends in = with its value
// attached, and a bare word that takes none.
constexpr Argument<Told> KNOWN[] = {
    {"--port", "N", "", take<&Told::port>},
    {"--data", "DIR", "", take<&Told::folder>},
    {"speed=", "N", "", take<&Told::speed>},
    {"local", "", "", [](Told& told, char const*) { return told.local = true; }},
};

TEST(Arguments, are_taken_or_named)
{
    struct Case {
        std::vector<char const*> words;
        Told told;
        std::vector<std::string> strange{};
    };
    for (Case const& each : {
             Case{{}, {}},
             Case{{"--port", "80", "--data", "a=b", "speed=2.5", "local"}, {80, 2.5, "a=b", true}},
             Case{
                 {"--port", "80x", "speed=fast", "speed=inf", "--data", ""},
                 {},
                 {"--port", "speed", "speed", "--data"}},
             Case{{"key=secret", "local=no", "speed", "--port"}, {}, {"key", "local", "speed", "--port"}},
         }) {
        std::vector<char const*> words{"program"};
        words.insert(words.end(), each.words.begin(), each.words.end());
        Told told;
        // A refused word is told by its name alone: "key=secret" comes back as "key".
        EXPECT_EQ(read_arguments(words, KNOWN, told, nullptr), each.strange);
        EXPECT_EQ(told, each.told);
    }
}

} // namespace
