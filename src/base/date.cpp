#include "base/date.h"

#include <algorithm>
#include <chrono>
#include <cmath>

namespace {

using Days = std::chrono::sys_days;

constexpr long long DAY = 86400;

} // namespace

Date date_at(double unix_seconds)
{
    constexpr double FIRST = -62135596800; // year 1
    constexpr double LAST = 253402300799;  // the end of year 9999
    double const whole = std::isnan(unix_seconds) ? 0 : std::clamp(std::floor(unix_seconds), FIRST, LAST);
    auto const seconds = static_cast<long long>(whole);
    auto const days = std::chrono::floor<std::chrono::days>(std::chrono::seconds{seconds});
    std::chrono::year_month_day const date{Days{days}};
    auto const rest = static_cast<int>(seconds - days.count() * DAY);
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
    long long const seconds =
        Days{day}.time_since_epoch().count() * DAY + date.hour * 3600LL + date.minute * 60LL + date.second;
    return date_at(static_cast<double>(seconds)) == date ? seconds : -1; // the 31st of June comes back as the 1st
}
