// What the program tells its makers, in English: troubles to standard error, all else to standard output. The last
// lines are kept for problem reports, which go to the website: never log a secret. Callable from any thread.
#pragma once

#include "base/signal.h"

#include <functional>
#include <string>
#include <string_view>

// Where an error was noticed: the line that calls log_error.
struct CodePlace {
    char const* file = "";
    int line = 0;
    char const* function = "";
};

void log_info(std::string_view text);
void log_warning(std::string_view text); // something went wrong, and the game copes
void log_error(
    std::string_view text,
    CodePlace place = {__builtin_FILE(), __builtin_LINE(), __builtin_FUNCTION()}); // something is wrong with the game

constexpr int KEPT_LOG_LINES = 150;
std::string last_log_lines(); // oldest first, each ends with a line feed

// Hears each error until the connection ends, on the thread that logged it. There is one listener at most: the
// error reporter. It must not log itself.
using ErrorListener = std::function<void(std::string_view text, CodePlace const& place)>;
[[nodiscard]] Connection listen_to_errors(ErrorListener listener);
