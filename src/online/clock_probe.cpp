/*
 * Sets the server clock from the Date header of a small request, or from the device where there is
 * no site address. ask sends, hear measures the exchange and anchors the clock, and answered is
 * raised only after an anchor. An answer without a usable date leaves the clock as it was.
 */
#include "online/clock_probe.h"

#include "net/http_date.h"

namespace {

constexpr std::string_view PATH = "/robots.txt";
constexpr double TIMEOUT_SECONDS = 8;
constexpr double LONGEST_EXCHANGE = 16; // seconds

} // namespace

ClockProbe::ClockProbe(ServerClock& clock, Requests& requests, std::string site_root, DeviceClock const& device)
    : clock_{clock}, requests_{requests}, site_root_{std::move(site_root)}, device_{device}
{}

void ClockProbe::ask()
{
    if (question_)
        return;
    if (site_root_.empty())
        return believe_device();
    std::int64_t const now = device_.milliseconds(); // in the address, so that no cache answers for the website
    question_ = requests_.send(
        {.method = HttpMethod::head,
         .address = site_root_ + std::string{PATH} + "?t=" + std::to_string(now),
         .headers = {{"Cache-Control", "no-cache"}},
         .seconds = TIMEOUT_SECONDS},
        [this, now](HttpReply const& reply) { hear(reply, now); });
}

void ClockProbe::hear(HttpReply const& reply, std::int64_t asked_at)
{
    // Freed first, for ask returns at once while a question is out.
    question_.reset();
    double const exchange = static_cast<double>(device_.milliseconds() - asked_at) / 1000;
    if (exchange > LONGEST_EXCHANGE)
        return ask(); // whoever asked since then was told to wait for this answer
    if (reply.outcome != HttpOutcome::ok && is_on_this_machine(site_root_))
        return believe_device(); // it has ended, and had no other clock
    double const now = time_told(reply, exchange);
    if (now <= 0)
        return;
    clock_.anchor(now);
    answered();
}

void ClockProbe::believe_device()
{
    clock_.anchor(device_.unix_seconds());
    answered();
}

double time_told(HttpReply const& reply, double seconds_since_asked)
{
    long long const date = reply.outcome == HttpOutcome::ok ? unix_from_http_date(reply.header("Date")) : -1;
    // Date 1000 heard after 4 seconds gives 1002. The -1 stands for a failed answer, a date that
    // is not positive or an exchange over 16 seconds.
    return date <= 0 || seconds_since_asked > LONGEST_EXCHANGE ? -1
                                                               : static_cast<double>(date) + seconds_since_asked / 2;
}
