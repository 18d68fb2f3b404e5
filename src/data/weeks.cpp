#include "data/weeks.h"
#include "base/date.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

constexpr int DAYS_BEFORE_1970 = 3; // of the week that holds the first of January, a Thursday

} // namespace

int week_number(double unix_time)
{
    double const week = std::floor((std::floor(unix_time / DAY_SECONDS) + DAYS_BEFORE_1970) / 7);
    return static_cast<int>(std::clamp(week, 0.0, 1e9)); // a time from a file may be anything
}

double week_start(int week)
{
    return (week * 7.0 - DAYS_BEFORE_1970) * DAY_SECONDS;
}

std::string week_id(int week)
{
    return "W" + std::to_string(week);
}

int week_of_id(std::string_view id)
{
    if (id.size() < 2 || id.front() != 'W' || id[1] == '-')
        return -1;
    int week = 0;
    char const* const end = id.data() + id.size();
    auto const [stop, error] = std::from_chars(id.data() + 1, end, week);
    return error == std::errc{} && stop == end ? week : -1;
}
