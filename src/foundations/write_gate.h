// May the player's files be written now? Two browser tabs with the same game would overwrite each other's saves, so
// only the one that owns the game writes. Two programs with the same files would, too.
#pragma once

#include <cstdint>
#include <string_view>

class WriteGate {
public:
    bool writes_allowed = true; // closed while another tab or program owns the game

    bool allowed() const; // asked right before each write. A refusal is no error: the next save tries again

    static constexpr char const* STATE_JS = "tab"; // asks the page what its lock says
};

// A page without a lock writes. A lock that has not answered yet holds back the first two seconds only.
bool tab_may_write(std::string_view lock_state, std::int64_t milliseconds_since_start);
