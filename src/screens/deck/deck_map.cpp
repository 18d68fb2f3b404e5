#include "screens/deck/deck_map.h"

#include "look/marks.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "stage/sound.h"

namespace {

constexpr float EDGE = 40;

struct MapShape {
    float width = 0;
    float side = 64; // of a room
    float step = 92; // between two floors
    float height = 0;

    Point middle(int floor, MapRoom const& room) const
    {
        return {
            EDGE + side / 2 + static_cast<float>(room.col) * (width - EDGE - 20 - side) / 2,
            height - (20 + side / 2 + static_cast<float>(floor) * step)};
    }
};

MapShape shape_of(Game const& game, float width, float view)
{
    MapShape shape{.width = width};
    if (game.room.wide) {
        shape.side = 56;
        shape.step = std::clamp((view - 40 - shape.side) / (RD_FLOORS - 1), 60.0f, shape.step);
    }
    shape.height = (RD_FLOORS - 1) * shape.step + shape.side + 40;
    return shape;
}

class Paths : public With<Paths> {
public:
    void show(DeckRun const& run, MapShape const& shape)
    {
        run_ = &run;
        shape_ = shape;
    }

protected:
    void draw(Canvas& canvas) override
    {
        Point const corner{rect().x, rect().y};
        for (int floor = 0; floor + 1 < static_cast<int>(run_->map.size()); ++floor)
            for (int i = 0; MapRoom const* const from = deck::room(*run_, floor, i); ++i)
                for (int const next : from->next) {
                    bool const open = run_->phase == DeckPhase::map && floor == run_->floor && i == run_->node;
                    Point const ends[] = {
                        corner + shape_.middle(floor, *from),
                        corner + shape_.middle(floor + 1, *deck::room(*run_, floor + 1, next))};
                    canvas.line(ends, 4, open ? Colour{0.95f, 0.8f, 0.4f, 0.95f} : Colour{0.36f, 0.24f, 0.12f, 0.9f});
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
    bool const fights = game.state.deck_week->rd_run.phase == DeckPhase::fight;
    game.sounds.play(!entered ? "fail" : fights ? "encounter" : "tap");
    if (fights)
        table.open(game);
}

void room_button(Box& map, Game& game, DeckTable& table, MapShape const& shape, int floor, int node, bool reachable)
{
    DeckRun const& run = run_of(game);
    MapRoom const& room = *deck::room(run, floor, node);
    bool const here = floor == run.floor && node == run.node;
    ButtonArt const& look = reachable ? GREEN : here ? BRASS : GREY;
    ButtonStyle const style = silent(stays(button_of(look, shape.side, 16, {6, 4, 6, 8})));
    Button& button = map.key(floor * 4 + node).button(style, [&game, &table, node] { enter(game, table, node); });
    button.width(shape.side).enabled(reachable).tint(!here && floor <= run.floor ? grey(0.62f) : Colour{});
    button.at([middle = shape.middle(floor, room), side = shape.side](Size, Rect const& canvas) {
        return around(Point{canvas.x, canvas.y} + middle, side, side);
    });
    button.picture(room_art(room.kind), shape.side - 24).align(Align::centre);
    if (reachable)
        button.tip(deck_room_name(room.kind)).name("deck_room").pulses({.zoom = 1.05f, .seconds = 0.5f});
    if (here || (run.floor < 0 && floor == 0 && node == 0))
        if (map.is_new())
            button.reveal();
}

} // namespace

void deck_map(Box& panel, Game& game, DeckTable& table, Action const& see_deck)
{
    DeckRun const& run = run_of(game);
    panel.text("Choisissez votre chemin", {Face::display, 26, Ink::title, true}).centred();
    legend(panel);
    float const width = std::min(game.room.wide ? 600.0f : 760.0f, game.stage.room().width - 20) - 60;
    MapShape const shape = shape_of(game, width, game.stage.room().height - 430);
    Scroll& view = panel.scroll().grow();
    view.width(width).align(Align::centre);
    Box& map = view.layer().height(shape.height);
    map.add<Backdrop>().cover().show({"map", "roguelike_deckbuilding"});
    map.add<Paths>().cover().show(run, shape);
    std::vector<int> const open = deck::available_rooms(run);
    for (int floor = 0; floor < static_cast<int>(run.map.size()); ++floor) {
        float const level = shape.middle(floor, *deck::room(run, floor, 0)).y;
        map.key(floor)
            .text(std::to_string(floor + 1), {Face::bold, 16, Ink::light, false, 3, Ink::dark})
            .at([level](Size wish, Rect const& canvas) {
                return Rect{canvas.x + 8, canvas.y + level - wish.height / 2, wish.width, wish.height};
            });
        for (int node = 0; deck::room(run, floor, node); ++node) {
            bool const next = floor == run.floor + 1 && std::find(open.begin(), open.end(), node) != open.end();
            room_button(map, game, table, shape, floor, node, next);
        }
    }
    auto const cards = static_cast<int>(run.deck.size());
    panel.button(fill("Voir le deck · %d carte%s", {cards, plural(cards)}), SECOND_BUTTON, see_deck);
}
