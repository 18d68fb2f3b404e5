// What the raid server is told by words such as port=8090, and by its environment.
#pragma once

#include "server/raid_server.h"

struct Options {
    RaidServerSettings raids{};
    bool stats = false;
};

// Ends the program when it was only asked for help.
Options read_options(std::span<char const* const> arguments);
