// What the raid server does thirty times a second.
#include "net/packed.h"
#include "server/fight.h"
#include "tests/server/visitors.h"

#include <benchmark/benchmark.h>
#include <ctime>

namespace {

constexpr ClassId CLASSES[] = {ClassId::priest, ClassId::druid, ClassId::illusionist, ClassId::scribe};

RaidConfig config()
{
    RaidConfig config;
    // The slot is worked out before the fighter is added, so the four get slots 1 to 4.
    for (FighterId const id :
         {FighterId::rempart, FighterId::sentinelle, FighterId::duelliste, FighterId::arbaletrier})
        config.fighters.push_back({.slot = static_cast<int>(config.fighters.size()) + 1, .id = id, .level = 30});
    config.level = 30;
    return config;
}

// Four healers of different classes, a thousand frames into their fight
struct Room {
    // The healers get bare pointers to these. Behind unique_ptr the states keep their addresses
    // while the vector grows, and standing before the fight they are destroyed after it.
    std::vector<std::unique_ptr<GameState>> states;
    std::optional<Fight> fight;

    explicit Room(GameState& nobody)
    {
        std::vector<Fight::Healer> healers;
        for (ClassId const id : CLASSES) {
            states.push_back(std::make_unique<GameState>(RaidLoadout{id, config().healer_level()}));
            healers.push_back({.token = std::string{to_text(id)}, .name = "Zoé", .numbers = states.back().get()});
        }
        fight.emplace(nobody, config(), healers, 1);
        // Runs before any measuring, so the timed frames meet a fight already under way.
        for (int i = 0; i < 300; ++i)
            fight->pass(Evening::FRAME, false);
    }
};

void frame_of_fights(benchmark::State& run)
{
    GameState nobody{RaidLoadout{}};
    // A deque builds each room in place and does not move the earlier ones when another is added.
    std::deque<Room> rooms;
    for (int i = 0; i < run.range(0); ++i)
        rooms.emplace_back(nobody);
    // One round is a frame of all rooms together, so the time shown is for 24 fights and not for
    // one.
    for (auto _ : run)
        for (Room& room : rooms)
            room.fight->pass(Evening::FRAME, false);
    // Tells how many fights had no result at the end; frames of finished fights would make the
    // time mean something else.
    run.counters["fighting"] = static_cast<double>(
        std::count_if(rooms.begin(), rooms.end(), [](Room const& room) { return !room.fight->result(); }));
}
BENCHMARK(frame_of_fights)->Arg(24)->Iterations(300)->Unit(benchmark::kMicrosecond);

void snapshot(benchmark::State& run)
{
    GameState nobody{RaidLoadout{}};
    Room room{nobody};
    std::string text;
    // Taking the snapshot and packing it are both timed; the assignment keeps the last text for
    // the sizes below.
    for (auto _ : run)
        benchmark::DoNotOptimize(packed(text = room.fight->snapshot()));
    run.counters["bytes"] = static_cast<double>(text.size());
    run.counters["packed"] = static_cast<double>(packed(text).size());
}
BENCHMARK(snapshot)->Unit(benchmark::kMicrosecond);

double thread_seconds() // others on this machine don't count
{
    timespec time{};
    // Counts the processor time of the calling thread alone, so sleeping and the work of other
    // threads are left out.
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

// All of it, with real sockets: four players in each room, who cast once a second.
void frame_of_a_server(benchmark::State& run)
{
    auto const rooms = static_cast<int>(run.range(0));
    Evening evening{{.most_fights = rooms}};
    for (int i = 0; i < rooms * 4; ++i) {
        // Four visitors in a row share the second number: 4 to 7 all get "1", and the first of
        // them leads.
        RaidTicket ticket = Evening::ticket(std::to_string(i), std::to_string(i / 4));
        ticket.config = config();
        ticket.leader = i % 4 == 0;
        evening.come().socket->send(Evening::wish(ticket));
    }
    evening.pass(0.2);
    // Everyone sends the start before anyone sends ready.
    for (char const* const wish : {R"({"t":"start"})", R"({"t":"ready"})"})
        for (int i = 0; i < rooms * 4; ++i) {
            evening.visitors[static_cast<std::size_t>(i)].socket->send(wish);
            // A frame passes after every eighth visitor, that is after two rooms: 24 rooms take
            // twelve frames for each wish.
            if (i % 8 == 7)
                evening.pass(Evening::FRAME); // fights never begin all at once
        }
    double longest = 0;
    int frames = 0;
    for (auto _ : run) {
        double const began = thread_seconds();
        // Only this call lies between the two clock readings; the players' sending and receiving
        // below stays out of the time.
        evening.server->frame(Evening::FRAME);
        double const took = thread_seconds() - began;
        run.SetIterationTime(took);
        // The average would hide a single slow frame, so the worst one is reported too.
        longest = std::max(longest, took);
        evening.clock.advance(Evening::FRAME);
        ++frames;
        for (std::size_t i = 0; i < evening.visitors.size(); ++i) {
            // Spreads the casts over thirty frames: of 96 visitors three or four cast in each, and
            // never all at once.
            if (frames % 30 == static_cast<int>(i % 30))
                evening.visitors[i].socket->send(R"({"t":"cast","spell":"heal","target":0})");
            evening.visitors[i].socket->poll();
            // Empties what has arrived, so messages do not pile up over the run.
            while (evening.visitors[i].socket->take())
                continue;
        }
    }
    run.counters["longest_ms"] = longest * 1000;
    run.counters["fighting"] = evening.server->load().fights;
    run.counters["clients"] = evening.server->load().guests;
}
BENCHMARK(frame_of_a_server)->Arg(24)->Arg(100)->Iterations(300)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
