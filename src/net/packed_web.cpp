/*
 * Unpacks with the zlib decoder inside stb_image, while packed() gives nothing back in this build.
 */
#include "net/packed.h"

#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#include <stb/stb_image.h>

std::string packed(std::string_view)
{
    return {};
}

std::optional<std::string> unpacked(std::string_view bytes, std::size_t most_bytes)
{
    std::string text(most_bytes, '\0');
    int const size = stbi_zlib_decode_buffer(
        text.data(), static_cast<int>(text.size()), bytes.data(), static_cast<int>(bytes.size()));
    // Damaged bytes and a text longer than most_bytes both end here.
    if (size < 0)
        return {};
    text.resize(static_cast<std::size_t>(size));
    return text;
}
