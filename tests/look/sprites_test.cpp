#include "look/sprites.h"

#include "base/files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <unistd.h>

TEST(Sprites, painted_effects_are_cut_as_their_list_says)
{
    std::string const art = testing::TempDir() + "vornelle_effects_" + std::to_string(getpid());
    std::string const folder = art + "/assets/sprites/fx/";
    std::filesystem::create_directories(folder);
    for (char const* name : {"heal", "slow", "still", "thin", "odd"})
        ASSERT_TRUE(write_png(folder + name + ".png", {8, 2, std::vector<std::uint8_t>(8 * 2 * 4, 255)}));
    ASSERT_TRUE(store_file(folder + "frames.json", R"({
        "heal": {"frames": 4.9, "fps": 12, "loop": true}, "slow": {"frames": 2, "fps": 0}, "still": {"frames": -3},
        "thin": {"frames": 900}, "odd": 7, "unpainted": {"frames": 4}})"));

    struct Case {
        char const* name;
        int frames; // 0: there is no such effect
        float per_second;
        bool loops;
    };
    Pictures pictures{art};
    Sprites sprites{pictures};
    for (Case const& one : {
             Case{"heal", 4, 12, true},
             Case{"slow", 2, 10, false},
             Case{"still", 1, 10, false},
             Case{"thin", 8, 10, false},
             Case{"odd", 0, 8, false},
             Case{"unpainted", 0, 8, false},
             Case{"unknown", 0, 8, false},
         }) {
        PaintedEffect const& effect = sprites.effect(one.name);
        EXPECT_EQ(effect.strip.frames, one.frames) << one.name;
        EXPECT_EQ(effect.strip.per_second, one.per_second) << one.name;
        EXPECT_EQ(effect.loops, one.loops) << one.name;
        EXPECT_EQ(static_cast<bool>(effect), one.frames > 0) << one.name;
    }
    std::filesystem::remove_all(art);
}

TEST(Sprites, a_likeness_is_a_square_around_the_whole_figure)
{
    std::string const art = testing::TempDir() + "vornelle_likeness_" + std::to_string(getpid());
    std::string const folder = art + "/assets/sprites/monsters/crab/";
    std::filesystem::create_directories(folder);
    constexpr int WIDE = 200; // two frames
    constexpr int HIGH = 80;
    Image strip{WIDE, HIGH, std::vector<std::uint8_t>(WIDE * HIGH * 4, 0)};
    auto const paint = [&strip](int x, int y) { strip.rgba[static_cast<std::size_t>(y * WIDE + x) * 4 + 3] = 255; };
    paint(50, 48);
    paint(65, 57);
    paint(170, 2); // in the second frame
    ASSERT_TRUE(write_png(folder + "idle.png", strip));
    ASSERT_TRUE(store_file(folder + "frames.json", R"({"animations": {"idle": {"frames": 2, "fps": 8}}})"));

    Pictures pictures{art};
    Sprites sprites{pictures};
    Rect const part = sprites.likeness("crab").part;
    EXPECT_NEAR(part.width * WIDE, part.height * HIGH, 0.01f);
    Rect const seen{part.x * WIDE, part.y * HIGH, part.width * WIDE, part.height * HIGH};
    EXPECT_TRUE(seen.contains({50, 48}) && seen.contains({65, 57})) << seen.x << ' ' << seen.y;
    EXPECT_TRUE(seen.width < 40 && seen.right() <= WIDE / 2);
    std::filesystem::remove_all(art);
}
