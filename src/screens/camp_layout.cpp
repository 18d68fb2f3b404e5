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
constexpr float PLATE_WIDTH = 240;
constexpr float WIDEST_STRIP = 800;
constexpr Size FIGURE{44, 60}; // above its name
constexpr float MOST_ASIDE = 32;
constexpr float STEP = 4;

Rect figure_over(Rect const& plate)
{
    return around({plate.middle().x, plate.y - FIGURE.height / 2}, FIGURE.width, FIGURE.height);
}

bool covers_somebody(Rect const& pill, std::span<Rect const> plates)
{
    return std::any_of(plates.begin(), plates.end(), [&pill](Rect const& plate) {
        return !common_part(pill, figure_over(plate)).empty() || !common_part(pill, plate).empty();
    });
}

// The next place under the names that it meets on its way down.
Rect below_names(Rect pill, std::span<Rect const> plates)
{
    for (bool met = true; std::exchange(met, false);)
        for (Rect const& plate : plates)
            if (!common_part(pill, plate).empty()) {
                pill.y = plate.bottom() + 2;
                met = true;
            }
    return pill;
}

// In a narrow camp a pill would cover who sits beside it.
void step_aside(Rect& pill, Rect const& figure, Rect const& view)
{
    if (common_part(pill, figure).empty())
        return;
    float const left = pill.right() - figure.x;
    float const right = figure.right() - pill.x;
    if (std::min(left, right) > MOST_ASIDE)
        return;
    pill.x += left < right ? -left : right;
    pill.x = std::clamp(pill.x, view.x + 2, std::max(view.x + 2, view.right() - pill.width - 2));
}

Rect above_names(Rect pill, std::span<Rect const> plates, float top, Rect const& view)
{
    for (Rect const& plate : plates)
        if (!common_part(pill, plate).empty())
            pill.y = std::max(top, plate.y - pill.height - 2);
    for (Rect const& plate : plates)
        step_aside(pill, figure_over(plate), view);
    return pill;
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

Rect CampLayout::pill(Point middle, Size size, std::span<Rect const> plates) const
{
    bool const beside_page = room_.column > 0;
    Rect view = room_.view;
    if (beside_page)
        view.width = room_.column;
    float const top = strip().bottom() + 6;
    float const lowest = view.bottom() - room_.bottom - 6 - size.height;
    Rect wished = around(at(middle), size.width, size.height);
    wished.x = std::clamp(wished.x, view.x + EDGE, std::max(view.x + EDGE, view.right() - size.width - EDGE));
    wished.y = std::clamp(wished.y, top, std::max(top, lowest));

    Rect const above = above_names(wished, plates, top, view);
    if (!covers_somebody(above, plates))
        return above;
    Rect const below = below_names(wished, plates);
    bool const near = below.y - wished.y <= 2 * size.height && below.y <= lowest;
    if (near && !covers_somebody(below, plates))
        return below;
    // On narrow screens long words go to the very edge, and to the next free height.
    float const edge = wished.middle().x < view.middle().x ? view.x + 4 : view.right() - size.width - 4;
    for (float way = 0; way <= 2 * size.height; way += STEP)
        for (float const y : {wished.y - way, wished.y + way})
            if (Rect const aside{edge, y, size.width, size.height};
                y >= top && y <= lowest && !covers_somebody(aside, plates))
                return aside;
    return above;
}
