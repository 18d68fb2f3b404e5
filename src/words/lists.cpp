/*
 * Builds a line part by part; the gap goes in only between two parts that have text, so "Ali", ""
 * and "Noor" give "Ali, Noor".
 */
#include "words/lists.h"

void append_part(std::string& line, std::string_view part, std::string_view gap)
{
    if (!part.empty())
        line.append(line.empty() ? "" : gap).append(part);
}

std::string joined(std::vector<std::string> const& parts, std::string_view gap)
{
    std::string line;
    for (std::string const& part : parts)
        append_part(line, part, gap);
    return line;
}
