// Reads picture files while the game goes on: on threads, and in a browser, which has none, a few in each frame.
#pragma once

#include "stage/image.h"

#include <memory>
#include <string>
#include <vector>

class PictureReader {
public:
    PictureReader();
    PictureReader(PictureReader const&) = delete;
    ~PictureReader();

    struct Read {
        std::string key;
        std::optional<Image> image; // ready to be drawn. Nothing: no file has it, or it is damaged
    };
    void ask(std::string key, std::vector<std::string> names); // the first of these files that reads
    std::vector<Read> take();                                  // since the last time

private:
    struct Work;
    std::unique_ptr<Work> work_;
};
