/*
 * Shows what the fight's journal has recorded, in two ways. One function lays the newest entry
 * over the arena as a label that fades, unless something else is speaking; the other lists every
 * entry in a popup card, newest first, and marks the game as halted. Both only read the entries in
 * game.journal.
 */
#include "screens/journal_sheet.h"

#include "battle/fight_view.h"
#include "look/depths.h"
#include "look/styles.h"
#include "screens/game.h"
#include "screens/journal.h"
#include "screens/popup.h"
#include "screens/toasts.h"
#include "stage/widgets.h"

namespace {

constexpr float LINGERS = 6; // seconds
constexpr float FADES = 0.6f;
constexpr float TAG_WIDTH = 92;
constexpr TextStyle LINE{Face::text, 18, Ink::light, true, 2.5f, Ink::dark};

Paint ink_of(std::string const& words)
{
    // A template counts only up to its first placeholder: "Ennemis : %s" is cut to "Ennemis : ".
    // An empty start is refused, since every string begins with it.
    auto const begins_with = [&words](Text text) {
        std::string_view const start = text.str().substr(0, text.str().find('%'));
        return !start.empty() && words.starts_with(start);
    };
    if (begins_with("Ennemis : %s"))
        return Ink::soft;
    if (begins_with("Bilan vague") || begins_with("Bilan étage"))
        return Ink::gold;
    return Ink::text;
}

} // namespace

void last_line(Box& arena, Game& game)
{
    constexpr float TOOLS = 78; // free for them on each side
    auto const& lines = game.journal.lines();
    // With no entries the age is already 6.6 seconds, so the test below returns before it reaches
    // lines.back().
    double const age = lines.empty() ? LINGERS + FADES : game.stage.time() - lines.back().at;
    CastBars const& casts = game.fight_view.cast_bars();
    bool const taken = game.toasts.speaks() || game.fight_view.banner().speaks() || casts.tells_of_enemy();
    if (age >= LINGERS + FADES || taken || lines.back().at == casts.told_at()) // which said the same
        return;
    Label& label = arena.text(lines.back().words, LINE);
    label.centred().depth(ARENA_TOOLS);
    if (age < LINGERS)
        label.opacity(1);
    else
        label.opacity(0, FADES);
    label.at([](Size, Rect const& room) {
        // A room 400 wide leaves 244 for the words.
        return Rect{room.x + TOOLS, room.y + 8, room.width - 2 * TOOLS, 2 * Fonts::line_height(LINE.size)};
    });
}

void journal_sheet(Box& page, Game& game, Action const& close)
{
    // The tutor reads this too and then treats the fight as covered.
    game.halted = true;
    Box& card = popup(page, game, 760, close);
    Box& head = card.row().gap(8);
    head.picture({"icon_quest"}, 30);
    head.text("Journal de combat", {Face::display, 24, Ink::gold}).grow();
    head.button("×", CROSS, close).width(48).tip("Fermer");
    Scroll& list = card.scroll();
    list.gap(6).height(120);
    auto const& lines = game.journal.lines();
    if (lines.empty())
        list.text("Rien pour l'instant.", LEAD);
    for (auto entry = lines.rbegin(); entry != lines.rend(); ++entry) {
        Paint const ink = ink_of(entry->words.str());
        Box& row = list.row().gap(8);
        row.text(entry->tag, VALUE).width(TAG_WIDTH).align(Align::start);
        row.text(entry->words, DETAIL).ink(ink).grow();
    }
}
