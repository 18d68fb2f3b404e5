// Weeks of the challenge, the card run and the contracts: from Monday, 00:00 UTC, numbered since 1970.
#pragma once

#include <string>
#include <string_view>

int week_number(double unix_time);
double week_start(int week);         // seconds since 1970
std::string week_id(int week);       // "W2974", as files write it
int week_of_id(std::string_view id); // -1: not one
