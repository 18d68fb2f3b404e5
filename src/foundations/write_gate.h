// Who has the player's files now? Two browser tabs with the same game would overwrite each other's saves, so one of
// them writes alone; the page says which (web/tab.js). Two programs with the same files would, too.
#pragma once

#include "base/device_clock.h"
#include "base/host_page.h"

#include <functional>

class WriteGate {
public:
    enum class Owner : std::uint8_t { nobody_yet, here, other_tab, later_tab, other_program };
    Owner owner() const;

    // Asked right before each write. A refusal is no error: the next save tries again.
    bool allowed(DeviceClock const& device = DEVICE_CLOCK) const;

    bool open = true; // closed while another program has the files

    // The page's answer to a question. Asked to take over, it is loaded anew and has the game then. None: no browser
    std::function<std::string(char const* question)> page{IN_BROWSER ? ask_host_page : nullptr};
};
