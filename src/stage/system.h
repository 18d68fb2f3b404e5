// What a window does in one way in a browser, through the page around it, and in another elsewhere.
#pragma once

#include "stage/shapes.h"

#include <functional>
#include <string>
#include <string_view>

struct SDL_Window;
union SDL_Event;

// Calls `frame` again and again; it tells how many seconds the next one may wait, or less than 0 to end. In a browser
// this never returns, and what `main` made stays alive.
void repeat_frames(std::function<double()> frame);

// A browser's page may ask where something stands whose words it knows: tests touch it there. In points.
void answer_page(std::function<Point(std::string_view words)> place_of);

Edges covered_part(SDL_Window* window, Size units); // a notch, a system bar or the keyboard lies there

// The pixels that it draws. With less detail than 1 there are fewer, where the system can enlarge the picture.
Size drawn_pixels(SDL_Window* window, float detail);

enum class Presence : std::uint8_t { unchanged, paused, resumed };
Presence presence_after(SDL_Event const& event); // a phone puts the game aside, a browser hides its page

// Shows a phone's keyboard. It may also take back what is written already.
void expect_text(bool on, std::string_view written);
std::string letter_at(int scancode); // that the player's keyboard has at this place
bool put_on_clipboard(std::string const& words);
std::string words_on_clipboard();
bool shake(int milliseconds);  // false: it cannot
void keep_screen_lit(bool on); // while nobody touches it
