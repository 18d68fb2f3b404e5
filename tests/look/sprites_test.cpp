/*
 * Checks how painted strips are cut into frames, for figures, effects and portraits. Each test
 * paints small PNG files into an ArtFolder, mostly with a frames.json beside them, and then asks
 * Sprites for the result. Broken or missing descriptions are tried as well, and have to give empty
 * strips or defaults.
 */
#include "look/sprites.h"

#include "base/files.h"
#include "tests/base/test_folder.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {

struct ArtFolder {
    void paint(std::string const& file, int width, int height) const
    {
        // write_png needs the folder to be there.
        std::filesystem::create_directories(std::filesystem::path{path + file}.parent_path());
        Image const image{
            width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width * height * 4), 255)};
        // A failed ASSERT leaves only this helper; the test itself goes on.
        ASSERT_TRUE(write_png(path + file, image));
    }
    void describe(std::string const& folder, std::string_view text) const
    {
        std::filesystem::create_directories(path + folder);
        ASSERT_TRUE(store_file(path + folder + "/frames.json", text));
    }

    TestFolder const own;
    // Ends inside assets/sprites, so "../.." below leads back to the root of the folder. That way
    // exists only once paint or describe has made those folders.
    std::string const path = own.path() + "/assets/sprites/";
    Pictures pictures{path + "../.."};
    Sprites sprites{pictures};
};

} // namespace

TEST(Sprites, figures_are_cut_as_their_description_says)
{
    ArtFolder art;
    art.paint("monsters/raven/wings.png", 100, 40);
    art.paint("monsters/raven/rests.png", 60, 20);
    art.describe("monsters/raven", R"({"scale": 0.5, "feet": 28, "beak": [82, 30], "animations": {
        "fly": {"file": "wings.png", "frames": 3, "fps": 18}, "idle": {"file": "rests.png", "frames": 0, "fps": 0},
        "carry": {"file": "unpainted.png", "frames": 4}, "dead": {"frames": 2}}})");
    Sheet const& raven = art.sprites.figure("raven");
    // With scale 0.5, feet 28 become 14 and the beak's 82 becomes 41.
    EXPECT_EQ(raven.feet, 14); // two pixels make a unit
    ASSERT_TRUE(raven.beak);
    EXPECT_EQ(raven.beak->x, 41);
    EXPECT_EQ(raven.strip(Pose::fly).frames, 3);
    // 100 pixels make 50 units, shared by three frames and not rounded.
    EXPECT_FLOAT_EQ(raven.strip(Pose::fly).frame_size.width, 50.0f / 3);
    // Zero frames count as one, and a speed of zero becomes 8.
    EXPECT_EQ(raven.strip(Pose::idle).frames, 1);
    EXPECT_EQ(raven.strip(Pose::idle).per_second, 8);
    // One names a file that isn't there, one names no file, and one isn't described at all.
    for (Pose missing : {Pose::carry, Pose::dead, Pose::cast})
        EXPECT_EQ(raven.strip(missing).frames, 0);
    Rect const stands = raven.place(raven.strip(Pose::fly), {100, 200}, 1);
    EXPECT_FLOAT_EQ(stands.middle().x, 100);
    // The feet are 14 units above the lower edge, so standing at 200 puts that edge at 214.
    EXPECT_FLOAT_EQ(stands.bottom(), 214);
}

TEST(Sprites, figures_without_a_description_have_square_frames)
{
    ArtFolder art;
    art.paint("monsters/mob/idle.png", 300, 100);
    art.paint("monsters/mob/death.png", 250, 100);
    art.paint("monsters/spoilt/idle.png", 300, 100);
    art.describe("monsters/spoilt", "{");
    art.paint("monsters/headless/death.png", 250, 100);
    Sheet const& mob = art.sprites.figure("mob");
    // Frames are as wide as the strip is high: 300 / 100 gives 3, and 250 / 100 gives 2, with the
    // rest left over.
    EXPECT_EQ(mob.strip(Pose::idle).frames, 3);
    EXPECT_EQ(mob.strip(Pose::dead).frames, 2);
    EXPECT_EQ(mob.strip(Pose::attack).frames, 0);
    // A description that can't be read isn't replaced by square frames, though the picture is
    // fine. The second has no idle.png, the third nothing at all.
    for (char const* nobody : {"spoilt", "headless", "unknown"}) {
        EXPECT_EQ(art.sprites.figure(nobody).strip(Pose::idle).frames, 0) << nobody;
        EXPECT_FALSE(art.sprites.portrait(nobody)) << nobody;
    }
}

TEST(Sprites, painted_effects_are_cut_as_their_list_says)
{
    ArtFolder art;
    for (char const* name : {"heal", "slow", "still", "thin", "odd"})
        art.paint("fx/" + std::string{name} + ".png", 8, 2);
    art.describe("fx", R"({
        "heal": {"frames": 4.9, "fps": 12, "loop": true}, "slow": {"frames": 2, "fps": 0}, "still": {"frames": -3},
        "thin": {"frames": 900}, "odd": 7, "unpainted": {"frames": 4}})");

    struct Case {
        char const* name;
        int frames; // 0: there is no such effect
        float per_second;
        bool loops;
    };
    // 4.9 frames are cut to 4, -3 is raised to 1, and 900 is held to 8, one for each pixel of
    // width. A missing or zero speed becomes 10. The last three are no effects: not an object, no
    // picture, not listed.
    for (Case const& one : {
             Case{"heal", 4, 12, true},
             Case{"slow", 2, 10, false},
             Case{"still", 1, 10, false},
             Case{"thin", 8, 10, false},
             Case{"odd", 0, 8, false},
             Case{"unpainted", 0, 8, false},
             Case{"unknown", 0, 8, false},
         }) {
        PaintedEffect const& effect = art.sprites.effect(one.name);
        EXPECT_EQ(effect.strip.frames, one.frames) << one.name;
        EXPECT_EQ(effect.strip.per_second, one.per_second) << one.name;
        EXPECT_EQ(effect.loops, one.loops) << one.name;
        EXPECT_EQ(static_cast<bool>(effect), one.frames > 0) << one.name;
    }
}

TEST(Sprites, a_likeness_is_a_square_around_the_whole_figure)
{
    ArtFolder art;
    art.describe("monsters/crab", R"({"animations": {"idle": {"file": "idle.png", "frames": 2, "fps": 8}}})");
    constexpr int WIDE = 200; // two frames
    constexpr int HIGH = 80;
    Image strip{WIDE, HIGH, std::vector<std::uint8_t>(WIDE * HIGH * 4, 0)};
    // Sets only the alpha byte, the fourth of a pixel: (50, 48) is pixel 9650, so byte 38603.
    auto const paint = [&strip](int x, int y) { strip.rgba[static_cast<std::size_t>(y * WIDE + x) * 4 + 3] = 255; };
    paint(50, 48);
    paint(65, 57);
    paint(170, 2); // in the second frame
    ASSERT_TRUE(write_png(art.path + "monsters/crab/idle.png", strip));

    // The part is given in fractions of the whole strip, so it is multiplied back into pixels.
    Rect const part = art.sprites.likeness("crab").part;
    EXPECT_NEAR(part.width * WIDE, part.height * HIGH, 0.01f);
    Rect const seen{part.x * WIDE, part.y * HIGH, part.width * WIDE, part.height * HIGH};
    EXPECT_TRUE(seen.contains({50, 48}) && seen.contains({65, 57})) << seen.x << ' ' << seen.y;
    // The two dots of the first frame span 16 by 10 pixels, so the square stays small. Had the dot
    // at height 2 counted, it would have to be at least 56 high.
    EXPECT_TRUE(seen.width < 40 && seen.right() <= WIDE / 2);
}
