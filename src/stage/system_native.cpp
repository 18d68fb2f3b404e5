/*
 * Answers the questions of the window with SDL, on computers and phones. Most functions pass on
 * one call; the loop, the covered edges and the phone's keyboard need more care. What only a
 * browser's page can use, such as the detail or the words already written, is ignored here.
 */
#include "stage/covered.h"
#include "stage/system.h"

#include <SDL2/SDL.h>

#include <chrono>
#include <memory>
#include <thread>

void repeat_frames(std::function<double()> frame)
{
    // The frame runs before each pause, so the first comes at once, and a negative answer ends the
    // loop without another sleep.
    for (double wait = frame(); wait >= 0; wait = frame())
        std::this_thread::sleep_for(std::chrono::duration<double>(wait));
}

void answer_page(std::function<Point(std::string_view)>) {}

Edges covered_part(SDL_Window* window, Size units)
{
    std::string_view const system = SDL_GetPlatform();
    SDL_Rect safe{};
    if ((system != "Android" && system != "iOS") ||
        SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &safe) != 0)
        return {}; // the panels of a computer lie beside the window
    SDL_Rect at{};
    SDL_GetWindowPosition(window, &at.x, &at.y);
    SDL_GetWindowSize(window, &at.w, &at.h);
    // Units for each of the window's points, taken from the height: 720 units on 360 points make
    // 2. The max keeps a window without height from dividing by zero.
    auto const rect = [unit = units.height / static_cast<float>(std::max(1, at.h))](SDL_Rect const& r) {
        return Rect{
            static_cast<float>(r.x) * unit, static_cast<float>(r.y) * unit, static_cast<float>(r.w) * unit,
            static_cast<float>(r.h) * unit};
    };
    // Both rectangles are in the display's coordinates, which is why the window's position was
    // needed as well as its size.
    return edges_around(rect(safe), rect(at));
}

Size drawn_pixels(SDL_Window* window, float)
{
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

Presence presence_after(SDL_Event const& event)
{
    return event.type == SDL_APP_WILLENTERBACKGROUND ? Presence::paused
        : event.type == SDL_APP_DIDENTERFOREGROUND   ? Presence::resumed
                                                     : Presence::unchanged;
}

void expect_text(bool on, std::string_view)
{
    // Only a change reaches SDL, so repeating the same wish does not start the input anew.
    bool const expected = SDL_IsTextInputActive() == SDL_TRUE;
    if (on && !expected)
        SDL_StartTextInput();
    else if (!on && expected)
        SDL_StopTextInput();
}

std::string letter_at(int scancode)
{
    // By way of the layout in use: where an American keyboard has Q, a French one gives "A".
    return SDL_GetKeyName(SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(scancode)));
}

bool put_on_clipboard(std::string const& words)
{
    return SDL_SetClipboardText(words.c_str()) == 0;
}

std::string words_on_clipboard()
{
    // SDL hands over this memory, and it has to go back through SDL_free.
    std::unique_ptr<char, void (*)(void*)> const words{SDL_GetClipboardText(), SDL_free};
    return words ? words.get() : "";
}

bool shake(int)
{
    return false;
}

void keep_screen_lit(bool on)
{
    if (on)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}
