// A stage without a window, and how the benchmarks tell what its frames cost.
#pragma once

#include "base/arguments.h"
#include "look/styles.h"
#include "stage/stage.h"

#include <benchmark/benchmark.h>

struct StageKit {
    Fonts fonts;
    Pictures pictures{from_environment("ART", "art")};
    Stage stage{fonts, pictures, night()};
};

inline void frames(benchmark::State& run, Stage& stage, Action const& before)
{
    for (int i = 0; i < 100; ++i) { // pictures are read when they are first drawn
        before();
        stage.refresh();
        stage.step(0.016f);
    }
    Stage::Times sum;
    for (auto _ : run) {
        before();
        stage.refresh(); // usually only every tenth of a second
        stage.step(0.016f);
        Stage::Times const& times = stage.times();
        sum = {sum.page + times.page, sum.layout + times.layout, sum.drawing + times.drawing};
    }
    auto const per_frame = [](double value) { return benchmark::Counter{value, benchmark::Counter::kAvgIterations}; };
    run.counters["page_us"] = per_frame(sum.page);
    run.counters["layout_us"] = per_frame(sum.layout);
    run.counters["drawing_us"] = per_frame(sum.drawing);
    run.counters["quads"] = static_cast<double>(stage.canvas().corners.size() / 4);
    run.counters["calls"] = static_cast<double>(stage.canvas().runs.size());
}
