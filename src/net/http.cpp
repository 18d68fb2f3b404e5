#include "net/http.h"

#include "base/utf8.h"

std::string_view method_name(HttpMethod method)
{
    switch (method) {
    case HttpMethod::head: return "HEAD";
    case HttpMethod::get: return "GET";
    case HttpMethod::post: return "POST";
    case HttpMethod::put: return "PUT";
    case HttpMethod::erase: return "DELETE";
    }
    return {};
}

std::string_view HttpReply::header(std::string_view name) const
{
    std::string const wanted = lower_case(name);
    for (HttpHeader const& line : headers)
        if (lower_case(line.name) == wanted)
            return line.value;
    return {};
}
