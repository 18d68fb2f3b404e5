// Signing in with a Google account, where the page around the game offers it. Google alone may draw the button for
// that, so the page lays Google's own over the game's (web/google.js).
#pragma once

#include "online/sign_in.h"
#include "stage/theme.h"

#include <memory>

class Stage;

// The names of the game's buttons are the wordings that Google's has.
inline constexpr std::string_view CONTINUE_WITH = "continue_with";
inline constexpr std::string_view SIGN_IN_WITH = "signin_with";

// They look as Google's does, which can be from five to ten times as wide as high.
inline constexpr float GOOGLE_WIDTH = 520;
inline constexpr ButtonStyle GOOGLE_BUTTON = [] {
    Frame const white{
        .inside = {24, 8, 24, 8}, .fill = rgb(0xffffff), .line = rgb(0x747775), .line_width = 1, .radius = 32};
    Frame pressed = white;
    pressed.fill = rgb(0xe8eaed);
    return ButtonStyle{
        .normal = white,
        .pressed = pressed,
        .disabled = white,
        .text = {Face::bold, 20, rgb(0x1f1f1f)},
        .disabled_ink = rgb(0x1f1f1f, 0.38f),
        .height = 64,
    };
}();

std::unique_ptr<SignIn> sign_in_of_page(Stage& stage); // none: it offers nothing
