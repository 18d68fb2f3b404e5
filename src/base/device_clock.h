// What the device's clocks say. A test makes one of its own, sets it and moves it by hand.
#pragma once

#include <cstdint>
#include <optional>

class DeviceClock {
public:
    std::int64_t milliseconds() const; // since the program began; never goes back, may stop while it sleeps
    double unix_seconds() const;       // the date as the device has it: it may be wrong, and it may jump

    // What local time is ahead of UTC, now or then: summer time comes and goes.
    int zone_seconds() const { return zone_seconds(unix_seconds()); }
    int zone_seconds(double at) const;

    void set(double unix_seconds, int zone_seconds = 0); // from here on it stands still
    void advance(double seconds);                        // of a clock that was set

private:
    struct Standing {
        double unix_seconds;
        int zone_seconds;
        double milliseconds = 0;
    };
    std::optional<Standing> standing_;
};

inline DeviceClock const DEVICE_CLOCK;
