/*
 * Sets the server clock by the Date header of the website's reply. ask() sends one small request
 * at a time, with question_ standing for the one under way; hear() takes the answer, corrects it
 * for the time spent on the way and anchors the clock. Without a website, or when one on this
 * machine fails to answer, the device's own clock is used. After any other failure the clock stays
 * as it was, and a later ask() may try again.
 */
#include "foundations/clock_probe.h"

#include "base/date.h"
#include "base/utf8.h"
#include "foundations/website.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <ctime>

namespace {

constexpr std::string_view PATH = "/robots.txt";
constexpr double TIMEOUT_SECONDS = 8;
// The reply may have been written at any moment of the exchange, so the middle is wrong by up to
// half of it: 8 seconds at this limit.
constexpr double LONGEST_EXCHANGE = 16; // seconds

template <std::size_t N>
std::array<std::string_view, N> split(std::string_view text, char at) // the first N pieces that are not empty
{
    std::array<std::string_view, N> pieces;
    for (std::string_view& piece : pieces) {
        // Skips a run of separators, so "a  b" gives "a" and "b". When nothing is left, min takes
        // the whole rest away, and the remaining pieces come out empty.
        text.remove_prefix(std::min(text.find_first_not_of(at), text.size()));
        piece = text.substr(0, text.find(at));
        text.remove_prefix(piece.size());
    }
    return pieces;
}

int whole_number(std::string_view text) // -1 for anything else
{
    int number = -1;
    auto const [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must reach to the end of the text: "06" gives 6, while "12x" and an empty text
    // give -1.
    return error == std::errc{} && end == text.data() + text.size() ? number : -1;
}

int month_number(std::string_view name) // 0: no month
{
    constexpr std::string_view MONTHS = "jan feb mar apr may jun jul aug sep oct nov dec";
    // Each month takes four characters with its space, so the position divided by 4 counts the
    // months before it: "Mar" is found at 8, which makes 2 + 1 = 3. Shorter names are turned away,
    // as a part of a month would match too.
    std::size_t const at = name.size() < 3 ? std::string_view::npos : MONTHS.find(lower_case(name.substr(0, 3)));
    return at == std::string_view::npos ? 0 : static_cast<int>(at / 4) + 1;
}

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
    // Cleared first, because ask() does nothing while a question is open.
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
    // The server is taken to have answered halfway: a Date of 1000 after an exchange of 2 seconds
    // means 1001 now. -1 stands for no usable time.
    return date <= 0 || seconds_since_asked > LONGEST_EXCHANGE ? -1
                                                               : static_cast<double>(date) + seconds_since_asked / 2;
}

long long unix_from_http_date(std::string_view text)
{
    // Reads the form "Thu, 01 Jan 1970 00:00:00 GMT"; the zone is a sixth piece and is not looked
    // at.
    auto const [weekday, day, month, year, time] = split<5>(text, ' ');
    auto const [hour, minute, second] = split<3>(time, ':');
    // split drops empty pieces and whatever follows the third, so the colons are counted to turn
    // away "1::2:3" or "1:2:3:4".
    if (std::count(time.begin(), time.end(), ':') != 2)
        return -1;
    return unix_seconds_at(
        {whole_number(year), month_number(month), whole_number(day), whole_number(hour), whole_number(minute),
         whole_number(second)});
}

std::string http_date(double unix_seconds)
{
    // Parts of a second are cut off, as the format has no place for them.
    auto const seconds = static_cast<std::time_t>(unix_seconds);
    std::array<char, 40> text{};
    std::strftime(text.data(), text.size(), "%a, %d %b %Y %H:%M:%S GMT", std::gmtime(&seconds));
    return text.data();
}
