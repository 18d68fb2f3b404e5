// What every room calls all the time: texts, signals, digests and JSON.
#include "base/digests.h"
#include "base/json.h"
#include "base/signal.h"
#include "words/numbers.h"
#include "words/text.h"

#include <benchmark/benchmark.h>

namespace {

void fill_a_template(benchmark::State& run)
{
    constexpr Text NAME = "Maëlle";
    // Grows with every round, so each fill gets a different number to write.
    int level = 0;
    for (auto _ : run)
        benchmark::DoNotOptimize(fill("%s arrive au niveau %d : +%s PV.", {NAME, ++level, Amount{12345}}));
}
BENCHMARK(fill_a_template);

void translate_a_text(benchmark::State& run)
{
    constexpr Text HINT = "Touchez un héros pour le soigner.";
    for (auto _ : run)
        benchmark::DoNotOptimize(HINT.str());
}
BENCHMARK(translate_a_text);

void write_a_number(benchmark::State& run)
{
    // Creeps up by a millionth each round, so the same number is not written twice in a row.
    double gold = 1234;
    for (auto _ : run)
        benchmark::DoNotOptimize(short_number(gold *= 1.000001));
}
BENCHMARK(write_a_number);

void signal_with_ten_listeners(benchmark::State& run)
{
    Signal<int> signal;
    int sum = 0;
    std::vector<Connection> listeners;
    for (int i = 0; i < 10; ++i)
        listeners.push_back(signal.connect([&](int value) { sum += value; }));
    for (auto _ : run) {
        // One round is one call that reaches all ten listeners; each adds to the sum, which is
        // then kept from being optimized away.
        signal(1);
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(signal_with_ten_listeners);

std::string large_record() // about 200 KB
{
    std::string text = "{";
    // Every entry ends in a comma, which is right even for the last, because the version always
    // follows.
    for (int i = 0; i < 2500; ++i) {
        append_json_text(text, "weapon " + std::to_string(i));
        text += R"(:{"type":"sword","rarity":3,"stars":2,"power":1.234567,"locked":false,"uid":)" +
            std::to_string(i) + "},";
    }
    return text + "\"version\":2}";
}

void read_json(benchmark::State& run)
{
    // Made before the loop, so only the parsing is timed.
    std::string const text = large_record();
    for (auto _ : run)
        benchmark::DoNotOptimize(Json::parse(text));
    // Lets the report show bytes per second beside the time per round.
    run.SetBytesProcessed(run.iterations() * static_cast<std::int64_t>(text.size()));
}
BENCHMARK(read_json)->Unit(benchmark::kMicrosecond);

void sign_a_request(benchmark::State& run)
{
    std::string const body(run.range(0), 'x');
    for (auto _ : run)
        benchmark::DoNotOptimize(hmac_sha256("key", body));
}
// The short body shows mostly the fixed cost of a signature, the long one the cost per byte.
BENCHMARK(sign_a_request)->ArgName("bytes")->Arg(200)->Arg(200'000)->Unit(benchmark::kMicrosecond);

} // namespace
