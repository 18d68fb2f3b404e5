// Messages in a quarter of their size, as zlib streams. Servers pack, games unpack.
#pragma once

#include <optional>
#include <string>
#include <string_view>

std::string packed(std::string_view text);                                           // not in browsers
std::optional<std::string> unpacked(std::string_view bytes, std::size_t most_bytes); // nothing: damaged, or too big
