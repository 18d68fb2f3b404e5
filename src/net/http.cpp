/*
 * Finds the first header of a name by comparing both names in lower case.
 */
#include "net/http.h"

#include "base/utf8.h"

std::string_view header_in(HttpHeaders const& headers, std::string_view name)
{
    std::string const wanted = lower_case(name);
    for (HttpHeader const& line : headers)
        if (lower_case(line.name) == wanted)
            return line.value;
    return {};
}
