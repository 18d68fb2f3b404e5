// One line for whoever looks into the log. The game goes on.
#pragma once

#include <cstdio>
#include <string>

inline void complain(std::string const& what)
{
    std::fprintf(stderr, "%s\n", what.c_str());
}
