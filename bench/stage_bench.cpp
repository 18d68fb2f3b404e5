// What a frame costs without the graphics driver. The folder of pictures stands in the variable ART.
#include "bench/stage_kit.h"

#include "stage/widgets.h"

namespace {

// Rows of a picture, two texts and a button; every text is made anew.
void rows(Box& screen, int count, int turn)
{
    Box& page = screen.scroll();
    for (int i = 0; i < count; ++i) {
        Box& row = page.row(STRIP).gap(12);
        row.picture({"icon_coin"}, 52);
        Box& texts = row.column().grow();
        texts.text(fill("Rang %d", {i}), ROW_TITLE);
        texts.text(fill("Soigne tout le groupe. Coûte %d mana.", {i + turn}), DETAIL);
        row.button(std::to_string(i * 50), PRICE_BUTTON, [] {});
    }
}

void page_of_rows(benchmark::State& run)
{
    StageKit kit;
    int turn = 0;
    kit.stage.show([&](Box& screen) { rows(screen, static_cast<int>(run.range(0)) / 6, turn); });
    frames(run, kit.stage, [&] { ++turn; });
}
BENCHMARK(page_of_rows)->Arg(300)->Arg(1000);

void page_from_nothing(benchmark::State& run)
{
    StageKit kit;
    bool there = false;
    kit.stage.show([&](Box& screen) {
        if (there)
            rows(screen, static_cast<int>(run.range(0)) / 6, 0);
    });
    frames(run, kit.stage, [&] {
        there = false;
        kit.stage.refresh();
        kit.stage.step(0);
        there = true;
    });
}
BENCHMARK(page_from_nothing)->Arg(300)->Arg(1000);

// As a large fight draws them: by itself, in every frame.
class Crowd : public With<Crowd> {
protected:
    void draw(Canvas& canvas) override
    {
        for (int i = 0; i < 5000; ++i) {
            Point const at{static_cast<float>(i % 100) * 7, static_cast<float>(i / 100) * 24};
            canvas.picture({"icon_coin"}, around(at, 24, 24), {1.2f, 1.1f, 1, 1}, i % 2 == 0);
        }
        for (int i = 0; i < 500; ++i)
            canvas.words(
                {static_cast<float>(i % 10) * 70, static_cast<float>(i / 10) * 24, 70, 24}, "12 340", TAG, {});
    }
};

void sprites_and_labels(benchmark::State& run)
{
    StageKit kit;
    kit.stage.show([](Box& screen) { screen.add<Crowd>().cover(); });
    frames(run, kit.stage, [] {});
}
BENCHMARK(sprites_and_labels);

} // namespace
