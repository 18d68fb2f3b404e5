/*
 * Draws a drawer at the arena's left edge with the fight's meter in it, and the handle that opens
 * it. Each call of stats_drawer() builds it from a Drawer kept in the arena box: count() renews
 * the sheet when it is due, then chips, figures, rows and footer are laid out from it. The chips
 * only change the kept choice and call for a new count, which the next build carries out.
 */
#include "screens/stats_drawer.h"

#include "base/utf8.h"
#include "combat/combat.h"
#include "look/depths.h"
#include "look/landmarks.h"
#include "look/marks.h"
#include "player/player.h"
#include "screens/game.h"
#include "screens/hero_header.h"
#include "screens/lessons/tutor.h"
#include "screens/meter_sheet.h"
#include "screens/toasts.h"
#include "words/numbers.h"

#include <numbers>

namespace {

constexpr float WIDTH = 340;
constexpr float MOST_OF_ARENA = 0.6f; // across
constexpr float MOST_OF_ITS_HEIGHT = 0.8f;
constexpr float TOP = 148; // under the squares in the corner
constexpr float MARGIN = 8;
constexpr float LEAST_HEIGHT = 240;
constexpr float SLIDES = 0.2f;       // seconds
constexpr double COUNTS_EVERY = 0.5; // numbers that change faster cannot be read

constexpr Colour SHADE = rgb(0x1c120a, 0.55f);
constexpr ButtonStyle HANDLE{
    .normal = {.inside = {4, 10, 4, 10}, .fill = SHADE, .radius = 12},
    .pressed = {.inside = {4, 10, 4, 10}, .fill = SHADE.faded(1.36f), .radius = 12},
    .text = VALUE,
};
constexpr Frame PANEL_FRAME{{"popup"}, 24, {21, 17, 21, 19}};
constexpr Frame ROW{.inside = {8, 0, 10, 0}, .fill = Colour{0.5f, 0.42f, 0.34f, 0.13f}, .radius = 8};

// Sets the same insets for all three looks, so a label does not move when its chip is pressed or
// disabled.
constexpr ButtonStyle chip(float height, float size)
{
    ButtonStyle chip = TAB;
    for (Frame* look : {&chip.normal, &chip.pressed, &chip.disabled})
        look->inside = {8, 4, 8, 4};
    chip.text.size = size;
    chip.least_size = 12;
    chip.height = height;
    return chip;
}
constexpr ButtonStyle TABLE_CHIP = chip(48, 16);
constexpr ButtonStyle SCOPE_CHIP = chip(44, 15);
constexpr ButtonStyle QUIET{.text = {Face::text, 18, Ink::soft}, .height = 40};

// The entries of DRAWER_TABLES must stand in the order of MeterTable's values, counted from 0,
// because rows() finds the empty text by index. An entry without a name is called after the
// healer's resource in table_chips().
struct TableRow {
    MeterTable id;
    Text name;
    Text empty;
};
// clang-format off
constexpr TableRow DRAWER_TABLES[] = { // the last one is called as her resource
    {MeterTable::damage,  "Dégâts", "Aucun dégât infligé pour l'instant."},
    {MeterTable::healing, "Soins",  "Aucun soin pour l'instant."},
    {MeterTable::taken,   "Subis",  "Aucun dégât subi pour l'instant."},
    {MeterTable::mana,    {},       "Aucun sort de soin payé pour l'instant."},
};
// clang-format on

struct ScopeRow {
    MeterScope id;
    Text name;
};
constexpr ScopeRow DRAWER_SCOPES[] = {{MeterScope::wave, "Vague"}, {MeterScope::session, "Session"}};

// What outlives one build: the player's choices and the last counted sheet. The handlers hold
// references to it, so it must stay in place as long as the buttons do.
struct Drawer {
    bool open = false;
    MeterTable table{};
    MeterScope scope{};
    MeterSheet sheet{};
    // Stage time of the last count; a negative value makes the next count() work at once.
    double counted_at = -1;

    void count_anew() { counted_at = -1; }
};

void count(Drawer& drawer, Game const& game)
{
    double const now = game.stage.time();
    // Counted at 10.0, a call at 10.3 keeps the old sheet and one at 10.5 makes a new one.
    if (drawer.counted_at >= 0 && now - drawer.counted_at < COUNTS_EVERY)
        return;
    drawer.sheet = meter_sheet(game.fight, game.player.profile, drawer.table, drawer.scope);
    drawer.counted_at = now;
}

// As it is now: the row may be gone since it was drawn.
void tell_more(Game& game, Drawer const& drawer, MeterRow const& asked)
{
    MeterSheet const now = meter_sheet(game.fight, game.player.profile, drawer.table, drawer.scope);
    // Looks through both lists and stops at the first row about the same thing. If there is none
    // any more, no toast appears.
    for (auto const* rows : {&now.rows, &now.received})
        for (MeterRow const& row : *rows)
            if (row.is_about(asked))
                return game.toasts.say(colon(row.name.str(), row.more));
}

void table_chips(Box& panel, Game& game, Drawer& drawer)
{
    Text const resource = game.fight.seat_at(0).loadout->healer.resource_rule().word;
    Box& chips = panel.grid(static_cast<int>(std::size(DRAWER_TABLES))).gap(4);
    for (TableRow const& row : DRAWER_TABLES) {
        Words const name = row.name.empty() ? capitalized(lower_case(resource.str())) : Words{row.name};
        chips
            .button(
                name, TABLE_CHIP,
                [&drawer, id = row.id] {
                    drawer.table = id;
                    drawer.count_anew();
                })
            .lit(row.id == drawer.table);
    }
}

void figures(Box& panel, MeterSheet const& sheet)
{
    Box& head = panel.grid(static_cast<int>(sheet.figures.size()));
    for (MeterFigure const& figure : sheet.figures) {
        Box& column = head.column().gap(0);
        column.text(figure.value, {Face::bold, 18, figure.ink}).centred();
        column.text(figure.caption, {Face::text, 18, Ink::soft}).centred().shrinks(16);
    }
}

void row_of(Box& list, Game& game, Drawer const& drawer, MeterRow const& row)
{
    Box& line = list.row(ROW).height(36);
    // The row goes into the handler as a copy: by the time of the press, a recount may have
    // replaced the sheet it came from.
    line.on_press([&game, &drawer, row] { tell_more(game, drawer, row); }).sound(SoundId::tap);
    // The bar behind the words; row.length says how far it reaches across the line.
    line.column({.fill = row.ink, .radius = 8}).cover({}, 0, static_cast<float>(row.length)).opacity(0.32f);
    // A row without an icon of its own is shown by the face of its hero.
    line.picture(row.icon ? row.icon : hero_face(game, row.hero), 24);
    line.text(row.name, {Face::bold, 18, Ink::text}).grow();
    line.text(row.share, {Face::text, 18, Ink::soft});
    line.text(row.amount, {Face::bold, 18, Ink::text});
}

void rows(Box& panel, Game& game, Drawer& drawer)
{
    Box& list = panel.scroll().gap(4).height(48);
    MeterSheet const& sheet = drawer.sheet;
    // Speaks for the main list only: rows received by heroes may still follow.
    if (sheet.rows.empty())
        list.text(DRAWER_TABLES[static_cast<std::size_t>(drawer.table)].empty, CAPTION);
    for (MeterRow const& row : sheet.rows)
        row_of(list, game, drawer, row);
    if (!sheet.received.empty())
        list.text("Reçu par héros", {Face::bold, 18, Ink::soft});
    for (MeterRow const& row : sheet.received)
        row_of(list, game, drawer, row);
    if (drawer.scope == MeterScope::session)
        list.button("remettre la session à zéro", QUIET, [&game, &drawer] {
            // The new count must follow the reset, or the old figures could stay for up to half a
            // second.
            game.fight.reset_meter();
            drawer.count_anew();
        });
}

void footer(Box& panel, Drawer& drawer)
{
    Box& foot = panel.row().gap(2);
    for (ScopeRow const& row : DRAWER_SCOPES)
        foot.button(
                row.name, SCOPE_CHIP,
                [&drawer, id = row.id] {
                    drawer.scope = id;
                    drawer.count_anew();
                })
            .lit(row.id == drawer.scope);
    // Taken from the same sheet as the figures, so the duration and the amounts belong to one
    // moment.
    foot.text(fill("%s de combat", {duration_text(drawer.sheet.seconds)}), {Face::text, 18, Ink::soft})
        .right()
        .shrinks()
        .grow();
}

void handle(Box& edge, Game& game, Drawer& drawer, float width)
{
    // A quarter turn. The chevron is turned by one of them either way, so opening swings it
    // through half a circle.
    constexpr float QUARTER = std::numbers::pi_v<float> / 2;
    Button& handle = edge.button(HANDLE, [&game, &drawer] {
        drawer.open = !drawer.open;
        drawer.count_anew();
        // Only opening counts as the deed; the same button also closes the drawer.
        if (drawer.open)
            game.tutor.note(Deed::open_drawer);
    });
    handle.name("stats_handle").tip("Statistiques").width(44).height(80).pin(0, 0, {MARGIN, TOP});
    // Pinned at MARGIN, the handle moves by width less MARGIN and so ends on the panel's edge: for
    // a width of 340, 8 + 332 = 340.
    handle.shift({drawer.open ? width - MARGIN : 0, 0}, SLIDES);
    handle.picture({"icon_meter"}, 26).align(Align::centre);
    handle.picture({"icon_chevron"}, 20).align(Align::centre).turn(drawer.open ? -QUARTER : QUARTER, SLIDES);
}

} // namespace

void stats_drawer(Box& arena, Game& game)
{
    Drawer& drawer = arena.keep<Drawer>(); // its choices last as long as the game screen
    // Also closed while the fight is mirrored, so it does not spring open again once an ordinary
    // fight follows.
    if (arena.is_new() || game.fight.mirrored)
        drawer.open = false;
    if (game.fight.mirrored) // a raid is counted by its server, and told at its end
        return;
    // In an arena 500 across the panel gets 300, six tenths of it; from about 567 on it has the
    // full 340.
    float width = std::min(WIDTH, MOST_OF_ARENA * arena.rect().width);
    Box& edge = arena.layer().cover().clipped().depth(DRAWER);
    if (drawer.open) {
        auto const close = [&drawer] { drawer.open = false; };
        edge.on_outside(close).on_back(close);
        // Has to come before the panel's parts, which all read the sheet or are built beside it.
        count(drawer, game);
        Box& panel = edge.column(PANEL_FRAME).gap(6).width(width).solid();
        panel.name(landmark::STATS);
        panel.at([](Size wish, Rect const& room) {
            // At a height of 600 the top stays at 148 and the panel may take 444, down to the
            // margin. At 300 the top rises to 52, which leaves just the least height of 240.
            float const top = std::clamp(room.height - LEAST_HEIGHT - MARGIN, 0.0f, TOP); // a low arena lifts it
            float const most = std::min(room.height - top - MARGIN, MOST_OF_ITS_HEIGHT * room.height);
            return Rect{room.x, room.y + top, wish.width, std::min(wish.height, most)};
        });
        // Starts and ends one panel width to the left, where the clipped layer hides it.
        panel.comes({.shift = {-width, 0}, .seconds = SLIDES}).goes({.shift = {-width, 0}, .seconds = SLIDES});
        table_chips(panel, game, drawer);
        figures(panel, drawer.sheet);
        rows(panel, game, drawer);
        footer(panel, drawer);
        width = std::max(width, panel.rect().width); // long words widen it
    }
    // Built last and in both states: closed, it is the only way to open the drawer; open, it needs
    // the width the panel really has.
    handle(edge, game, drawer, width);
}
