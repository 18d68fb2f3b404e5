// What the website answers among many players: one call at a time, so the slowest one is everybody's wait.
#include "tests/site/town.h"

#include <benchmark/benchmark.h>

namespace {

void answer(benchmark::State& run, Call const& call)
{
    static std::map<int, Town> towns;
    int const players = static_cast<int>(run.range(0));
    Town& town = towns.try_emplace(players, players).first->second;
    int refused = 0;
    for (auto _ : run)
        refused += town.call(call).status != 200 ? 1 : 0;
    run.counters["refused"] = refused;
}

int const registered = [] {
    for (Call const& call : CALLS)
        benchmark::RegisterBenchmark(call.name, answer, call)
            ->Arg(100)
            ->Arg(10'000)
            ->Arg(100'000)
            ->Unit(benchmark::kMillisecond);
    return 0;
}();

} // namespace
