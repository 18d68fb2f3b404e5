// What was written behind the program's name.
#pragma once

#include "screens/pages.h"
#include "words/language.h"

#include <optional>
#include <span>
#include <string>

struct Options {
    std::optional<Size> size;   // nothing: as it was last time
    bool touch = false;         // the words and the layout of a phone
    std::string user_dir;       // empty: the system's place for the player's files
    LanguageId language{};      // none: the player's own
    Page const* page = nullptr; // opened at once
    bool silent = false;
    int frames = 0;   // 0: until the window closes
    std::string shot; // file for a picture of the last frame
};

// Ends the program when it was only asked for help, or cannot understand.
Options read_options(std::span<char const* const> arguments);
