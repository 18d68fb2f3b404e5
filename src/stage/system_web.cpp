/*
 * Connects the game with the page around it. The EM_JS functions carry questions and wishes out to
 * JavaScript; the page calls page_typed and page_place to come in. Typed text becomes ordinary SDL
 * events, so the game handles it like a real keyboard's. The page has to provide Module.expectText
 * and Module.copy before they are used.
 */
#include "base/arguments.h"
#include "base/utf8.h"
#include "stage/covered.h"
#include "stage/system.h"

#include <SDL2/SDL.h>
#include <emscripten.h>

#include <cmath>
#include <cstdlib>
#include <memory>

namespace {

// clang-format off
EM_JS(char*, ask_page, (), {
    if (!Module.edges) {
        // Scripts cannot ask for the safe area directly, so an invisible element takes it as its
        // padding, and the computed style gives that back in pixels. It is made once and kept for
        // later calls.
        Module.edges = document.createElement('div');
        Module.edges.style.cssText = 'position:fixed;top:0;left:0;width:0;height:0;visibility:hidden;' +
            'pointer-events:none;padding:env(safe-area-inset-top) 0 env(safe-area-inset-bottom)';
        document.body.appendChild(Module.edges);
    }
    const edges = getComputedStyle(Module.edges);
    const view = window.visualViewport;
    const keyboard = view ? Math.max(0, innerHeight - view.height * view.scale - view.offsetTop) / Math.max(1, innerHeight) : 0;
    const answer = [parseFloat(edges.paddingTop) || 0, parseFloat(edges.paddingBottom) || 0,
        Module.canvas.clientHeight, keyboard].join(',');
    return stringToNewUTF8(answer);
})
EM_JS(void, size_canvas, (int width, int height), {
    if (Module.canvas.width !== width)
        Module.canvas.width = width;
    if (Module.canvas.height !== height)
        Module.canvas.height = height;
})
EM_JS(void, hold_screen, (int on), {
    if (Module.awake === on || !navigator.wakeLock)
        return;
    const ask = () => {
        if (Module.awake && !document.hidden)
            navigator.wakeLock.request('screen').then((lock) => {
                Module.lock = lock;
                if (!Module.awake)
                    lock.release();
            }, () => {});
    };
    if (Module.awake === undefined)
        document.addEventListener('visibilitychange', ask); /* a hidden page loses it */
    Module.awake = on;
    if (on)
        ask();
    else if (Module.lock)
        Module.lock.release();
})
EM_JS(int, shake_phone, (int milliseconds), { return navigator.vibrate && navigator.vibrate(milliseconds) ? 1 : 0; })
EM_JS(void, write_on_page, (int on, char const* written, int size), {
    Module.expectText(on !== 0, size ? UTF8ToString(written, size) : "");
})
EM_JS(int, copy_on_page, (char const* words), { return Module.copy(UTF8ToString(words)) ? 1 : 0; })
// clang-format on

std::function<double()> next_frame;
// page_place calls this without a check, so answer_page has to come first.
std::function<Point(std::string_view)> place_on_page;

// Only the press is sent, without a release, and only the scancode is filled in; whoever handles
// it cannot go by the key's symbol.
void type_key(SDL_Scancode key)
{
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.scancode = key;
    SDL_PushEvent(&event);
}

} // namespace

// What the page's keyboard did: it took back some letters, then wrote these.
extern "C" EMSCRIPTEN_KEEPALIVE void page_typed(int taken_back, char const* text)
{
    // These go into the same queue ahead of the new letters, so the old ones are gone before the
    // others are inserted.
    for (int i = 0; i < taken_back; ++i)
        type_key(SDL_SCANCODE_BACKSPACE);
    constexpr int AT_ONCE = 7; // letters that an event has room for, however long they are
    for (std::string_view rest = text; !rest.empty();) {
        // The event has 32 bytes: seven characters of at most four bytes take 28 and leave room
        // for the closing zero. Sixteen letters travel as 7, 7 and 2, and none is cut apart.
        std::string_view const piece = first_characters(rest, AT_ONCE);
        SDL_Event event{};
        event.type = SDL_TEXTINPUT;
        // copy() writes no closing zero; it is there because the event began as zeros.
        piece.copy(event.text.text, sizeof event.text.text - 1);
        SDL_PushEvent(&event);
        rest.remove_prefix(piece.size());
    }
}

extern "C" EMSCRIPTEN_KEEPALIVE float page_place(char const* words, int down)
{
    // One float is returned at a time, so the page calls twice, for across and for down, and the
    // place is looked up each time.
    Point const place = place_on_page(words);
    return down ? place.y : place.x;
}

void answer_page(std::function<Point(std::string_view)> place_of)
{
    place_on_page = std::move(place_of);
}

// SDL could look up functions of WebGL by their names, so all of them would come along. It does well without.
extern "C" void* emscripten_GetProcAddress(char const*)
{
    return nullptr;
}

void repeat_frames(std::function<double()> frame)
{
    next_frame = std::move(frame);
    // Emscripten takes a plain function without captures, so the frame has to live in next_frame.
    // 0 leaves the pace to the browser, and the seconds that the frame returns are not used. With
    // true the call never comes back: it leaves main by an exception without ending the program.
    emscripten_set_main_loop([] { next_frame(); }, 0, true);
}

Edges covered_part(SDL_Window*, Size units)
{
    // The page allocates its answer with malloc, hence std::free. It holds the paddings above and
    // below, the canvas's height and the share of the page under the keyboard, parted by commas.
    std::unique_ptr<char, void (*)(void*)> const answer{ask_page(), std::free};
    return edges_of_page(answer.get(), units.height);
}

Size drawn_pixels(SDL_Window* window, float detail)
{
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    // Rounded down to whole pixels: a width of 1081 at a detail of 0.5 becomes 540, and the caller
    // gets the size that the canvas really has.
    Size const pixels{
        std::floor(static_cast<float>(width) * detail), std::floor(static_cast<float>(height) * detail)};
    // Setting a canvas's size clears it even if the number is the same, so size_canvas writes only
    // what differs.
    size_canvas(static_cast<int>(pixels.width), static_cast<int>(pixels.height));
    return pixels;
}

Presence presence_after(SDL_Event const& event)
{
    // The event is a union; its window part means something only for this type.
    if (event.type != SDL_WINDOWEVENT)
        return Presence::unchanged;
    return event.window.event == SDL_WINDOWEVENT_HIDDEN ? Presence::paused
        : event.window.event == SDL_WINDOWEVENT_SHOWN   ? Presence::resumed
                                                        : Presence::unchanged;
}

void expect_text(bool on, std::string_view written)
{
    bool const expected = SDL_IsTextInputActive() == SDL_TRUE;
    if (!on && !expected)
        return;
    if (!on)
        SDL_StopTextInput();
    else if (!expected)
        SDL_StartTextInput(); // SDL then leaves the letters to the page
    // Also sent when input was on already, so that the page learns of words that changed
    // meanwhile. The size goes along because a string_view need not end with a zero.
    write_on_page(on, written.data(), static_cast<int>(written.size()));
}

// A browser does not tell the keyboard's layout, but the player's country does.
std::string letter_at(int scancode)
{
    std::string const country = from_environment("LANG");
    // Other French-speaking places, such as fr_BE, count as AZERTY; Canada and Switzerland have
    // other layouts.
    bool const azerty = country.starts_with("fr") && !country.starts_with("fr_CA") && !country.starts_with("fr_CH");
    if (azerty && scancode == SDL_SCANCODE_Q)
        return "A";
    if (azerty && scancode == SDL_SCANCODE_W)
        return "Z";
    return SDL_GetKeyName(SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(scancode)));
}

bool put_on_clipboard(std::string const& words)
{
    return copy_on_page(words.c_str()) != 0;
}

std::string words_on_clipboard()
{
    return {}; // the page types what is pasted
}

bool shake(int milliseconds)
{
    // False as well where the browser has no vibrate or refuses it.
    return shake_phone(milliseconds) != 0;
}

void keep_screen_lit(bool on)
{
    // Repeating the same wish does nothing. The browser grants the lock only later, so hold_screen
    // looks at the wish again then and releases at once a lock that is no longer wanted.
    hold_screen(on);
}
