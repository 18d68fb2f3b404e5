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

std::string uri_encoded(std::string_view text)
{
    constexpr char DIGITS[] = "0123456789ABCDEF";
    std::string out;
    for (char letter : text) {
        auto const byte = static_cast<unsigned char>(letter);
        bool const plain = (byte < 0x80 && is_letter_or_digit(byte)) ||
            std::string_view{"-_.~"}.find(letter) != std::string_view::npos;
        if (plain)
            out += letter;
        else
            out.append({'%', DIGITS[byte >> 4], DIGITS[byte & 15]});
    }
    return out;
}

std::string path_of(std::string_view address)
{
    std::size_t const host = address.find("://");
    std::size_t const path = address.find('/', host == std::string_view::npos ? 0 : host + 3);
    return std::string{address.substr(std::min(path, address.size()))};
}

std::string_view header_in(HttpHeaders const& headers, std::string_view name)
{
    std::string const wanted = lower_case(name);
    for (HttpHeader const& line : headers)
        if (lower_case(line.name) == wanted)
            return line.value;
    return {};
}
