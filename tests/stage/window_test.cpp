// A real window with real events: on the display if there is one, else drawn into memory.
#include "base/arguments.h"
#include "stage/offscreen.h"
#include "stage/window.h"
#include "tests/base/test_folder.h"
#include "tests/stage/test_stage.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include <chrono>
#include <numeric>
#include <thread>

namespace {

// Plays the scenes in the window's own frames, with time for the page to follow, then closes it.
void play(Stage& stage, std::vector<Action> const& scenes, std::string const& place_file = {})
{
    // SDL reads this hint when its video part starts, so it has to be set before the window is
    // made.
    if (from_environment("DISPLAY").empty())
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    Window window{"test", {720, 900}, place_file};
    // This leaves play alone: the test that called it goes on with its next line.
    ASSERT_TRUE(window.opened());
    std::size_t frame = 0;
    // Scene i runs in frame 3i + 2, counted from 0. Two scenes run in frames 2 and 5, and the
    // window closes after the sixth frame. What a scene pushes into the queue is thus handled
    // before the next scene looks at the result.
    window.run(stage, [&](float) {
        if (frame % 3 == 2)
            scenes[frame / 3]();
        if (++frame == scenes.size() * 3)
            window.close();
    });
}

void use_mouse(TestStage& stage, Uint32 type, std::string_view words, Uint8 button, Uint32 held = 0)
{
    int width = 0;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, nullptr);
    // The stage counts in its own units, the mouse in points of the window. One factor serves both
    // directions: 720 points for a screen of 1440 units would halve x and y.
    Point const at = stage.at(words) * (static_cast<float>(width) / stage.screen().width);
    SDL_Event event{};
    event.type = type;
    // The kinds of event share their memory in a union, so only the fields that belong to this
    // type may be filled.
    if (type == SDL_MOUSEMOTION) {
        event.motion.state = held;
        event.motion.x = static_cast<int>(at.x);
        event.motion.y = static_cast<int>(at.y);
    } else {
        event.button.button = button;
        event.button.x = static_cast<int>(at.x);
        event.button.y = static_cast<int>(at.y);
    }
    // SDL copies the event into its queue, so it may live on the stack here.
    SDL_PushEvent(&event);
}

void click(TestStage& stage, std::string_view words, Uint8 button = SDL_BUTTON_LEFT)
{
    // The pointer moves there first, as a real one would, then the button goes down and up at the
    // same place.
    for (Uint32 const type : {SDL_MOUSEMOTION, SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP})
        use_mouse(stage, type, words, button);
}

void touch(Uint32 type, SDL_FingerID finger, Point at, Size screen)
{
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = finger;
    // SDL gives fingers as shares of the window from 0 to 1, so here, unlike with the mouse, the
    // window's size is not needed.
    event.tfinger.x = at.x / screen.width;
    event.tfinger.y = at.y / screen.height;
    SDL_PushEvent(&event);
}

void look_away()
{
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
}

// The place is where the key lies on the keyboard, the letter is what the player's layout makes of
// it. The two differ on purpose in the tests.
void press_key(SDL_Scancode place, SDL_Keycode letter, Uint16 mod = 0, bool again = false)
{
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.repeat = again;
    event.key.keysym = {place, letter, mod, 0};
    SDL_PushEvent(&event);
}

void write(char const* text)
{
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    // The event has a small array of fixed size; a longer text is cut off and still ends with a
    // zero.
    std::snprintf(event.text.text, sizeof event.text.text, "%s", text);
    SDL_PushEvent(&event);
}

} // namespace

TEST(Window, hears_mouse_and_keyboard)
{
    std::string said;
    std::string name;
    TestStage stage{[&](Box& screen) {
        screen.on_key([&said](Key key) { said += key == Key::q ? "q" : "?"; });
        Box& page = screen.column();
        // The left button taps and adds "p"; the right one stands for holding and adds "h".
        page.button("go", PLAIN_BUTTON, [&said] { said += "p"; }).on_hold([&said] { said += "h"; });
        page.add<Field>().name("name").show(name, "Nom", PLAIN_TEXT, 6);
    }};
    play(
        stage,
        {
            [&] { click(stage, "go"); },
            [&] { click(stage, "go", SDL_BUTTON_RIGHT); },
            [&] {
                press_key(SDL_SCANCODE_Q, SDLK_a); // as the letters lie in France
                // The same key again, as a keyboard repeats it while it is held. It must add
                // nothing, or the text would be longer than "phq".
                press_key(SDL_SCANCODE_Q, SDLK_a, 0, true);
            },
            [&] { EXPECT_EQ(said, "phq"); },
            [&] { click(stage, "name"); },
            [&] {
                write("Él");
                // Shortcuts go by the letter, unlike the game's keys: the place is still that of
                // Q, but Ctrl and A select everything. Then "Él" is copied, End moves behind it
                // and drops the selection, and pasting makes "ÉlÉl".
                press_key(SDL_SCANCODE_Q, SDLK_a, KMOD_LCTRL);
                press_key(SDL_SCANCODE_C, SDLK_c, KMOD_LCTRL);
                press_key(SDL_SCANCODE_END, SDLK_END);
                press_key(SDL_SCANCODE_V, SDLK_v, KMOD_LCTRL);
            },
            [&] { EXPECT_EQ(name, "ÉlÉl"); },
        });
    EXPECT_EQ(said, "phq"); // what is written reaches nobody else
}

TEST(Window, two_thumbs_do_not_wait_for_each_other)
{
    // Takes every finger that touches it and notes how the carrying ends: let go by the player, or
    // lost because something came between.
    class Carried : public With<Carried> {
    public:
        std::string* said = nullptr;

    protected:
        Widths content_widths() const override { return {50, 50}; }
        float content_height(float) const override { return 50; }
        bool touchable() const override { return true; }
        bool wants(Finger const&) const override { return true; }
        void drop(Finger const& finger) override { *said += finger.lost ? "lost " : "dropped "; }
    };
    // Stands before the stage, so it is still there as long as a widget points to it.
    std::string said;
    TestStage stage{[&](Box& screen) {
        Box& page = screen.column();
        for (std::string const name : {"a", "b", "c"})
            page.button(name, PLAIN_BUTTON, [&said, name] { said += name + ' '; });
        page.add<Carried>().name("carried").said = &said;
    }};
    constexpr Uint32 DOWN = SDL_FINGERDOWN;
    constexpr Uint32 MOVES = SDL_FINGERMOTION;
    constexpr Uint32 UP = SDL_FINGERUP;
    constexpr Uint32 LOOKS_AWAY = SDL_WINDOWEVENT;
    constexpr Uint32 MOUSE_DOWN = SDL_MOUSEBUTTONDOWN;
    constexpr Uint32 MOUSE_MOVES = SDL_MOUSEMOTION;
    constexpr Uint32 MOUSE_UP = SDL_MOUSEBUTTONUP;
    // The defaults keep the cases short: {DOWN, 0} is finger 0 on button "a".
    struct Touch {
        Uint32 type;
        SDL_FingerID finger = 0;
        char const* at = "a";
    };
    struct Case {
        char const* what;
        std::vector<Touch> touches;
        char const* said;
    };
    std::vector<Action> scenes;
    // Taps are told in the order in which the fingers came down: with the third finger, "b" is
    // left first, yet "a" is said before it. While something is carried, by finger or by mouse,
    // the other fingers' taps say nothing. Once the player has looked away nothing is carried any
    // more, so "b" is heard again.
    for (Case const& one : {
             Case{"the second comes early", {{DOWN, 0}, {DOWN, 1, "b"}, {UP, 0}, {UP, 1, "b"}}, "a b "},
             Case{
                 "and a third",
                 {{DOWN, 0}, {DOWN, 1, "b"}, {DOWN, 2, "c"}, {UP, 1, "b"}, {UP, 0}, {UP, 2, "c"}},
                 "a b c "},
             Case{
                 "one taps while the other carries",
                 {{DOWN, 0, "carried"}, {MOVES, 0, "b"}, {DOWN, 1}, {MOVES, 1, "b"}, {UP, 1}, {UP, 0, "c"}},
                 "dropped "},
             Case{
                 "the first one lifts, then taps while the other carries",
                 {{DOWN, 0}, {DOWN, 1, "carried"}, {UP, 0}, {MOVES, 1, "b"}, {DOWN, 0}, {UP, 0}, {UP, 1, "c"}},
                 "a dropped "},
             Case{"one leaves the button", {{DOWN, 0}, {MOVES, 0, "b"}, {UP, 0, "b"}}, ""},
             Case{
                 "the player looks away, and one never lifts",
                 {{DOWN, 0, "carried"}, {MOVES, 0, "b"}, {LOOKS_AWAY}, {MOVES, 0, "c"}, {DOWN, 1, "b"}, {UP, 1, "b"}},
                 "lost b "},
             Case{
                 "a hand touches the screen while the mouse carries",
                 {{DOWN, 0},
                  {UP, 0},
                  {MOUSE_DOWN, 0, "carried"},
                  {MOUSE_MOVES, 0, "b"},
                  {DOWN, 0},
                  {UP, 0},
                  {DOWN, 1},
                  {UP, 1},
                  {MOUSE_UP, 0, "c"}},
                 "a dropped "},
         }) {
        // The case is copied, because the list is gone by the time play runs the scenes. All its
        // events are pushed at once and so come close together; the following scene compares.
        scenes.push_back([&, one] {
            said.clear();
            for (auto const& [type, finger, at] : one.touches)
                if (type == LOOKS_AWAY)
                    look_away();
                else if (type == MOUSE_DOWN || type == MOUSE_MOVES || type == MOUSE_UP)
                    use_mouse(stage, type, at, SDL_BUTTON_LEFT, SDL_BUTTON_LMASK);
                else
                    touch(type, finger, stage.at(at), stage.screen());
        });
        scenes.push_back([&, one] { EXPECT_EQ(said, one.said) << one.what; });
    }
    play(stage, scenes);
}

TEST(Window, slow_pictures_take_no_time_from_the_game)
{
    TestStage stage{[](Box&) {}};
    double before = 0;
    play(
        stage,
        {
            [&] {
                before = stage.time();
                // One frame that takes 700 ms. The stage's time has to contain all of it: if long
                // frames were cut short, the difference would stay below 0.7.
                std::this_thread::sleep_for(std::chrono::milliseconds{700});
            },
            [] {},
            [&] { EXPECT_GT(stage.time() - before, 0.7); },
        });
}

TEST(Window, keeps_its_place_and_bears_any_size)
{
    TestFolder const folder;
    std::string const file = folder.path() + "/window_place";
    TestStage stage{[](Box& screen) { screen.column().text(std::string(300, 'x'), PLAIN_TEXT); }};
    // Asked anew each time, since the window exists only while play is running.
    auto const window = [] { return SDL_GL_GetCurrentWindow(); };
    std::vector<Action> scenes;
    // The first two sizes only have to be survived. The last one is what the file should remember.
    for (auto const& [width, height] : {std::pair{1, 1}, {1200, 260}, {500, 400}})
        scenes.push_back([=] { SDL_SetWindowSize(window(), width, height); });
    // That makes 1.8 units a point, and 500 x 1.8 = 900.
    scenes.push_back([&] { EXPECT_NEAR(stage.screen().width, 900, 1); }); // 720 units for 400 points
    play(stage, scenes, file);
    // A second window with the same file. It asks for 720 x 900 like the first, but the remembered
    // width wins.
    play(
        stage, {[&] {
            int width = 0;
            SDL_GetWindowSize(window(), &width, nullptr);
            EXPECT_EQ(width, 500);
        }},
        file);
}

TEST(Window, can_be_closed_before_its_first_picture)
{
    TestKit kit;
    Stage stage{kit.fonts, kit.pictures, kit.theme};
    // The queue must exist before an event can be pushed, and no window is open yet. SDL counts
    // these calls, so the one that ends it below belongs to this one.
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    SDL_Event close{};
    close.type = SDL_QUIT;
    SDL_PushEvent(&close);
    // Without scenes play does not close the window by itself: its count is 1 after the first
    // frame and is compared with 0. The event that is waiting has to end it.
    play(stage, {});
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST(Painter, what_comes_later_covers_what_was_there)
{
    class Layers : public With<Layers> {
    protected:
        void draw(Canvas& canvas) override
        {
            // Blue everywhere, then a red letter over it, then green over the left half. Shapes
            // and letters have to keep this order even if they are drawn by different means.
            canvas.fill({0, 0, 64, 64}, {0, 0, 1, 1});
            canvas.words({0, 0, 64, 64}, "\u2588", {.size = 90}, {1, 0, 0, 1}); // a full block
            canvas.fill({0, 0, 32, 64}, {0, 1, 0, 1});
        }
    };
    TestStage const stage{[](Box& screen) { screen.add<Layers>().cover(); }, {64, 64}};
    Image const picture = Offscreen{64, 64}.picture(stage);
    auto const colour = [&picture](std::size_t x) { // half way down
        // Row 32 of 64, four bytes a pixel: for x = 28 that is (2048 + 28) * 4 = 8304.
        std::uint8_t const* const pixel = &picture.rgba[(32 * 64 + x) * 4];
        return std::array{pixel[0], pixel[1], pixel[2]};
    };
    // 28 lies left of the border at 32, where green covers the red letter; 36 lies right of it,
    // where the letter covers the blue.
    EXPECT_EQ(colour(28), (std::array<std::uint8_t, 3>{0, 255, 0}));
    EXPECT_EQ(colour(36), (std::array<std::uint8_t, 3>{255, 0, 0}));
}

// Phones and browsers take the card away and give another one back.
TEST(Window, a_lost_graphics_card_comes_back_with_its_pictures)
{
    constexpr int SIDE = 64;
    TestStage stage{[](Box& screen) { screen.column().text("XXXX", PLAIN_TEXT); }, {SIDE, SIDE}};
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    // SDL looks at these when it makes the window and its context, so they come first.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_Window* const window = SDL_CreateWindow("", 0, 0, SIDE, SIDE, SDL_WINDOW_OPENGL);
    // One painter for both contexts: what it has put on the first card is gone with that one, and
    // it has to make it again.
    Painter painter;
    // Draws one frame and adds up all bytes of all pixels, a simple measure of whether anything is
    // to be seen.
    auto const light = [&] {
        stage.step(0.1f);
        painter.paint(stage.canvas(), SIDE, SIDE);
        std::vector<std::uint8_t> pixels(SIDE * SIDE * 4);
        glReadPixels(0, 0, SIDE, SIDE, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        return std::accumulate(pixels.begin(), pixels.end(), 0L);
    };
    SDL_GLContext const first = SDL_GL_CreateContext(window);
    long const before = light();
    // The opaque background alone gives 64 x 64 x 255 = 1,044,480 from its alpha bytes, so more
    // than that means that letters were drawn.
    EXPECT_GT(before, SIDE * SIDE * 255); // letters on a black ground
    SDL_GL_DeleteContext(first);
    SDL_GLContext const second = SDL_GL_CreateContext(window);
    light(); // notices it
    EXPECT_EQ(light(), before);
    SDL_GL_DeleteContext(second);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
