// The web page around the game, when it runs in a browser.
#pragma once

#include <string>

#ifdef __EMSCRIPTEN__
inline constexpr bool IN_BROWSER = true;
#else
inline constexpr bool IN_BROWSER = false;
#endif

std::string ask_host_page(char const* expression); // what it is worth as a text; empty outside a browser
bool is_played_by_touch();                         // in the browser of a phone or a tablet
