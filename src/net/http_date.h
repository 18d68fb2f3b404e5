// Dates as websites write them: "Sun, 06 Nov 1994 08:49:37 GMT".
#pragma once

#include <string>
#include <string_view>

long long unix_from_http_date(std::string_view text); // -1 for anything that is no date
std::string http_date(double unix_seconds);
