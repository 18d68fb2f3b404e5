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

bool is_played_by_touch()
{
    return ask_host_page( // tablets of Apple call themselves computers, but those have no touch screen
               "/Android|iPhone|iPad|iPod/.test(navigator.userAgent) ||"
               "(/Mac/.test(navigator.userAgent) && navigator.maxTouchPoints > 0)") == "true";
}
