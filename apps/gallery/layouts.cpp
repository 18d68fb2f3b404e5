/*
 * Fills boxes with samples of the layout calls: rows, a grid, cells, wrapping, pins and scrolling.
 * Each entry of the table pairs a title with a lambda that captures nothing and builds its sample
 * in the box it gets. The span from layouts() stays valid, because the table has static storage.
 */
#include "exhibits.h"

namespace {

void block(Box& box, std::string const& words)
{
    box.column(SLOT).text(words, TAG).centred();
}

constexpr Exhibit LAYOUTS[] = {
    {"A row: own width, spare room, the end",
     [](Box& box, Kit&) {
         Box& row = box.row();
         row.column(SLOT).width(90).text(std::string{"90"}, TAG);
         row.column(SLOT).grow().text(std::string{"le reste"}, TAG);
         row.column(SLOT).width(60).text(std::string{"60"}, TAG);
     }},
    {"A grid, cells where they fit, and a row that wraps",
     [](Box& box, Kit&) {
         Box& grid = box.grid(4);
         for (int i = 1; i <= 6; ++i)
             block(grid, std::to_string(i));
         Box& cells = box.cells(150, 3);
         for (int i = 1; i <= 3; ++i)
             block(cells, "cellule " + std::to_string(i));
         Box& chips = box.wrap();
         for (char const* chip : {"feu", "glace", "tempête", "lumière sacrée", "ombre", "sang"})
             block(chips, chip);
     }},
    {"Above each other; on corners; over a share",
     [](Box& box, Kit&) {
         Box& card = box.column(STRIP).height(110);
         card.column({.fill = Ink::mana, .radius = 6}).cover({6, 6, 6, 6}, 0.25f, 0.6f);
         // Three values of x and two of y make six pins: the four corners, and the middles of the
         // top and bottom edges.
         for (float const x : {0.0f, 0.5f, 1.0f})
             for (float const y : {0.0f, 1.0f})
                 card.key(x * 3 + y).picture({"icon_star"}, 26).pin(x, y);
     }},
    {"A list that scrolls",
     [](Box& box, Kit&) {
         // The 29 gaps of 4 alone take 116 of the 150, too much for thirty lines to fit without
         // scrolling.
         Scroll& list = box.column(SLOT).tallest(150).scroll();
         list.gap(4);
         for (int i = 1; i <= 30; ++i)
             list.text("Vague " + std::to_string(i), TAG);
     }},
};

} // namespace

std::span<Exhibit const> layouts()
{
    return LAYOUTS;
}
