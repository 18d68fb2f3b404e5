/*
 * Reads the raid server's settings from its command line and, for some of them, from the
 * environment. Defaults come first, then the words, then the variables RAID_KEY and RAID_SITE for
 * what is still empty. The prefix and the label have no word here and come from the environment or
 * keep their defaults.
 */
#include "options.h"

#include "base/arguments.h"
#include "base/log.h"

namespace {

// The settings lie one level down, in options.raids, so most entries bring a small function that
// reaches in there.
constexpr Argument<Options> ARGUMENTS[] = {
    {"port=", "N", "where to listen, 8090 if not told",
     [](Options& options, char const* value) { return read_value(value, options.raids.sockets.port); }},
    {"key=", "KEY", "of the tickets; better set RAID_KEY, which others on this machine cannot read",
     [](Options& options, char const* value) {
         options.raids.key = value;
         return true;
     }},
    {"site=", "URL", "root of the website, which hears how raids end; else RAID_SITE",
     [](Options& options, char const* value) {
         options.raids.site = value;
         return true;
     }},
    {"lobby=", "SECONDS", "that a room may wait for its start, 900 if not told",
     [](Options& options, char const* value) { return read_value(value, options.raids.longest_wait); }},
    {"speed=", "N", "for trying things out: let fights pass so many times as fast",
     [](Options& options, char const* value) { return read_value(value, options.raids.speed); }},
    {"local", "", "listen to this machine alone, as behind a proxy",
     [](Options& options, char const*) { return options.raids.sockets.local_only = true; }},
    {"stats", "", "tell every 10 seconds how busy it is",
     [](Options& options, char const*) { return options.stats = true; }},
    {"--", "", "may stand before these words", [](Options&, char const*) { return true; }},
};

void print_help()
{
    std::puts("The raid server of Vornelle: raids, duos and the chat.\n");
    print_arguments(ARGUMENTS);
}

} // namespace

Options read_options(std::span<char const* const> arguments)
{
    Options options;
    RaidServerSettings& raids = options.raids;
    raids.sockets.port = 8090;
    // A word that is not understood only leaves a warning, and the server still starts.
    for (std::string const& word : read_arguments(arguments, ARGUMENTS, options, print_help))
        log_warning("raid server: not understood: " + word);
    // A key given as a word wins over the variable; an empty "key=" counts as none.
    if (raids.key.empty())
        raids.key = from_environment("RAID_KEY");
    if (raids.site.empty())
        raids.site = from_environment("RAID_SITE");
    // Takes off each slash at the end, so a root that ends in "//" loses both. An empty text ends
    // the loop as well.
    while (raids.site.ends_with('/'))
        raids.site.pop_back();
    // The present value goes in as the fallback, so it comes back when the variable is not set.
    raids.speaker_prefix = from_environment("RAID_SPEAKER_PREFIX", std::move(raids.speaker_prefix));
    raids.call_label = from_environment("RAID_CALL_LABEL", std::move(raids.call_label));
    return options;
}
