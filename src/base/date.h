// Dates of the calendar, all in UTC. For local time add the device's `zone_seconds()` to the time first.
#pragma once

#include <string>
#include <string_view>

inline constexpr double DAY_SECONDS = 86400;

struct Date {
    int year = 1970;
    int month = 1; // 1 to 12
    int day = 1;
    int hour = 0;
    int minute = 0;
    int second = 0;

    bool same_day(Date const& other) const { return year == other.year && month == other.month && day == other.day; }
    bool operator==(Date const&) const = default;
};

Date date_at(double unix_seconds);
long long unix_seconds_at(Date const& date); // -1 when there is no such date

// As the website writes them
std::string day_text(double unix_seconds);    // "2027-01-04"
std::string moment_text(double unix_seconds); // "2027-01-04T00:00:00Z"
double moment_of(std::string_view text);      // 0: it names none
