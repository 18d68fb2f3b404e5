#include "battle/floaters.h"
#include "look/inks.h"
#include "tests/stage/test_stage.h"

namespace {

std::vector<float> heights(TestStage& stage, Floaters const& floaters) // of the numbers, the lowest first
{
    Canvas canvas{stage.fonts(), stage.pictures()};
    canvas.begin({720, 1280}, 1, night());
    floaters.draw_numbers(canvas, {0, 0, 720, 500}, true);
    std::vector<float> found;
    for (std::size_t i = 0; i < canvas.corners.size(); i += 8) // a letter and its contour
        found.push_back(canvas.corners[i].y);
    std::sort(found.rbegin(), found.rend());
    return found;
}

} // namespace

TEST(Floaters, older_numbers_make_room)
{
    struct Case {
        float size;
        float gap;
    };
    TestStage stage{{}};
    Actor const figure{.id = 1, .is_hero = true, .feet = {300, 400}};
    for (Case const& one : {Case{31, 33}, Case{16, 24}}) {
        Floaters floaters;
        floaters.spawn(&figure, "1", {}, one.size);
        floaters.spawn(&figure, "1", {}, one.size);
        std::vector<float> const numbers = heights(stage, floaters);
        ASSERT_EQ(numbers.size(), 2u);
        EXPECT_NEAR(numbers[0] - numbers[1], one.gap, 0.6);
    }
}

TEST(Floaters, the_third_takes_the_place_of_the_oldest)
{
    Actor const figure{.id = 1, .is_hero = true, .feet = {300, 400}};
    Floaters floaters;
    Floaters::Id const first = floaters.spawn(&figure, "1", {});
    for (int i = 0; i < 2; ++i)
        floaters.spawn(&figure, "2", {});
    for (int i = 0; i < 2; ++i)
        floaters.count(&figure, "-3", {}, 22);
    EXPECT_EQ(floaters.count_over(figure), 3); // and one number
    EXPECT_FALSE(floaters.change(first, "3", {}, 22));
    floaters.tick(2.11f); // the second number came half a second later
    EXPECT_EQ(floaters.count_over(figure), 0);
}
