/*
 * Checks where numbers, words and speech bubbles over a figure are drawn, and how many of them
 * stay. Positions are read from the corners on a canvas, since that is where the layout shows,
 * while the number of floaters is asked of Floaters directly.
 */
#include "battle/floaters.h"
#include "look/inks.h"
#include "tests/stage/test_stage.h"

namespace {

constexpr Rect ARENA{0, 0, 720, 500};

// Works for texts of one letter: a letter and its contour take four corners each, so every eighth
// corner starts a new number. As y grows downwards, sorting from large to small puts the lowest
// first.
std::vector<float> heights(TestStage& stage, Floaters const& floaters) // of the numbers, the lowest first
{
    Canvas canvas{stage.fonts(), stage.pictures()};
    canvas.begin({720, 1280}, 1, night());
    floaters.draw_numbers(canvas, ARENA, true);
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
        float feet = 400;
    };
    TestStage stage{{}};
    // Small numbers keep a distance of 24 whatever their size, while a size of 31 needs 33.
    for (Case const& one : {Case{31, 33}, Case{16, 24}, Case{22, 24, 100}}) { // the last under the arena's edge
        Actor const figure{.id = 1, .is_hero = true, .feet = {300, one.feet}};
        Floaters floaters;
        floaters.spawn(&figure, "1", {}, one.size);
        floaters.spawn(&figure, "1", {}, one.size);
        std::vector<float> const numbers = heights(stage, floaters);
        ASSERT_EQ(numbers.size(), 2u);
        EXPECT_NEAR(numbers[0] - numbers[1], one.gap, 0.6);
        EXPECT_GT(numbers[1], 38) << "below the bar of a cast";
    }
}

TEST(Floaters, words_stand_beside_the_buttons_in_the_corner)
{
    TestStage stage{{}};
    for (float const feet : {300.0f, 480.0f}) {
        Actor const figure{.id = 1, .is_hero = true, .feet = {60, feet}};
        Floaters floaters;
        floaters.spawn(&figure, "Anti-soin", {});
        floaters.say(&figure, "J'ai cru y passer !");
        Canvas canvas{stage.fonts(), stage.pictures()};
        canvas.begin({720, 1280}, 1, night());
        floaters.draw_numbers(canvas, ARENA, true);
        floaters.tick(0.2f);
        floaters.draw_bubbles(canvas, ARENA);
        float left = ARENA.width;
        for (auto const& corner : canvas.corners)
            left = std::min(left, corner.x);
        // The figure stands at x = 60. With feet at 300 everything drawn must begin right of 72;
        // with feet at 480 it may reach further left.
        EXPECT_EQ(left > 72, feet < 400) << left;
    }
}

TEST(Floaters, the_third_takes_the_place_of_the_oldest)
{
    Actor const figure{.id = 1, .is_hero = true, .feet = {300, 400}};
    Floaters floaters;
    Floaters::Id const first = floaters.spawn(&figure, "1", {});
    for (int i = 0; i < 2; ++i)
        floaters.spawn(&figure, "2", {});
    // Two equal counts merge into one number, which stands beside the two words that are left. The
    // first word has been pushed out, so its id can no longer be changed.
    for (int i = 0; i < 2; ++i)
        floaters.count(&figure, "-3", {}, 22);
    EXPECT_EQ(floaters.count_over(figure), 3); // and one number
    EXPECT_FALSE(floaters.change(first, "3", {}, 22));
    floaters.tick(2.11f); // the second number came half a second later
    EXPECT_EQ(floaters.count_over(figure), 0);
}
