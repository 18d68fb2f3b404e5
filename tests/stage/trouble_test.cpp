// Whatever is missing or damaged, the log says so and the game goes on.
#include "base/files.h"
#include "base/log.h"
#include "stage/covered.h"
#include "tests/base/test_folder.h"
#include "tests/stage/test_stage.h"

#include <chrono>
#include <filesystem>
#include <thread>

namespace {

// Asks with a theme of default values and fills only the name of the picture's key; the test that
// reads aside gives "there" as its second part.
Piece find(Pictures& pictures, std::string_view name)
{
    return pictures.find({name}, Theme{});
}

} // namespace

TEST(Trouble, damaged_pictures_are_left_out)
{
    TestFolder const folder;
    std::string const& art = folder.path();
    std::filesystem::create_directories(art + "/ui/tex");
    Image const image{40, 20, std::vector<std::uint8_t>(40 * 20 * 4, 200)};
    write_png(art + "/ui/tex/good.png", image);
    std::string const good = read_file(art + "/ui/tex/good.png");
    std::string huge = good;
    // A PNG begins with an 8-byte signature, then the header chunk's length and type of 4 bytes
    // each. So the width lies in bytes 16 to 19 and the height in 20 to 23, highest byte first;
    // both become 0x7fffffff = 2147483647.
    huge.replace(16, 8, std::string{"\x7f\xff\xff\xff\x7f\xff\xff\xff", 8}); // it claims to be that wide and high
    store_file(art + "/ui/tex/half.png", good.substr(0, good.size() / 2));
    store_file(art + "/ui/tex/huge.png", huge);
    store_file(art + "/ui/tex/no_picture.jpg", "Il était une fois");

    Pictures pictures{art};
    for (char const* name : {"half", "huge", "no_picture"}) {
        EXPECT_FALSE(find(pictures, name)) << name;
        // With the dot it has to be the file's name and not just the word: "half." is found in
        // "half.png", "no_picture." in "no_picture.jpg".
        EXPECT_NE(last_log_lines().find(std::string{name} + "."), std::string::npos) << name;
    }
    // A file that does not exist gives an empty Piece like a damaged one; the two differ in the
    // log.
    EXPECT_FALSE(find(pictures, "missing"));
    EXPECT_EQ(last_log_lines().find("missing"), std::string::npos); // nothing to worry about
    EXPECT_EQ(find(pictures, "good").size.width, 20);               // two pixels a unit
}

TEST(Trouble, pictures_read_aside_come_later_or_never)
{
    TestFolder const folder;
    std::string const there = folder.path() + "/assets/there";
    std::filesystem::create_directories(there);
    write_png(there + "/good.png", {40, 20, std::vector<std::uint8_t>(40 * 20 * 4, 200)});
    // 60 bytes hold the signature and the whole header (8 + 25 = 33), so the picture's size can be
    // read, but the file stops before its end.
    store_file(there + "/half.png", read_file(there + "/good.png").substr(0, 60));
    Pictures pictures{folder.path()};
    pictures.read_aside();
    constexpr std::string_view NAMES[] = {"good", "half", "missing"};
    // One frame that asks for all three and gives a mark for each, in the order of NAMES.
    auto const look = [&] {
        pictures.begin_frame();
        std::string seen;
        for (std::string_view const name : NAMES)
            seen += pictures.find({name, "there"}, Theme{}) ? "+" : "-";
        return seen;
    };
    // The first question never waits for the disk: even the good picture is not there yet.
    EXPECT_EQ(look(), "---");
    EXPECT_FALSE(pictures.complete());
    // Up to 1000 rounds of at least 5 ms each. If reading never ends, the check after the loop
    // fails, and the test does not hang.
    for (int i = 0; i < 1000 && !pictures.complete(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds{5});
        look();
    }
    EXPECT_TRUE(pictures.complete());
    // Neither the damaged nor the missing picture keeps complete() from becoming true, and neither
    // turns up later.
    EXPECT_EQ(look(), "+--");
}

TEST(Trouble, short_memory_keeps_only_pictures_in_use)
{
    // Unpacked, each picture takes 2000 x 2000 x 4 = 16,000,000 bytes, so the five together come
    // to 80 million.
    constexpr int SIDE = 2000;
    TestFolder const folder;
    std::string const& art = folder.path();
    std::filesystem::create_directories(art + "/ui/tex");
    write_png(art + "/ui/tex/a.png", {SIDE, SIDE, std::vector<std::uint8_t>(SIDE * SIDE * 4, 200)});
    for (char const* copy : {"b", "c", "d", "e"})
        std::filesystem::copy_file(
            art + "/ui/tex/a.png", art + "/ui/tex/" + copy + ".png",
            std::filesystem::copy_options::overwrite_existing);

    for (bool const computer : {true, false}) {
        // Has to be said before Pictures is made. With true all five stay, with false only the one
        // that is still asked for.
        speak_of_clicks(computer);
        Pictures pictures{art};
        for (char const* name : {"a", "b", "c", "d", "e"})
            find(pictures, name);
        for (int frame = 0; frame < 180; ++frame) {
            pictures.begin_frame();
            find(pictures, "a");
        }
        // A picture counts as kept while its texture has a width, so entries that were emptied but
        // stay in the list are left out.
        auto const kept = std::count_if(
            pictures.textures.begin(), pictures.textures.end(), [](Texture const& each) { return each.width > 0; });
        EXPECT_EQ(kept, computer ? 5 : 1);
    }
}

TEST(Trouble, without_fonts_there_are_still_widths)
{
    Fonts fonts{"no folder"};
    EXPECT_GT(fonts.width("Élise", {.size = 20}), 20);
    // Widths must be good enough to break lines by: two words do not fit into 60 units at size 20.
    EXPECT_GT(fonts.lines("Élise soigne", {.size = 20, .wraps = true}, 60).size(), 1u);
    Pictures pictures{""};
    Theme const theme;
    Stage stage{fonts, pictures, theme};
    stage.show([](Box& screen) { screen.column().text("Élise", PLAIN_TEXT); });
    stage.step(0.1f);
    // Without letters the text still takes its place in the layout, but nothing of it reaches the
    // canvas.
    EXPECT_EQ(stage.canvas().corners.size(), 0u);
}

TEST(Covered, phones_tell_the_safe_part_of_the_display)
{
    struct Case {
        char const* what;
        Rect safe;
        Edges edges; // of a window of 1080 x 2400
    };
    // Edges go left, top, right, bottom: what the window has beyond the given part. On its side,
    // that is 100 at the left and 1080 - (100 + 940) = 40 at the right. A part that is empty,
    // reaches beyond the window or leaves out 400 at the top gives no edges.
    for (Case const& one : {
             Case{"a notch", {0, 120, 1080, 2280}, {0, 120, 0, 0}},
             Case{"on its side", {100, 0, 940, 2400}, {100, 0, 40, 0}},
             Case{"a mistake", {0, 400, 1080, 2000}, {}},
             Case{"larger than the window", {-50, -50, 2000, 3000}, {}},
             Case{"unknown", {}, {}},
         }) {
        SCOPED_TRACE(one.what);
        EXPECT_EQ(edges_around(one.safe, {0, 0, 1080, 2400}), one.edges);
    }
}

TEST(Covered, pages_in_browsers_measure_themselves)
{
    struct Case {
        char const* answer;
        Edges edges; // of 1600 units
    };
    // The page answers with top, bottom, its height and the keyboard's share of it. 1600 units for
    // a height of 800 make a scale of 2, so 44 and 34 become 88 and 68; a share of 0.4 is 640
    // units and takes the place of the 68. A height of 0 gives no scale, hence no edges.
    for (Case const& one : {
             Case{"44,34,800,0", {0, 88, 0, 68}},
             Case{"44,34,800,0.4", {0, 88, 0, 640}}, // the keyboard covers the lower edge, too
             Case{"-5,x,800,0.05", {}},
             Case{"44,34,0,0", {}},
             Case{"", {}},
         }) {
        SCOPED_TRACE(one.answer);
        EXPECT_EQ(edges_of_page(one.answer, 1600), one.edges);
    }
}
