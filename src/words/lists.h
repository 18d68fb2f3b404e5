// Several things in one line: "Ali, Noor", "Druide · niv. 12".
#pragma once

#include <string>
#include <string_view>
#include <vector>

inline constexpr std::string_view DOT = " · ";

void append_part(std::string& line, std::string_view part, std::string_view gap = ", "); // an empty one leaves no gap
std::string joined(std::vector<std::string> const& parts, std::string_view gap = ", ");
