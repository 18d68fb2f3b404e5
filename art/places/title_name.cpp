// The name of the game over its title: golden letters, on which the light of the healer's staff has left a star.
#include "canvas/canvas.h"
#include "canvas/fills.h"
#include "places/places.h"

namespace art::places {

namespace {

constexpr double WIDTH = 428, HEIGHT = 118, SHARPNESS = 2.8; // as large as the game shows it on most screens

struct Letter {
    char const* text;
    double x, size = 1, y = 0;
};
constexpr Letter LETTERS[] = {
    {"V", 0, 1.34, 12}, {"o", 77}, {"r", 131.5}, {"n", 178}, {"e", 242}, {"l", 291}, {"l", 325}, {"e", 359}};

void outline(cairo_t* cr, Letter const& letter)
{
    double const aside = letter.x / 205 - .88; // they stand on a gentle arch
    cairo_save(cr);
    cairo_translate(cr, 13 + letter.x, 87 + letter.y + 10 * aside * aside);
    cairo_rotate(cr, aside * .05);
    cairo_select_font_face(cr, "Vollkorn Black", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cr, 90 * letter.size);
    cairo_move_to(cr, 0, 0);
    cairo_text_path(cr, letter.text);
    cairo_restore(cr);
}

void outline_all(cairo_t* cr)
{
    for (Letter const& letter : LETTERS)
        outline(cr, letter);
}

} // namespace

Picture title_name(double sharpness)
{
    Canvas canvas(WIDTH, HEIGHT, SHARPNESS * sharpness, 0, 0);
    cairo_t* cr = canvas.cr;
    for (auto [colour, width] : {std::pair{0x1a0e2c, 16.0}, {0x74404c, 11.6}, {0x2a1636, 8.2}}) {
        outline_all(cr);
        canvas.stroke(rgb(colour), width);
    }
    Style gold = glossy(rgb(0xf6bc50));
    gold.line_width = 0;
    gold.shadow = rgb(0xd0702c);
    gold.light = rgb(0xfff2be);
    for (Letter const& letter : LETTERS) {
        outline(cr, letter);
        canvas.part(gold);
    }
    outline_all(cr); // bright above, glowing below
    cairo_set_operator(cr, CAIRO_OPERATOR_SOFT_LIGHT);
    fill_downward(cr, 6, 106, {{0, rgb(0xffffff, .8)}, {.5, rgb(0xffe0a0, .15)}, {1, rgb(0x7a1c30, .75)}});
    cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
    canvas.glow_now(91, 22, 21, rgb(0xffe9a8));
    poly(cr, star_points(91, 22, 21, 4, .15));
    canvas.fill(rgb(0xfffdf0));
    return canvas.picture();
}

} // namespace art::places
