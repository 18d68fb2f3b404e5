/*
 * Runs a raid server in turns of fixed length until SIGINT or SIGTERM comes. Each turn hands the
 * server the time since the last one, notes the load if asked to, and sleeps until the next is
 * due. The signal handler just sets a flag, which turn() reads after its work. close() goes on
 * taking turns, because goodbyes and posts need frames to get out.
 */
#include "server/loop.h"

#include "base/log.h"

#include <atomic>
#include <csignal>
#include <fmt/format.h>
#include <thread>

namespace {

constexpr std::chrono::microseconds TURN{33'333};
constexpr std::chrono::seconds LOAD_EVERY{10};
// Sixty turns of 33.333 ms make the two seconds that closing may take.
constexpr int CLOSING_TURNS = 60;

std::atomic<bool> asked_to_end = false;

template <class Duration>
double seconds(Duration time)
{
    return std::chrono::duration<double>{time}.count();
}

} // namespace

Loop::Loop(RaidServer& server, bool tells_load) : server_{server}, tells_load_{tells_load}
{
    for (int const signal : {SIGINT, SIGTERM})
        std::signal(signal, [](int) { asked_to_end = true; });
    std::signal(SIGPIPE, SIG_IGN); // whoever reads the log may go, and we go on
}

bool Loop::turn()
{
    take_turn();
    return !asked_to_end;
}

void Loop::close()
{
    server_.close();
    for (int i = 0; i < CLOSING_TURNS && !server_.has_closed(); ++i)
        take_turn();
}

void Loop::take_turn()
{
    Clock::time_point const now = Clock::now();
    // The exchange stores the new time and hands back the old one, so the time spent working and
    // sleeping counts in the next frame.
    server_.frame(seconds(now - std::exchange(last_turn_, now)));
    if (tells_load_)
        tell_load(now);
    // If a turn was due at 100 ms but began at 180, the next is due at max(133, 180) = 180: it
    // follows without sleep, and later ones keep their usual distance.
    next_turn_ = std::max(next_turn_ + TURN, now); // what a long turn has cost is not made up for
    std::this_thread::sleep_until(next_turn_);
}

void Loop::tell_load(Clock::time_point began)
{
    Clock::time_point const now = Clock::now();
    double const took = 1000 * seconds(now - began);
    ++load_.turns;
    load_.sum_ms += took;
    load_.most_ms = std::max(load_.most_ms, took);
    if (now - load_.since < LOAD_EVERY)
        return;
    RaidServer::Load const load = server_.load();
    log_info(fmt::format(
        "load: {} room(s), {} fighting, {} client(s), frame {:.2f} ms avg, {:.2f} ms max, {} frames in {:.1f} s",
        load.rooms, load.fights, load.guests, load_.sum_ms / load_.turns, load_.most_ms, load_.turns,
        seconds(now - load_.since)));
    // The fresh value also sets since to the present, which starts the next ten seconds.
    load_ = {};
}
