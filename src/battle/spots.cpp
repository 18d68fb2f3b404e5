#include "battle/spots.h"

#include <cmath>

namespace {

constexpr Size BODY{64, 96};
constexpr float LIMBS = 10; // reach beyond it on each side

// Half axes of what somebody's feet keep free around them. With the first, nobody hides behind another; the last will
// do where the floor is full. Plates are as large in a low arena, so they are looked after by themselves.
constexpr Size GAPS[] = {{112, 72}, {92, 60}, {64, 34}};

constexpr Size STEP{12, 8};      // of the search nearby
constexpr int STEPS_ACROSS = 16; // each way
constexpr int STEPS_DOWN = 10;
constexpr Size WIDE_STEP{16, 10}; // of the search everywhere

Rect moved(Rect const& rect, Point by)
{
    return {rect.x + by.x, rect.y + by.y, rect.width, rect.height};
}

} // namespace

float move_cost(Point way)
{
    return std::sqrt(way.x * way.x + 2.56f * way.y * way.y);
}

Rect Spots::body(Point feet) const
{
    Size const size{BODY.width * ground_.fit(), BODY.height * ground_.fit()};
    return {feet.x - size.width / 2, feet.y - size.height, size.width, size.height};
}

bool Spots::hides(Taken const& taken, Point feet, Search const& search) const
{
    Rect const plate = moved(search.plate, feet);
    bool const is_nearer = feet.y > taken.feet.y;
    Rect const nearer = body(is_nearer ? feet : taken.feet).inside({-LIMBS, 0, -LIMBS, 0});
    bool const body_over_plate = overlap(nearer, is_nearer ? taken.plate : plate);
    return (search.covers != Covers::everything && overlap(plate, taken.plate)) ||
        (search.covers == Covers::nothing && body_over_plate);
}

bool Spots::is_crowded(Point feet, Search const& search) const
{
    float const fit = ground_.fit();
    return std::any_of(taken_.begin(), taken_.end(), [&](Taken const& taken) {
        float const across = (feet.x - taken.feet.x) / (search.gap.width * fit);
        float const down = (feet.y - taken.feet.y) / (search.gap.height * fit);
        return across * across + down * down < 1 || hides(taken, feet, search);
    });
}

bool Spots::stands(Point feet, Search const& search) const
{
    return feet.x >= search.lane.from && feet.x <= search.lane.to && feet.y >= ground_.top_room() &&
        feet.y <= ground_.near_edge() && !is_crowded(feet, search) && !ground_.under_tools(body(feet)) &&
        ground_.on_floor(feet, search.half_foot);
}

void Spots::consider(Point feet, Search& search) const
{
    float const cost = move_cost(feet - search.wanted);
    if (cost < search.cost && stands(feet, search)) {
        search.best = feet;
        search.cost = cost;
    }
}

// From the far ones to the near ones, from left to right: of equal ones the first is taken.
void Spots::look_near(Search& search) const
{
    consider(search.wanted, search);
    if (search.found())
        return;
    for (int down = -STEPS_DOWN; down <= STEPS_DOWN; ++down)
        for (int across = -STEPS_ACROSS; across <= STEPS_ACROSS; ++across)
            consider(
                search.wanted +
                    Point{STEP.width * static_cast<float>(across), STEP.height * static_cast<float>(down)},
                search);
}

void Spots::look_everywhere(Search& search) const
{
    Lane const lane = search.lane;
    float top = ground_.arena().bottom();
    for (float const x : {lane.from, (lane.from + lane.to) / 2, lane.to})
        top = std::min(top, ground_.far_edge(x));
    for (float y = std::max(top, ground_.top_room()); y <= ground_.near_edge(); y += WIDE_STEP.height)
        for (float x = lane.from; x <= lane.to; x += WIDE_STEP.width)
            consider({x, y}, search);
}

void Spots::look(Search& search) const
{
    for (Size const& gap : GAPS) {
        search.gap = gap;
        look_near(search);
        if (search.found())
            return;
    }
    look_everywhere(search);
}

Point Spots::take(Point wanted, Lane lane, float half_foot, Rect const& plate)
{
    Search search{.wanted = wanted, .lane = lane, .half_foot = half_foot, .plate = plate, .best = wanted};
    for (Covers const covers : {Covers::nothing, Covers::plates, Covers::everything})
        if (!search.found()) {
            search.covers = covers;
            look(search);
        }
    keep(search.best, plate);
    return search.best;
}

void Spots::keep(Point feet, Rect const& plate)
{
    taken_.push_back({feet, moved(plate, feet)});
}
