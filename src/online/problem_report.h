// What the team is sent when a player tells of a problem.
#pragma once

#include <optional>
#include <string>
#include <string_view>

inline constexpr int BUG_MESSAGE_MIN = 10; // characters, as the next ones
inline constexpr int BUG_MESSAGE_MOST = 2000;
inline constexpr int BUG_LOG_MAX_CHARS = 55000;

struct ProblemReport {
    std::string message;
    std::string player_name;
    std::string device;
    std::string log;                   // the oldest lines go when it is too long
    std::optional<std::string> save{}; // only if the player agrees

    std::string json() const;
};

std::string system_line(); // "Linux 6.1"
