// Digests in lower-case hexadecimal digits. They are written out here because browsers have no OpenSSL.
#pragma once

#include <string>
#include <string_view>

std::string md5(std::string_view bytes); // tells whether a text has changed; proves nothing
std::string sha256(std::string_view bytes);
std::string hmac_sha256(std::string_view key, std::string_view bytes);

std::string to_hex(std::string_view bytes);

// Takes as long for a near miss as for a far one, so that nobody can guess a signature digit by digit.
bool same_digest(std::string_view a, std::string_view b);
