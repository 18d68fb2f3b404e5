/*
 * Keeps GAME_VERSION behind one function, so that callers need no definition of it.
 */
#include "base/version.h"

std::string_view game_version()
{
    return GAME_VERSION;
}
