// Players read "4 %" with a space that never breaks; a test compares it as it is typed.
#pragma once

#include "words/language.h"

#include <string>

inline std::string plain(std::string text)
{
    for (std::size_t at = text.find(NO_BREAK_SPACE); at != text.npos; at = text.find(NO_BREAK_SPACE, at))
        text.replace(at, NO_BREAK_SPACE.size(), " ");
    return text;
}
