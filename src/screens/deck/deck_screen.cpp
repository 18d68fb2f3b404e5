/*
 * Runs the card game's own screen, which covers the page for as long as deck.open is set.
 * open_deck_screen resets the rooms and opens the table; show_deck_screen then builds the layer on
 * each call, with the fight or the panel between fights, the party and, in a fight, the hand.
 * These parts share deck.table and its news, whose lists are emptied first and handed to
 * DeckNewsLayer after them. Leaving an active run queues its progress, while finish_deck_run
 * closes an ended or abandoned one and queues its score.
 */
#include "screens/deck/deck_screen.h"

#include "combat/combat.h"
#include "deck/cards.h"
#include "look/depths.h"
#include "look/landmarks.h"
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/deck/card_face.h"
#include "screens/deck/deck_map.h"
#include "screens/deck/fight_side.h"
#include "screens/deck/hand.h"
#include "screens/deck/week_board.h"
#include "screens/game.h"
#include "screens/popup.h"
#include "screens/toasts.h"
#include "stage/sound.h"

namespace {

constexpr int SCREEN = DRAWER + 200; // its figures and news reach 40 higher
// Above the news layer, which lies 40 over the screen.
constexpr int DECK = SCREEN + 50;
constexpr float BOARDS = 0.55f;    // where the painting's floor begins
constexpr float FRONT = 600;       // as high reach the cards, the party's frames and the fighters
constexpr float TALL_MORE = 0.12f; // on a phone the enemies stand farther back

std::string title_of(DeckRun const& run)
{
    int const floor = run.floor + 1;
    // Has to come first: before an act's first room there is no current room, and the room's kind
    // is read further down.
    if (run.floor < 0)
        return run.act == 1 ? Words{"Deckbuilding · départ"}.str() : fill("Deckbuilding · acte %d", {run.act});
    if (run.phase == DeckPhase::map)
        return run.act == 1 ? fill("Deckbuilding · étage %d / %d", {floor, RD_FLOORS})
                            : fill("Deckbuilding · acte %d · étage %d / %d", {run.act, floor, RD_FLOORS});
    Text const room = deck_room_name(deck::current_room(run)->kind);
    return run.act == 1 ? fill("Étage %d / %d · %s", {floor, RD_FLOORS, room})
                        : fill("Acte %d · étage %d / %d · %s", {run.act, floor, RD_FLOORS, room});
}

void header(Box& page, Game const& game, Action const& close)
{
    DeckRun const& run = run_of(game);
    Box& row = page.row().gap(8);
    row.text(title_of(run), {Face::bold, 20, Ink::light, false, 4, Ink::dark}).shrinks();
    row.space().height(48).name(landmark::DECK_BAR); // as high as the cross
    if (run.phase == DeckPhase::fight)
        row.text(fill("Tour %d", {run.fight.turn}), {Face::text, 17, Ink::light, false, 4, Ink::dark});
    row.button(std::string{"×"}, CROSS, close).width(48).name("close_deck");
}

// The whole deck, the rarest cards first.
void whole_deck(Box& page, Game& game, Action const& close)
{
    DeckRun const& run = run_of(game);
    // A copy, so that sorting for the eye leaves the run's own order alone.
    std::vector<HeldCard> cards = run.deck;
    std::stable_sort(cards.begin(), cards.end(), [](HeldCard const& a, HeldCard const& b) {
        DeckCard const& left = *find_deck_card(a.id);
        DeckCard const& right = *find_deck_card(b.id);
        // Higher tier first, then by name; copies of a card stay in deck order.
        return left.tier != right.tier ? left.tier > right.tier : left.name.str() < right.name.str();
    });
    Size const screen = game.stage.screen();
    page.over({.fill = Colour{0.03f, 0.02f, 0.05f, 0.6f}}, DECK)
        .at([screen](Size, Rect const&) {
            return Rect{0, 0, screen.width, screen.height};
        })
        .fade(0.12f);
    Box& sheet = page.over(POPUP, DECK + 1);
    float const width = std::min(game.room.wide ? 1160.0f : 760.0f, game.stage.room().width - 20);
    sheet.gap(10).width(width).tallest(game.stage.room().height - 40).on_outside(close).on_back(close).fade(0.12f);
    sheet.pin(0.5f, 0.5f);
    auto const count = static_cast<int>(cards.size());
    sheet.text(fill("Votre deck · %d carte%s", {count, plural(count)}), {Face::display, 24, Ink::title, true})
        .centred();
    if (std::string const line = talisman_line(run); !line.empty())
        sheet.text(line, CAPTION).ink(Ink::gold).centred();
    deck_grid(sheet.scroll(), game, cards, width - 70, [](Box&, int) {});
    sheet.button("Fermer", SECOND_BUTTON, close);
}

void backdrop(Box& layer, Game const& game)
{
    Size const screen = game.stage.screen();
    bool const lies = screen.width > screen.height;
    bool const fights = run_of(game).phase == DeckPhase::fight;
    Backdrop& painting = layer.add<Backdrop>();
    painting.cover().show({lies ? "deck_desktop" : "deck", "backgrounds"});
    if (fights) // nearer, so that the fighters stand on the boards
        painting.at([lies](Size, Rect const& whole) {
            // Stretches the painting upwards until its floor, the lower 45 percent, is 600 high. A
            // lying window 1080 high needs (600 - 486) / 0.45 = 253 more; from about 1334 on it
            // needs none.
            float const until_front = (FRONT - (1 - BOARDS) * whole.height) / (1 - BOARDS);
            float const more = lies ? std::max(0.0f, until_front) : TALL_MORE * whole.height;
            return Rect{whole.x, whole.y - more, whole.width, whole.height + more};
        });
    float const shade = fights ? 0.64f : 0.42f; // the cards painted there are larger than the fighters
    layer.column({.fill = Colour{0.05f, 0.03f, 0.06f, shade}}).cover();
}

// Over the whole window, also beyond the room for its contents.
Box& screen_layer(Box& page, Game const& game, Action const& back)
{
    Size const screen = game.stage.screen();
    Box& layer = page.over({}, SCREEN);
    layer.at([screen](Size, Rect const&) { return Rect{0, 0, screen.width, screen.height}; });
    layer.on_key([](Key) {}).on_back(back).fade(0.15f).name(landmark::CURTAIN);
    backdrop(layer, game);
    return layer;
}

Edges around_room(Stage const& stage)
{
    Size const screen = stage.screen();
    Rect const free = stage.room();
    // Turns the free room into distances from the window's edges, since the layer fills the
    // window. A room that starts at x = 40 gives a left edge of 50.
    return {free.x + 10, free.y + 6, screen.width - free.right() + 10, screen.height - free.bottom() + 10};
}

void between_fights(Box& page, Game& game, DeckScreen& deck, DeckExits const& exits)
{
    Box& middle = page.column().grow().pack(Align::centre);
    deck.table.news.stage = middle.handle();
    // The phase is the key, so each phase gets a panel of its own; ignore_second_click then keeps
    // a double click on the old one from pressing a button of the new.
    Box& panel = middle.key(run_of(game).phase).column(PANEL).gap(10).align(Align::centre);
    bool const picks = deck.rooms.pick != DeckPick::none; // in the whole deck
    float const width = picks && game.room.wide ? 1160.0f : 760.0f;
    bool const map = run_of(game).phase == DeckPhase::map && !picks;
    // deck_map derives its shape from deck_map_width too, so the panel must take the same width.
    panel.width(map ? deck_map_width(game) : std::min(width, game.stage.room().width - 20));
    deck_room(panel, game, deck.rooms, deck.table, exits);
    ignore_second_click(panel);
}

} // namespace

std::string deck_floor_text(int floors)
{
    int const act = deck::act_of(floors);
    return act == 1 ? fill("étage %d", {floors}) : fill("acte %d · étage %d", {act, deck::floor_of(floors)});
}

std::string deck_turns_text(int turns)
{
    return fill("%d tour%s", {turns, plural(turns)});
}

void finish_deck_run(Game& game)
{
    // Read before rd_finish ends the run it belongs to.
    int const week = run_of(game).week;
    DeckResult const result = game.state.deck_week.rd_finish();
    if (result.record)
        game.toasts.say(fill(
            "Nouveau record de la semaine : %s · %s.",
            {deck_floor_text(result.floors), deck_turns_text(result.turns)}));
    // The score is queued whether or not it is a record.
    queue_deck_score(game, week, result, result.healer_class);
}

void open_deck_screen(Game& game, DeckScreen& deck)
{
    deck.open = true;
    deck.rooms = {};
    deck.table.open(game);
}

void show_deck_screen(Box& page, Game& game, DeckScreen& deck)
{
    DeckRun const& run = run_of(game);
    auto const leave = [&deck] { deck.open = deck.shows_deck = false; };
    // leave alone just hides the screen; close also settles the run: one still going has its
    // progress queued, one that is over is finished and scored.
    auto const close = [&game, leave] {
        leave();
        if (run_of(game).active())
            queue_deck_progress(game);
        else
            finish_deck_run(game);
    };
    auto const step_back = [&deck, close] { // what was begun here comes first
        // One step per press: an open pick is dropped first, then lay_back may take something back
        // on the table, and if it reports nothing the screen closes.
        if (deck.rooms.pick != DeckPick::none)
            deck.rooms = {};
        else if (!deck.table.lay_back())
            close();
    };
    // The run goes on into the next act, so nothing is finished or queued here.
    auto const act_over = [&game, leave] {
        game.sounds.play(SoundId::wave);
        leave();
    };
    // Checked before the room and the phase are read, as a run that is gone has neither.
    if (!run.exists()) { // its floors count for the week that has ended
        game.toasts.say("Semaine close");
        return leave();
    }
    MapRoom const* const room = deck::current_room(run);
    bool const fights = run.phase == DeckPhase::fight;
    game.scene.deck_act = run.act;
    game.scene.boss = fights && room && room->kind == DeckRoom::boss;

    Box& layer = screen_layer(page, game, step_back);
    Box& table = layer.column({.inside = around_room(game.stage)}).gap(flat_table(game) ? 5.0f : 8.0f).cover();
    header(table, game, close);

    deck.table.look(game);
    DeckNews& news = deck.table.news;
    // Figures, frames, enemies and cards are listed afresh on each call; without clearing, those
    // of the last call would stay in.
    news.figures.clear();
    news.frames.clear();
    news.enemies.clear();
    deck.table.cards.clear();
    auto const see_deck = [&deck] { deck.shows_deck = true; };
    if (fights) {
        deck_stage(table, game, deck.table);
        if (!flat_table(game))
            deck_hint(table, game, deck.table);
    } else {
        between_fights(table, game, deck, {act_over, close, see_deck});
    }
    deck_party(table, game, deck.table);
    if (fights)
        deck_hand(table, game, deck.table, see_deck);
    // Added after the stage, party and hand, so that news already holds this call's entries.
    layer.add<DeckNewsLayer>().cover().depth(40).show(game, news);
    // Placed on the page, not in the layer, at its own depth above the news.
    if (deck.shows_deck)
        whole_deck(page, game, [&deck] { deck.shows_deck = false; });
}
