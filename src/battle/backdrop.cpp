/*
 * Draws what lies behind the fight. The painting is shown once all its tiles can be found; until
 * then the last one shown stays, and without that a simple landscape of sky, hills and grid stands
 * in. The caller keeps that last painting and hands it in again at each call. draw_floor() makes
 * the edge and the blocked areas of the ground visible.
 */
#include "battle/backdrop.h"

namespace {

constexpr float HORIZON = 0.3f;

constexpr Colour SKY_TOP = rgb(0xf2e6cf);
constexpr Colour SKY_BOTTOM = rgb(0xe6ead0);
constexpr Colour HILL_FAR = rgb(0xcfdcb4);
constexpr Colour HILL_NEAR = rgb(0xbdd0a0);
constexpr Colour GROUND_FAR = rgb(0xb9d19a);
constexpr Colour GROUND_NEAR = rgb(0x8fbc78);
constexpr Colour GROUND_GRID{0.35f, 0.47f, 0.27f, 0.22f};

void draw_grid(Canvas& canvas, Rect const& ground, float arena_height)
{
    // Lies above the ground, so the rays are cut where the ground begins. With the horizon at 0.3
    // the ground takes 0.7 of the arena, and 0.7 / 0.95, about 74 percent of each ray, is drawn.
    Point const vanishing{ground.middle().x, ground.y - 0.25f * arena_height};
    float const shown = ground.height / (ground.bottom() - vanishing.y); // of each ray
    for (int i = 0; i <= 10; ++i) {
        // Starts from 30 percent left of the ground to 30 percent right of it, so the rays also
        // fill the lower corners.
        Point const from{ground.x + ground.width * (static_cast<float>(i) * 0.16f - 0.3f), ground.bottom()};
        Point const ray[] = {from, from + (vanishing - from) * shown};
        canvas.line(ray, 1, GROUND_GRID);
    }
    for (int i = 1; i <= 7; ++i) {
        float const near = static_cast<float>(i) / 7;
        // Squared, so the lines crowd together far away: the first lies at 1/49 of the height, the
        // fourth at 16/49, the last at the lower end.
        float const y = ground.y + ground.height * near * near;
        Point const line[] = {{ground.x, y}, {ground.right(), y}};
        canvas.line(line, 1, GROUND_GRID);
    }
}

void draw_landscape(Canvas& canvas, Rect const& arena)
{
    float const horizon = arena.y + arena.height * HORIZON;
    Rect const ground{arena.x, horizon, arena.width, arena.bottom() - horizon};
    canvas.gradient({arena.x, arena.y, arena.width, horizon - arena.y}, SKY_TOP, SKY_BOTTOM);
    // Across and radius are shares of the width, down is one of the height. The centres lie below
    // the horizon, so the ground, drawn afterwards, cuts the discs into hills.
    auto const hill = [&](float across, float down, float radius, Colour colour) {
        canvas.disc({arena.x + across * arena.width, horizon + down * arena.height}, radius * arena.width, colour);
    };
    hill(0.18f, 0.1f, 0.34f, HILL_FAR);
    hill(0.78f, 0.14f, 0.42f, HILL_NEAR);
    hill(0.5f, 0.16f, 0.3f, HILL_FAR);
    canvas.gradient(ground, GROUND_FAR, GROUND_NEAR);
    // A pale strip over the seam, from 2 above the horizon to 4 below it.
    canvas.fill({arena.x, horizon - 2, arena.width, 6}, grey(1, 0.35f));
    draw_grid(canvas, ground, arena.height);
}

bool is_painted(Canvas& canvas, Ground const& ground)
{
    std::vector<Tile> const& tiles = ground.tiles();
    // The test for emptiness is needed, as all_of is true for no tiles, and front() is read after
    // a yes.
    return !tiles.empty() && std::all_of(tiles.begin(), tiles.end(), [&canvas](Tile const& tile) {
        return static_cast<bool>(canvas.pictures.find({tile.key, "backgrounds"}, canvas.theme()));
    });
}

} // namespace

void draw_backdrop(Canvas& canvas, Ground const& ground, Art& shown)
{
    if (is_painted(canvas, ground)) {
        // Remembers the first tile alone; it is later stretched over the whole arena while the
        // next painting is awaited.
        shown = {ground.tiles().front().key, "backgrounds"};
        for (Tile const& tile : ground.tiles())
            canvas.picture({tile.key, "backgrounds"}, tile.rect, {}, tile.flip);
    } else if (shown && canvas.pictures.find(shown, canvas.theme()))
        canvas.cover(shown, ground.arena(), {}, 1);
    else
        draw_landscape(canvas, ground.arena());
}

void draw_floor(Canvas& canvas, Ground const& ground)
{
    constexpr int POINTS = 49;
    for (Tile const& tile : ground.tiles()) {
        std::array<Point, POINTS> edge;
        for (int i = 0; i < POINTS; ++i) {
            // Runs from half a unit inside the left side to half a unit inside the right one, so
            // that no point falls on the seam to the neighbouring tile.
            float const x = tile.rect.x + 0.5f + (tile.rect.width - 1) * static_cast<float>(i) / (POINTS - 1);
            edge[static_cast<std::size_t>(i)] = {x, ground.far_edge(x)};
        }
        canvas.line(edge, 3, {0.2f, 1, 0.35f, 1});
    }
    for (Rect const& area : ground.blocked()) {
        canvas.fill(area, {1, 0.15f, 0.15f, 0.25f});
        canvas.outline(area, {1, 0.15f, 0.15f, 1}, 2);
    }
}
