#include "foundations/write_gate.h"

WriteGate::Owner WriteGate::owner() const
{
    std::string const lock = page ? page("tab") : std::string{};
    if (lock == "pending")
        return Owner::nobody_yet;
    if (lock == "busy")
        return Owner::other_tab;
    if (lock == "taken")
        return Owner::later_tab;
    return open ? Owner::here : Owner::other_program; // a page without a lock writes
}

bool WriteGate::allowed(DeviceClock const& device) const
{
    constexpr std::int64_t PENDING = 2000; // milliseconds since the start; then the lock will never answer
    Owner const now = owner();
    return now == Owner::here || (now == Owner::nobody_yet && device.milliseconds() > PENDING);
}
