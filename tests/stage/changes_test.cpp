/*
 * Checks that a picture can be renewed by painting just what changed. The first test compares two
 * canvases through changed_parts() and looks at the rectangles it names, without painting. The
 * second runs forty pictures through two painters, one that paints changes and one that paints
 * everything, and wants the same pixels from both. Both get their canvases from drawn().
 */
#include "stage/painter.h"

#include "tests/stage/test_stage.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

namespace {

using Blocks = std::vector<Rect>;

// The fourth part of the colour comes from the width: 100 gives 0.1. So the blocks are
// translucent, and one painted twice or in the wrong order can show in the pixels.
Canvas drawn(TestStage& stage, Blocks const& blocks)
{
    Canvas canvas{stage.fonts(), stage.pictures()};
    canvas.begin({1280, 1280}, 1, stage.theme());
    for (Rect const& block : blocks)
        canvas.fill(block, {1, 1, 1, block.width / 1000});
    canvas.finish();
    return canvas;
}

} // namespace

TEST(Changes, are_found_where_something_came_went_or_lies_in_another_order)
{
    Rect const a{0, 0, 100, 100};
    Rect const b{50, 50, 120, 120}; // over both
    Rect const c{90, 90, 80, 80};
    Rect const far{500, 1000, 60, 60};
    struct Case {
        char const* what;
        Blocks before;
        Blocks now;
        Blocks changed;
    };
    TestStage stage{[](Box&) {}};
    // The order of the expected parts counts as well: for "moved" the new place comes before the
    // old one. In "lies higher" b alone is enough, because it reaches from 50 to 170 and covers c,
    // which reaches from 90 to 170.
    for (Case const& one : {
             Case{"nothing", {a, b, far}, {a, b, far}, {}},
             Case{"came first", {b, far}, {a, b, far}, {a}},
             Case{"went", {a, b, far}, {a, far}, {b}},
             Case{"moved", {a, b}, {far, b}, {far, a}},
             Case{"lies higher", {b, c, far}, {c, b, far}, {b}},
         }) {
        SCOPED_TRACE(one.what);
        // Must outlive `last`, which keeps a pointer to its theme.
        Canvas const before = drawn(stage, one.before);
        LastPicture const last{before.screen, &before.theme(), before.corners, before.runs};
        EXPECT_EQ(changed_parts(last, drawn(stage, one.now)), one.changed);
    }
}

// Blocks come, go and cross each other; some shine through. Others lie side by side, and share pixels.
TEST(Painter, what_changed_is_painted_as_if_all_were)
{
    constexpr int SIDE = 256;
    // SDL chooses its video driver while it starts, so this has to come first. Likewise the
    // attributes below must be set before the window is made.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_Window* const window = SDL_CreateWindow("", 0, 0, SIDE, SIDE, SDL_WINDOW_OPENGL);
    SDL_GLContext const context = SDL_GL_CreateContext(window);
    {
        // The braces end both painters while the context still exists; what they hold in OpenGL
        // could not be released after it.
        TestStage stage{[](Box&) {}};
        Painter by_parts;
        Painter whole;
        // Reads the pixels straight after painting, because both painters draw into the same
        // window. A row has 256 * 4 bytes, a multiple of four, so OpenGL adds no padding.
        auto const painted = [](Painter& painter, auto paint, Canvas const& canvas) {
            (painter.*paint)(canvas, SIDE, SIDE);
            std::vector<std::uint8_t> seen(SIDE * SIDE * 4);
            glReadPixels(0, 0, SIDE, SIDE, GL_RGBA, GL_UNSIGNED_BYTE, seen.data());
            return seen;
        };
        for (int i = 0; i < 40; ++i) {
            Blocks blocks;
            // Block k is missing whenever i + k is a multiple of 7. Blocks 0, 3, 6 and 9 also move
            // 7 to the right with each picture, while the others keep their place.
            for (int k = 0; k < 12; ++k)
                if ((i + k) % 7)
                    blocks.push_back(
                        {static_cast<float>(k * 53 + (k % 3 ? 0 : i * 7)), static_cast<float>(k * 97 % 900),
                         static_cast<float>(100 + k * 31), 170.5f});
            // Every third one is missing, and the gaps wander: picture 0 lacks 0, 3, 6 and so on,
            // picture 1 lacks 2, 5, 8. So beside a tile that stays, one comes or goes, and their
            // common edge has to come out right.
            for (int k = 0; k < 20; ++k)
                if ((i + k) % 3)
                    blocks.push_back({static_cast<float>(k) * 61.3f, 1000, 61.3f, 200});
            Canvas const canvas = drawn(stage, blocks);
            ASSERT_EQ(painted(by_parts, &Painter::paint_changes, canvas), painted(whole, &Painter::paint, canvas))
                << "picture " << i;
        }
    }
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
