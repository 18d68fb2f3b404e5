// In a browser, most pictures, all sounds and all music are fetched when they are first looked at. Until then a
// picture is a file that ends after its size, and a sound an empty one. On a disk everything is there.
#pragma once

#include <string>

#ifdef __EMSCRIPTEN__
void fetch_file(std::string const& path); // asking again does nothing
bool is_far(std::string const& path);     // true: an empty file, which has now been asked for
unsigned files_come();                    // so many since the start
#else
inline bool is_far(std::string const&)
{
    return false;
}
inline unsigned files_come()
{
    return 0;
}
#endif
