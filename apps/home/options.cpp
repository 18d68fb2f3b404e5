#include "options.h"

#include "foundations/user_files.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>

namespace {

bool read(std::string_view value, std::string& text)
{
    text = value;
    return !text.empty();
}

template <class Number>
bool read(std::string_view value, Number& number)
{
    char const* const end = value.data() + value.size();
    auto const [rest, fault] = std::from_chars(value.data(), end, number);
    return fault == std::errc{} && rest == end && number >= 0;
}

template <auto MEMBER>
bool take(Options& options, char const* value)
{
    return read(value, options.*MEMBER);
}

struct Option {
    char const* name;
    char const* value; // as the help calls it
    char const* help;
    bool (*take)(Options&, char const* value); // false: not understood
};

constexpr Option OPTIONS[] = {
    {"--data", "DIR", "keep players, guilds and scores there", take<&Options::data>},
    {"--pages", "DIR", "show browsers what lies there", take<&Options::pages>},
    {"--port", "N", "of the website, 8080 if not told; where it is taken, any other", take<&Options::port>},
    {"--raid-port", "N", "of the raid server", take<&Options::raid_port>},
    {"--visitors", "FILE", "end when no game holds this file locked any more", take<&Options::visitors>},
    {"--now", "SECONDS", "for trying things out: begin at this time, in seconds since 1970", take<&Options::now>},
    {"--speed", "N", "for trying things out: let fights pass so many times as fast",
     [](Options& options, char const* value) { return read(value, options.speed) && options.speed > 0; }},
};

void print_help()
{
    std::puts("The website and the raid server of Vornelle, for this machine alone.\n");
    for (Option const& option : OPTIONS)
        std::printf("  %-11s %-8s %s\n", option.name, option.value, option.help);
    std::puts(
        "\nKeys come from VORNELLE_SITE_KEY and RAID_KEY, if these are set. RAID_URL sends players to another raid "
        "server,\nwhich needs the same RAID_KEY, RAID_SPEAKER_PREFIX and RAID_CALL_LABEL.");
}

} // namespace

Options read_options(std::span<char const* const> arguments)
{
    Options options;
    options.data = user_folder({}) + "home";
    for (std::size_t i = 1; i < arguments.size(); i += 2) {
        std::string_view const name = arguments[i];
        if (name == "--help") {
            print_help();
            std::exit(0);
        }
        auto const option = std::find_if(
            std::begin(OPTIONS), std::end(OPTIONS), [&](Option const& each) { return name == each.name; });
        if (option == std::end(OPTIONS) || i + 1 == arguments.size() || !option->take(options, arguments[i + 1])) {
            std::fprintf(stderr, "Not understood: %s. --help tells what there is.\n", arguments[i]);
            std::exit(2);
        }
    }
    return options;
}
