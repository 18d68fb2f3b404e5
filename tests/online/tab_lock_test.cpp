/*
 * Lets a TabLock ask a made-up page for its state and watches the WriteGate that it governs.
 * frame() adds up the time and asks when an interval is full. The gate stays open while the state
 * is pending or held and closes when it is busy, taken or elsewhere; state_changed is signalled
 * only when the state differs from the last one.
 */
#include "online/tab_lock.h"

#include <gtest/gtest.h>

TEST(TabLock, opens_and_closes_the_gate_as_the_page_says)
{
    struct Case {
        char const* answer;
        char const* state;
        bool writes;
        int changes; // all in all
    };
    std::string answer;
    WriteGate gate;
    TabLock lock{gate, [&answer](char const*) { return answer; }};
    int changes = 0;
    Connection const counts = lock.state_changed.connect([&changes](std::string const&) { ++changes; });
    // The cases are steps of one story on the same lock, so their order matters and changes is a
    // running total. A page that gives no state leaves the last one in force, busy included.
    for (Case const& each : {
             Case{"", "pending", true, 0}, // no lock in the page yet
             Case{"pending", "pending", true, 0},
             Case{"busy", "busy", false, 1},
             Case{"busy", "busy", false, 1},
             Case{"", "busy", false, 1},
             Case{"held", "held", true, 2},
             Case{"taken", "taken", false, 3},
         }) {
        answer = each.answer;
        // Half a second fills a whole interval, so each case gets its question.
        lock.frame(0.5f);
        EXPECT_EQ(lock.state(), each.state) << answer;
        EXPECT_EQ(gate.writes_allowed, each.writes) << answer;
        EXPECT_EQ(changes, each.changes) << answer;
    }
}

TEST(TabLock, another_program_closes_the_gate_without_a_page)
{
    WriteGate gate;
    // There is no function to ask here, and frame() has to do without it. The state set from
    // outside must last.
    TabLock lock{gate, {}};
    lock.apply_state("elsewhere");
    lock.frame(1);
    EXPECT_FALSE(gate.writes_allowed);
    EXPECT_FALSE(lock.can_take_over());
    EXPECT_FALSE(TabLock::card_text(lock.state()).empty());
}

TEST(TabLock, asks_twice_a_second)
{
    int questions = 0;
    WriteGate gate;
    TabLock lock{gate, [&questions](char const*) { return ++questions, std::string{}; }};
    // 64 frames of 1/32 second are two seconds, hence four questions. 1/32 is exact in binary, so
    // no rounding error adds up on the way.
    for (int frame = 0; frame < 64; ++frame)
        lock.frame(1 / 32.0f);
    EXPECT_EQ(questions, 4);
}
