/*
 * Passes requests for files on to the page's JavaScript and takes an empty file as one still to be
 * fetched.
 */
#include "base/far_files.h"

#include <emscripten.h>
#include <filesystem>

// clang-format off
EM_JS(void, fetch_far_file, (char const* path), { Module.fetchFar(UTF8ToString(path)); })
EM_JS(unsigned, count_far_files, (), { return Module.filesCome; })
// clang-format on

void fetch_file(std::string const& path)
{
    fetch_far_file(path.c_str());
}

bool is_far(std::string const& path)
{
    std::error_code error;
    // On an error the size is the largest number, not 0, so a missing file is not far.
    bool const far = std::filesystem::file_size(path, error) == 0;
    if (far)
        fetch_file(path);
    return far;
}

unsigned files_come()
{
    return count_far_files();
}
