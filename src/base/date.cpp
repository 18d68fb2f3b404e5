/*
 * Turns seconds since 1970 into UTC dates or text of one fixed form, and back. The other functions
 * rest on `date_at`: the texts are written from its result, and `unix_seconds_at` sends its own
 * sum back through it to find dates that do not exist.
 */
#include "base/date.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>

namespace {

using Days = std::chrono::sys_days;

} // namespace

Date date_at(double unix_seconds)
{
    constexpr double FIRST = -62135596800; // year 1
    constexpr double LAST = 253402300799;  // the end of year 9999
    // NaN is caught first, since clamping lets it through and no integer can hold it. The bounds
    // keep the year at four digits, on which the cut in `day_text` relies.
    double const whole = std::isnan(unix_seconds) ? 0 : std::clamp(std::floor(unix_seconds), FIRST, LAST);
    std::chrono::seconds const seconds{static_cast<long long>(whole)};
    // Rounding down, not towards zero, keeps the rest of the day from going negative before 1970:
    // -1 becomes day -1 and 86399 seconds, which is 23:59:59.
    auto const days = std::chrono::floor<std::chrono::days>(seconds);
    std::chrono::year_month_day const date{Days{days}};
    auto const rest = static_cast<int>((seconds - days).count());
    return {
        .year = static_cast<int>(date.year()),
        .month = static_cast<int>(static_cast<unsigned>(date.month())),
        .day = static_cast<int>(static_cast<unsigned>(date.day())),
        .hour = rest / 3600,
        .minute = rest / 60 % 60,
        .second = rest % 60};
}

long long unix_seconds_at(Date const& date)
{
    std::chrono::year_month_day const day{
        std::chrono::year{date.year}, std::chrono::month{static_cast<unsigned>(date.month)},
        std::chrono::day{static_cast<unsigned>(date.day)}};
    long long const seconds = std::chrono::seconds{Days{day}.time_since_epoch()}.count() + date.hour * 3600LL +
        date.minute * 60LL + date.second;
    return date_at(static_cast<double>(seconds)) == date ? seconds : -1; // the 31st of June comes back as the 1st
}

std::string day_text(double unix_seconds)
{
    return moment_text(unix_seconds).substr(0, 10);
}

std::string moment_text(double unix_seconds)
{
    Date const date = date_at(unix_seconds);
    char text[80];
    std::snprintf(
        text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02dZ", date.year, date.month, date.day, date.hour, date.minute,
        date.second);
    return text;
}

double moment_of(std::string_view text)
{
    Date date;
    // Nineteen characters reach to the seconds; a fraction or a zone behind them is ignored.
    int const found = std::sscanf(
        std::string{text.substr(0, 19)}.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d", &date.year, &date.month, &date.day,
        &date.hour, &date.minute, &date.second);
    // A date that does not exist and a time before 1970 both end as 0.
    return found == 6 ? std::max(0.0, static_cast<double>(unix_seconds_at(date))) : 0;
}
