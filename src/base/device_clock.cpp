/*
 * Reads the system's clocks until `set` stores standing values; from then on each reading comes
 * from those, and only `set` and `advance` change them.
 */
#include "base/device_clock.h"

#include <chrono>
#include <cmath>
#include <ctime>

namespace {

auto const START = std::chrono::steady_clock::now();

} // namespace

std::int64_t DeviceClock::milliseconds() const
{
    // Kept as a fraction and rounded only here, so that many small steps add up: three of 0.4 ms
    // read as 1.
    if (standing_)
        return std::llround(standing_->milliseconds);
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - START).count();
}

double DeviceClock::unix_seconds() const
{
    if (standing_)
        return standing_->unix_seconds;
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

int DeviceClock::zone_seconds(double at) const
{
    if (standing_)
        return standing_->zone_seconds;
    auto const then = static_cast<std::time_t>(at);
    std::tm local{};
    localtime_r(&then, &local);
    return static_cast<int>(local.tm_gmtoff);
}

void DeviceClock::set(double unix_seconds, int zone_seconds)
{
    // Setting the date again leaves the milliseconds as they were, so they do not jump back.
    standing_ = {unix_seconds, zone_seconds, standing_ ? standing_->milliseconds : 0};
}

void DeviceClock::advance(double seconds)
{
    if (!standing_)
        return;
    standing_->unix_seconds += seconds;
    standing_->milliseconds += seconds * 1000;
}
