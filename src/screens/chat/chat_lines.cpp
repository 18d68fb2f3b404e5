/*
 * Turns the log of a channel into rows of bubbles, in the log's order, with a day line wherever
 * the local day changes. Lines of one player that follow each other closely form a bunch, and just
 * the first of them shows the time and, for other players, the face and name. The loop decides
 * this and passes it on as the clock text, so an empty clock tells the drawing functions that a
 * line continues a bunch. Another player's line opens their profile when pressed and asks for a
 * report when held.
 */
#include "screens/chat/chat_lines.h"

#include "base/date.h"
#include "base/device_clock.h"
#include "look/styles.h"
#include "online/chat_log.h"
#include "player/game_state.h"
#include "screens/chat/chat_panel.h"
#include "screens/chat/emotes.h"
#include "screens/class_looks.h"
#include "screens/friends/profile_sheet.h"
#include "screens/game.h"
#include "stage/widgets.h"
#include "wire/friends.h"

namespace {

constexpr double TOGETHER = 300; // seconds between two lines of one bunch
constexpr float FACE = 34;
constexpr float FREE = 56; // beside a bubble, on the other side

constexpr Colour OWN_PAPER{0.3f, 0.52f, 0.32f};
constexpr Colour OWN_INK{0.98f, 0.96f, 0.92f};
constexpr Colour PAPER{0.95f, 0.89f, 0.76f};
constexpr Colour INK{0.24f, 0.16f, 0.1f};
constexpr Colour SHADOW = rgb(0x3d2a10, 0.3f); // on pages as pale as the bubble
constexpr Edges IN_BUBBLE{12, 7, 12, 8};
constexpr Frame OWN_BUBBLE{.inside = IN_BUBBLE, .fill = OWN_PAPER, .radius = 14, .tail = Tail::right};
constexpr Frame BUBBLE{
    .inside = IN_BUBBLE,
    .fill = PAPER,
    .radius = 14,
    .tail = Tail::left,
    .glow = SHADOW,
    .glow_reach = 4,
    .glow_drop = 1};
constexpr TextStyle NAME{Face::bold, 18, Ink::gold};
constexpr TextStyle FACTS{Face::text, 16, Ink::soft};

void day_line(Box& list, Words const& name)
{
    constexpr Frame RULE{.fill = Ink::rule};
    Box& row = list.row().gap(10);
    row.column(RULE).height(2).grow().align(Align::centre);
    row.text(name, {Face::bold, 16, Ink::soft});
    row.column(RULE).height(2).grow().align(Align::centre);
}

void written(Box& column, std::string const& text, bool mine)
{
    std::string const drawn = with_emotes(text);
    Box& bubble = column.column(mine ? OWN_BUBBLE : BUBBLE);
    bubble.align(mine ? Align::end : Align::start);
    // The test runs on the converted text, the same that is drawn; emotes with no words beside
    // them get twice the letter size.
    bubble.text(drawn, {Face::text, only_emotes(drawn) ? 40.0f : 20.0f, mine ? OWN_INK : INK, true});
}

void own_line(Box& list, ChatLine const& line, std::string const& clock)
{
    // Keeps 90 free on the left. Others' bubbles give up as much, 34 for the face and 56 on the
    // right, so both kinds can grow equally wide.
    Box& column = list.column({.inside = {FACE + FREE, 0, 0, 0}}).gap(2);
    if (!clock.empty())
        column.text(clock, FACTS).right();
    written(column, line.text, true);
}

void others_line(Box& list, Game& game, ChatPanel& panel, ChatLine const& line, std::string const& clock)
{
    Box& row = list.row({.inside = {0, 0, FREE, 0}});
    bool const first = !clock.empty();
    if (first)
        row.picture(class_face(game, line.class_id), FACE).align(Align::start);
    else
        row.space(FACE);
    Box& column = row.column().gap(2).grow();
    if (first) {
        Box& head = column.row().gap(8);
        head.text(line.name, NAME);
        head.text(clock, FACTS);
    }
    written(column, line.text, false);
    // A line without a player has nobody to show or report, so it takes no press. Both handlers
    // keep their own copy of the line, as they run later, when the log may have moved on.
    if (!line.player.empty())
        row.on_press([&game, line] {
               show_profile(game, {line.player, line.name, line.class_id});
           })
            .on_hold([&panel, line] { panel.ask_report(line); })
            .sound(SoundId::tap);
}

} // namespace

Words day_name(double at, double now)
{
    Date const day = date_at(at);
    if (day.same_day(date_at(now)))
        return "Aujourd'hui";
    // Yesterday is the day of the moment one day before now, not a span of hours: at 00:10, a line
    // from 23:50 is already under "Hier", though it is 20 minutes old.
    if (day.same_day(date_at(now - DAY_SECONDS)))
        return "Hier";
    return fill("%02d/%02d", {day.day, day.month});
}

void chat_lines(Box& list, Game& game, ChatPanel& panel, ChatLog const& log)
{
    double const zone = DEVICE_CLOCK.zone_seconds();
    ChatLine const* before = nullptr;
    // Counts from all lines ever heard, not from those still kept: with 120 heard and 100 kept,
    // the first key is 20. If one more comes and the oldest goes, it is 21, and the remaining
    // lines keep their numbers.
    int number = log.heard() - static_cast<int>(log.lines().size()); // the same line keeps its bubble
    for (ChatLine const& line : log.lines()) {
        Date const time = date_at(line.at + zone);
        bool const new_day = !before || !time.same_day(date_at(before->at + zone));
        Box& place = list.key(number++).column();
        if (new_day)
            day_line(place, day_name(line.at + zone, game.state.clock.now() + zone));
        // new_day must be tested first: it is true for the first line, while `before` is still
        // null. The pause is measured from the line just before, not from the start of the bunch,
        // so lines at 0, 200 and 400 seconds stay together although 400 is more than TOGETHER.
        bool const first = new_day || line.player != before->player || line.at - before->at > TOGETHER;
        std::string const clock = first ? fill("%02d:%02d", {time.hour, time.minute}) : std::string{};
        if (log.is_mine(line))
            own_line(place, line, clock);
        else
            others_line(place, game, panel, line, clock);
        before = &line;
    }
}
