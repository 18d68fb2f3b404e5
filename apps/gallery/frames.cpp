/*
 * Shows the frames, button styles, badges and other small ornaments of the look beside each other,
 * so that a change to one can be compared with the rest. The entries of FRAMES are functions that
 * fill a box, and frame() and buttons() repeat one sample for many styles. The buttons do nothing
 * when pressed.
 */
#include "exhibits.h"

#include "look/marks.h"
#include "look/pips.h"
#include "look/ribbon_title.h"

namespace {

// The style's own name is the content, so a picture tells which constant to change. The narrower
// samples pass TAG for smaller words.
void frame(Box& box, std::string const& name, Frame const& frame, TextStyle const& style = CAPTION)
{
    box.column(frame).text(name, style);
}

// One style in four states: plain, with a picture, lit and disabled. A new state added here shows
// up in every row of the exhibit.
void buttons(Box& box, std::string const& name, ButtonStyle const& style)
{
    Box& row = box.row();
    // A fixed width, so that the buttons of all rows start at the same place. They then share what
    // is left.
    row.text(name, CAPTION).width(150);
    row.button(std::string{"Soigner"}, style, [] {}).grow();
    row.button(std::string{"250"}, style, [] {}).icon({"icon_coin"}).grow();
    row.button(std::string{"Choisi"}, style, [] {}).lit().grow();
    row.button(std::string{"Fermé"}, style, [] {}).enabled(false).grow();
}

// Sets border, radius and glow together, so one sample shows whether they fit around the same
// rounded corner.
constexpr Frame CARD{
    .inside = {12, 8, 12, 8},
    .fill = Ink::panel,
    .line = Ink::border,
    .line_width = 2,
    .radius = 20,
    .glow = Ink::dark,
    .glow_reach = 8,
    .glow_drop = 4};
// The tail on the left makes it a speaker's bubble.
constexpr Frame BUBBLE{.inside = {12, 7, 12, 8}, .fill = Ink::badge, .radius = 14, .tail = Tail::left};

constexpr Exhibit FRAMES[] = {
    {"Frames",
     [](Box& box, Kit&) {
         Box& grid = box.grid(2);
         frame(grid, "STRIP", STRIP);
         frame(grid, "PANEL", PANEL);
         frame(grid, "POPUP", POPUP);
         frame(grid, "NAVIGATION", NAVIGATION, TAG);
         frame(grid, "SLOT", SLOT, TAG);
         frame(grid, "SLOT_READY", SLOT_READY, TAG);
         frame(grid, "SLOT_LOCKED", SLOT_LOCKED, TAG);
     }},
    {"Plain ones: border, radius, shadow, a speaker's corner",
     [](Box& box, Kit&) {
         Box& grid = box.grid(2).gap(16);
         frame(grid, "une carte", CARD);
         // Built without frame(), which has no way to set the ink that the words need on this
         // fill.
         grid.column(BUBBLE).text(std::string{"Bien joué, tout le monde !"}, CAPTION).ink(Ink::light);
     }},
    {"Buttons: plain, with a picture, chosen, closed",
     [](Box& box, Kit&) {
         buttons(box, "MAIN_BUTTON", MAIN_BUTTON);
         buttons(box, "SECOND_BUTTON", SECOND_BUTTON);
         buttons(box, "ACCENT_BUTTON", ACCENT_BUTTON);
         buttons(box, "DANGER_BUTTON", DANGER_BUTTON);
         buttons(box, "MONEY_BUTTON", MONEY_BUTTON);
         buttons(box, "CHOSEN_BUTTON", CHOSEN_BUTTON);
         buttons(box, "large", large(SECOND_BUTTON));
         buttons(box, "compact", compact(ACCENT_BUTTON));
         buttons(box, "PRICE_BUTTON", PRICE_BUTTON);
         buttons(box, "PILL", PILL);
         buttons(box, "GREEN_PILL", GREEN_PILL);
         buttons(box, "GREY_PILL", GREY_PILL);
         buttons(box, "TAB", TAB);
     }},
    {"Words too long for their button",
     [](Box& box, Kit&) {
         Box& row = box.row();
         // The fixed widths are meant to be too small for the words, so the row shows how a button
         // copes. Wider ones would make the exhibit pointless.
         row.button(std::string{"Réinitialiser les talents"}, SECOND_BUTTON, [] {}).width(150);
         row.button(std::string{"Renforcer le groupe entier"}, PILL, [] {}).width(110);
     }},
    {"A button filled with a page's own things",
     [](Box& box, Kit&) {
         // The button gets no text of its own. Its content is laid out in it as in any box.
         Button& tile = box.button(TILE, [] {});
         Box& row = tile.row().gap(12);
         row.picture({"icon_camp"}, 44);
         // Grows, so the words take the width that the picture leaves.
         Box& words = row.column().gap(0).grow();
         words.text(std::string{"Le camp"}, SUBHEAD).ink(Ink::button);
         words.text(std::string{"Tout le monde s'y repose."}, CAPTION).ink(Ink::button);
         // Pinned to the top right corner, then moved 4 units left and 4 down, so it takes no room
         // in the row.
         tile.add<NoticeDot>().pin(1, 0, {-4, 4});
     }},
    {"Badges and marks",
     [](Box& box, Kit&) {
         Box& row = box.row().gap(20);
         row.picture({"icon_team"}, 56);
         row.add<CheckMark>();
         row.add<CheckMark>().look(34, Ink::heal);
         row.add<NoticeDot>();
         row.add<NoticeDot>().soft();
         tag(row, std::string{"Nouveau"}, Ink::danger);
         // Ranks with gaps between them, so that low and high ones can be compared without showing
         // all.
         for (int const rank : {1, 4, 5, 8})
             row.add<RankPips>().show(rank);
     }},
    {"Steps: done, next, the one that matters; many of them",
     [](Box& box, Kit&) {
         // The same bar with 8 steps and with 40, to see that many still fit into the width.
         box.add<PipBar>().ring(5).show(8, 3, 2);
         box.add<PipBar>().ring(30).show(40, 22, 6);
     }},
    {"The name of a card along its ribbon",
     [](Box& box, Kit&) {
         Box& row = box.row().gap(20);
         // No bend, then one in either direction, on cards of equal size.
         for (float const sag : {0.0f, 0.04f, -0.06f})
             row.column({.fill = Ink::card_body, .radius = 8})
                 .width(190)
                 .height(90)
                 .add<RibbonTitle>()
                 .show(std::string{"Bénédiction de l'aube"}, {.middle = 0.5f, .sag = sag});
     }},
};

} // namespace

std::span<Exhibit const> frames()
{
    return FRAMES;
}
