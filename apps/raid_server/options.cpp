#include "options.h"

#include "base/log.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace {

template <class Number>
bool read(std::string_view value, Number& number)
{
    char const* const end = value.data() + value.size();
    Number wanted{};
    auto const [rest, fault] = std::from_chars(value.data(), end, wanted);
    bool const understood = fault == std::errc{} && rest == end && std::isfinite(static_cast<double>(wanted));
    if (understood)
        number = wanted;
    return understood;
}

struct Word {
    char const* name;
    char const* help;
    bool (*take)(RaidServerSettings&, std::string_view value); // false: not understood
};

constexpr Word WORDS[] = {
    {"port=", "where to listen, 8090 if not told",
     [](RaidServerSettings& raids, std::string_view value) { return read(value, raids.sockets.port); }},
    {"key=", "the key of the tickets; better set RAID_KEY, which others on this machine cannot read",
     [](RaidServerSettings& raids, std::string_view value) { return raids.key = value, true; }},
    {"site=", "root of the website, which hears how raids end; else RAID_SITE",
     [](RaidServerSettings& raids, std::string_view value) { return raids.site = value, true; }},
    {"lobby=", "seconds that a room may wait for its start, 900 if not told",
     [](RaidServerSettings& raids, std::string_view value) { return read(value, raids.longest_wait); }},
    {"speed=", "for trying things out: let fights pass so many times as fast",
     [](RaidServerSettings& raids, std::string_view value) { return read(value, raids.speed); }},
};

void print_help()
{
    std::puts("The raid server of Vornelle: raids, duos and the chat.\n");
    for (Word const& word : WORDS)
        std::printf("  %-7s %s\n", word.name, word.help);
    std::puts("  local   listen to this machine alone, as behind a proxy");
    std::puts("  stats   tell every 10 seconds how busy it is");
}

void take_word(Options& options, std::string_view argument)
{
    if (argument == "stats" || argument == "local") {
        (argument == "stats" ? options.stats : options.raids.sockets.local_only) = true;
        return;
    }
    for (Word const& word : WORDS)
        if (argument.starts_with(word.name) && word.take(options.raids, argument.substr(std::strlen(word.name))))
            return;
    std::string_view const name = argument.substr(0, argument.find('=')); // what follows may be a secret
    log_warning("raid server: not understood: " + std::string{name});
}

void take_variable(char const* name, std::string& text)
{
    if (char const* const value = std::getenv(name); value && *value)
        text = value;
}

} // namespace

Options read_options(std::span<char const* const> arguments)
{
    Options options;
    RaidServerSettings& raids = options.raids;
    raids.sockets.port = 8090;
    for (std::string_view const argument : arguments.subspan(1)) {
        if (argument == "--help") {
            print_help();
            std::exit(0);
        }
        if (argument != "--")
            take_word(options, argument);
    }
    if (raids.key.empty())
        take_variable("RAID_KEY", raids.key);
    if (raids.site.empty())
        take_variable("RAID_SITE", raids.site);
    while (raids.site.ends_with('/'))
        raids.site.pop_back();
    take_variable("RAID_SPEAKER_PREFIX", raids.speaker_prefix);
    take_variable("RAID_CALL_LABEL", raids.call_label);
    return options;
}
