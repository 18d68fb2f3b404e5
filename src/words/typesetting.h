// No-break spaces, so that no line ends between a number and its unit.
#pragma once

#include <string>
#include <string_view>

std::string typeset(std::string_view text);
std::string with_groups_kept(std::string_view text); // a long line ends only behind a "·"
