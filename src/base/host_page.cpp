#include "base/host_page.h"

#ifdef __EMSCRIPTEN__
#include <emscripten.h>

// clang-format off
EM_JS(int, store_text, (char const* path, char const* text, int size), {
    return Module.keepText(UTF8ToString(path), UTF8ToString(text, size)) ? 1 : 0;
})
EM_JS(void, erase_text, (char const* path), { Module.forgetText(UTF8ToString(path)); })
// clang-format on

std::string ask_host_page(char const* expression)
{
    char const* const answer = emscripten_run_script_string(expression);
    return answer ? answer : "";
}

bool keep_text(std::string const& path, std::string_view text)
{
    return store_text(path.c_str(), text.data(), static_cast<int>(text.size())) != 0;
}

void forget_text(std::string const& path)
{
    erase_text(path.c_str());
}
#else
std::string ask_host_page(char const*)
{
    return {};
}

bool keep_text(std::string const&, std::string_view)
{
    return true;
}

void forget_text(std::string const&) {}
#endif

bool is_played_by_touch()
{
    return ask_host_page( // tablets of Apple call themselves computers, but those have no touch screen
               "/Android|iPhone|iPad|iPod/.test(navigator.userAgent) ||"
               "(/Mac/.test(navigator.userAgent) && navigator.maxTouchPoints > 0)") == "true";
}
