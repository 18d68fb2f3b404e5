// Asks the website what time it is, by the date that stands above each of its answers. Where there is no website, the
// device's clock is the only one.
#pragma once

#include "foundations/server_clock.h"
#include "net/requests.h"

class ClockProbe {
public:
    ClockProbe(
        ServerClock& clock, Requests& requests, std::string site_root, DeviceClock const& device = DEVICE_CLOCK);

    void ask(); // does nothing while a question is on its way; failures are silent

    Signal<> answered; // the clock is set

private:
    void hear(HttpReply const& reply, std::int64_t asked_at);
    void believe_device();

    ServerClock& clock_;
    Requests& requests_;
    std::string site_root_;
    DeviceClock const& device_;
    Connection question_;
};

// What time it is by a website's answer, which wrote the date half-way through; -1 when it tells none. One that took
// longer than anybody waits lay here unread, as in a browser's hidden page.
double time_told(HttpReply const& reply, double seconds_since_asked);
