#include "foundations/write_gate.h"

#include "base/device_clock.h"
#include "base/host_page.h"

bool WriteGate::allowed() const
{
    return writes_allowed && tab_may_write(ask_host_page(STATE_JS), DEVICE_CLOCK.milliseconds());
}

bool tab_may_write(std::string_view lock_state, std::int64_t milliseconds_since_start)
{
    constexpr std::int64_t PENDING_MS = 2000;
    if (lock_state == "pending")
        return milliseconds_since_start > PENDING_MS;
    return lock_state != "busy" && lock_state != "taken";
}
