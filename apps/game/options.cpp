#include "options.h"

#include <cstdio>
#include <cstdlib>

namespace {

bool take_size(Options& options, char const* value)
{
    int width = 0;
    int height = 0;
    char end = 0;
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
    for (Page const* page : ALL_PAGES)
        if (page->name.french() == value)
            options.page = page;
    return options.page != nullptr;
}

bool take_frames(Options& options, char const* value)
{
    options.frames = std::atoi(value);
    return options.frames > 0;
}

struct Option {
    char const* name;
    char const* value; // as the help calls it; empty: there is none
    char const* help;
    bool (*take)(Options&, char const* value); // false: not understood
};

constexpr Option OPTIONS[] = {
    {"--size", "WxH", "the size of the window", take_size},
    {"--touch", "", "speak and look as on a phone",
     [](Options& options, char const*) { return options.touch = true; }},
    {"--user-dir", "DIR", "keep the player's files there",
     [](Options& options, char const* value) { return !(options.user_dir = value).empty(); }},
    {"--language", "ID", "en, fr, es, pt, de or ru", take_language},
    {"--page", "NAME", "go on with the first game, on this page, without the title", take_page},
    {"--frames", "N", "play so many frames without a window, 60 a second, then stop", take_frames},
    {"--shot", "FILE", "play without a window and leave a picture (PNG) of the last frame",
     [](Options& options, char const* value) { return !(options.shot = value).empty(); }},
    {"--script", "FILE", "for test runs: silent, and a FILE below tests/ leaves the player's own files alone",
     [](Options& options, char const*) { return options.silent = true; }},
};

void print_help()
{
    std::puts("Vornelle: heal your companions while they fight.\n");
    for (Option const& option : OPTIONS)
        std::printf("  %-11s %-5s %s\n", option.name, option.value, option.help);
    std::fputs("\nPages:", stdout);
    for (Page const* page : ALL_PAGES)
        std::printf(" \"%s\"", std::string{page->name.french()}.c_str());
    std::puts("");
}

} // namespace

Options read_options(std::span<char const* const> arguments)
{
    Options options;
    for (std::size_t i = 1; i < arguments.size(); ++i) {
        std::string_view const name = arguments[i];
        if (name == "--help") {
            print_help();
            std::exit(0);
        }
        auto const option = std::find_if(
            std::begin(OPTIONS), std::end(OPTIONS), [&](Option const& each) { return name == each.name; });
        bool const known = option != std::end(OPTIONS);
        bool const has_value = known && *option->value;
        if (!known || (has_value && i + 1 == arguments.size()) ||
            !option->take(options, has_value ? arguments[++i] : "")) {
            std::fprintf(stderr, "Not understood: %s. --help tells what there is.\n", arguments[i]);
            std::exit(2);
        }
    }
    return options;
}
