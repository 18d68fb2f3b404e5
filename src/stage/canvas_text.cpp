// Text, letter by letter.
#include "stage/canvas.h"

#include <cmath>

void Canvas::row_of_letters(std::string_view line, Point pen, TextStyle const& style, float contour, Colour colour)
{
    Point const shift = straight() ? state.shift : Point{}; // letters stand on whole pixels
    // Rounded where it lands on the screen, then taken back: at sharpness 2, a height of 10.3 is
    // pixel 20.6, becomes 21 and stands at 10.5.
    float const base = std::round((pen.y + shift.y) * sharpness) / sharpness - shift.y;
    Fonts::Cut const cut{style.face, style.size * sharpness, contour * sharpness};
    for (std::size_t at = 0; at < line.size();) {
        char32_t const code = next_character(line, at);
        float const here = (pen.x + shift.x) * sharpness;
        float const whole = std::floor(here);
        float const step = fonts.advance(style.face, code) * style.size;
        if (Art const small = fonts.picture(code)) {
            // Pictures have no contour: the contour pass only steps over them, or they would be
            // painted twice.
            if (contour == 0)
                picture(small, {pen.x, pen.y - style.size * 0.95f, step, style.size * 1.2f}, grey(1, colour.alpha));
            pen.x += step;
            continue;
        }
        pen.x += step;
        // Sideways, letters come in four cuts, a quarter pixel apart: 20.6 gives whole 20 and cut
        // 2.
        Fonts::Letter const& letter = fonts.letter(code, cut, static_cast<int>((here - whole) * 4));
        Rect const& box = letter.box;
        if (letter.piece)
            piece(
                {(whole + box.x) / sharpness - shift.x, base + box.y / sharpness, box.width / sharpness,
                 box.height / sharpness},
                letter.piece, LETTERS, colour);
    }
}

void Canvas::text(std::string_view line, Point pen, TextStyle const& style, Colour colour)
{
    if (style.outline <= 0)
        return row_of_letters(line, pen, style, 0, colour);
    row_of_letters(line, pen, style, style.outline, ink(style.contour).faded(colour.alpha));
    auto const kept = keep();
    // 0.5 becomes 0.75, while 0 and 1 stay.
    state.tint.alpha *= 2 - state.tint.alpha; // on a faded tile the contour would shine through
    row_of_letters(line, pen, style, 0, colour);
}

// All contours first, so that none covers its neighbour.
void Canvas::letters(
    std::string_view line, TextStyle const& style, Colour colour, std::function<Stand(float)> const& stand)
{
    for (float const contour : {style.outline, 0.0f}) {
        float x = 0;
        for (std::size_t at = 0; at < line.size();) {
            std::size_t const begin = at;
            float const half = fonts.advance(style.face, next_character(line, at)) * style.size / 2;
            // Asked for the middle of each letter: widths of 10 give 5, 15, 25. The letter is then
            // drawn from -half, so its middle stands on the foot.
            Stand const here = stand(x + half);
            x += half * 2;
            auto const kept = keep();
            move(here.foot);
            turn({}, here.lean);
            Colour const own = contour > 0 ? ink(style.contour).faded(colour.alpha) : colour;
            row_of_letters(line.substr(begin, at - begin), {-half, 0}, style, contour, own);
        }
        // Without an outline the first pass was already the letters themselves; a second would
        // paint them twice.
        if (contour == 0)
            return;
    }
}

void Canvas::words(Rect const& room, std::string_view line, TextStyle const& style, Colour colour, Align align)
{
    float const width = fonts.width(line, style);
    float const base = room.middle().y + style.size * 0.355f;
    if (width <= room.width + 1)
        return text(line, {room.x + lead(align, room.width - width), base}, style, colour);
    auto const kept = keep();
    // A line of 100 in a room of 80 is squeezed to 0.8, unless that is below the limit.
    float const narrow = std::max(Fonts::NARROWEST, room.width / width);
    scale({room.x, base}, narrow, 1);
    bool const cut = width * narrow > room.width + 1;
    // The line is measured before the squeeze, hence the division: at 0.8, a room of 80 holds 100.
    // It starts at the left edge whatever `align` says, as it fills the room.
    text(cut ? fonts.shortened(line, style, room.width / narrow) : std::string{line}, {room.x, base}, style, colour);
}
