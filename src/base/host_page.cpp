#include "base/host_page.h"

#ifdef __EMSCRIPTEN__
#include <emscripten.h>

std::string ask_host_page(char const* expression)
{
    char const* const answer = emscripten_run_script_string(expression);
    return answer ? answer : "";
}
#else
std::string ask_host_page(char const*)
{
    return {};
}
#endif
