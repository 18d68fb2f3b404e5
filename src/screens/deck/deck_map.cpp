/*
 * Shows the map of an act and takes the player into the next room. shape_of chooses between a
 * lying and a standing map, and MapShape::middle then places the rooms for both the painted paths
 * and the buttons, so the two meet. deck_map stacks backdrop, paths, floor numbers and rooms in a
 * scroll view. Pressing a reachable room calls enter, which changes the run through rd_move and
 * then either opens the table for a fight or queues the progress.
 */
#include "screens/deck/deck_map.h"

#include "data/looks.h"
#include "look/figures.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "player/game_state.h"
#include "screens/class_looks.h"
#include "screens/deck/week_board.h"
#include "screens/game.h"
#include "stage/sound.h"

namespace {

// The way winds: its middle sways from floor to floor, and its branches keep apart. It leads upwards, on wide screens
// to the right.
constexpr float SWAY = 0.1f; // as shares of the map's width
constexpr float BRANCH = 0.27f;
constexpr float BOSS = 1.35f; // his room is larger
constexpr float EDGE = 24;
constexpr float LOW = 700; // a phone on its side has room for the map alone

struct MapShape {
    Size size{};
    float side = 64; // of a room
    float step = 92; // between two floors
    bool lies = false;

    // Column 1 is the middle way; columns 0 and 2 lie 0.27 to either side of it before the sway.
    // On a standing map, floor 0 in column 0 gives aside = -0.27 + 0.1 * sin(-0.35), about -0.30,
    // so x is about 0.21 of the width.
    Point middle(int floor, MapRoom const& room) const
    {
        auto const far = static_cast<float>(floor);
        float const branch = static_cast<float>(room.col - 1);
        float const aside = BRANCH * branch + SWAY * std::sin(far * 1.15f + 0.35f * branch);
        float const ahead = 0.11f * step * std::sin(far * 2.3f + 2.1f * branch);
        // A standing map counts from its lower edge, as y grows downwards; a lying one squeezes
        // aside by 0.88.
        return lies ? Point{way(floor) + ahead, (0.47f + 0.88f * aside) * size.height}
                    : Point{(0.51f + aside) * size.width, size.height - way(floor) + ahead};
    }
    // With rooms of 64, floor 0 lies 24 + 32 = 56 from the start of a standing map and 80 from
    // that of a lying one.
    float way(int floor) const { return EDGE + side / 2 + (lies ? EDGE : 0) + static_cast<float>(floor) * step; }
};

MapShape shape_of(Game const& game, float width)
{
    constexpr float FLOORS = RD_FLOORS - 1;
    Size const screen = game.stage.screen();
    if (game.room.wide && screen.width > screen.height) {
        float const side = 64;
        // A screen 900 high leaves 420 for the map; below 820 it stays at 340 and above 980 at
        // 500.
        float const height = std::clamp(screen.height - 480, 340.0f, 500.0f);
        // The step shares out what four edges and the boss's room leave of the width, so a lying
        // map fits without scrolling sideways.
        return {{width, height}, side, (width - 4 * EDGE - BOSS * side) / FLOORS, true};
    }
    MapShape shape{.size = {width, 0}};
    // Puts the last floor's middle 68 below the top: half the boss's room takes 43.2 of that and
    // the shift in middle() at most about 10.
    shape.size.height = FLOORS * shape.step + shape.side + 2 * EDGE + 12;
    return shape;
}

class Paths : public With<Paths> {
public:
    void show(DeckRun const& run, MapShape const& shape)
    {
        // The address is kept, not a copy, so the run must outlive the drawing.
        run_ = &run;
        shape_ = shape;
    }

protected:
    void draw(Canvas& canvas) override
    {
        constexpr Colour OPEN = rgb(0xb8321e);
        constexpr Colour AHEAD{0.42f, 0.27f, 0.14f, 0.8f};
        Point const corner{rect().x, rect().y};
        for (int floor = 0; floor + 1 < static_cast<int>(run_->map.size()); ++floor)
            for (int i = 0; MapRoom const* const from = deck::room(*run_, floor, i); ++i)
                for (int const next : from->next) {
                    // The paths leading on from the room where the player stands, and just while a
                    // choice is due; before the first room floor is negative and none is open.
                    bool const open = run_->phase == DeckPhase::map && floor == run_->floor && i == run_->node;
                    Point const to = shape_.middle(floor + 1, *deck::room(*run_, floor + 1, next));
                    dotted_way(
                        canvas, corner + shape_.middle(floor, *from), corner + to, open ? 4.5f : 3.2f,
                        open ? OPEN : AHEAD.faded(floor < run_->floor ? 0.45f : 1), shape_.lies);
                }
    }

private:
    DeckRun const* run_ = nullptr;
    MapShape shape_;
};

Art room_art(DeckRoom room)
{
    return {"room_" + std::string{to_text(room)}, "roguelike_deckbuilding"};
}

void legend(Box& panel)
{
    Box& row = panel.wrap().gap(10).align(Align::centre);
    for (DeckRoom const room : all_ids<DeckRoom>()) {
        Box& entry = row.key(room).add<Box>().row().gap(4);
        entry.picture(room_art(room), 22);
        entry.text(deck_room_name(room), {Face::text, 16, Ink::text});
    }
}

void enter(Game& game, DeckTable& table, int node)
{
    bool const entered = game.state.deck_week.rd_move([node](DeckRun& run) { return deck::enter_room(run, node); });
    // Read after the move, as entering a room can start a fight.
    bool const fights = game.state.deck_week->rd_run.phase == DeckPhase::fight;
    game.sounds.play(!entered ? SoundId::fail : fights ? SoundId::encounter : SoundId::tap);
    if (fights)
        table.open(game);
    else if (entered)
        queue_deck_progress(game);
}

// A round token, larger for the boss.
ButtonStyle token(float side, Colour fill, Paint rim)
{
    Frame const disc{.fill = fill, .line = rim, .line_width = 4, .radius = side / 2};
    return silent(steady(disc, CAPTION, Ink::text, side));
}

void room_button(Box& map, Game& game, DeckTable& table, MapShape const& shape, int floor, int node, bool reachable)
{
    constexpr Colour WOOD{0.23f, 0.15f, 0.1f, 1};
    constexpr Colour GREEN_FIELD{0.2f, 0.45f, 0.26f, 1};
    DeckRun const& run = run_of(game);
    MapRoom const& room = *deck::room(run, floor, node);
    bool const here = floor == run.floor && node == run.node;
    float const side = shape.side * (room.kind == DeckRoom::boss ? BOSS : 1);
    ButtonStyle const style = reachable ? token(side, GREEN_FIELD, Ink::badge_rim)
        : here                          ? token(side, WOOD, Ink::badge_rim)
                                        : token(side, WOOD, rgb(0x6a4a2c));
    // The key tells rooms apart as long as a floor has at most four: floor 2, node 1 gives 9.
    Button& button = map.key(floor * 4 + node).button(style, [&game, &table, node] { enter(game, table, node); });
    // Floors already passed are dimmed, and so are the rooms not taken on the present one.
    button.width(side).enabled(reachable).tint(!here && floor <= run.floor ? grey(1, 0.45f) : Colour{});
    button.at([middle = shape.middle(floor, room), side](Size, Rect const& canvas) {
        return around(Point{canvas.x, canvas.y} + middle, side, side);
    });
    button.picture(room_art(room.kind), side * 0.62f).pin(0.5f, 0.5f);
    if (here) // there they stand
        button.picture(class_face(game, run.healer_class), 40).pin(1, 0, {12, -12});
    if (reachable)
        button.tip(deck_room_name(room.kind)).name("deck_room").pulses({.zoom = 1.07f, .seconds = 0.5f});
    // Brings the player's room into view, or the first one before the start, and just when the map
    // is new, so that later scrolling by hand isn't undone.
    if (here || (run.floor < 0 && floor == 0 && node == 0))
        if (map.is_new())
            button.reveal();
}

} // namespace

float deck_map_width(Game const& game)
{
    Size const screen = game.stage.screen();
    float const widest = !game.room.wide ? 760 : screen.width > screen.height ? 1560 : 680;
    return std::min(widest, game.stage.room().width - 20);
}

void deck_map(Box& panel, Game& game, DeckTable& table, Action const& see_deck)
{
    DeckRun const& run = run_of(game);
    if (game.stage.room().height >= LOW)
        panel.text("Choisissez votre chemin", {Face::display, 26, Ink::title, true}).centred();
    legend(panel);
    MapShape const shape = shape_of(game, deck_map_width(game) - 60);
    Scroll& view = panel.scroll().grow();
    view.width(shape.size.width).align(Align::centre);
    Box& map = view.layer().height(shape.size.height);
    map.add<Backdrop>().cover().show({shape.lies ? "map_wide" : "map", "roguelike_deckbuilding"});
    map.add<Paths>().cover().show(run, shape);
    std::vector<int> const open = deck::available_rooms(run);
    for (int floor = 0; floor < static_cast<int>(run.map.size()); ++floor) {
        map.key(floor)
            .text(std::to_string(floor + 1), {Face::display, 18, Colour{0.32f, 0.19f, 0.09f, 1}})
            .at([shape, way = shape.way(floor)](Size wish, Rect const& canvas) {
                // Numbers follow the way without its sway, along the lower or the left edge.
                Point const middle = shape.lies ? Point{way, canvas.height - 30} : Point{24, canvas.height - way};
                return around(Point{canvas.x, canvas.y} + middle, wish.width, wish.height);
            });
        for (int node = 0; deck::room(run, floor, node); ++node) {
            // Open rooms are plain node numbers, which repeat from floor to floor, so the floor
            // has to be checked as well.
            bool const next = floor == run.floor + 1 && std::find(open.begin(), open.end(), node) != open.end();
            room_button(map, game, table, shape, floor, node, next);
        }
    }
    auto const cards = static_cast<int>(run.deck.size());
    panel.button(fill("Voir le deck · %d carte%s", {cards, plural(cards)}), SECOND_BUTTON, see_deck);
}
