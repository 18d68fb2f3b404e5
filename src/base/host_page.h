// The web page around the game, when it runs in a browser.
#pragma once

#include <string>

std::string ask_host_page(char const* expression); // what it is worth as a text; empty outside a browser
bool is_played_by_touch();                         // in the browser of a phone or a tablet
