// The places of the fight with their floors: figures stand below the green line and outside the red areas. Here floor
// and painting are fitted to each other.
#include "exhibits.h"

#include "battle/backdrop.h"

namespace {

// Each name stands for two paintings, the upright one and one with _desktop added, so a new place
// needs both.
constexpr std::string_view PLACES[] = {
    "meadow",  "forest", "cave",   "swamp", "ruins",   "castle", "volcano", "desert",    "abyss",     "heavens",
    "glacier", "void",   "jungle", "forge", "crystal", "raid",   "trial",   "dungeon_1", "dungeon_2", "dungeon_3",
};

class Floor : public With<Floor> {
public:
    void show(std::string_view painting) { painting_ = painting; }

protected:
    Widths content_widths() const override { return {200, 330}; }
    // Goes by the end of the name: at a width of 300, a desktop painting is 126 high and an
    // upright one about 200.
    float content_height(float width) const override
    {
        return width * (painting_.ends_with("desktop") ? 0.42f : 0.667f);
    }
    void draw(Canvas& canvas) override
    {
        auto const kept = canvas.keep();
        // The painting may reach beyond its place, and without the clip it would cover its
        // neighbours in the grid.
        canvas.clip(rect());
        Size const size = canvas.pictures.size({painting_, "backgrounds"});
        // The floor is drawn from the same ground as the painting, so the two keep together at any
        // size.
        Ground const ground{rect(), painting_tiles(painting_, rect(), size, {})};
        Art shown;
        draw_backdrop(canvas, ground, shown);
        draw_floor(canvas, ground);
    }

private:
    std::string painting_;
};

void show_floors(Box& box, Kit&)
{
    // Two columns and two widths for a place, so upright stands left and wide right.
    Box& walls = box.grid(2).gap(6);
    for (std::string_view place : PLACES)
        for (std::string_view width : {"", "_desktop"})
            walls.key(std::string{place} + std::string{width})
                .add<Floor>()
                .show(std::string{place} + std::string{width});
}

constexpr Exhibit ALL[] = {{"Upright and wide", show_floors}};

} // namespace

std::span<Exhibit const> floors()
{
    return ALL;
}
