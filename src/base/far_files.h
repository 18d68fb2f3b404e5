// In a browser, most pictures, sounds and music are fetched when they are first asked for. Until then a picture is a
// file that ends after its size. On a disk everything is there, and nothing is ever asked for.
#pragma once

#include <string>

#ifdef __EMSCRIPTEN__
void want_file(std::string const& path); // once is enough
unsigned files_come();                   // so many have since the start
#else
inline void want_file(std::string const&) {}
inline unsigned files_come()
{
    return 0;
}
#endif
