/*
 * Reads a website's date into Unix seconds and writes one back. Reading cuts the text into words
 * and the time into its parts; a part that is no number becomes -1 and an unknown month 0, and
 * unix_seconds_at() gets them as they are.
 */
#include "net/http_date.h"

#include "base/date.h"
#include "base/utf8.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <ctime>

namespace {

template <std::size_t N>
std::array<std::string_view, N> split(std::string_view text, char at) // the first N pieces that are not empty
{
    std::array<std::string_view, N> pieces;
    for (std::string_view& piece : pieces) {
        // Skipping first makes several separators count as one. When the text runs out, the
        // remaining pieces stay empty.
        text.remove_prefix(std::min(text.find_first_not_of(at), text.size()));
        piece = text.substr(0, text.find(at));
        text.remove_prefix(piece.size());
    }
    return pieces;
}

int whole_number(std::string_view text) // -1 for anything else
{
    int number = -1;
    auto const [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The end is compared too, or "6x" would pass as 6.
    return error == std::errc{} && end == text.data() + text.size() ? number : -1;
}

int month_number(std::string_view name) // 0: no month
{
    constexpr std::string_view MONTHS = "jan feb mar apr may jun jul aug sep oct nov dec";
    // "Nov" is found at 40, and 40 / 4 + 1 = 11. Names under three letters are refused, as "ma"
    // would match March.
    std::size_t const at = name.size() < 3 ? std::string_view::npos : MONTHS.find(lower_case(name.substr(0, 3)));
    return at == std::string_view::npos ? 0 : static_cast<int>(at / 4) + 1;
}

} // namespace

long long unix_from_http_date(std::string_view text)
{
    auto const [weekday, day, month, year, time] = split<5>(text, ' ');
    auto const [hour, minute, second] = split<3>(time, ':');
    if (std::count(time.begin(), time.end(), ':') != 2)
        return -1;
    return unix_seconds_at(
        {whole_number(year), month_number(month), whole_number(day), whole_number(hour), whole_number(minute),
         whole_number(second)});
}

std::string http_date(double unix_seconds)
{
    auto const seconds = static_cast<std::time_t>(unix_seconds);
    std::tm date{};
    gmtime_r(&seconds, &date); // several threads may write theirs at once
    std::array<char, 40> text{};
    std::strftime(text.data(), text.size(), "%a, %d %b %Y %H:%M:%S GMT", &date);
    return text.data();
}
