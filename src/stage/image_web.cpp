// Browsers have neither libpng nor libjpeg; small headers read both kinds of pictures. Most files are only heads
// until they were looked at once.
#include "stage/image.h"

#include "base/far_files.h"
#include "base/files.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_JPEG
#define STBI_ONLY_PNG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Weverything"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

#include <array>
#include <fstream>
#include <memory>

namespace {

std::string file_of(std::string const& name)
{
    return file_exists(name + ".png") ? name + ".png" : name + ".jpg";
}

} // namespace

std::optional<Image> read_picture(std::string const& name)
{
    std::string const file = file_of(name);
    Image image;
    int colours = 0;
    std::unique_ptr<stbi_uc, void (*)(void*)> const pixels{
        stbi_load(file.c_str(), &image.width, &image.height, &colours, 4), stbi_image_free};
    if (!pixels) {
        fetch_file(file);
        return {};
    }
    image.rgba.assign(pixels.get(), pixels.get() + std::ptrdiff_t{4} * image.width * image.height);
    return image;
}

// The reader of headers wants to know the colours, too, which stand further on.
Size picture_size(std::string const& name)
{
    std::string const file = file_of(name);
    std::array<unsigned char, 24> head{};
    std::ifstream{file, std::ios::binary}.read(reinterpret_cast<char*>(head.data()), head.size());
    auto const number = [&head](std::size_t at) {
        return static_cast<float>(head[at] << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3]);
    };
    if (head[1] == 'P')
        return {number(16), number(20)};
    int width = 0;
    int height = 0;
    int colours = 0;
    stbi_info(file.c_str(), &width, &height, &colours);
    return {static_cast<float>(width), static_cast<float>(height)};
}

bool write_png(std::string const& file, Image const& image)
{
    return stbi_write_png(file.c_str(), image.width, image.height, 4, image.rgba.data(), 4 * image.width) != 0;
}
