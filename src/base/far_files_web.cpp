#include "base/far_files.h"

#include <emscripten.h>

// clang-format off
EM_JS(void, fetch_far_file, (char const* path), { Module.fetchFar(UTF8ToString(path)); })
EM_JS(unsigned, count_far_files, (), { return Module.filesCome; })
// clang-format on

void want_file(std::string const& path)
{
    fetch_far_file(path.c_str());
}

unsigned files_come()
{
    return count_far_files();
}
