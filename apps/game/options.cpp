/*
 * Reads the game's command line into Options. ARGUMENTS ties each word to a function that checks
 * its value and stores it, with the text that the help shows for it. read_options() hands the
 * table, the options to fill and print_help to the shared reader, and ends the program over words
 * that were not understood.
 */
#include "options.h"

#include "base/arguments.h"

#include <cstdlib>

namespace {

bool take_size(Options& options, char const* value)
{
    int width = 0;
    int height = 0;
    char end = 0;
    // The last %c only catches what should not be there: "800x600" fills two values and passes,
    // "800x600a" fills three and "800" one, and both are refused. Five digits at most keep each
    // number far from overflowing an int.
    if (std::sscanf(value, "%5dx%5d%c", &width, &height, &end) != 2 || width < 1 || height < 1)
        return false;
    options.size = Size{static_cast<float>(width), static_cast<float>(height)};
    return true;
}

bool take_language(Options& options, char const* value)
{
    options.language = from_text<LanguageId>(value);
    return options.language != LanguageId::none;
}

bool take_page(Options& options, char const* value)
{
    // The French name is the key whatever the player's language is, and print_help lists the same
    // names.
    for (Page const* page : ALL_PAGES)
        if (page->name.french() == value)
            options.page = page;
    return options.page != nullptr;
}

constexpr Argument<Options> ARGUMENTS[] = {
    {"--size", "WxH", "the size of the window", take_size},
    {"--touch", "", "speak and look as on a phone",
     [](Options& options, char const*) { return options.touch = true; }},
    {"--user-dir", "DIR", "keep the player's files there", take<&Options::user_dir>},
    {"--language", "ID", "en, fr, es, pt, de or ru", take_language},
    {"--page", "NAME", "go on with the first game, on this page, without the title", take_page},
    {"--frames", "N", "play so many frames without a window, 60 a second, then stop", take<&Options::frames>},
    {"--shot", "FILE", "play without a window and leave a picture (PNG) of the last frame", take<&Options::shot>},
    {"--script", "FILE", "for test runs: silent, and a FILE below tests/ leaves the player's own files alone",
     [](Options& options, char const*) { return options.silent = true; }},
};

void print_help()
{
    std::puts("Vornelle: heal your companions while they fight.\n");
    print_arguments(ARGUMENTS);
    // Unlike puts, fputs ends no line, so the names follow on this one until the empty puts closes
    // it.
    std::fputs("\nPages:", stdout);
    for (Page const* page : ALL_PAGES)
        std::printf(" \"%s\"", std::string{page->name.french()}.c_str());
    std::puts("");
}

} // namespace

Options read_options(std::span<char const* const> arguments)
{
    Options options;
    end_if_any(read_arguments(arguments, ARGUMENTS, options, print_help));
    return options;
}
