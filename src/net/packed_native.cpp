// libdeflate takes half of zlib's time.
#include "net/packed.h"

#include <libdeflate.h>
#include <memory>

namespace {

constexpr int FASTEST = 1; // half of the time of better levels, for a tenth more bytes

} // namespace

std::string packed(std::string_view text)
{
    static std::unique_ptr<libdeflate_compressor, void (*)(libdeflate_compressor*)> const packer{
        libdeflate_alloc_compressor(FASTEST), libdeflate_free_compressor};
    std::string bytes(libdeflate_zlib_compress_bound(packer.get(), text.size()), '\0');
    bytes.resize(libdeflate_zlib_compress(packer.get(), text.data(), text.size(), bytes.data(), bytes.size()));
    return bytes;
}

std::optional<std::string> unpacked(std::string_view bytes, std::size_t most_bytes)
{
    static std::unique_ptr<libdeflate_decompressor, void (*)(libdeflate_decompressor*)> const unpacker{
        libdeflate_alloc_decompressor(), libdeflate_free_decompressor};
    for (std::size_t room = 1024 + 16 * bytes.size();;
         room *= 4) { // all at once would clear a megabyte for each snapshot
        std::string text(std::min(room, most_bytes), '\0');
        std::size_t size = 0;
        libdeflate_result const result =
            libdeflate_zlib_decompress(unpacker.get(), bytes.data(), bytes.size(), text.data(), text.size(), &size);
        text.resize(size);
        if (result == LIBDEFLATE_SUCCESS)
            return text;
        if (result != LIBDEFLATE_INSUFFICIENT_SPACE || room >= most_bytes)
            return {};
    }
}
