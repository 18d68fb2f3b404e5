#include "screens/camp_layout.h"

#include <algorithm>
#include <utility>

namespace {

constexpr float LEAST_STAGE = 120;
constexpr float MOST_ZOOM = 1.16f; // beyond the size at which the whole painting shows
constexpr float TALL_ZOOM = 1.08f; // on long phones; nothing to press stands that near its edges
constexpr float WIDE_FROM = 1.25f; // width of a view that shows the wide painting, as a share of its height
constexpr float SKY_ABOVE = 0.06f; // share of the painting that goes under the header
constexpr float EDGE = 16;         // between a pill and the edge of the view
constexpr float NARROW_EDGE = 4;   // between a pill and that edge where there is little room
constexpr float PLATE_WIDTH = 240;
constexpr float WIDEST_STRIP = 800;
constexpr Size FIGURE{44, 60}; // above its name
constexpr float ASIDE = 2;     // a step aside counts like so many up or down
constexpr float FAR = 200;     // rather over somebody than further from where it belongs

// Who sits by the fire, and the names below them.
std::vector<Rect> company(std::span<Rect const> plates)
{
    std::vector<Rect> all;
    for (Rect const& plate : plates) {
        all.push_back(plate.inside({0, -2, 0, -2}));
        all.push_back(around({plate.middle().x, plate.y - FIGURE.height / 2}, FIGURE.width, FIGURE.height));
    }
    return all;
}

bool covers_any(Rect const& pill, std::vector<Rect> const& others)
{
    return std::any_of(
        others.begin(), others.end(), [&pill](Rect const& other) { return !common_part(pill, other).empty(); });
}

Rect painting(float scale, Point middle)
{
    return around(middle, CampLayout::PAINTING.width * scale, CampLayout::PAINTING.height * scale);
}

// As wide as the view, and on the bar below it. What is left over is sky; on low screens some of it goes.
Rect wide_painting(CampRoom const& room)
{
    constexpr float SHAPE = CampLayout::WIDE_PAINTING.width / CampLayout::WIDE_PAINTING.height;
    constexpr float BAR = 14; // how much of the room below is no bar
    Rect const& view = room.view;
    float const free = view.height - room.bottom + BAR;
    float const height = std::min(view.width / SHAPE, free * MOST_ZOOM);
    float const y = room.covered ? room.stage().y - SKY_ABOVE * height : view.y + free - height;
    return {view.middle().x - height * SHAPE / 2, y, height * SHAPE, height};
}

Rect whole_painting(CampRoom const& room)
{
    Rect const& view = room.view;
    Rect const stage = room.stage();
    float const across = view.width / CampLayout::PAINTING.width;
    float const down = view.height / CampLayout::PAINTING.height;
    if (room.column > 0) {
        Rect beside = painting(
            std::min(room.column / CampLayout::PAINTING.width, stage.height / CampLayout::PAINTING.height),
            {view.x + room.column / 2, stage.middle().y});
        beside.y = view.bottom() - beside.height; // what is left over is sky
        return beside;
    }
    if (across > down && room.covered) {
        Rect wide = painting(across, view.middle());
        wide.y = stage.y - SKY_ABOVE * wide.height;
        return wide;
    }
    float const fit = std::min(across, down);
    if (across >= down || room.covered)
        return painting(std::min(std::max(across, down), fit * MOST_ZOOM), view.middle());
    Rect tall = painting(std::min(down, fit * TALL_ZOOM), view.middle()); // what is left over is sky
    tall.y = view.bottom() - tall.height;
    return tall;
}

} // namespace

Rect CampRoom::stage() const
{
    return {view.x, view.y + top, view.width, std::max(LEAST_STAGE, view.height - top - bottom)};
}

CampLayout::CampLayout(CampRoom const& room)
    : room_{room},
      wide_{room.column == 0 && room.view.width > WIDE_FROM * room.view.height},
      scene_{wide_ ? wide_painting(room) : whole_painting(room)}
{}

Rect CampLayout::at(Rect const& share) const
{
    Point const corner = at(Point{share.x, share.y});
    return {corner.x, corner.y, scene_.width * share.width, scene_.height * share.height};
}

Point CampLayout::at(Point share) const
{
    return {scene_.x + scene_.width * share.x, scene_.y + scene_.height * share.y};
}

Rect CampLayout::seat(Point middle) const
{
    float const size = wide_ ? std::max(0.9f, 1.25f * scene_.height / WIDE_PAINTING.height) : 1;
    return around(at(middle), SEAT.width * size, SEAT.height * size);
}

Rect CampLayout::plate(Point seat_middle, float height) const
{
    Rect const below = seat(seat_middle);
    return {below.middle().x - PLATE_WIDTH / 2, below.bottom() - 18, PLATE_WIDTH, height};
}

Rect CampLayout::strip() const
{
    Rect const& view = room_.view;
    float const width = std::min(view.width - 16, std::clamp(scene_.width - 16, 240.0f, WIDEST_STRIP));
    float const middle = room_.column > 0 ? scene_.middle().x : view.middle().x;
    return {std::max(view.x, middle - width / 2), room_.stage().y, width, STRIP_HEIGHT};
}

Rect CampLayout::pill(Point middle, Size size, std::span<Rect const> plates, std::span<Rect const> pills) const
{
    Rect free = room_.view; // for its upper left corner
    free.y = strip().bottom() + 6;
    free.width = (room_.column > 0 ? room_.column : free.width) - size.width;
    free.height = room_.view.bottom() - room_.bottom - 6 - size.height - free.y;
    auto const within = [](float at, float from, float to) { return std::clamp(at, from, std::max(from, to)); };
    Rect wished = around(at(middle), size.width, size.height);
    wished.x = within(wished.x, free.x + EDGE, free.right() - EDGE);
    wished.y = within(wished.y, free.y, free.bottom());

    // The nearest place that covers nobody touches somebody, or an edge.
    std::vector<Rect> others = company(plates);
    others.insert(others.end(), pills.begin(), pills.end());
    std::vector<float> across{wished.x, free.x + NARROW_EDGE, free.right() - NARROW_EDGE};
    std::vector<float> down{wished.y};
    for (Rect const& other : others) {
        across.insert(across.end(), {other.x - size.width, other.right()});
        down.insert(down.end(), {other.y - size.height, other.bottom()});
    }
    Rect best = wished;
    float least = FAR;
    for (float const x : across)
        for (float const y : down) {
            bool const inside =
                x >= free.x + NARROW_EDGE && x <= free.right() - NARROW_EDGE && y >= free.y && y <= free.bottom();
            float const way = ASIDE * std::abs(x - wished.x) + std::abs(y - wished.y);
            Rect const spot{x, y, size.width, size.height};
            if (!inside || way >= least || covers_any(spot, others))
                continue;
            best = spot;
            least = way;
        }
    return best;
}
