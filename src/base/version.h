#pragma once

#include <string_view>

std::string_view game_version(); // "1.0.0"; the build sets it
