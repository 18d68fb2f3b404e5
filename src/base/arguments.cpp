/*
 * Reads settings from the environment and ends the program with code 2 over strange words.
 */
#include "base/arguments.h"

std::string from_environment(char const* name, std::string usual)
{
    char const* const value = std::getenv(name);
    // A variable set to nothing counts as unset.
    return value && *value ? value : std::move(usual);
}

void end_if_any(std::vector<std::string> const& strange)
{
    for (std::string const& word : strange)
        std::fprintf(stderr, "Not understood: %s. --help tells what there is.\n", word.c_str());
    if (!strange.empty())
        std::exit(2);
}
