/*
 * Reads the command line of the home server into Options. Each entry of ARGUMENTS names the field
 * that its value goes to, so a new option needs a field in Options and a line here. read_options()
 * sets the folder first, lets the words change what they name, and ends the program over those it
 * cannot understand.
 */
#include "options.h"

#include "base/arguments.h"
#include "foundations/user_files.h"

namespace {

constexpr Argument<Options> ARGUMENTS[] = {
    {"--data", "DIR", "keep players, guilds and scores there", take<&Options::data>},
    {"--pages", "DIR", "show browsers what lies there", take<&Options::pages>},
    {"--port", "N", "of the website, 8080 if not told; where it is taken, any other", take<&Options::port>},
    {"--raid-port", "N", "of the raid server", take<&Options::raid_port>},
    {"--visitors", "FILE", "end when no game holds this file locked any more", take<&Options::visitors>},
    {"--now", "SECONDS", "for trying things out: begin at this time, in seconds since 1970", take<&Options::now>},
    {"--speed", "N", "for trying things out: let fights pass so many times as fast", take<&Options::fight_speed>},
};

void print_help()
{
    std::puts("The website and the raid server of Vornelle, for this machine alone.\n");
    print_arguments(ARGUMENTS);
    std::puts(
        "\nKeys come from VORNELLE_SITE_KEY and RAID_KEY, if these are set. RAID_URL sends players to another raid "
        "server,\nwhich needs the same RAID_KEY, RAID_SPEAKER_PREFIX and RAID_CALL_LABEL.");
}

} // namespace

Options read_options(std::span<char const* const> arguments)
{
    Options options;
    // Set before the words are read, so that --data replaces it. No separator is added: the
    // folder's own text has to end with one.
    options.data = user_folder({}) + "home";
    end_if_any(read_arguments(arguments, ARGUMENTS, options, print_help));
    return options;
}
