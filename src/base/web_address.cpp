/*
 * Writes pieces of web requests and takes addresses apart. host_of is the strict reader: what it
 * cannot take for a plain host with an optional numeric port gives an empty view. The two
 * questions at the end ask host_of, so such an address counts as neither local nor for trying out.
 */
#include "base/web_address.h"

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
        // Bytes from 0x80 up are encoded one by one: "é" is C3 A9 and becomes %C3%A9, a space
        // becomes %20.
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
    // The search starts behind "://", or its own slashes would pass for the path.
    std::size_t const path = address.find('/', host == std::string_view::npos ? 0 : host + 3);
    return std::string{address.substr(std::min(path, address.size()))};
}

std::string_view host_of(std::string_view address)
{
    std::size_t const scheme = address.find("://");
    if (scheme == std::string_view::npos)
        return {};
    address.remove_prefix(scheme + 3);
    address = address.substr(0, address.find_first_of("/?#\\"));
    std::size_t const colon = address.find(':');
    std::string_view const port = colon == std::string_view::npos ? "" : address.substr(colon + 1);
    // "[::1]" comes out empty, too: behind its first colon stands ":1]", which is no number.
    bool const plain =
        address.find('@') == std::string_view::npos && port.find_first_not_of("0123456789") == std::string_view::npos;
    return plain ? address.substr(0, colon) : std::string_view{};
}

bool is_on_this_machine(std::string_view address)
{
    std::string_view const host = host_of(address);
    return host == "localhost" || host == "127.0.0.1";
}

bool is_for_trying_out(std::string_view address)
{
    return is_on_this_machine(address) || host_of(address).ends_with(".test");
}
