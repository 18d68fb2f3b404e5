/*
 * Builds the JSON object that carries a player's report, with the message, device and log cut to
 * their limits, and reads which system the game runs on.
 */
#include "online/problem_report.h"

#include "base/host_page.h"
#include "base/json.h"
#include "base/utf8.h"

#include <sys/utsname.h>

namespace {

constexpr int DEVICE_MOST = 120;

std::string_view last_characters(std::string_view text, int most)
{
    // Counts characters, not bytes, so the cut splits none: of 55010 with 55000 allowed, the first
    // 10 are measured and skipped.
    int const more = count_characters(text) - most;
    return more > 0 ? text.substr(first_characters(text, more).size()) : text;
}

void add(std::string& out, std::string_view key, std::string_view value)
{
    // A size of 1 is the opening brace alone, so the first field gets no comma.
    out += out.size() > 1 ? "," : "";
    append_json_text(out, key);
    out += ':';
    append_json_text(out, value);
}

} // namespace

std::string ProblemReport::json() const
{
    std::string out = "{";
    add(out, "message", first_characters(trimmed(message), BUG_MESSAGE_MOST));
    add(out, "player_name", player_name);
    add(out, "device", first_characters(device, DEVICE_MOST));
    add(out, "log", last_characters(log, BUG_LOG_MAX_CHARS));
    if (save)
        add(out, "save", *save);
    return out + "}";
}

std::string system_line()
{
    if (IN_BROWSER)
        return ask_host_page("browser");
    utsname system{};
    if (uname(&system) != 0)
        return {};
    return std::string{trimmed(std::string{system.sysname} + " " + system.release)};
}
