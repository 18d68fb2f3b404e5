/*
 * Finds the folder for the player's files and writes them there once the gate allows it.
 * user_folder() picks the place from the system and the program's arguments, and a UserFiles made
 * with it builds each path by adding a name to the folder.
 */
#include "foundations/user_files.h"

#include "base/arguments.h"
#include "base/files.h"

#include <algorithm>
#include <filesystem>

namespace {

std::string data_folder()
{
#ifdef __EMSCRIPTEN__
    return "/saves/"; // the page brings these files back before the game starts
#else
    return from_environment("XDG_DATA_HOME", from_environment("HOME", ".") + "/.local/share") + "/vornelle/";
#endif
}

std::string_view argument_after(std::span<char const* const> arguments, std::string_view option)
{
    auto const found = std::find(arguments.begin(), arguments.end(), option);
    // An option that stands last has no value after it: the distance to the end is then 1, and 0
    // when it is absent.
    return arguments.end() - found < 2 ? std::string_view{} : found[1];
}

bool lies_among_tests(std::string script)
{
    std::replace(script.begin(), script.end(), '\\', '/');
    if (std::size_t const scheme = script.find("://"); scheme != std::string::npos)
        script.erase(0, scheme + 3);
    return script.starts_with("tests/") || script.find("/tests/") != std::string::npos;
}

} // namespace

UserFiles::UserFiles(std::string folder) : folder_{std::move(folder)}
{
    // path() joins without a separator of its own and relies on this slash.
    if (!folder_.ends_with('/'))
        folder_ += '/';
    std::error_code ignored; // without the folder each write says that it failed
    std::filesystem::create_directories(folder_, ignored);
}

std::string UserFiles::path(std::string_view file_name) const
{
    return std::string{folder_}.append(file_name);
}

bool UserFiles::write(std::string_view file_name, std::string_view text) const
{
    // The gate is asked first, so a refusal leaves the disk untouched.
    return gate.allowed() && replace_file(path(file_name), text);
}

std::string user_folder(std::span<char const* const> arguments)
{
    return data_folder() + (is_test_run(arguments) ? "test/" : "");
}

bool is_test_run(std::span<char const* const> arguments)
{
    return lies_among_tests(std::string{argument_after(arguments, "--script")}) ||
        lies_among_tests(std::string{argument_after(arguments, "-s")});
}
