// The web page around the game, when it runs in a browser.
#pragma once

#include <string>
#include <string_view>

#ifdef __EMSCRIPTEN__
inline constexpr bool IN_BROWSER = true;
#else
inline constexpr bool IN_BROWSER = false;
#endif

// The page has an answer to each question (web/page.js), since careful websites let no text run as a script. Outside
// a browser all answers are empty.
std::string ask_host_page(char const* question);
std::string ask_player(std::string_view question); // in a window of the browser's own
bool is_played_by_touch();                         // in the browser of a phone or a tablet

// A browser's files last as long as the page. What is kept here is written back before the game starts; it changes as
// a whole or not at all. Elsewhere files last by themselves.
bool keep_text(std::string const& path, std::string_view text); // false: there is no room
void forget_text(std::string const& path);
