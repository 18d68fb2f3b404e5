// The web page around the game, when it runs in a browser.
#pragma once

#include <string>
#include <string_view>

#ifdef __EMSCRIPTEN__
inline constexpr bool IN_BROWSER = true;
#else
inline constexpr bool IN_BROWSER = false;
#endif

std::string ask_host_page(char const* expression); // what it is worth as a text; empty outside a browser
bool is_played_by_touch();                         // in the browser of a phone or a tablet

// A browser's files last as long as the page. What is kept here is written back before the game starts; it changes as
// a whole or not at all. Elsewhere files last by themselves.
bool keep_text(std::string const& path, std::string_view text); // false: there is no room
void forget_text(std::string const& path);
