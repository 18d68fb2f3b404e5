/*
 * Lays square buttons along both edges of the arena: pages and party on the left; settings,
 * journal, mail and the way out of a side run on the right. Each goes through square(), which
 * turns a row number into a place. The set is chosen from the state at the time of building, and
 * on a low arena the mailbox gives up its row to the way out. Buttons carry names, by which
 * shown_at can find a widget on the stage.
 */
#include "screens/arena_tools.h"

#include "combat/combat.h"
#include "look/depths.h"
#include "look/landmarks.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "player/game_state.h"
#include "screens/board/side_runs.h"
#include "screens/game.h"
#include "screens/hero_header.h"
#include "screens/mail/post.h"
#include "screens/navigation.h"
#include "screens/notices.h"

namespace {

// A row takes SIDE + GAP = 70, and the sum of four rows in arena_tools rests on these same
// constants.
constexpr float SIDE = 64;
constexpr float MARGIN = 8;
constexpr float GAP = 6;
constexpr float ICON = 40;
// Four faces of 27 fill a grid of two by two, 54 wide, which is the size of a single face.
constexpr std::size_t MOST_FACES = 4;
constexpr Frame COUNT{
    .inside = {4, 0, 4, 1}, .fill = Ink::notice, .line = Ink::badge_rim, .line_width = 2, .radius = 12};

constexpr ButtonStyle square_of(ButtonArt const& art)
{
    return button_of(art, SIDE, 16, {4, 3, 4, 7});
}
constexpr ButtonStyle SQUARE = square_of(PEACH);
constexpr ButtonStyle WAY_OUT = square_of(BRASS);

enum class Edge { left, right };

// Rows count from 0 at the top: row 2 begins at 8 + 2 * 70 = 148. On the right edge the margin is
// negative, as the shift is counted from the right corner and has to lead inwards.
Button& square(Box& arena, Edge edge, int row, ButtonStyle const& style, Action press, Where where = {})
{
    float const y = MARGIN + static_cast<float>(row) * (SIDE + GAP);
    Button& button = arena.button(style, std::move(press), where);
    button.width(SIDE).depth(ARENA_TOOLS);
    return edge == Edge::left ? button.pin(0, 0, {MARGIN, y}) : button.pin(1, 0, {-MARGIN, y});
}

// How a side run ends: the dungeon is left, the weekly challenge waits.
class EndSign : public With<EndSign> {
public:
    // True draws the square of a stop, false the two bars of a pause.
    void show(bool stops) { stops_ = stops; }

protected:
    // Twice the radius of 19 that draw() gives its outer disc; the two must change together.
    Widths content_widths() const override { return {38, 38}; }
    float content_height(float) const override { return 38; }
    void draw(Canvas& canvas) override
    {
        constexpr Colour MARK = rgb(0xfffaf0);
        // The mark is measured in shares of the disc's radius, so that both signs keep their
        // proportions.
        constexpr float UNIT = 0.42f * 19;
        Point const middle = rect().middle();
        canvas.disc(middle, 19, rgb(0xfff1c2));
        canvas.disc(middle, 17, rgb(0xe0a835));
        if (stops_)
            return canvas.fill(around(middle, 1.8f * UNIT, 1.8f * UNIT), MARK);
        // Left edges of the two bars. Each is 0.7 wide, so they cover -1 to -0.3 and 0.3 to 1,
        // evenly on both sides of the middle.
        for (float const x : {-1.0f, 0.3f})
            canvas.fill({middle.x + x * UNIT, middle.y - UNIT, 0.7f * UNIT, 2 * UNIT}, MARK);
    }

private:
    bool stops_ = false;
};

void dot(Button& button, Notice const& notice)
{
    if (notice)
        button.add<NoticeDot>().soft(notice.soft).pin(1, 0, {4, -4});
}

// Asks the first seat of the fight, not the player's own healer, for the class whose portrait is
// shown.
Art healer_face(Game& game) // in a raid she may play another class
{
    ClassId const plays = game.fight.seat_at(0).loadout->healer->healer_class;
    return game.sprites.portrait(game.state.looks.healer_look_folder(plays));
}

void healer_square(Box& arena, Game& game, Notice const& notice)
{
    Button& button = square(arena, Edge::left, 0, SQUARE, [&game] {
        // The shortcut needs both: the ascension page must be open to the player and have
        // something to tell. Otherwise the press leads to the altar.
        if (why_closed(game, ASCENSION_PAGE).empty() && ASCENSION_PAGE.notice(game))
            game.go.open(ASCENSION_PAGE); // before all that waits there
        else
            game.go.visit(Place::altar);
    });
    button.tip("Votre soigneur : sorts, talents, attributs…").name("healer_square");
    button.picture(healer_face(game), 54).align(Align::centre);
    dot(button, notice);
}

void team_square(Box& arena, Game& game, Notice const& notice)
{
    Button& button = square(arena, Edge::left, 1, SQUARE, [&game] { game.go.visit(Place::fire); });
    button.tip("Votre équipe : stats, atouts, améliorations").name("team_square");
    HeroRoll const party = game.state.party.active_party();
    bool const several = party.size() > 1;
    Box& faces = button.grid(several ? 2 : 1).gap(0).align(Align::centre);
    std::size_t count = 0;
    // Runs through the whole party but adds only the first four faces; a larger party is not shown
    // in full.
    for (HeroId const hero : party)
        if (count++ < MOST_FACES)
            faces.picture(hero_face(game, hero), several ? 27.0f : 54.0f);
    dot(button, notice);
}

void mail_square(Box& arena, Game& game)
{
    constexpr int MOST = 99;
    Button& button = square(arena, Edge::right, 2, SQUARE, [&game] { game.post.open_mailbox(); });
    button.name(landmark::MAIL_SQUARE).tip("Courrier");
    Post::Waiting const waiting = game.post.waiting();
    // Gifts alone change the picture, while the number below counts unread letters only. A mailbox
    // can thus look full and carry no badge.
    bool const full = waiting.unread + waiting.gifts > 0;
    button.picture(full ? "icon_mailbox_full" : "icon_mailbox", ICON).align(Align::centre);
    // The number keeps quiet when notices are switched off and during the first tutorial; the
    // square itself still opens the mailbox.
    bool const told = game.state.settings.on(Switch::notices_enabled) && !game.state.lessons.first_tutorial_running();
    if (waiting.unread == 0 || !told)
        return;
    Box& badge = button.column(COUNT).pin(1, 0, {6, -6});
    // The number stops at MOST to stay within the narrow badge: 120 unread letters show as 99.
    badge.text(std::to_string(std::min(waiting.unread, MOST)), TAG).centred().width(14);
}

// Adds nothing unless a dungeon or a trial is running. The dungeon is asked first, and the answer
// is copied into the press so that the sign, the tip and the action agree.
void way_out(Box& arena, Game& game, int row)
{
    bool const dungeon = game.state.dungeon.dungeon_active();
    if (!dungeon && !game.state.trial.trial_running())
        return;
    Button& button = square(arena, Edge::right, row, WAY_OUT, [&game, dungeon] {
        if (dungeon)
            ask_to_leave_dungeon(game);
        else
            pause_trial(game);
    });
    button.tip(dungeon ? Text{"Quitter le donjon"} : "Mettre en pause").name("way_out");
    button.add<EndSign>().align(Align::centre).show(dungeon);
}

} // namespace

// A widget that is not on the stage gives an empty rectangle, so callers need no null test.
Rect shown_at(Stage const& stage, std::string_view name)
{
    Widget const* const widget = stage.find(name);
    return widget ? widget->rect() : Rect{};
}

void arena_tools(Box& arena, Game& game, Action const& open_journal)
{
    healer_square(arena, game, place_notice(game, Place::altar).notice);
    team_square(arena, game, place_notice(game, Place::fire).notice);
    Button& settings = square(arena, Edge::right, 0, SQUARE, [&game] { game.go.open(SETTINGS_PAGE); });
    settings.name("settings_square").tip("Réglages").picture({"icon_options"}, ICON).align(Align::centre);
    Button& journal = square(arena, Edge::right, 1, SQUARE, open_journal);
    journal.name("journal_square").tip("Journal de combat").picture({"icon_quest"}, ICON).align(Align::centre);
    // Comes to 8 + 4 * 64 + 3 * 6 = 282, the height down to the lower edge of the fourth square.
    constexpr float FOUR_ROWS = MARGIN + 4 * SIDE + 3 * GAP;
    // An arena without a size yet counts as high enough, so an empty rectangle does not drop the
    // mailbox.
    bool const low = !arena.rect().empty() && arena.rect().height < FOUR_ROWS;
    if (!low || !game.state.waves.side_run_active()) // letters can wait until it ends
        mail_square(arena, game);
    // Takes row 2 on a low arena, the very row of the mailbox. The two do not collide as long as
    // side_run_active() holds whenever way_out has something to show.
    way_out(arena, game, low ? 2 : 3);
}
