/*
 * Carries questions and texts between the program and the JavaScript of its page. In a browser
 * each call goes through a small script function that converts the strings; elsewhere the same
 * functions give empty answers and report success.
 */
#include "base/host_page.h"

#ifdef __EMSCRIPTEN__
#include <emscripten.h>

#include <cstdlib>
#include <memory>

// clang-format off
EM_JS(char*, answer_of_page, (char const* question, char const* words), {
    return stringToNewUTF8(String(Module.answers[UTF8ToString(question)](UTF8ToString(words))));
})
EM_JS(int, store_text, (char const* path, char const* text, int size), {
    return Module.keepText(UTF8ToString(path), UTF8ToString(text, size)) ? 1 : 0;
})
EM_JS(void, erase_text, (char const* path), { Module.forgetText(UTF8ToString(path)); })
// clang-format on

namespace {

std::string answer_to(char const* question, char const* words)
{
    // The script allocates the answer with `malloc`, so it must go back through `free`. The
    // returned string is copied before that happens.
    std::unique_ptr<char, void (*)(void*)> const answer{answer_of_page(question, words), std::free};
    return answer.get();
}

} // namespace

std::string ask_host_page(char const* question)
{
    return answer_to(question, "");
}

std::string ask_player(std::string_view question)
{
    return answer_to("player", std::string{question}.c_str());
}

bool keep_text(std::string const& path, std::string_view text)
{
    // The size goes along because a view need not end with a zero.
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

std::string ask_player(std::string_view)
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
    // Outside a browser the answer is empty, which makes this false.
    return ask_host_page("touch") == "true";
}
